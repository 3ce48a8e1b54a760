// The drawings of a shared folder, each in a folder of its own with its earlier texts. "index.json" repeats what their own
// files tell, so that a list needs one file.
import { ConflictError, NotFoundError } from '../provider/errors.ts';
import { libText } from '../provider/libText.ts';
import type {
  DrawingFile,
  DrawingMeta,
  LibraryUser,
  RevisionFile,
  RevisionMeta,
  SaveInput,
} from '../provider/records.ts';
import { isStored } from '../provider/storedDrawing.ts';
import type { FolderFiles, Put } from './FolderFiles.ts';
import { type DrawingMetaFile, readDrawingFile, readIndex, timeAfter } from './folderRecords.ts';

interface DrawingsOptions {
  now(): number;
  newId(): string;
  /** Kept of each drawing. */
  maxRevisions: number;
}

/** In ms. */
const LOOK_AGAIN = 30_000;

export class FolderDrawings {
  readonly #files: FolderFiles;
  readonly #options: DrawingsOptions;
  /** What this page knows better than the index: a save may break off, and a cloud service may bring an older one. */
  readonly #known = new Map<string, DrawingMeta>();
  /** When a drawing's own file was last compared with the index. */
  readonly #lookedAt = new Map<string, number>();

  constructor(files: FolderFiles, options: DrawingsOptions) {
    this.#files = files;
    this.#options = options;
  }

