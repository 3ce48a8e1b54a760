/*
 * Tests how changes get into the journal on disk and come back at the next start. openWith() makes
 * edits that follow one another on a single weld, so its revision, sequence number and text can be
 * told from their count. Starts are tried by opening another engine on the same root, with the
 * first one closed, its files damaged, or still open. One test drives Journal alone, and two spy
 * on the sync of file handles to make it fail or to count it.
 */
import { appendFile, mkdir, open, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import { ALL, as, del, newRoot, openEngine, put } from './engine.fixture.ts';
import { Journal } from './Journal.ts';

// Some spies sit on the prototype shared by all file handles, so one left behind would reach later
// tests.
afterEach(() => void vi.restoreAllMocks());

const W = 'wl.weld|p/a';
/**
 * Builds on revision `rev`: edit(2) writes L3 and makes revision 3.
 */
const edit = (rev: number, more: object = {}) => put(W, rev, { id: 'a', line: `L${rev + 1}`, ...more });

/** Every change of a weld, each in a batch of its own; the server ends without a last word. */
async function openWith(changes: number, options: object = {}) {
  const root = await newRoot();
  const opened = await openEngine(root, options);
  for (let rev = 0; rev < changes; rev++) await opened.engine.applyOps([edit(rev)], as('can'));
  const lan = path.join(opened.store.dataDir, 'lan');
  return { root, lan, journal: path.join(lan, 'gunluk'), ...opened };
}

test('a start finds what was answered, with the newest changes and their ids', async () => {
  const { root, engine, journal } = await openWith(3, { segmentSize: 2 });
  const last = edit(3);
  await engine.applyOps([last, del('wl.weld|p/b', 1)], as('can'));
  // Files are named by the seq of their first line: with two changes to a file, 1 and 2 fill the
  // first, and 3 opens the second.
  expect((await readdir(journal)).sort()).toEqual(['degisiklik-0000000001.jsonl', 'degisiklik-0000000003.jsonl']);
  const next = await openEngine(root);
  expect(next.engine.serverId).toBe(engine.serverId);
  expect(await next.engine.snapshot(ALL)).toEqual(await engine.snapshot(ALL));
  expect(next.engine.history(W).map(({ chg }) => chg.line)).toEqual([
    [null, 'L1'],
    ['L1', 'L2'],
    ['L2', 'L3'],
    ['L3', 'L4'],
  ]);
  // Its baseRev of 3 is out of date by now, but the opId is known, so it counts as a repeat.
  expect(await next.engine.applyOps([last], as('can'))).toMatchObject([{ status: 'ok', reason: 'tekrar' }]);
});

test('a change that was taken long ago is not taken again', async () => {
  const sizes = { segmentSize: 2, tailSize: 1 };
  const { root, engine } = await openWith(0, sizes);
  const first = edit(0);
  await engine.applyOps([first], as('can'));
  for (let rev = 1; rev < 9; rev++) await engine.applyOps([edit(rev)], as('can'));
  await engine.close();
  const next = await openEngine(root, sizes);
  expect(next.engine.history(W).length).toBeLessThan(5); // the rest was not read again
  const [again] = await next.engine.applyOps([first], as('can'));
  // The answer carries the record as it stands now, not as the first change left it.
  expect(again).toMatchObject({ status: 'ok', reason: 'tekrar', record: { rev: 9 } });
});

test('large records fill neither a file nor the memory', async () => {
  const sizes = { segmentSize: 5000, tailSize: 5000, bytes: 100_000 };
  const folder = await newRoot();
  const entry = (seq: number) => {
    const by = { deviceId: 'd', user: 'can' };
    return { seq, at: '2025-03-07', rk: W, rev: seq, d: { id: 'a', note: `${seq}`.padEnd(10_000) }, by, chg: {} };
  };
  const journal = new Journal(folder, sizes);
  await journal.open(0);
  for (let seq = 1; seq <= 100; seq++) await journal.append([entry(seq)]);
  const kept = journal.since(0).length;
  expect([kept > 3, kept < 10, journal.since(99).map(({ seq }) => seq)]).toEqual([true, true, [100]]);
  await journal.close();
  // An entry takes a little over 10,000 bytes, so nine fit into 100,000 and ten do not: 100
  // entries at nine a file make 12 files.
  expect(await readdir(path.join(folder, 'gunluk'))).toHaveLength(12);
  const next = new Journal(folder, sizes);
  expect((await next.open(70)).map(({ seq }) => seq)).toEqual(Array.from({ length: 30 }, (_, place) => 71 + place));
  await next.append([entry(101)]);
  expect(next.since(100).map(({ seq }) => seq)).toEqual([101]);
  await next.close();
});

test('a line as others read it', async () => {
  const { engine, journal } = await openWith(0);
  await engine.applyOps([edit(0, { photo: 'x'.repeat(5000) })], as('can'));
  const [name = ''] = await readdir(journal);
  const line = JSON.parse(await readFile(path.join(journal, name), 'utf8'));
  expect(Object.keys(line)).toEqual(['seq', 'at', 'opId', 'rk', 'rev', 'd', 'by', 'chg']);
  // A long value is given in chg by its size: 5000 letters and the two quotes of its JSON make
  // 5002 bytes.
  expect(line.chg).toEqual({ id: [null, 'a'], line: [null, 'L1'], photo: [null, '<5002 bayt>'] });
});

// biome-ignore format: a table is read by columns
test.each<[string, damage: (lan: string) => Promise<unknown>]>([
  ['a line was cut off',                async (lan) => appendFile(path.join(lan, 'gunluk/degisiklik-0000000001.jsonl'), '{"seq":4,"rk":"wl.weld|p/a","d":{"li')],
  ['a line is damaged',                 async (lan) => appendFile(path.join(lan, 'gunluk/degisiklik-0000000001.jsonl'), '{"seq":4,\n')],
  ['there is no file of all records',   async (lan) => rm(path.join(lan, 'kayitlar.json'), { force: true })],
  ['the file of all records is damaged', async (lan) => writeFile(path.join(lan, 'kayitlar.json'), '{"seq":2,"rec')],
  ['the file of the server is damaged', async (lan) => writeFile(path.join(lan, 'sunucu.json'), '')],
  ['the journal has lost its start',    async (lan) => rm(path.join(lan, 'gunluk'), { recursive: true })],
])('a start when %s', async (_, damage) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { root, engine, lan } = await openWith(3);
  const before = await engine.snapshot(ALL);
  await engine.close(); // the day's copies are there
  await damage(lan);
  const next = await openEngine(root);
  expect(await next.engine.snapshot(ALL)).toEqual(before);
  expect(await next.engine.applyOps([edit(3)], as('can'))).toMatchObject([{ status: 'ok', record: { rev: 4 } }]);
  await next.engine.close();
  // Another start must find what was written after the damage: a cut-off line has no line end, and
  // a change appended straight behind it would be unreadable too.
  const last = await openEngine(root);
  expect((await last.engine.snapshot(ALL)).records).toMatchObject([{ d: { line: 'L4' } }]);
});

