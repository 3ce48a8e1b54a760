import { execFileSync } from 'node:child_process';
import { mkdir, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openFiles, saveFile } from '#backend/platform/dialogs.ts';
import type { AppWindow } from '#backend/platform/window.ts';
import { documentHandlers } from './documentChannels.ts';
import { KnownDrawings } from './knownDrawings.ts';
import { deliverPath, newShellState } from './shellState.ts';

vi.mock('#backend/platform/dialogs.ts');

let folder = '';
const at = (...names: string[]) => path.join(folder, ...names);
const drawing = { content: '{"new":true}', path: null, version: null, suggestedName: 'Joint', saveAs: false };

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-documents-'));
});
afterEach(async () => {
  vi.unstubAllEnvs();
  vi.resetAllMocks();
  for (const known of runs.splice(0)) await known.settled();
  await rm(folder, { recursive: true });
});

const runs: KnownDrawings[] = [];

/** A run of the application. `named` is what an earlier version's records name. */
function opened(sources: Partial<Parameters<typeof documentHandlers>[1]> = {}, named: string[] = []) {
  const shell = newShellState();
  const window = { notify: vi.fn(), focus: vi.fn() };
  shell.mainWindow = window as unknown as AppWindow;
  const known = new KnownDrawings(at('app', 'drawings.json'), async () => named);
  runs.push(known);
  const none = { known, fieldRecord: async () => null, demoDrawingsDir: () => null, notify: vi.fn() };
  return { shell, window, page: documentHandlers(shell, { ...none, ...sources }) };
}

test('a drawing of the older kind is saved beside itself under the new ending', async () => {
  await writeFile(at('a.VNL'), 'old');
  const { page } = opened({}, [at('a.VNL')]);
  const saved = await page['doc:save']({ ...drawing, path: at('a.VNL') });
  expect(saved).toEqual({ path: at('a.velkor'), name: 'a.velkor', converted: true });
  expect(await readFile(at('a.VNL'), 'utf8')).toBe('old');
  expect(await page['doc:readPath'](at('a.velkor'))).toEqual({ path: at('a.velkor'), content: drawing.content });
});

test('an existing drawing beside the older one is not overwritten unasked', async () => {
  await writeFile(at('a.velkor'), 'another drawing');
  const { page } = opened({}, [at('a.vnl')]);
  vi.mocked(saveFile).mockResolvedValueOnce(null).mockResolvedValueOnce(at('b.velkor'));
  expect(await page['doc:save']({ ...drawing, path: at('a.vnl') })).toBeNull();
  const saved = await page['doc:save']({ ...drawing, path: at('a.vnl') });
  expect(saved).toEqual({ path: at('b.velkor'), name: 'b.velkor', converted: true });
  expect(vi.mocked(saveFile).mock.calls[0]?.[1]).toMatchObject({ proposal: at('a.velkor') });
  expect(await readFile(at('a.velkor'), 'utf8')).toBe('another drawing');
});

test.each([
  ['an untitled drawing', { suggestedName: '' }, 'cizim.velkor'],
  ['a title that is no file name', { suggestedName: 'a/b:c?' }, 'a_b_c_.velkor'],
  ['save as', { path: '/d/a.VNL', saveAs: true }, '/d/a.velkor'],
  ['a file that is no drawing', { path: '/d/weldlog.json' }, 'Joint.velkor'],
])('%s proposes a name', async (_, given, proposal) => {
  vi.mocked(saveFile).mockResolvedValue(at('chosen.Velkor'));
  const saved = await opened().page['doc:save']({ ...drawing, ...given });
  expect(vi.mocked(saveFile).mock.calls[0]?.[1]).toMatchObject({ proposal });
  expect(saved).toEqual({ path: at('chosen.Velkor'), name: 'chosen.Velkor', converted: false });
});

test('a name typed without its ending asks again before it replaces a file', async () => {
  await writeFile(at('taken.velkor'), 'another drawing');
  vi.mocked(saveFile).mockResolvedValueOnce(at('taken')).mockResolvedValueOnce(at('free'));
  const saved = await opened().page['doc:save'](drawing);
  expect(vi.mocked(saveFile).mock.calls[1]?.[1]).toMatchObject({ proposal: at('taken.velkor') });
  expect(saved?.path).toBe(at('free.velkor'));
  expect(await readdir(folder)).toEqual(['free.velkor', 'taken.velkor']);
});

