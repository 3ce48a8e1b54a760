/*
 * Keeps each template as a "meta.json" with a "template.vnl" and an optional "thumb.png" beside
 * it. Reading goes through #find, which answers null for a missing or deleted record, and #shown,
 * which adds the picture. Publishing, updating and removing differ only in the record they make:
 * all end in #write, which takes the lock, builds the record, puts the files and answers the
 * result.
 */
import { byText } from '#model/collation.ts';
import { toBase64 } from '../provider/base64.ts';
import { NotFoundError } from '../provider/errors.ts';
import { libText } from '../provider/libText.ts';
import type { LibraryUser, TemplateFile, TemplateInput, TemplateMeta } from '../provider/records.ts';
import type { FolderFiles } from './FolderFiles.ts';
import { publicTemplate, readTemplateFile, type TemplateMetaFile, timeAfter } from './folderRecords.ts';

type Change = (stored: TemplateMetaFile) => TemplateMetaFile;

/** The templates of a shared folder, each in a folder of its own. */
export class FolderTemplates {
  readonly #files: FolderFiles;
  readonly #now: () => number;

  constructor(files: FolderFiles, now: () => number) {
    this.#files = files;
    this.#now = now;
  }

  async list(): Promise<TemplateMeta[]> {
    const ids = await this.#files.names(this.#files.at('templates'));
    // A deleted template gives null here instead of failing the whole list.
    const found = await this.#files.each(ids, async (id) => {
      const file = await this.#find(id);
      return file && this.#shown(id, file);
    });
    const name = ({ category, title }: TemplateMeta) => category + title;
    return found.sort((a, b) => byText(name(a), name(b)));
  }

  async get(id: string): Promise<TemplateFile> {
    // Both files are read at once. A deleted template still has its drawing text, so the record
    // decides as well whether it is found.
    const [file, vnl] = await Promise.all([this.#find(id), this.#files.text(this.#at(id, 'template.vnl'))]);
    if (!file || vnl === null) throw new NotFoundError(libText('folderTemplate'));
    return { meta: publicTemplate(id, file), vnl };
  }

  publish(user: LibraryUser, id: string, input: TemplateInput): Promise<TemplateMeta> {
    const at = timeAfter(this.#now());
    const { title = '', category = '', description = '' } = input;
    const file = { id, title, category, description, createdAt: at, updatedAt: at, createdBy: user.name };
    return this.#write(user, id, input, async () => ({ ...file, updatedBy: user.name }));
  }

  update(user: LibraryUser, id: string, input: TemplateInput): Promise<TemplateMeta> {
    // A field left out keeps its stored value, while an empty text replaces it.
    const { title, category, description } = input;
    return this.#change(user, id, input, (stored) => ({
      ...stored,
      title: title ?? stored.title,
      category: category ?? stored.category,
      description: description ?? stored.description,
    }));
  }

  async remove(user: LibraryUser, id: string): Promise<void> {
    // With an empty input only "meta.json" is written again, now marked as deleted. A second
    // removal therefore finds nothing and throws.
    await this.#change(user, id, {}, (stored) => ({ ...stored, deleted: true }));
  }

  #change(user: LibraryUser, id: string, input: TemplateInput, change: Change): Promise<TemplateMeta> {
    // The record is read inside the callback, once the lock is held. Read earlier, it could be
    // outdated by the time it is written back.
    return this.#write(user, id, input, async () => {
      const stored = await this.#find(id);
      if (!stored) throw new NotFoundError(libText('folderTemplate'));
      // With a clock behind the stored time, 12:00:05.000 becomes 12:00:05.001, so an update never
      // reads as older.
      return { ...change(stored), updatedAt: timeAfter(this.#now(), stored.updatedAt), updatedBy: user.name };
    });
  }

  #write(
    user: LibraryUser,
    id: string,
    { vnl, thumbPng }: TemplateInput,
    next: () => Promise<TemplateMetaFile>,
  ): Promise<TemplateMeta> {
    return this.#files.locked(user.name, async (put) => {
      // If this throws, as for a template that is gone, put is not reached and no file changes.
      const file = await next();
      await put(
        ...(vnl === undefined ? [] : [[this.#at(id, 'template.vnl'), vnl] as const]),
        ...(thumbPng ? [[this.#at(id, 'thumb.png'), thumbPng] as const] : []),
        [this.#at(id, 'meta.json'), JSON.stringify(file)],
      );
      return this.#shown(id, file);
    });
  }

  async #find(id: string): Promise<TemplateMetaFile | null> {
    return readTemplateFile(await this.#files.json(this.#at(id, 'meta.json')));
  }

  async #shown(id: string, file: TemplateMetaFile): Promise<TemplateMeta> {
    const thumb = await this.#files.bytes(this.#at(id, 'thumb.png')).catch(() => null); // it shows without
    return { ...publicTemplate(id, file), ...(thumb && { thumbUrl: `data:image/png;base64,${toBase64(thumb)}` }) };
  }

  #at(id: string, name: string): string {
    return this.#files.at('templates', id, name);
  }
}
