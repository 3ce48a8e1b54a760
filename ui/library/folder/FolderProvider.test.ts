/*
 * Runs the folder library against a shared folder that is made anew for each test, and checks both
 * what the library answers and which files it leaves. Every call of `open` stands for another
 * installation: it shares the folder with the others, but nothing that they remember. Clock, sleep
 * and file access can be replaced through the options, which is how the tests break off a save,
 * age a lock or take the share away. Files written by hand play the part of other computers and of
 * damage.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { SaveInput } from '../provider/records.ts';
import { type FolderOptions, FolderProvider } from './FolderProvider.ts';
import { ipcFs, type LibraryFs } from './libraryFs.ts';

interface SharedFolder {
  root: string;
  request(channel: string, request: unknown): Promise<unknown>;
  /**
   * Paths are relative to the shared folder, as in `index.json`.
   */
  read(file: string): Promise<string>;
  names(folder?: string): Promise<string[]>;
  write(file: string, text: string): Promise<void>;
  /** Takes the folder away, until it is brought back to where it was. */
  move(): Promise<{ back(): Promise<void> }>;
  /**
   * Runs a script as an installation of its own. The test expects 0 from one that went well.
   */
  install(script: string, ...args: string[]): Promise<number>;
  end(): Promise<void>;
}
/** The page's files know no types of Node, in which it runs. */
const FOLDER = '../../../test/library/sharedFolder.ts';

let folder: SharedFolder;
beforeEach(async () => {
  folder = await (await import(FOLDER)).makeSharedFolder();
  // Has to be there before the first file call, since `ipcFs` reaches the folder through it.
  vi.stubGlobal('bridge', { boot: { demo: { active: false } }, request: folder.request });
});
afterEach(() => folder.end());

const open = (options: Partial<FolderOptions> = {}) =>
  new FolderProvider({ root: folder.root, fs: ipcFs, userName: 'Ayşe', ...options });
/**
 * The id inside the text is the same for all, so the test of `duplicate` can tell that a copy got
 * another one.
 */
const drawing = (title: string, more: Partial<SaveInput> = {}): SaveInput => ({
  title,
  tags: [],
  standard: 'ISO',
  vnl: JSON.stringify({ id: 'document', title }),
  ...more,
});
const json = async (file: string) => JSON.parse(await folder.read(file));
/**
 * By default a library that has just been opened answers, so the titles come from the folder and
 * not from memory. Sorting makes the order of the list irrelevant.
 */
const titles = async (library = open(), query = '') =>
  (await library.list({ query })).items.map(({ title }) => title).sort();

test('two installations that save at the same time lose nothing', async () => {
  const { meta } = await open().save(drawing('shared'));
  const installations = ['a', 'b'].map((user) => folder.install('busyInstallation.ts', user, meta.id));
  expect(await Promise.all(installations)).toEqual([0, 0]);
  const library = open({ userName: 'a' });
  // The shared drawing and 12 new ones. A lost index entry would make it fewer.
  expect((await library.list({ perPage: 100 })).totalItems).toBe(13);
  expect((await json('index.json')).items).toHaveLength(13);
  // The first save makes no revision and the newest comes first, so 12 saves over the shared
  // drawing end at rev 12.
  expect((await library.listRevisions(meta.id))[0]?.rev).toBe(12);
  expect(await library.listComments(meta.id)).toHaveLength(12);
  expect(await json('favorites/a.json')).toHaveLength(6);
  // Neither a lock nor a `.tmp` file may be left.
  expect(await folder.names()).toEqual(['drawings', 'favorites', 'index.json']);
});

test('a save that breaks off anywhere leaves the drawing whole, and its earlier texts', async () => {
  let clock = Date.now();
  const now = () => clock;
  const { meta } = await open({ now }).save(drawing('0'));
  // How many file calls succeed before all later ones fail. It grows by one each round, so the
  // save breaks off one call later each time.
  let steps = 1;
  for (let isDone = false; !isDone; steps++) {
    let left = steps;
    const dying = Object.fromEntries(
      Object.entries(ipcFs).map(([name, run]) => {
        const step = (...args: unknown[]) =>
          left-- > 0 ? run(...(args as [never, never])) : Promise.reject(new Error('gone'));
        return [name, step];
      }),
    ) as unknown as LibraryFs;
    const before = await open({ now }).get(meta.id);
    const next = { ...drawing(`${steps}`), id: meta.id };
    // A save can succeed although calls were refused, because failures in noting it in the index
    // or in clearing up are swallowed. Only `left >= 0` tells that no call was refused and that
    // the loop may end.
    isDone = await open({ now, fs: dying })
      .save(next)
      .then(
        () => left >= 0,
        () => false,
      );
    // Makes the lock that the broken save left old enough to be taken over without waiting.
    clock += 20_000;
    const library = open({ now });
    const { meta: listed } = await library.get(meta.id);
    // The list has to agree with the drawing's own file, whether the broken save got as far as
    // that or not.
    expect(await titles(library)).toEqual([listed.title]);
    await library.save({ ...drawing(`after ${steps}`), id: meta.id, baseUpdatedAt: listed.updatedAt });
    const revisions = await library.listRevisions(meta.id);
    const texts = await Promise.all(revisions.map(async ({ id }) => (await library.getRevision(id)).vnl));
    // If the save broke off after replacing `drawing.vnl` but before `meta.json`, the former text
    // lies in `rev/1.vnl` while nextRev is still 1. The save above then enters it as rev 1 and the
    // half-saved text as rev 2.
    expect(texts).toContain(before.vnl);
  }
  // Shows that the loop did break the save at many places and did not end in its first rounds.
  expect(steps).toBeGreaterThan(20);
});

