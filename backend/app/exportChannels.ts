// Files that the page produced, and the page itself printed to PDF.
import { writeAtomic } from '#backend/files/fileWriter.ts';
import { demoDir, outputPath } from '#backend/files/outputPath.ts';
import { joinPdfs } from '#backend/platform/joinPdfs.ts';
import type { Printer } from '#backend/platform/printer.ts';
import { printRequest } from '#backend/platform/printing.ts';
import type { AppWindow } from '#backend/platform/window.ts';
import type { ExportRequests, PageSize, PrintPdf, SavedExport } from '#bridge/exports.ts';
import type { Handlers } from '#bridge/requests.ts';
import { isArchiveRel } from '#model/archive/archiveRel.ts';
import { toldError } from '#model/errText.ts';
import { hasExt, safeName } from '#model/fileName.ts';
import type { ShellState } from './shellState.ts';

const PRINT_PAGE_SIZES: readonly PageSize[] = ['A4', 'A3', 'Letter', 'Legal', 'Tabloid'];

export interface ExportTargets {
  /** Writes into the archive; answers the path. */
  archiveWrite(rel: string, bytes: Uint8Array, madeFrom?: string): Promise<string>;
  /** Writes a copy into the archive; answers its path, or null when there is none. Never fails. */
  archiveCopyBytes(rel: string, bytes: Uint8Array): Promise<string | null>;
  /** The folder of the demo's outputs while demo mode is on. */
  demoOutputDir(): string | null;
}

interface RunningPrint {
  /** Where it is to be saved; null for one that prints sheets of the archive. */
  file: string | null;
  archiveRel: string | undefined;
  printer: Printer;
  pieces: Buffer[];
}

export function exportHandlers(shell: ShellState, targets: ExportTargets): Handlers<ExportRequests> {
  const proposal = (name: string) => demoDir(targets.demoOutputDir(), name);

  async function write(file: string, bytes: Uint8Array, archiveRel?: string): Promise<SavedExport> {
    await writeAtomic(file, bytes);
    return { path: file, archived: archiveRel ? await targets.archiveCopyBytes(archiveRel, bytes) : null };
  }

  function pdfPath(window: AppWindow, defaultName: string): Promise<string | null> {
    const name = safeName(defaultName);
    const filters = [{ name: 'PDF', extensions: ['pdf'] }];
    return outputPath(window, { variable: 'TRIVANE_PDF_OUT', ext: 'pdf', name, proposal: proposal(name), filters });
  }

  async function printPdf({ defaultName, landscape, pageSize, cssPage, archiveRel }: PrintPdf) {
    const window = shell.mainWindow;
    const file = window && (await pdfPath(window, defaultName));
    if (!file) return null;
    return write(file, await window.pdf(printPageSize(pageSize), landscape !== false, cssPage === true), archiveRel);
  }

  const prints = new Map<number, RunningPrint>();
  let lastPrint = 0;
  function running(print: number): RunningPrint {
    const found = prints.get(print);
    if (!found) throw toldError('Yazdırma sona ermiş.', 'The print has ended.');
    return found;
  }

  return {
    'export:save': async ({ data, defaultName, ext, archiveRel }) => {
      if (shell.mainWindow === null) return null;
      if (!/^[a-z0-9]{1,8}$/i.test(ext)) throw toldError('Geçersiz dosya türü.', 'This is no type of file.'); // it is put behind what the user has chosen
      const name = safeName(defaultName);
      const filters = [{ name: ext.toUpperCase(), extensions: [ext] }];
      const query = { variable: 'TRIVANE_EXPORT_OUT', ext, name, proposal: proposal(name), filters };
      const file = await outputPath(shell.mainWindow, query);
      return file === null ? null : write(file, data, archiveRel);
    },
    'print:pdf': printPdf,
    'print:pdfTo': async ({ rel, madeFrom, landscape, pageSize, apart }) => {
      if (!isArchiveRel(rel) || !hasExt(rel, 'pdf'))
        throw toldError('Geçersiz PDF arşiv yolu.', 'This is no path of the archive for a PDF.');
      const window = shell.mainWindow;
      if (window === null || window.closed) return null;
      const paper = [printPageSize(pageSize), landscape !== false] as const;
      const bytes = await (apart
        ? running(apart.print).printer.print(apart.html, printRequest(...paper, false))
        : window.pdf(...paper));
      return { path: await targets.archiveWrite(rel, bytes, madeFrom) };
    },
    'print:begin': async ({ defaultName, document, archiveRel }) => {
      const window = shell.mainWindow;
      if (window === null) return null;
      const file = defaultName === undefined ? null : await pdfPath(window, defaultName);
      if (defaultName !== undefined && !file) return null;
      const printer = await window.printer(document);
      const print = ++lastPrint;
      prints.set(print, { file, archiveRel, printer, pieces: [] });
      void printer.ended.then(() => prints.delete(print));
      return print;
    },
    'print:piece': async ({ print, place, html }) => {
      const { pieces, printer } = running(print);
      pieces[place] = await printer.print(html);
    },
    'print:end': async ({ print, save }) => {
      const ended = prints.get(print);
      if (!ended) return null;
      const { file, archiveRel, printer, pieces } = ended;
      await printer.end();
      return save && file !== null ? write(file, await joinPdfs(pieces), archiveRel) : null;
    },
    'wps:pdf': ({ defaultName }) => printPdf({ defaultName, landscape: true }),
  };
}

export function printPageSize(value: unknown): PageSize {
  return PRINT_PAGE_SIZES.find((size) => size === value) ?? 'A4';
}
