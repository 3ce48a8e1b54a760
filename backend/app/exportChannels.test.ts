import { mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { saveFile } from '#backend/platform/dialogs.ts';
import type { AppWindow } from '#backend/platform/window.ts';
import { exportHandlers } from './exportChannels.ts';
import { newShellState } from './shellState.ts';

vi.mock('#backend/platform/dialogs.ts');

const bytes = new Uint8Array([80, 75, 3, 4]);
let folder = '';
beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-exports-'));
});
afterEach(async () => {
  vi.unstubAllEnvs();
  vi.resetAllMocks();
  await rm(folder, { recursive: true });
});

function opened() {
  const shell = newShellState();
  const pdf = vi.fn(async () => Buffer.from('%PDF-'));
  shell.mainWindow = { pdf } as unknown as AppWindow;
  const archiveCopyBytes = vi.fn(async (rel: string) => `/archive/${rel}`);
  const page = exportHandlers(shell, { archiveWrite: archiveCopyBytes, archiveCopyBytes, demoOutputDir: () => null });
  return { shell, pdf, archiveCopyBytes, page };
}

test('an unattended export takes its name from the page, and its copy goes to the archive', async () => {
  vi.stubEnv('TRIVANE_EXPORT_OUT', path.join(folder, 'new'));
  const { page, archiveCopyBytes } = opened();
  const file = { data: bytes, defaultName: 'Report.XLSX', ext: 'xlsx', archiveRel: 'Projeler/P/r.xlsx' };
  const written = path.join(folder, 'new', 'Report.xlsx');
  expect(await page['export:save'](file)).toEqual({ path: written, archived: '/archive/Projeler/P/r.xlsx' });
  expect([...(await readFile(written))]).toEqual([...bytes]);
  expect(archiveCopyBytes).toHaveBeenCalledWith('Projeler/P/r.xlsx', bytes);
});

test('the ending of an export leads to no other folder', async () => {
  vi.mocked(saveFile).mockResolvedValue(path.join(folder, 'view'));
  const file = { data: bytes, defaultName: 'view', ext: 'x/../.profile' };
  await expect(opened().page['export:save'](file)).rejects.toThrow('Geçersiz dosya türü.');
  expect(await readdir(folder)).toEqual([]);
});

test('a cancelled dialog writes nothing', async () => {
  vi.mocked(saveFile).mockResolvedValue(null);
  const { page, pdf } = opened();
  expect(await page['export:save']({ data: bytes, defaultName: 'a.png', ext: 'png' })).toBeNull();
  expect(await page['print:pdf']({ defaultName: 'a' })).toBeNull();
  expect(pdf).not.toHaveBeenCalled();
});

test.each([
  ['nothing said', {}, ['A4', true, false]],
  ['upright on its own page rules', { landscape: false, pageSize: 'A3', cssPage: true }, ['A3', false, true]],
  ['a size that no printer has', { pageSize: 'a4' as 'A4' }, ['A4', true, false]],
] as const)('printing with %s', async (_, sheet, expected) => {
  vi.mocked(saveFile).mockResolvedValue(path.join(folder, 'sheet'));
  const { page, pdf } = opened();
  const printed = await page['print:pdf']({ defaultName: 'sheet', ...sheet });
  expect(printed).toEqual({ path: path.join(folder, 'sheet.pdf'), archived: null });
  expect(pdf).toHaveBeenCalledWith(...expected);
});

test('a sheet is printed into the archive without a question', async () => {
  const { shell, page, pdf } = opened();
  expect(await page['print:pdfTo']({ rel: 'Projeler/A/b.PDF' })).toEqual({ path: '/archive/Projeler/A/b.PDF' });
  expect(pdf).toHaveBeenCalledWith('A4', true);
  for (const rel of ['Projeler/A/b.xlsx', 'Veri/b.pdf'])
    await expect(page['print:pdfTo']({ rel })).rejects.toThrow('Geçersiz PDF arşiv yolu.');

  const print = vi.fn(async (_html: string, _paper: unknown) => Buffer.from('%PDF-'));
  const printer = { print, end: async () => {}, ended: new Promise(() => {}) };
  shell.mainWindow = { printer: async () => printer } as unknown as AppWindow;
  const apart = { print: Number(await page['print:begin']({ document: '' })), html: '<p>' };
  await page['print:pdfTo']({ rel: 'Projeler/A/b.pdf', landscape: false, apart });
  expect(print).toHaveBeenCalledWith('<p>', expect.objectContaining({ landscape: false, preferCSSPageSize: false }));
  expect(saveFile).not.toHaveBeenCalled();

  shell.mainWindow = null;
  expect(await page['print:pdfTo']({ rel: 'Projeler/A/b.pdf' })).toBeNull();
});

test('a long print is saved when it is whole; one that is broken off leaves nothing', async () => {
  vi.mocked(saveFile).mockResolvedValue(path.join(folder, 'log.pdf'));
  const { shell, page } = opened();
  const { promise: ended, resolve: end } = Promise.withResolvers<void>();
  const printer = { print: async (html: string) => Buffer.from(html), end: async () => end(), ended };
  const window = { printer: vi.fn(async () => printer) };
  shell.mainWindow = window as unknown as AppWindow;
  const begin = () => page['print:begin']({ defaultName: 'log', archiveRel: 'a.pdf', document: '<style>' });

  const broken = Number(await begin());
  await page['print:piece']({ print: broken, place: 0, html: 'x' });
  expect(await page['print:end']({ print: broken, save: false })).toBeNull();
  expect(await readdir(folder)).toEqual([]);
  await expect(page['print:piece']({ print: broken, place: 1, html: 'y' })).rejects.toThrow('sona ermiş');

  printer.ended = new Promise(() => {});
  const print = Number(await begin());
  await page['print:piece']({ print, place: 0, html: 'whole' });
  const saved = { path: path.join(folder, 'log.pdf'), archived: '/archive/a.pdf' };
  expect(await page['print:end']({ print, save: true })).toEqual(saved);
  expect(await readFile(saved.path, 'utf8')).toBe('whole');
  expect(window.printer).toHaveBeenCalledWith('<style>');

  vi.mocked(saveFile).mockResolvedValue(null);
  expect(await begin()).toBeNull();
});

test('a failed print keeps the older file', async () => {
  const file = path.join(folder, 'sheet.pdf');
  await writeFile(file, 'older');
  vi.mocked(saveFile).mockResolvedValue(file);
  const { page, pdf } = opened();
  pdf.mockRejectedValue(new Error('the page is gone'));
  await expect(page['print:pdf']({ defaultName: 'sheet' })).rejects.toThrow('the page is gone');
  expect(await readdir(folder)).toEqual(['sheet.pdf']);
  expect(await readFile(file, 'utf8')).toBe('older');
});
