// Two instances on one data root, as on a network drive.
import { mkdtemp, readdir, readFile, rename, rm, stat, utimes, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DataService } from './DataService.ts';
import { DataStore } from './DataStore.ts';
import { loadKind, saveKind } from './recordChannels.ts';

vi.mock('node:fs/promises', { spy: true });

let root = '';
let now = new Date(2025, 2, 7, 14, 5, 9);
const open = () => new DataStore(root, () => now, { backups: false });

/** The contents of the conflict copies. */
async function contents(): Promise<string[]> {
  const names = (await readdir(path.join(root, 'Veri'))).filter((name) => name.includes('.cakisma-'));
  return Promise.all(names.sort().map((name) => readFile(path.join(root, 'Veri', name), 'utf8')));
}

beforeEach(async () => {
  root = await mkdtemp(path.join(tmpdir(), 'trivane-conflicts-'));
  now = new Date(2025, 2, 7, 14, 5, 9);
});
afterEach(async () => {
  vi.resetAllMocks();
  await rm(root, { recursive: true });
});

test('of two that save in the same moment neither takes the other for what it knew', async () => {
  const [a, b] = [open(), open()];
  await a.write('welders', '"first"');
  await b.read('welders');
  const { rename: move } = await vi.importActual<typeof import('node:fs/promises')>('node:fs/promises');
  vi.mocked(rename).mockImplementation(async (from, to) => {
    if (to === a.file('welders')) await sleep(30); // a slow drive
    await move(from, to);
  });
  const written = await Promise.all([a.write('welders', '"a"'), b.write('welders', '"b"')]);
  const kept = written.flatMap(({ conflict }) => conflict ?? []);
  const [live, other] = await Promise.all([a.file('welders'), ...kept].map((file) => readFile(file, 'utf8')));
  expect([live, other].sort()).toEqual(['"a"', '"b"']);
});

test('it is the content that makes another version, not the time', async () => {
  const store = open();
  await store.write('field', '"mine"');
  for (const text of ['"mine"', '"next"']) {
    await writeFile(store.file('field'), text); // by another instance
    expect(await store.write('field', '"next"')).toEqual({});
  }
  const { atime, mtime } = await stat(store.file('field'));
  await writeFile(store.file('field'), '"else"');
  await utimes(store.file('field'), atime, mtime);
  await store.write('field', '"last"');
  expect(await contents()).toEqual(['"else"']);
});

test('what was read ahead counts only while the file is the same', async () => {
  await open().init();
  for (const [ahead, now] of [
    ['"one"', '"one"'],
    ['"one"', '"two"'],
  ] as const) {
    const store = open();
    await writeFile(store.file('weldlog'), ahead);
    await store.readAhead('weldlog');
    if (now !== ahead) await writeFile(store.file('weldlog'), now); // by another instance
    expect(await store.read('weldlog')).toEqual({ content: now });
    expect(await store.write('weldlog', '"mine"')).toEqual({});
  }
});

test('of each hour the newest ten copies of a record stay', async () => {
  const [a, b] = [open(), open()];
  await Promise.all([a.read('weldlog'), b.read('weldlog')]);
  for (let i = 0; i < 26; i++) {
    now = new Date(2025, 2, 7, i < 13 ? 14 : 15, 0, i);
    await (i % 2 ? a : b).write('weldlog', String(i));
  }
  // What was written last in an hour was replaced in the next one.
  expect(await contents()).toEqual(
    [2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24].map(String),
  );
});

test('of the drawing sessions the newest copy stays, and the user hears of it once in each run', async () => {
  vi.stubEnv('TRIVANE_DATA_ROOT', root);
  const runs = ['a', 'b'].map((name) => new DataService(path.join(root, name), () => {}));
  for (const run of runs) await loadKind(run, 'oturum');
  for (const text of ['1', '2', '3', '4', '5', '6'])
    await saveKind(runs[Number(text) % 2] as DataService, 'oturum', text);
  vi.unstubAllEnvs();
  expect(runs.map((run) => run.takeNotices().map(({ key }) => key))).toEqual([['writeConflict'], ['writeConflict']]);
  expect(await contents()).toEqual(['5']);
});
