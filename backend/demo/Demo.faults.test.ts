// What a computer does to a demo: the process dies at any step, the disk is full, another program holds a file.
import { execFileSync, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdir, mkdtemp, readdir, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DataService } from '#backend/data/DataService.ts';
import { loadKind, saveKind } from '#backend/data/recordChannels.ts';
import { listFiles } from '#backend/files/verifiedCopy.ts';
import { fillDisk, mountSmallDisk, unmountSmallDisk } from '../../bench/torture/smallDisk.ts';
import { Demo } from './Demo.ts';

let home = '';
beforeEach(async () => {
  home = await mkdtemp(path.join(tmpdir(), 'trivane-demo-faults-'));
});
afterEach(async () => {
  vi.unstubAllEnvs();
  await rm(home, { recursive: true });
});

/** One run of the application with the folders in this one. */
async function run(folder = home) {
  vi.stubEnv('TRIVANE_DATA_ROOT', path.join(folder, 'data'));
  const data = new DataService(path.join(folder, 'app'), () => {});
  const demo = new Demo(data, () => null);
  await demo.init();
  const then = <Answer>(change: Promise<Answer>) => change.finally(() => data.heldSaves.caughtUp());
  return { data, demo, start: () => then(demo.start()), end: () => then(demo.end()) };
}

async function own(folder = home): Promise<Record<string, string>> {
  const root = path.join(folder, 'data');
  const files = (await listFiles(root)).filter((name) => !/^_Demo\/|others\.tmp$/.test(name));
  return Object.fromEntries(
    await Promise.all(files.map(async (name) => [name, await readFile(path.join(root, name), 'utf8')])),
  );
}
const folders = (folder = home) => readdir(path.join(folder, 'data'));

/** Begins and ends a demo, and is killed when that many of its steps on the disk are done. */
const KILLED = `
  import fs from 'node:fs/promises';
  import { syncBuiltinESMExports } from 'node:module';
  const [folder, steps] = process.argv.slice(1);
  let left = Number(steps);
  const counted = (name, place) => {
    const step = fs[name];
    fs[name] = async (...args) => {
      if (!/demo\\.json$|_Demo(.(Veri(.weldlog\\.json)?|\\.trivane-demo))?$/.test(args[place])) return step(...args);
      if (left-- === 0) process.kill(process.pid, 'SIGKILL');
      await step(...args);
      if (left-- === 0) process.kill(process.pid, 'SIGKILL');
    };
  };
  counted('rename', 1);
  counted('rm', 0);
  syncBuiltinESMExports();
  process.env.TRIVANE_DATA_ROOT = folder + '/data';
  const { DataService } = await import(${JSON.stringify(new URL('../data/DataService.ts', import.meta.url))});
  const { Demo } = await import(${JSON.stringify(new URL('Demo.ts', import.meta.url))});
  const data = new DataService(folder + '/app', () => {});
  const demo = new Demo(data, () => null);
  for (const change of ['start', 'end']) {
    await demo[change]();
    await data.heldSaves.caughtUp();
  }`;

test('whatever step the process dies at, nothing of the user has changed and no demo is left in the end', async () => {
  const folder = (steps: number) => path.join(home, String(steps));
  const killed = async (steps: number) => {
    const child = spawn(process.execPath, ['--input-type=module', '-e', KILLED, folder(steps), String(steps)]);
    const [code] = await once(child, 'close');
    return code !== 0;
  };
  let found = '';
  for (let first = 0; !found.endsWith('over'); first += 5) {
    const some = Array.from({ length: 5 }, (_, more) => first + more);
    for (const steps of some) await saveKind((await run(folder(steps))).data, 'weldlog', '"own"');
    const before = await own(folder(first));
    const isKilled = await Promise.all(some.map(killed));
    for (const [i, steps] of some.entries()) {
      const { demo, data, end } = await run(folder(steps));
      found += isKilled[i] ? (demo.state.active ? 'demo ' : 'own ') : 'over';
      expect(await own(folder(steps))).toEqual(before);
      if (demo.state.active) {
        expect(await loadKind(data, 'weldlog')).toContain('Demo');
        await end();
      }
      expect(await loadKind(data, 'weldlog')).toBe('"own"');
      await expect.poll(() => folders(folder(steps))).not.toContain('_Demo');
    }
  }
  expect(found).toMatch(/^(own ){5,}(demo ){2,}(own ){5,}(over)+$/);
});

test('a full disk starts no demo and keeps none', async ({ skip }) => {
  await mkdir(home, { recursive: true });
  if (!mountSmallDisk(home)) skip('only root can mount a small file system');
  try {
    const { data, demo, start, end } = await run();
    await saveKind(data, 'weldlog', '"own"');
    const before = await own();
    for (const free of [0, 200_000]) {
      await fillDisk(home, free);
      await expect(start()).rejects.toThrow('ENOSPC');
      expect([demo.state.active, await loadKind(data, 'weldlog')]).toEqual([false, '"own"']);
      expect(await folders()).not.toContain('_Demo');
    }
    await fillDisk(home, 20_000_000);
    await start();
    await fillDisk(home, 0);
    expect(await end()).toEqual({ ok: true, removed: true });
    expect((await run()).demo.state.active).toBe(false);
    expect([await own(), await folders()]).toEqual([before, expect.not.arrayContaining(['_Demo'])]);
  } finally {
    unmountSmallDisk(home);
  }
});

test('what another program holds open is removed when it is free', async ({ skip }) => {
  const { data, start, end } = await run();
  await saveKind(data, 'weldlog', '"own"');
  await start();
  const held = path.join(home, 'data/_Demo/Çıktılar/a.pdf');
  await mkdir(held);
  if (!mountSmallDisk(held)) skip('only root can keep a folder from being removed');
  try {
    expect(await end()).toMatchObject({ removed: false, error: expect.stringContaining('EBUSY') });
    expect(await loadKind(data, 'weldlog')).toBe('"own"');
    await expect(start()).rejects.toThrow('EBUSY');
    expect(await loadKind(data, 'weldlog')).toBe('"own"');
  } finally {
    execFileSync('umount', [held]);
  }
  await run();
  await expect.poll(() => folders()).not.toContain('_Demo');
});