test('what another computer’s index lacks, or has damaged, is read from the drawings themselves', async () => {
  const library = open();
  const { meta } = await library.save(drawing('a'));
  for (const title of ['b', 'c']) await library.save(drawing(title));
  const { items } = await json('index.json');
  await library.save({ ...drawing('a2'), id: meta.id });
  // A cloud service brings an older index, of which one entry is damaged.
  const older = [items[0], null, { id: '../x', title: '', updatedAt: '' }, { ...items[1], title: 7 }];
  await folder.write('index.json', JSON.stringify({ version: 1, items: older }));
  // This library still remembers its own saves; the one opened in the next line has to look into
  // the drawings' files.
  expect(await titles(library)).toEqual(['a2', 'b', 'c']);
  expect(await titles()).toEqual(['a2', 'b', 'c']);
  await folder.write('index.json', '{"version":1,"ite');
  expect(await titles(open(), 'c')).toEqual(['c']);
  expect(await library.rebuildIndex()).toBe(3);
  expect((await json('index.json')).items).toHaveLength(3);
});

// Each row has a name, the text of the lock at a given time, and the longest wait in ms, or null
// when the lock never comes free. A time ahead of this clock doesn't count: the age then runs from
// when the lock was first seen.
test.each([
  ['abandoned', (now: number) => JSON.stringify({ owner: 'b', at: now - 11_000 }), 0],
  [
    'left by a computer whose clock is ahead',
    (now: number) => JSON.stringify({ owner: 'b', at: now + 3_600_000 }),
    10_000,
  ],
  ['still empty, and then abandoned', () => '', 10_000],
  ['held', (now: number) => JSON.stringify({ owner: 'b', at: now }), null],
])('a lock that is %s', async (_, lock, waits) => {
  let clock = 1_000_000_000_000;
  const times = {
    now: () => clock,
    // Only moves the clock, so no real time passes. The held lock gets a new text at each look,
    // which starts its age again until the waiting time is over.
    sleep: async (ms: number) => {
      clock += ms;
      if (waits === null) await folder.write('index.lock', lock(clock)); // its owner saves one drawing after the other
    },
  };
  await folder.write('index.lock', lock(clock));
  const saved = open(times).save(drawing('a'));
  if (waits === null)
    return expect(saved).rejects.toThrow('Kütüphane başka biri tarafından kilitli; biraz sonra deneyin.');
  await saved;
  // The 200 ms leave room for two looks, as an age is noticed only at the next one.
  expect(clock - 1_000_000_000_000).toBeLessThanOrEqual(waits + 200);
  expect(await folder.names()).not.toContain('index.lock');
});

test('who was taken for dead saves after the one who took over, and leaves that one’s lock alone', async () => {
  const { meta } = await open().save(drawing('a'));
  const slow = { ...ipcFs };
  let takenOver = false;
  // Takes over in the middle of the slow save, once its new `meta.json` is written aside but not
  // yet renamed. A clock 60 s ahead makes the slow lock look abandoned.
  slow.writeFile = async (name, data, options) => {
    await ipcFs.writeFile(name, data, options);
    if (takenOver || !name.includes('meta.json')) return;
    takenOver = true;
    await open({ now: () => Date.now() + 60_000 }).save({ ...drawing('quick'), id: meta.id });
    // A third writer's lock, so the slow one finds a text that is not its own. Its time is so old
    // that the second attempt needn't wait.
    await folder.write('index.lock', '{"owner":"c","at":1}');
  };
  await open({ fs: slow }).save({ ...drawing('slow'), id: meta.id });
  expect(await titles()).toEqual(['slow']);
  // Rev 1 is the text of `a` and rev 2 that of `quick`, so the slow save began anew from what the
  // quick one had stored.
  expect((await open().listRevisions(meta.id)).map(({ rev }) => rev)).toEqual([2, 1]);
  // Title and text match what is stored, but tags and note don't, so it can't pass for the same
  // save sent twice.
  await expect(
    open({ fs: slow }).save({ ...drawing('slow'), id: meta.id, baseUpdatedAt: meta.updatedAt, note: 'x', tags: ['x'] }),
  ).rejects.toMatchObject({ name: 'ConflictError' });
});