test('a file that is there but can not be read is not empty', async () => {
  const { root, engine, lan } = await openWith(1);
  await engine.close();
  await rm(path.join(lan, 'kayitlar.json'));
  // A directory in its place makes the read fail although something is there. Unlike with an
  // absent file, the start has to stop.
  await mkdir(path.join(lan, 'kayitlar.json'));
  await expect(openEngine(root)).rejects.toThrow();
});

test('what could not be written is taken back, and comes back with no start', async () => {
  const { root, engine, journal } = await openWith(2);
  const heard = vi.fn();
  engine.subscribe(heard);
  // Any handle leads to the prototype, and a spy there also catches the journal's own handles.
  const handle = await open(path.join(journal, 'degisiklik-0000000001.jsonl'));
  const files = Object.getPrototypeOf(handle);
  await handle.close();
  vi.spyOn(files, 'datasync').mockRejectedValueOnce(new Error('disk full'));
  const lost = [edit(2), put('wl.weld|p/b', 0, { id: 'b' })];
  // The lost batch would have had revision 3 and seq 3; both are free again for the second one.
  const answers = await Promise.allSettled([engine.applyOps(lost, as('can')), engine.applyOps([edit(2)], as('bora'))]);
  // The second one did not wait for the first to be written: it went with the next write.
  expect(answers).toMatchObject([{ reason: { message: 'disk full' } }, { value: [{ record: { rev: 3, seq: 3 } }] }]);
  expect(heard).toHaveBeenCalledTimes(1);
  // The lost opIds do not count as taken. The weld already has L3 from the other user, so that
  // edit uses up no seq and the new weld gets 4.
  expect(await engine.applyOps(lost, as('can'))).toMatchObject([
    { status: 'ok' },
    { status: 'ok', record: { seq: 4 } },
  ]);
  const next = await openEngine(root);
  expect(await next.engine.snapshot(ALL)).toEqual(await engine.snapshot(ALL));
});

test('batches that wait share a write', async () => {
  const { engine } = await openWith(1);
  const handle = await open(import.meta.filename);
  const sync = vi.spyOn(Object.getPrototypeOf(handle), 'datasync');
  await handle.close();
  const weld = (id: number) => put(`wl.weld|p/${id}`, 0, { id: String(id) });
  // All fifty are called before any is awaited; one after the other, each would need a sync of its
  // own.
  await Promise.all(Array.from({ length: 50 }, (_, id) => engine.applyOps([weld(id)], as('can'))));
  expect(sync.mock.calls.length).toBeLessThan(5);
});

test('pages of changes', async () => {
  const { engine } = await openWith(7, { tailSize: 2 });
  const page = async (since: number, limit?: number) => {
    const { seq, entries = [], more } = (await engine.changes(since, ALL, limit)) ?? {};
    return [seq, entries.map(({ rev }) => rev).join(''), more];
  };
  // A page's seq is where the next one goes on: with a limit of 1 it is 6, and `more` tells that 7
  // is still to come.
  expect(await page(5)).toEqual([7, '67', false]);
  expect(await page(5, 1)).toEqual([6, '6', true]);
  expect(await page(7)).toEqual([7, '', false]);
  // Undefined is not an empty page: 1 lies too far back for a tail of two, 8 is ahead of the
  // server, and NaN is no position.
  expect([await engine.changes(1, ALL), await engine.changes(8, ALL), await engine.changes(Number.NaN, ALL)]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});

test('copies of the last 30 days', async () => {
  // The engine reads `now` through the function, so the loop can move its clock. Starting at noon,
  // an hour's shift for summer time skips or doubles no date.
  let now = Date.parse('2025-03-01T12:00');
  const { engine, lan } = await openWith(0, { now: () => now });
  for (let day = 0; day < 32; day++, now += 86_400_000) await engine.flush();
  const days = (await readdir(path.join(lan, 'yedek'))).sort();
  // The 32nd day is 1 April; the copies of 1 and 2 March are gone, which leaves thirty.
  expect([days.length, days[0], days.at(-1)]).toEqual([30, '2025-03-03', '2025-04-01']);
  expect((await readdir(path.join(lan, 'yedek', '2025-04-01'))).sort()).toEqual(['kayitlar.json', 'sunucu.json']);
});
