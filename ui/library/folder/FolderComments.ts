/*
 * Keeps the comments of a drawing as one JSON list in that drawing's folder. Reading takes no
 * lock, while adding and removing read and write inside `locked`. That work can run a second time
 * when the lock was lost, so whatever it decides on has to be read within it. Both changes go to
 * the raw stored list, not to what `readComments` made of it.
 */
import { libError, NotFoundError, PermissionError } from '../provider/errors.ts';
import { newDrawingId } from '../provider/idQuery.ts';
import { libText } from '../provider/libText.ts';
import type { LibraryComment, LibraryUser } from '../provider/records.ts';
import type { FolderFiles } from './FolderFiles.ts';
import { readComments, readDrawingFile, timeAfter } from './folderRecords.ts';

/** Characters. */
const LONGEST = 2000;

/** The comments on the drawings of a shared folder, in a file beside each drawing. */
export class FolderComments {
  readonly #files: FolderFiles;
  readonly #now: () => number;

  constructor(files: FolderFiles, now: () => number) {
    this.#files = files;
    this.#now = now;
  }

  async list(drawingId: string): Promise<LibraryComment[]> {
    const comments = readComments(await this.#files.json(this.#file(drawingId)));
    // Oldest first. `add` relies on this when it takes the last one's time.
    return comments.sort((a, b) => (a.createdAt < b.createdAt ? -1 : a.createdAt > b.createdAt ? 1 : 0));
  }

  async counts(drawingIds: readonly string[]): Promise<Map<string, number>> {
    // `each` leaves out what fails, so such a drawing keeps the 0 it is given below.
    const counts = await this.#files.each(drawingIds, async (id) => [id, (await this.list(id)).length] as const);
    return new Map([...drawingIds.map((id) => [id, 0] as const), ...counts]);
  }

  add(user: LibraryUser, drawingId: string, typed: string): Promise<LibraryComment> {
    const text = typed.trim().slice(0, LONGEST);
    if (text === '') throw libError('commentEmpty', 400);
    // Made before the lock is taken, so work that runs twice keeps one id. The drawing's id in
    // front lets `remove` find the file.
    const id = `${drawingId}:${newDrawingId()}`;
    return this.#files.locked(user.name, async (put) => {
      const drawing = readDrawingFile(await this.#files.json(this.#files.at('drawings', drawingId, 'meta.json')));
      if (!drawing) throw new NotFoundError(libText('folderDrawing'));
      const createdAt = timeAfter(this.#now(), (await this.list(drawingId)).at(-1)?.createdAt);
      const comment = { id, drawingId, authorId: user.id, authorName: user.name, text, createdAt };
      await this.#files.changeList(put, this.#file(drawingId), (stored) => [...stored, comment]);
      return comment;
    });
  }

  remove(user: LibraryUser, id: string): Promise<void> {
    // `d1:c9` gives `d1`. Without a colon the index is -1, the slice is empty and the id is
    // refused.
    const drawingId = id.slice(0, Math.max(0, id.lastIndexOf(':')));
    if (drawingId === '') throw new NotFoundError(libText('badComment'));
    return this.#files.locked(user.name, async (put) => {
      const comment = (await this.list(drawingId)).find((comment) => comment.id === id);
      if (!comment) throw new NotFoundError(libText('folderComment'));
      if (comment.authorId !== user.id && user.role !== 'admin') throw new PermissionError(libText('ownComment'));
      // A null entry has no id either, so it stays in the file.
      const isOther = (stored: unknown) => (stored as { id?: unknown } | null)?.id !== id;
      await this.#files.changeList(put, this.#file(drawingId), (stored) => stored.filter(isOther));
    });
  }

  #file(drawingId: string): string {
    return this.#files.at('drawings', drawingId, 'comments.json');
  }
}
