import { mkdir, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openFiles, saveFile } from '../platform/dialogs.ts';
import type { AppWindow } from '../platform/window.ts';
import { documentHandlers } from './documentChannels.ts';
import { deliverPath, newShellState } from './shellState.ts';

vi.mock('../platform/dialogs.ts');

let folder = '';
const at = (...names: string[]) => path.join(folder, ...names);
const drawing = { content: '{"new":true}', path: null, suggestedName: 'Joint', saveAs: false };

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-documents-'));
});
afterEach(async () => {
  vi.unstubAllEnvs();
  vi.resetAllMocks();
  await rm(folder, { recursive: true });
});

function opened(sources: Partial<Parameters<typeof documentHandlers>[1]> = {}) {
  const shell = newShellState();
  const window = { notify: vi.fn(), focus: vi.fn() };
  shell.mainWindow = window as unknown as AppWindow;
  const none = { fieldRecord: async () => null, demoDrawingsDir: () => null };
  return { shell, window, page: documentHandlers(shell, { ...none, ...sources }) };
}

test('a drawing of the older kind is saved beside itself under the new ending', async () => {
  await writeFile(at('a.VNL'), 'old');
  const { page } = opened();
  const saved = await page['doc:save']({ ...drawing, path: at('a.VNL') });
  expect(saved).toEqual({ path: at('a.velkor'), name: 'a.velkor', converted: true });
  expect(await readFile(at('a.VNL'), 'utf8')).toBe('old');
  expect(await page['doc:readPath'](at('a.velkor'))).toEqual({ path: at('a.velkor'), content: drawing.content });
});

test('an existing drawing beside the older one is not overwritten unasked', async () => {
  await writeFile(at('a.velkor'), 'another drawing');
  const { page } = opened();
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

test('the page reads by path only what it was given', async () => {
  await mkdir(at('demo', 'deeper'), { recursive: true });
  for (const name of ['secret.velkor', 'bound.velkor', 'notes.txt', 'demo/a.vnl', 'demo/deeper/b.vnl'])
    await writeFile(at(name), 'x');
  const { shell, page } = opened({
    fieldRecord: async () => JSON.stringify({ sessions: [{ drawing: { kind: 'file', path: at('bound.velkor') } }] }),
    demoDrawingsDir: () => at('DEMO'),
  });
  shell.readable.add(at('notes.txt'));
  shell.readable.add(at('gone.velkor'));
  const read = async (name: string) => (await page['doc:readPath'](at(name)))?.content ?? null;
  const names = ['secret.velkor', 'bound.velkor', 'notes.txt', 'gone.velkor', 'demo/a.vnl', 'demo/deeper/b.vnl'];
  expect(await Promise.all(names.map(read))).toEqual([null, 'x', null, null, 'x', null]);

  vi.mocked(openFiles).mockResolvedValue([at('secret.velkor')]);
  expect(await page['doc:pickPath']()).toEqual({ path: at('secret.velkor'), name: 'secret.velkor' });
  expect(await read('secret.velkor')).toBe('x');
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
