// The server's records as the library reads them. They are outside input: whatever is missing or of another type reads
// as empty.
import { isRecord, oneOf, recordsOf, type Stored, textOf, withoutMissing } from '#model/read.ts';
import type { DrawingMeta, LibraryUser, RevisionMeta, TemplateMeta } from '../provider/records.ts';

/** Where a file of a record is read. */
export type FileUrl = (collection: string, id: string, name: string) => string;

/** What the server gives along with the record, because the request asked for it. */
export const expanded = ({ expand }: Stored, name: string): Stored[] =>
  isRecord(expand) ? recordsOf([expand[name]].flat()) : [];

/** Empty when the record has nothing that names a person. */
export const userName = (user: Stored | undefined): string =>
  textOf(user?.name) || textOf(user?.username) || (textOf(user?.email).split('@')[0] ?? '');

export const mapUser = (user: Stored): LibraryUser => ({
  id: textOf(user.id),
  name: userName(user) || textOf(user.id),
  email: textOf(user.email),
  role: textOf(user.role) || 'viewer',
});

/** The name of the person in a field of the record. */
export const personIn = (record: Stored, field: string): string | undefined => {
  const [user] = expanded(record, field);
  return user && mapUser(user).name;
};

/** Undefined for an empty text. */
export const given = (value: unknown): string | undefined => textOf(value) || undefined;

export function mapDrawing(record: Stored, fileUrl: FileUrl, favorites?: ReadonlySet<string>): DrawingMeta {
  const id = textOf(record.id);
  const thumb = textOf(record.thumb);
  return withoutMissing({
    id,
    title: textOf(record.title),
    tags: tagsOf(record.tags),
    standard: oneOf(record.standard, ['ISO', 'AWS'] as const, null),
    ownerId: textOf(record.owner),
    ownerName: personIn(record, 'owner'),
    updatedById: given(record.updatedBy),
    updatedByName: personIn(record, 'updatedBy'),
    createdAt: textOf(record.created),
    updatedAt: textOf(record.updated),
    deleted: Boolean(record.deleted),
    thumbUrl: thumb ? fileUrl('drawings', id, thumb) : undefined,
    favorite: favorites?.has(id),
  });
}

function tagsOf(tags: unknown): string[] {
  if (Array.isArray(tags)) return tags.map(textOf).filter(Boolean);
  try {
    const list: unknown = JSON.parse(textOf(tags));
    return Array.isArray(list) ? tagsOf(list) : [];
  } catch {
    return [];
  }
}

export const mapRevision = (record: Stored): RevisionMeta =>
  withoutMissing({
    id: textOf(record.id),
    drawingId: textOf(record.drawing),
    rev: Number(record.rev) || 0,
    editedById: given(record.editedBy),
    editedByName: personIn(record, 'editedBy'),
    note: given(record.note),
    createdAt: textOf(record.created),
  });

export function mapTemplate(record: Stored, fileUrl: FileUrl): TemplateMeta {
  const id = textOf(record.id);
  const thumb = textOf(record.thumb);
  return withoutMissing({
    id,
    title: textOf(record.title),
    category: textOf(record.category),
    description: typeof record.description === 'string' ? record.description : undefined,
    thumbUrl: thumb ? fileUrl('templates', id, thumb) : undefined,
    updatedAt: given(record.updated),
  });
}
