/*
 * Checks that the record files on disk and the engine's records stay in step in both directions.
 * Most tests put a document in place, start or restart an engine on the same root, and read the
 * names of the welders back from the file. They go through first imports, edits from outside,
 * damaged files, lost logs, restored backups and crashes. `flush` comes before a file is read,
 * because the engine writes it with a delay.
 */
import { readdir, readFile, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import { exists } from '#backend/files/missingFile.ts';
import { ALL, as, del, ids, newRoot, openEngine, put } from './engine.fixture.ts';

// Some tests replace the store's `write` or silence the console, which must not reach the next
// test, even after a failure.
afterEach(() => void vi.restoreAllMocks());

const welders = (...list: object[]) => ({ cardSeq: { 2025: 9 }, welders: list });
const ALI = { id: 'a', name: 'Ali', cardNo: 'KK-2025-0001' };
const VELI = { id: 'v', name: 'Veli', cardNo: 'KK-2025-0001' };

/**
 * The first engine is there to set up the folder and tell the path of the file. The one that is
 * returned finds the document without having records of it, and so imports it.
 */
async function openWith(document: object, indent = 0) {
  const root = await newRoot();
  const first = await openEngine(root);
  await first.engine.close();
  const file = first.store.file('welders');
  await writeFile(file, JSON.stringify(document, null, indent));
  return { root, file, ...(await openEngine(root)) };
}

const readWelders = async (file: string) => {
  const { welders } = JSON.parse(await readFile(file, 'utf8'));
  return welders.map(({ name }: { name: string }) => name).join(' ');
};

test('the first start takes over what is there, as it is', async () => {
  const { engine, file, store } = await openWith(welders(ALI, VELI), 2); // both have one number: it stands on paper
  const text = await readFile(file, 'utf8');
  await engine.flush();
  // The document was indented by two, so a rewrite in another layout would show as well as changed
  // values.
  expect(await readFile(file, 'utf8')).toBe(text);
  expect(engine.history('wd.welder|v')).toMatchObject([{ d: VELI, by: { user: 'İlk içe aktarma' } }]);
  // Veli sends the number that he shares with Ali, but it was his before. It is not new to the
  // record, so it is not counted on.
  const [result] = await engine.applyOps([put('wd.welder|v', 1, { cardNo: VELI.cardNo, phone: '1' })], as('can'));
  expect(result?.status).toBe('ok');
  expect(await store.read('weldlog')).toEqual({ content: null });
});

test('the file follows the records, once for many changes', async () => {
  const { engine, store } = await openEngine(await newRoot(), { materializeDelay: 100 });
  const write = vi.spyOn(store, 'write');
  // The list names both welders before they exist; their records come with the next two changes.
  await engine.applyOps([put('wd.root|_', 0, { welders: ids('a', 'v') })], as('can'));
  await engine.applyOps([put('wd.welder|a', 0, ALI)], as('can'));
  await engine.applyOps([put('wd.welder|v', 0, { ...VELI, cardNo: '' })], as('can'));
  await expect.poll(() => write.mock.calls.length).toBe(1);
  // Would write a second time if anything were still due, which the count below rules out.
  await engine.flush();
  expect(await readWelders(store.file('welders'))).toBe('Ali Veli');
  expect(write).toHaveBeenCalledTimes(1);
});

test.each([
  ['changed', 'Ali Can', welders({ ...ALI, phone: '9' }, { ...VELI, name: 'Can' }), 'Dosyadan (dış değişiklik)'],
  ['one less', 'Veli', welders(VELI), 'Dosyadan (dış değişiklik)'],
  ['one more', 'Ali Veli Can', welders(ALI, VELI, { id: 'c', name: 'Can' }), 'Dosyadan (dış değişiklik)'],
  ['only written otherwise', 'Ali Veli', welders(ALI, VELI), 'İlk içe aktarma'],
])('what has changed in the file while no server ran: %s', async (_, names, document, author) => {
  const { root, engine, file } = await openWith(welders(ALI, VELI));
  await engine.close();
  // The indent makes the text differ in each case, so the last one differs in its layout alone.
  await writeFile(file, JSON.stringify(document, null, 1));
  const next = await openEngine(root);
  await next.engine.flush();
  expect(await readWelders(file)).toBe(names);
  // The newest change tells where it came from. When only the layout is new, nothing may follow
  // the first import.
  expect((await next.engine.changes(0, ALL))?.entries.at(-1)?.by.user).toBe(author);
});

test.each([
  ['missing', null],
  ['damaged', '{"welders":['],
  ['empty', ''],
])('a file that is %s is written from the records, not from an older copy', async (_, text) => {
  const { root, engine, file } = await openWith(welders(ALI));
  await engine.flush(); // from here on there is a copy without Veli
  await engine.applyOps([put('wd.root|_', 1, { welders: ids('a', 'v') }), put('wd.welder|v', 0, VELI)], as('can'));
  await engine.close();
  if (text === null) await rm(file);
  else await writeFile(file, text);
  const next = await openEngine(root);
  await next.engine.flush();
  // The older copy knows only Ali, so Veli's name shows that the records were used.
  expect(await readWelders(file)).toBe('Ali Veli');
  // A single entry: Veli was neither deleted for being absent from the file nor brought in a
  // second time.
  expect(next.engine.history('wd.welder|v')).toHaveLength(1);
});

test('records that the server has lost come back from their file, and newer ones stay', async () => {
  const root = await newRoot();
  const { engine, store } = await openEngine(root, { segmentSize: 1 });
  await engine.applyOps([put('wd.root|_', 0, { welders: ids('a', 'v') })], as('can'));
  await engine.applyOps([put('wd.welder|a', 0, ALI)], as('can'));
  await engine.applyOps([put('wd.welder|v', 0, { id: 'v', name: 'Veli' })], as('can'));
  await engine.close();
  const lan = path.join(store.dataDir, 'lan');
  // With the snapshot, the copies and the first two logs gone, Ali is known only from the file and
  // Veli only from what is left of the log.
  for (const lost of [
    'kayitlar.json',
    'yedek',
    'gunluk/degisiklik-0000000002.jsonl',
    'gunluk/degisiklik-0000000001.jsonl',
  ])
    await rm(path.join(lan, lost), { recursive: true });
  // Veli is not in this file. That must not be taken for a deletion, since the file may be older
  // than his record.
  await writeFile(store.file('welders'), JSON.stringify(welders(ALI)));
  const next = await openEngine(root);
  await next.engine.flush();
  expect(await readWelders(store.file('welders'))).toBe('Ali Veli');
});

test('a restored backup takes the place of the records', async () => {
  const { engine, file, store } = await openWith(welders(ALI, VELI));
  await engine.flush();
  await store.backupAll();
  await engine.applyOps([del('wd.welder|v', 1), put('wd.welder|c', 0, { id: 'c', name: 'Can' })], as('can'));
  await engine.applyOps([put('wd.welder|a', 1, { name: 'Oya' })], as('can'));

  const release = await engine.holdFiles();
  // Holding the files first lets the pending rewrite finish, so the file shows all three changes
  // before the backup replaces it.
  expect(await readWelders(file)).toBe('Oya Can');
  const [backup] = (await store.backups?.listBackups())?.slice(-1) ?? [];
  await store.restore(backup?.stamp ?? '');
  await engine.applyOps([put('wd.welder|a', 2, { phone: '5' })], as('can')); // a rewrite is due, and has to wait
  // Has to come before the release: the waiting rewrite would otherwise put the records over the
  // restored file.
  await engine.reconcileFromDisk();
  release();
  await engine.flush();
  expect(await readWelders(file)).toBe('Ali Veli');
  // The name is Ali again as in the backup, but the phone, written after the restore, is kept.
  expect(JSON.parse(await readFile(file, 'utf8')).welders[0]).toEqual({ ...ALI, phone: '5' });
});

test.each([['before'], ['after']])('a crash just %s a file was replaced takes no newer change back', async (when) => {
  const { root, engine, store } = await openWith(welders(ALI));
  await engine.flush();
  const lan = path.join(store.dataDir, 'lan');
  await engine.applyOps([put('wd.welder|a', 1, { name: 'Oya' })], as('can'));
  const write = store.write.bind(store);
  // In both cases the engine only learns that writing failed. In the second the file has been
  // replaced all the same, and holds a state the engine does not know to be its own.
  const crash = vi.spyOn(store, 'write').mockImplementation(async (...file) => {
    if (when === 'after') await write(...file);
    throw new Error('the process ends here');
  });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await engine.flush();
  await engine.applyOps([put('wd.welder|a', 2, { name: 'Ece' })], as('can'));
  await engine.close();
  crash.mockRestore();
  const next = await openEngine(root);
  await next.engine.flush();
  expect(await readWelders(store.file('welders'))).toBe('Ece');
  // The import and the two renamings. A fourth entry would mean that the file's older state had
  // been taken for a change from outside.
  expect(next.engine.history('wd.welder|a')).toHaveLength(3);
  expect(await exists(path.join(lan, 'cakisma'))).toBe(false);
});

test('values of the file that meet others are kept', async () => {
  const { engine, file, store } = await openWith(welders(ALI));
  // While the files are held the engine cannot write Dila over the document that is put there
  // next.
  const release = await engine.holdFiles();
  await engine.applyOps([put('wd.welder|d', 0, { id: 'd', name: 'Dila' })], as('can'));
  await writeFile(file, JSON.stringify(welders(ALI, { id: 'd', name: 'Deniz' })));
  await engine.reconcileFromDisk(['welders']);
  release();
  const folder = path.join(store.dataDir, 'lan', 'cakisma');
  const [name = ''] = await readdir(folder);
  const kept = JSON.parse(await readFile(path.join(folder, name), 'utf8'));
  // Both sides have added `d` under different names, with no common earlier state to decide
  // between them.
  expect(kept).toMatchObject({ type: 'reconcile', kind: 'welders', conflicts: [{ rk: 'wd.welder|d' }] });
  // The file's value is kept as a change, so it can still be found whatever the record says.
  expect(kept.ops).toMatchObject([{ set: { name: 'Deniz' } }]);
});