test('a folder that is gone is not an empty one, and no new one takes its place', async () => {
  const library = open();
  await library.save(drawing('a'));
  const away = await folder.move();
  await expect(library.list({})).rejects.toMatchObject({ name: 'OfflineError' });
  // Fails on the lock file, which is written before any folder is made.
  await expect(library.save(drawing('b'))).rejects.toMatchObject({ name: 'OfflineError' });
  await away.back();
  expect(await titles(library)).toEqual(['a']);
});

test('a share for whose absence Windows has no code is offline, too', async () => {
  const away = () => Promise.reject(Object.assign(new Error('unknown error'), { code: 'UNKNOWN' }));
  const share = { ...ipcFs, readFile: away, readdir: away, writeFile: away, mkdir: away };
  await expect(open({ fs: share }).list({})).rejects.toMatchObject({ name: 'OfflineError' });
  await expect(open({ fs: share }).save(drawing('a'))).rejects.toMatchObject({ name: 'OfflineError' });
});

test('a name leads to no other file', async () => {
  const library = open({ userName: '../index' });
  await library.save(drawing('a'));
  // The name would become part of a path, and `favorites/../index.json` is the index itself. The
  // save above only writes it into files.
  await expect(library.addFavorite('x')).rejects.toThrow('../index');
  await expect(library.get('../drawings')).rejects.toThrow();
  expect(await titles(library)).toEqual(['a']);
});

test('a save over a deleted drawing becomes a new one; sent again, it is the same', async () => {
  const library = open({ maxRevisions: 2 });
  const { meta } = await library.save(drawing('a'));
  await library.remove(meta.id);
  await expect(library.get(meta.id)).rejects.toThrow('Çizim silinmiş.');
  const again = { ...drawing('b'), id: meta.id, newId: 'b'.repeat(15), baseUpdatedAt: meta.updatedAt };
  const saved = await library.save(again);
  expect(saved.meta).toMatchObject({ id: 'b'.repeat(15), ownerId: 'Ayşe', deleted: false });
  // The old id is still that of a deleted drawing, but `newId` is found with the same content, so
  // its meta comes back without another revision.
  expect(await library.save(again)).toEqual(saved);
  expect(await titles(library)).toEqual(['b']);
  const { id } = saved.meta;
  for (const title of ['1', '2', '3']) await library.save({ ...drawing(title), id });
  // The three saves store `b`, `1` and `2` as revs 1 to 3. With two kept, rev 1 goes, and its file
  // too.
  expect((await library.listRevisions(id)).map(({ rev }) => rev)).toEqual([3, 2]);
  expect(await folder.names(`drawings/${id}/rev`)).toEqual(['2.vnl', '3.vnl']);
  const copy = await library.duplicate(id);
  expect(copy.title).toBe('3 (kopya)');
  expect(JSON.parse((await library.get(copy.id)).vnl).id).not.toBe('document');
});

test('comments and templates', async () => {
  const library = open();
  const { meta } = await library.save(drawing('a', { thumbPng: new Uint8Array([1, 2]) }));
  expect(await library.getThumb(meta.id)).toHaveLength(2);
  const comment = await library.addComment(meta.id, ` ${'x'.repeat(2500)}`);
  // Trimmed first and cut afterwards, so the leading space takes none of the 2000 characters.
  expect(comment.text).toHaveLength(2000);
  await expect(library.addComment(meta.id, '  ')).rejects.toMatchObject({ status: 400 });
  const comments = `drawings/${meta.id}/comments.json`;
  await folder.write(comments, JSON.stringify([null, { id: 7 }, comment]));
  await expect(open({ userName: 'Ali' }).deleteComment(comment.id)).rejects.toThrow('Yalnızca kendi yorumunuzu');
  // Null is not counted, but the entry with a wrong id is. A drawing without a file counts 0.
  expect(await library.commentCounts([meta.id, 'none'])).toEqual(
    new Map([
      [meta.id, 2],
      ['none', 0],
    ]),
  );
  // Half a list is no JSON, so the next comment starts a new list and the old text is kept under
  // another name.
  await folder.write(comments, '[{"text":"half');
  await library.addComment(meta.id, 'next');
  const kept = (await folder.names(`drawings/${meta.id}`)).find((name) => name.includes('bozuk')) ?? '';
  expect(await folder.read(`drawings/${meta.id}/${kept}`)).toBe('[{"text":"half');

  const template = await library.publishTemplate({ title: 'T', vnl: 'v', thumbPng: new Uint8Array([1]) });
  // A damaged template must not keep the others from being listed.
  await folder.write('templates/damaged/meta.json', '{');
  await library.updateTemplate(template.id, { category: 'K' });
  expect(await library.listTemplates()).toEqual([{ ...template, category: 'K', updatedAt: expect.any(String) }]);
  expect(template.thumbUrl).toBe('data:image/png;base64,AQ==');
  await library.removeTemplate(template.id);
  await expect(library.getTemplate(template.id)).rejects.toThrow('Şablon bulunamadı.');
});