  /** The deleted ones too. What the index lacks has a file of its own. */
  async all(): Promise<DrawingMeta[]> {
    const [index, ids] = await Promise.all([
      this.#files.json(this.#files.at('index.json')),
      this.#files.names(this.#files.at('drawings')),
    ]);
    const listed = readIndex(index);
    const listedIds = new Set(listed.map(({ id }) => id));
    const better = [...(await this.#metas(ids.filter((id) => !listedIds.has(id)))), ...this.#known.values()];
    if (better.length === 0 && listedIds.size === listed.length) return listed;
    const drawings = new Map(listed.map((meta) => [meta.id, meta]));
    for (const meta of better)
      if (meta.updatedAt > (drawings.get(meta.id)?.updatedAt ?? '')) drawings.set(meta.id, meta);
    return [...drawings.values()];
  }

  /** Whether these are as their own files tell. If not, `all` knows from then on. Who types a search asks many times. */
  async areCurrent(drawings: readonly DrawingMeta[]): Promise<boolean> {
    const now = this.#options.now();
    const due = drawings.map(({ id }) => id).filter((id) => now - (this.#lookedAt.get(id) ?? 0) > LOOK_AGAIN);
    for (const id of due) this.#lookedAt.set(id, now);
    const own = await this.#metas(due);
    const times = new Map(drawings.map(({ id, updatedAt }) => [id, updatedAt]));
    const newer = own.filter(({ id, updatedAt }) => updatedAt > (times.get(id) ?? ''));
    for (const meta of newer) this.#known.set(meta.id, meta);
    return newer.length === 0;
  }

  async get(id: string): Promise<DrawingFile> {
    for (;;) {
      const { meta } = await this.#drawing(id);
      if (meta.deleted) throw new NotFoundError(libText('folderDeleted'));
      const vnl = await this.#text(id);
      if (vnl === null) throw new NotFoundError(libText('folderFile'));
      // A colleague may have saved in between.
      if ((await this.#drawing(id)).meta.updatedAt === meta.updatedAt) return { meta, vnl };
    }
  }

  save(user: LibraryUser, input: SaveInput): Promise<DrawingMeta> {
    const newId = input.newId ?? this.#options.newId();
    return this.#files.locked(user.name, async (put) => {
      const wanted = input.id === undefined ? null : await this.#drawing(input.id);
      // What a colleague has deleted becomes a new drawing, or nobody would find it.
      if (!wanted || wanted.meta.deleted) return this.#saveNew(put, user, newId, input);
      const before = await this.#text(wanted.meta.id);
      if (input.baseUpdatedAt && input.baseUpdatedAt !== wanted.meta.updatedAt) {
        if (isStored(input, { meta: wanted.meta, vnl: before ?? '' })) return wanted.meta;
        throw new ConflictError(wanted.meta.updatedAt);
      }
      return this.#write(put, user, wanted, before, input);
    });
  }

  /** It may have arrived already, and only the answer was lost. */
  async #saveNew(put: Put, user: LibraryUser, id: string, input: SaveInput): Promise<DrawingMeta> {
    const arrived = await this.#find(id);
    if (!arrived) return this.#write(put, user, newDrawing(id, user, this.#options.now()), null, input);
    if (arrived.meta.deleted) return this.#saveNew(put, user, this.#options.newId(), input);
    const before = await this.#text(id);
    if (isStored(input, { meta: arrived.meta, vnl: before ?? '' })) return arrived.meta;
    return this.#write(put, user, arrived, before, input);
  }

  /** `before` is the drawing's present text. */
  async #write(
    put: Put,
    user: LibraryUser,
    stored: DrawingMetaFile,
    before: string | null,
    { title, tags, standard, vnl, thumbPng, note }: SaveInput,
  ): Promise<DrawingMeta> {
    const { id, updatedById, updatedByName, updatedAt } = stored.meta;
    const thumbUrl = this.#at(id, 'thumb.png');
    const meta: DrawingMeta = {
      ...stored.meta,
      title,
      tags: [...tags],
      standard,
      updatedById: user.id,
      updatedByName: user.name,
      updatedAt: timeAfter(this.#options.now(), updatedAt),
      ...(thumbPng && { thumbUrl }),
    };
    // A save that broke off has left the text of its time under the next number.
    const left = await this.#files.text(this.#at(id, 'rev', `${stored.nextRev}.vnl`));
    const earlier = [...new Set([left, before])]
      .filter((text) => text !== null)
      .map((text, place) => ({ text, rev: stored.nextRev + place }));
    const by = { editedById: updatedById, editedByName: updatedByName, ...(note && { note }), createdAt: updatedAt };
    const added = earlier.map(({ rev }): RevisionMeta => ({ id: `${id}:${rev}`, drawingId: id, rev, ...by }));
    const revisions = [...stored.revisions, ...added];
    const dropped = revisions.splice(0, revisions.length - this.#options.maxRevisions);
    const file: DrawingMetaFile = { ...stored, meta, revisions, nextRev: stored.nextRev + added.length };
    await put(
      ...earlier.map(({ text, rev }) => [this.#at(id, 'rev', `${rev}.vnl`), text] as const),
      [this.#at(id, 'drawing.vnl'), vnl],
      ...(thumbPng ? [[thumbUrl, thumbPng] as const] : []),
      [this.#at(id, 'meta.json'), JSON.stringify(file)],
    );
    await this.#enter(put, meta);
    await Promise.all(dropped.map(({ rev }) => this.#files.remove(this.#at(id, 'rev', `${rev}.vnl`))));
    return meta;
  }

  async remove(user: LibraryUser, id: string): Promise<void> {
    await this.#files.locked(user.name, async (put) => {
      const stored = await this.#drawing(id);
      const updatedAt = timeAfter(this.#options.now(), stored.meta.updatedAt);
      const meta = { ...stored.meta, deleted: true, updatedAt };
      await put([this.#at(id, 'meta.json'), JSON.stringify({ ...stored, meta })]);
      await this.#enter(put, meta);
    });
  }

  async revisions(id: string): Promise<RevisionMeta[]> {
    return (await this.#drawing(id)).revisions.toSorted((a, b) => b.rev - a.rev);
  }

  async revision(id: string): Promise<RevisionFile> {
    const drawingId = id.slice(0, Math.max(0, id.lastIndexOf(':')));
    if (drawingId === '') throw new NotFoundError(libText('badRevision'));
    const meta = (await this.#drawing(drawingId)).revisions.find((revision) => revision.id === id);
    if (!meta) throw new NotFoundError(libText('folderRevision'));
    const vnl = await this.#files.text(this.#at(drawingId, 'rev', `${meta.rev}.vnl`));
    if (vnl === null) throw new NotFoundError(libText('revisionFile'));
    return { meta, vnl };
  }

  thumb(id: string): Promise<Uint8Array<ArrayBuffer> | null> {
    return this.#files.bytes(this.#at(id, 'thumb.png'));
  }

  rebuildIndex(owner: string): Promise<number> {
    return this.#files.locked(owner, async (put) => {
      const items = await this.#metas(await this.#files.names(this.#files.at('drawings')));
      await put(this.#index(items));
      return items.length;
    });
  }

  /** Notes the drawing in the index. Whatever keeps it from that, the drawing is stored and will be found. */
  async #enter(put: Put, meta: DrawingMeta): Promise<void> {
    this.#known.set(meta.id, meta);
    await this.all()
      .then((drawings) => put(this.#index(drawings)))
      .catch(() => {});
  }

  #index = (items: readonly DrawingMeta[]) =>
    [this.#files.at('index.json'), JSON.stringify({ version: 1, items })] as const;

  #metas(ids: readonly string[]): Promise<DrawingMeta[]> {
    return this.#files.each(ids, async (id) => (await this.#find(id))?.meta ?? null);
  }

  async #find(id: string): Promise<DrawingMetaFile | null> {
    return readDrawingFile(await this.#files.json(this.#at(id, 'meta.json')));
  }

  async #drawing(id: string): Promise<DrawingMetaFile> {
    const file = await this.#find(id);
    if (!file) throw new NotFoundError(libText('folderDrawing'));
    return file;
  }

  #text(id: string): Promise<string | null> {
    return this.#files.text(this.#at(id, 'drawing.vnl'));
  }

  #at(id: string, ...names: string[]): string {
    return this.#files.at('drawings', id, ...names);
  }
}

function newDrawing(id: string, { id: ownerId, name: ownerName }: LibraryUser, now: number): DrawingMetaFile {
  const at = timeAfter(now);
  const meta = { id, title: '', tags: [], standard: null, ownerId, ownerName, createdAt: at, updatedAt: at };
  return { meta: { ...meta, deleted: false }, revisions: [], nextRev: 1 };
}
