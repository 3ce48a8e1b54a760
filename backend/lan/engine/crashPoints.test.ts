import { cpSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import path from 'node:path';
import { expect, test, vi } from 'vitest';
import { ALL, as, newRoot, openEngine, put } from './engine.fixture.ts';

/** `before` sees the disk as a crash would leave it: no two changes happen at once. */
const disk = vi.hoisted(() => ({ before: () => {}, last: Promise.resolve<unknown>(undefined) }));

vi.mock('node:fs/promises', async (original) => {
  const real = await original<Record<string, (...args: unknown[]) => Promise<unknown>>>();
  const inTurn = (name: string, before = () => {}) => ({
    [name]: (...args: unknown[]) => {
      const done = disk.last.then(() => {
        before();
        return real[name]?.(...args);
      });
      disk.last = done.catch(() => {});
      return done;
    },
  });
  const changes = ['copyFile', 'link', 'rename', 'writeFile'].map((name) => inTurn(name, () => disk.before()));
  return Object.assign({ ...real }, ...changes, ...['mkdir', 'rm', 'rmdir'].map((name) => inTurn(name)));
});

/** A data root as a crash has left it, and the welders that were answered as saved before. */
interface Left {
  root: string;
  saved: readonly string[];
}

async function startWith({ root, saved }: Left) {
  const { engine } = await openEngine(root, { materializeDelay: 60_000, snapshotDelay: 60_000 });
  const { records } = await engine.snapshot(ALL);
  const names = records.flatMap(({ rk, d }) => (rk.startsWith('wd.welder|') ? [d.name] : []));
  expect(names).toEqual(expect.arrayContaining([...saved]));
  const first = records.find(({ rk }) => rk === 'wd.welder|a');
  expect(first?.d.colleague).toBe(names.length > 1 ? names.at(-1) : undefined);
  return { engine, rev: first?.rev ?? 0 };
}

/** A server that finds what was left, and works on. Answers what the wanted moments of that would leave. */
async function live(left: Left, edits: number, isWanted = (_: number) => true): Promise<Left[]> {
  const moments: Left[] = [];
  const copies = await newRoot();
  let { saved } = left;
  let moment = 0;
  disk.before = () => {
    if (!isWanted(moment++)) return;
    const root = path.join(copies, String(moment));
    // Nobody waits here until the lock of a killed process counts as dead.
    const filter = (file: string) => !file.endsWith('.kilit.tmp');
    cpSync(left.root, root, { recursive: true, preserveTimestamps: true, filter });
    moments.push({ root, saved });
  };
  const { engine, rev } = await startWith(left);
  for (let more = 0; more < edits; more++) {
    const id = `${saved.length}-${moment}`;
    const edit = put('wd.welder|a', rev + more, { colleague: id });
    await engine.applyOps([put(`wd.welder|${id}`, 0, { id, name: id }), edit], as('can'));
    saved = [...saved, id];
    await engine.flush();
  }
  disk.before = () => {};
  return moments;
}

test('whenever the server is killed, and killed again after that, all that was answered as saved is there', async () => {
  const root = await newRoot();
  const { engine, store } = await openEngine(root);
  await engine.close();
  await writeFile(store.file('welders'), JSON.stringify({ welders: [{ id: 'a', name: 'Ali' }] }));
  const moments = await live({ root, saved: ['Ali'] }, 2);
  for (const [place, left] of moments.entries()) {
    const next = (place * 7) % 20;
    for (const again of await live(left, 1, (moment) => moment === next)) await startWith(again);
  }
});
