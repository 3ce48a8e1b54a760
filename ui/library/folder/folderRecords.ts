// The records that lie in a shared folder. Each may be damaged, or written by a newer version.
import { isRecord, recordsOf } from '#model/read.ts';
import {
  flagOr,
  list,
  numberOr,
  optional,
  optionalText,
  type Reader,
  type RecordOf,
  record,
  text,
} from '#model/record.ts';
import type { DrawingMeta, LibraryComment, TemplateMeta } from '../provider/records.ts';
import { readMeta } from '../provider/storedMeta.ts';
import { isFileName } from './FolderFiles.ts';

const revision = record({
  id: text,
  drawingId: text,
  rev: numberOr(0),
  editedById: optionalText,
  editedByName: optionalText,
  note: optionalText,
  createdAt: text,
});

const drawingMetaFile = record({ meta: readMeta, revisions: list(revision), nextRev: numberOr(1) });
/** A drawing's "meta.json". */
export interface DrawingMetaFile extends RecordOf<typeof drawingMetaFile> {}

export function readDrawingFile(stored: unknown): DrawingMetaFile | null {
  return isRecord(stored) && isDrawing(stored.meta) ? drawingMetaFile(stored) : null;
}

/**
 * What "index.json" tells of the drawings, as far as it takes to find them. One whose entry is damaged has its own file,
 * as one that is not in it.
 */
export function readIndex(stored: unknown): DrawingMeta[] {
  const items: unknown = isRecord(stored) ? stored.items : null;
  return Array.isArray(items) ? items.filter(isDrawing) : [];
}

function isDrawing(stored: unknown): stored is DrawingMeta {
  if (!isRecord(stored)) return false;
  const { id, title, updatedAt, tags } = stored;
  return (
    isText(id) && isFileName(id) && isText(title) && isText(updatedAt) && Array.isArray(tags) && tags.every(isText)
  );
}
const isText = (value: unknown): value is string => typeof value === 'string';

const comment: Reader<LibraryComment> = record({
  id: text,
  drawingId: text,
  authorId: text,
  authorName: optionalText,
  text,
  createdAt: text,
});
export const readComments = (stored: unknown): LibraryComment[] =>
  recordsOf(stored)
    .map(comment)
    .filter(({ id }) => id !== '');

const templateMetaFile = record({
  title: text,
  category: text,
  description: text,
  createdAt: optionalText,
  updatedAt: optionalText,
  createdBy: optionalText,
  updatedBy: optionalText,
  deleted: optional(flagOr(false)),
});
/** A template's "meta.json". */
export interface TemplateMetaFile extends RecordOf<typeof templateMetaFile> {}

/** Null for one that is not there, or no longer. */
export function readTemplateFile(stored: unknown): TemplateMetaFile | null {
  const file = isRecord(stored) ? templateMetaFile(stored) : null;
  return file?.deleted ? null : file;
}

/** What the library tells of a template. */
export const publicTemplate = (id: string, file: TemplateMetaFile): TemplateMeta => {
  const { title, category, description, updatedAt } = file;
  return { id, title, category, description, ...(updatedAt && { updatedAt }) };
};

/** The clock's time, or the next one after the last: a later time always reads as later. */
export const timeAfter = (now: number, last = ''): string =>
  new Date(Math.max(now, (Date.parse(last) || 0) + 1)).toISOString();
