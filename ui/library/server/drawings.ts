/*
 * Lists, loads, saves, copies and removes drawings, and reads their revisions. A save goes through
 * three layers: save handles an id that a deleted drawing still holds, store picks update or
 * create and recognises a save that had already arrived, and those two send the form. Deleting
 * only sets a flag, so reading by id has to check it, while lists leave such drawings out by their
 * filter.
 */
import { recordsOf, type Stored, textOf } from '#model/read.ts';
import { copiedText } from '../provider/drawingCopy.ts';
import { ConflictError, LibraryError, NotFoundError } from '../provider/errors.ts';
import { libText } from '../provider/libText.ts';
import type {
  DrawingFile,
  DrawingMeta,
  DrawingPage,
  DrawingQuery,
  RevisionFile,
  RevisionMeta,
  SaveInput,
  SaveResult,
} from '../provider/records.ts';
import { isStored } from '../provider/storedDrawing.ts';
import { filePath, recordsPath } from '../rest.ts';
import { favoriteIds } from './favorites.ts';
import { and, drawingFilter, or, q } from './filter.ts';
import { type FormPart, formOf } from './form.ts';
import type { ServerLink } from './ServerLink.ts';
import { mapDrawing, mapRevision } from './serverRecords.ts';

const DRAWINGS = recordsPath('drawings');
const REVISIONS = recordsPath('revisions');
const PER_PAGE_DEFAULT = 30;
/** The server takes no longer filter, in characters. */
const FILTER_MAX = 3500;
/** Favourites in one request, as far as the filter has room for them. */
const PORTION = 100;
const PEOPLE = { expand: 'owner,updatedBy' };