test.each([
  ['', 'Joint.velkor'],
  ['fixed.VELKOR', 'fixed.VELKOR'],
])('an unattended run saves into "%s" without a dialog', async (place, name) => {
  vi.stubEnv('TRIVANE_SAVE_OUT', at('out', place));
  expect(await opened().page['doc:save'](drawing)).toMatchObject({ path: at('out', name) });
  expect(saveFile).not.toHaveBeenCalled();
});

test('a drawing of an earlier run is saved without a question, one that nobody has chosen is not', async () => {
  for (const name of ['chosen.velkor', 'dropped.velkor', 'other.velkor']) await writeFile(at(name), 'old');
  const first = opened();
  vi.mocked(openFiles).mockResolvedValue([at('chosen.velkor')]);
  await first.page['doc:open']();
  first.shell.readable.add(at('dropped.velkor'));
  await runs[0]?.settled();

  const { page } = opened();
  const names = ['chosen.velkor', 'dropped.velkor', 'other.velkor'];
  for (const name of names) await page['doc:save']({ ...drawing, path: at(name) });
  expect(vi.mocked(saveFile).mock.calls).toMatchObject([[{}, { proposal: at('other.velkor') }]]);
  const stored = await Promise.all(names.map((name) => readFile(at(name), 'utf8')));
  expect(stored).toEqual([drawing.content, drawing.content, 'old']);
});

test('the page reads by path only what it was given', async () => {
  await mkdir(at('demo', 'deeper'), { recursive: true });
  for (const name of ['secret.velkor', 'bound.velkor', 'notes.txt', 'demo/a.vnl', 'demo/deeper/b.vnl'])
    await writeFile(at(name), 'x');
  const { shell, page } = opened(
    {
      fieldRecord: async () => JSON.stringify({ sessions: [{ drawing: { kind: 'file', path: at('bound.velkor') } }] }),
      demoDrawingsDir: () => at('DEMO'),
    },
    [at('bound.velkor')],
  );
  shell.readable.add(at('notes.txt'));
  shell.readable.add(at('gone.velkor'));
  const read = async (name: string) => (await page['doc:readPath'](at(name)))?.content ?? null;
  const names = ['secret.velkor', 'bound.velkor', 'notes.txt', 'gone.velkor', 'demo/a.vnl', 'demo/deeper/b.vnl'];
  expect(await Promise.all(names.map(read))).toEqual([null, 'x', null, null, 'x', null]);

  vi.mocked(openFiles).mockResolvedValue([at('secret.velkor')]);
  expect(await page['doc:pickPath']()).toEqual({ path: at('secret.velkor'), name: 'secret.velkor' });
  expect(await read('secret.velkor')).toBe('x');
});

test('a drawing that a field session names, but that the user has never chosen, is read when they agree', async () => {
  for (const name of ['moved.velkor', 'private.velkor']) await writeFile(at(name), name);
  const fieldRecord = async () => JSON.stringify({ kind: 'file', path: at('private.velkor') });
  const { page } = opened({ fieldRecord });
  vi.mocked(openFiles)
    .mockResolvedValueOnce(null)
    .mockResolvedValueOnce([at('moved.velkor')]);
  const read = () => page['doc:readPath'](at('private.velkor'));
  expect([await read(), await read()]).toEqual([null, { path: at('moved.velkor'), content: 'moved.velkor' }]);
  expect(vi.mocked(openFiles).mock.lastCall?.[1]).toMatchObject({ proposal: at('private.velkor') });
});

test.skipIf(process.platform === 'win32')('a named pipe is no drawing: reading it might never end', async () => {
  execFileSync('mkfifo', [at('pipe.velkor')]);
  const { shell, page } = opened();
  deliverPath(shell, at('pipe.velkor'));
  expect(await page['doc:readPath'](at('pipe.velkor'))).toBeNull();
  vi.mocked(openFiles).mockResolvedValue([at('pipe.velkor')]);
  await expect(page['doc:open']()).rejects.toThrow('Dosya değil.');
});

test('a handed-over drawing goes to the page once: at once, or when it asks', () => {
  const { shell, window, page } = opened();
  deliverPath(shell, '/d/first.velkor');
  deliverPath(shell, '/d/later.velkor');
  expect(window.notify).not.toHaveBeenCalled();
  expect(page['doc:pendingPath']()).toBe('/d/later.velkor');
  deliverPath(shell, '/d/third.velkor');
  expect(window.notify.mock.calls).toEqual([['doc:openPath', '/d/third.velkor']]);
  expect(window.focus).toHaveBeenCalledTimes(3);
  expect(page['doc:pendingPath']()).toBeNull();
});
