import { EventEmitter } from 'node:events';
import { mkdir, mkdtemp, readdir, readFile, rm, symlink, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { archiveWrite } from '#backend/archive/archive.ts';
import { DataService } from '#backend/data/DataService.ts';
import type { LanDataHooks } from '#backend/data/lanHooks.ts';
import { loadKind, saveKind } from '#backend/data/recordChannels.ts';
import { writesSettled } from '#backend/files/fileWriter.ts';
import { listFiles } from '#backend/files/verifiedCopy.ts';
import { folder } from '#backend/platform/desktop.ts';
import type { AppWindow } from '#backend/platform/window.ts';
import { Demo } from './Demo.ts';
import { demoHandlers } from './demoChannels.ts';

vi.mock('#backend/platform/desktop.ts');

/** Its page is a new one as soon as it is loaded anew. */
class FakeWindow extends EventEmitter {
  closed = false;
  reload = vi.fn(async () => {
    this.emit('navigate');
  });
}

let home = '';
const at = (...names: string[]) => path.join(home, ...names);

async function put(name: string, content: string): Promise<void> {
  await mkdir(path.dirname(at(name)), { recursive: true });
  await writeFile(at(name), content);
}
const write = (data: DataService, text: string) =>
  archiveWrite(data, 'Projeler/A/paper.txt', new TextEncoder().encode(text));

/** One run of the application. */
async function run() {
  const data = new DataService(at('app'), () => {});
  const window = new FakeWindow();
  const demo = new Demo(data, () => window as unknown as AppWindow);
  await demo.init().catch(() => {});
  const page = demoHandlers(data, demo);
  return {
    data,
    demo,
    page,
    window,
    /** Prints in the way in which the application answers its page. */
    print: (text: string) => data.requests.answer('archive:write', () => write(data, text)),
    /** Until the new page may ask for its records. */
    reloaded: () => data.heldSaves.caughtUp(),
    keys: () => data.takeNotices().map(({ key }) => key),
  };
}

/** The user's own files, each with its bytes. */
async function own(): Promise<Record<string, string>> {
  const files = (await listFiles(at('data'))).filter((name) => !name.startsWith('_Demo/'));
  return Object.fromEntries(
    await Promise.all(files.map(async (name) => [name, await readFile(at('data', name), 'latin1')])),
  );
}
const stage = async () => JSON.parse(await readFile(at('app/demo.json'), 'utf8'));

beforeEach(async () => {
  home = await mkdtemp(path.join(tmpdir(), 'trivane-demo-'));
  vi.mocked(folder).mockResolvedValue(at('documents'));
  vi.stubEnv('TRIVANE_DATA_ROOT', at('data'));
  const { data, print } = await run();
  for (const text of ['"old"', '"own"']) await saveKind(data, 'weldlog', text);
  await print('own');
});
afterEach(async () => {
  vi.unstubAllEnvs();
  await writesSettled(); // the last run may still be writing its settings
  await rm(home, { recursive: true });
});

test('what the user has typed last stays theirs, and what they try in the demo is gone with it', async () => {
  const { data, demo, page, print, reloaded, keys } = await run();
  const started = page['demo:start']();
  const typed = saveKind(data, 'welders', '"typed meanwhile"');
  expect(await started).toMatchObject({ ok: true, root: at('data/_Demo'), localSeeds: expect.anything() });
  const late = saveKind(data, 'welders', '"typed last"');
  await reloaded();
  await Promise.all([typed, late]);
  const before = await own();
  expect(before['Veri/welders.json']).toBe('"typed last"');
  expect(demo.state.active).toBe(true);
  expect(await page['demo:start']()).toEqual({ ok: true, already: true });

  expect(await loadKind(data, 'weldlog')).toContain('Demo Rafineri Projesi');
  await saveKind(data, 'weldlog', '"tried"');
  await print('of the example');
  expect((await page['demo:status']()).drawings[0]).toMatch(/^01 .*\.velkor$/);

  const ended = page['demo:end']();
  void saveKind(data, 'weldlog', '"tried last"');
  expect(await ended).toEqual({ ok: true, removed: true });
  void saveKind(data, 'weldlog', '"tried after the end"');
  await reloaded();
  expect(await loadKind(data, 'weldlog')).toBe('"own"');
  expect(await own()).toEqual(before);
  expect(await readdir(at('data'))).not.toContain('_Demo');
  expect([demo.state.active, keys(), await stage()]).toEqual([false, ['demoEnded'], { active: false }]);
});

test.each(['demo:start', 'demo:end'] as const)(
  'a paper that is under way at "%s" ends where it began, and one that is asked for later nowhere',
  async (change) => {
    const { data, page, print, reloaded } = await run();
    if (change === 'demo:end') {
      await page['demo:start']();
      await reloaded();
    }
    const slowDisk = Promise.withResolvers<void>();
    const early = data.requests.answer('export:save', () => slowDisk.promise.then(() => write(data, 'early')));
    const changed = page[change]();
    const isHeld = () => Promise.race([data.requests.answer('probe', () => false).catch(() => {}), sleep(20, true)]);
    await expect.poll(isHeld).toBe(true);
    const late = expect(print('late')).rejects.toThrow('sayfa yeniden yükleniyor');
    slowDisk.resolve();
    await Promise.all([early, changed, reloaded(), late]);
    if (change === 'demo:start') await page['demo:end']();
    expect((await own())['Projeler/A/paper.txt']).toBe(change === 'demo:start' ? 'early' : 'own');
    expect(await readdir(at('data'))).not.toContain('_Demo');
  },
);

test('on a computer in a network the last changes reach the server before the demo cuts it off', async () => {
  const { data, page, reloaded } = await run();
  const heard: string[] = [];
  data.setLanHooks({
    isActive: async () => true,
    save: async (kind: string, text: string) => void heard.push(`${kind} ${text}`),
    flush: async () => void heard.push('flushed'),
    beforeDemo: async () => {},
    onDemo: (on: boolean) => void heard.push(on ? 'demo' : 'back'),
  } as Partial<LanDataHooks> as LanDataHooks);
  const typed = saveKind(data, 'welders', '1');
  await page['demo:start']();
  void saveKind(data, 'field', '2');
  await reloaded();
  await typed;
  await page['demo:end']();
  expect(heard).toEqual(['welders 1', 'field 2', 'flushed', 'demo', 'back']);
  expect(Object.keys(await own())).not.toContain('Veri/field.json');
});

/** What lies there instead of a demo's folder. */
const strangers: [what: string, put: () => Promise<unknown>, why: string][] = [
  ['a folder of the user', () => put('data/_Demo/notes.txt', 'mine'), 'demo klasörü değil'],
  ['a marker of something else', () => put('data/_Demo/.trivane-demo', '{"kind":"other"}'), 'demo klasörü değil'],
  [
    'a link to an empty folder',
    async () => {
      await mkdir(at('else'));
      await symlink(at('else'), at('data/_Demo'), 'junction');
    },
    'sembolik bağlantı',
  ],
  [
    'a link to other data',
    async () => {
      await put('else/.trivane-demo', '{"kind":"trivane-demo"}');
      await symlink(at('else'), at('data/_Demo'), 'junction');
    },
    'sembolik bağlantı',
  ],
];
test.each(strangers)('%s is never written over nor removed', async (_, lay, why) => {
  await lay();
  const before = await own();
  const there = await readdir(at('data/_Demo'));
  for (let runs = 0; runs < 2; runs++) {
    const { page, demo, data, reloaded } = await run();
    await expect(page['demo:start']()).rejects.toThrow(why);
    expect(await loadKind(data, 'weldlog')).toBe('"own"');
    expect(demo.state.active).toBe(false);
    await page['demo:end']();
    await reloaded();
  }
  expect(await readdir(at('data/_Demo'))).toEqual(there);
  expect(await own()).toEqual(before);
});

test('a demo goes on after a restart, unless its folder is gone or can not be opened', async () => {
  await (await run()).page['demo:start']();
  const next = await run();
  expect(next.demo.state).toEqual({ active: true, startedAt: (await stage()).startedAt });
  expect(await loadKind(next.data, 'weldlog')).toContain('Demo Rafineri Projesi');

  await rm(at('data/_Demo/Veri'), { recursive: true });
  await put('data/_Demo/Veri', 'no folder');
  const broken = await run();
  expect([broken.demo.state.active, broken.demo.root(), broken.keys()]).toEqual([false, null, ['demoUnopened']]);
  expect(await loadKind(broken.data, 'weldlog')).toBe('"own"');

  await rm(at('data/_Demo/.trivane-demo'));
  const gone = await run();
  expect([gone.demo.state.active, gone.keys(), await stage()]).toEqual([false, ['demoMissing'], { active: false }]);
  expect(await readdir(at('data/_Demo'))).toContain('Veri');
});

test('the greeting learns who has worked here and what was chosen', async () => {
  const { page } = await run();
  expect(await page['demo:status']()).toMatchObject({
    onboarding: null,
    existingUser: true,
    evidence: ['Veri/weldlog.json', 'Yedekler', 'Projeler'],
  });
  const choose = page['demo:onboarding'] as (choice: unknown, done?: unknown) => Promise<object>;
  expect(await choose('else')).toMatchObject({ choice: 'empty', done: true });
  const chosen = await choose('demo', false);
  const { onboarding, evidence } = await page['demo:status']();
  expect([chosen, evidence[0]]).toEqual([onboarding, 'userData/onboarding.json']);
  expect(chosen).toMatchObject({ choice: 'demo', done: false });
});