export function drawingsOf(link: ServerLink) {
  const fileUrl = link.fileUrl.bind(link);
  // Also returns deleted drawings; callers check the flag themselves.
  const getRecord = (id: string): Promise<Stored> => link.json(recordsPath('drawings', id), { query: PEOPLE });
  const fileOf = async (record: Stored): Promise<DrawingFile> => ({
    meta: mapDrawing(record, fileUrl),
    vnl: await link.fileText('drawings', record, 'vnl'),
  });

  async function list(wanted: DrawingQuery): Promise<DrawingPage> {
    const { favoritesOnly, page = 1, perPage = PER_PAGE_DEFAULT } = wanted;
    // Needed for every list, not just favourites, since mapDrawing takes the set too. For a guest
    // it is empty.
    const favorites = await favoriteIds(link);
    const filter = drawingFilter(wanted);
    const ask = (filter: string, page: number, perPage: number) =>
      link.json(DRAWINGS, { query: { page, perPage, sort: '-updated', filter, ...PEOPLE } });
    const itemsOf = (answer: Stored) => recordsOf(answer.items).map((record) => mapDrawing(record, fileUrl, favorites));
    if (!favoritesOnly) {
      const answer = await ask(filter, page, perPage);
      const numbers = { page, perPage, totalItems: 0, totalPages: 0 };
      // The server's own numbers win, as it may have served another page size than was asked for.
      // What it leaves out keeps the value asked for, or 0 for the totals.
      for (const name of ['page', 'perPage', 'totalItems', 'totalPages'] as const)
        if (typeof answer[name] === 'number') numbers[name] = answer[name];
      return { items: itemsOf(answer), ...numbers };
    }
    // Favourites are asked for by id, in portions that fit the filter's limit, then sorted and
    // paged here, because no single answer covers them all.
    const terms = [...favorites].map((id) => `id = ${q(id)}`);
    // Assumes ids of equal length. With 15 characters a term and its " || " take 26, so a filter
    // of 1200 leaves room for 88, less one for the brackets and the " && ": 87.
    const room = Math.floor((FILTER_MAX - filter.length) / `${terms[0]} || `.length) - 1;
    const size = Math.max(1, Math.min(PORTION, room));
    const found: DrawingMeta[] = [];
    // Taking terms out with splice is what ends the loop. A portion never exceeds PORTION ids, so
    // its first page holds every match.
    while (terms.length > 0) found.push(...itemsOf(await ask(and([filter, or(terms.splice(0, size))]), 1, PORTION)));
    // Each portion is sorted only within itself, so the whole is put in order again, newest first.
    found.sort((a, b) => Number(a.updatedAt < b.updatedAt) - Number(a.updatedAt > b.updatedAt));
    // Page 2 of 30 takes the items 30 to 59, counted from 0.
    const items = found.slice((page - 1) * perPage, page * perPage);
    return { items, page, perPage, totalItems: found.length, totalPages: Math.ceil(found.length / perPage) };
  }

  async function get(id: string): Promise<DrawingFile> {
    const record = await getRecord(id);
    if (record.deleted) throw new NotFoundError(libText('drawingDeleted'));
    return fileOf(record);
  }

  /** Null when the drawing is no longer there. */
  const present = async (id: string): Promise<Stored | null> => {
    const record = await getRecord(id).catch((error) => {
      // Only the code notFound means a missing drawing. A missing collection has the code
      // tableMissing and must fail, or store would go on to create.
      if (error instanceof NotFoundError && error.code === 'notFound') return null;
      throw error;
    });
    return record?.deleted ? null : record;
  };

  async function save(input: SaveInput): Promise<SaveResult> {
    try {
      return await store(input);
    } catch (error) {
      // The answer of an earlier attempt was lost, and what it had stored is deleted by now: its id stays taken.
      const { newId } = input;
      const isTaken = newId && error instanceof LibraryError && error.status === 400;
      // Reads the record directly, since present hides deleted ones. Only a deleted record under
      // newId allows a second try; any other refusal goes to the caller.
      if (!isTaken || !(await getRecord(newId).catch(() => null))?.deleted) throw error;
      // Sent once more, it must get this same id.
      return store({ ...input, id: undefined, newId: newId.slice(1) + newId.charAt(0) });
    }
  }

  // Updates the drawing when it is still there. Without an id, or when the drawing is gone or
  // deleted, it creates a new one, so the user's work isn't lost.
  async function store(input: SaveInput): Promise<SaveResult> {
    const user = link.needUser();
    const stored = input.id === undefined ? null : await present(input.id);
    try {
      const record = stored ? await update(stored, input, user.id) : await create(input, user.id);
      return { meta: mapDrawing(record, fileUrl) };
    } catch (error) {
      // The id under which an earlier attempt would have stored this input: the drawing's own for
      // an update, the new one for a create.
      const id = stored ? input.id : input.newId;
      if (!(error instanceof ConflictError) || id === undefined) throw error;
      const file = await get(id);
      // A conflict with different content is a real one and goes to the caller.
      if (!isStored(input, file)) throw error;
      return { meta: file.meta }; // it was saved before, and only the answer was lost
    }
  }

  async function update(stored: Stored, input: SaveInput, user: string): Promise<Stored> {
    const { baseUpdatedAt } = input;
    // Stops before uploading when someone else has saved since. Without baseUpdatedAt there is no
    // such check, and the save overwrites.
    if (baseUpdatedAt !== undefined && stored.updated !== baseUpdatedAt)
      throw new ConflictError(textOf(stored.updated));
    const body = formOf({ ...drawingForm(input), baseUpdated: baseUpdatedAt, updatedBy: user });
    return link.json(recordsPath('drawings', textOf(stored.id)), { method: 'PATCH', body, query: PEOPLE });
  }

  async function create(input: SaveInput, user: string): Promise<Stored> {
    const { newId } = input;
    const body = formOf({ id: newId, ...drawingForm(input), updatedBy: user, owner: user });
    try {
      return await link.json(DRAWINGS, { method: 'POST', body, query: PEOPLE });
    } catch (error) {
      // The id may be taken because this very drawing came through before.
      const taken = newId && error instanceof LibraryError && error.status === 400 ? await present(newId) : null;
      // As a conflict, it makes store compare the contents. If the id belongs to a deleted
      // drawing, taken is null and the original 400 reaches save, which tries another id.
      throw taken ? new ConflictError(textOf(taken.updated)) : error;
    }
  }

  async function duplicate(id: string, title?: string): Promise<DrawingMeta> {
    const record = await getRecord(id);
    if (record.deleted) throw new NotFoundError(libText('drawingDeleted'));
    const { meta, vnl } = await fileOf(record);
    const { tags, standard } = meta;
    const name = title ?? libText('copy', { title: meta.title });
    // Without an id this always creates, so the copy belongs to the user who makes it, not to the
    // owner of the original. The revision note isn't carried over.
    const copy = await save({ title: name, tags, standard, vnl: copiedText(vnl), thumbPng: await thumbOf(record) });
    return copy.meta;
  }

  /** A copy does without it when it can't be read. */
  async function thumbOf({ id, thumb }: Stored): Promise<Uint8Array<ArrayBuffer> | undefined> {
    if (!thumb) return undefined;
    const path = filePath('drawings', textOf(id), textOf(thumb));
    return link
      .request(path)
      .then((answer) => answer.bytes())
      .catch(() => undefined);
  }

  return {
    list,
    get,
    save,
    duplicate,
    async remove(id: string): Promise<void> {
      // The record stays and keeps its id, which is why save has to deal with ids of deleted
      // drawings.
      await link.request(recordsPath('drawings', id), { method: 'PATCH', body: { deleted: true } });
    },
    async listRevisions(drawing: string): Promise<RevisionMeta[]> {
      // Highest revision first, and at most 100 of them.
      const query = { perPage: 100, sort: '-rev', filter: `drawing = ${q(drawing)}`, expand: 'editedBy' };
      return recordsOf((await link.json(REVISIONS, { query })).items).map(mapRevision);
    },
    async getRevision(id: string): Promise<RevisionFile> {
      const record = await link.json(recordsPath('revisions', id), { query: { expand: 'editedBy' } });
      return { meta: mapRevision(record), vnl: await link.fileText('revisions', record, 'vnl') };
    },
  };
}

/** The server keeps the note with the revision that it makes. */
const drawingForm = ({ title, tags, standard, vnl, thumbPng, note }: SaveInput): Record<string, FormPart> => ({
  title,
  tags: JSON.stringify(tags),
  standard: standard ?? '',
  vnl: { name: 'drawing.vnl', type: 'application/json', content: vnl },
  thumb: thumbPng && { name: 'thumb.png', type: 'image/png', content: thumbPng },
  revNote: note || undefined,
});
