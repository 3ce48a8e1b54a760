// What the archive holds is written only when something on it has changed: of each file the archive knows from what
// content it was made, whatever clocks and dates say.
import type { ReactNode } from 'react';
import { api } from '#bridge/api.ts';
import { quietMoment } from '#ui/page/quietMoment.ts';
import { unhurried } from '#ui/page/unhurried.ts';
import { printedMarkup, printSheet } from '#ui/print/print.ts';
import type { PrintPrefs } from '#ui/print/printPrefs.ts';
import { isLongSheet, newSheetPrinter, type SheetPrinter } from '#ui/print/sheetPrinter.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { eachOf, type WorkbookParts, writeWorkbook } from '#ui/workbook/xlsx.ts';

interface ArchivedWorkbook {
  archiveRel: string;
  parts(): WorkbookParts;
}
interface ArchivedPrint {
  archiveRel: string;
  /** Drawn to learn its content, and once more when this page prints it. */
  sheet(): ReactNode;
  paper: PrintPrefs;
}

/**
 * Writes the file without a question or a message. A `printer` prints without holding the page; a long print gets one
 * of its own.
 */
export async function archiveFile(file: ArchivedWorkbook | ArchivedPrint, printer?: SheetPrinter): Promise<void> {
  const { archiveRel: rel } = file;
  const language = currentLanguage();
  const markup = 'parts' in file ? '' : printedMarkup(file.sheet());
  const content = 'parts' in file ? await workbookDigest(file.parts()) : await printDigest(markup, file.paper);
  if (await api.archive.isMadeFrom({ rel, madeFrom: content })) return;
  /** Who changes the language meanwhile gets a file of which nobody knows what it was made from. */
  const madeFrom = () => (currentLanguage() === language ? content : undefined);
  if ('parts' in file) {
    const data = await writeWorkbook(file.parts());
    await api.archive.write({ rel, data, madeFrom: madeFrom() });
    return;
  }
  const { paper: pageSize, landscape } = file.paper;
  const sheet = { rel, landscape, pageSize };
  const own = !printer && isLongSheet(markup) ? newSheetPrinter() : undefined;
  const isPrinted = await (printer ?? own)?.print(markup, { ...sheet, madeFrom: content });
  void own?.end();
  if (isPrinted) return;
  await quietMoment(); // a print takes the page for a tenth of a second and more
  await printSheet(file.sheet, () => api.archive.printPdfTo({ ...sheet, madeFrom: madeFrom() }));
}

/** Stands for all that is written in the workbook. */
async function workbookDigest(parts: WorkbookParts): Promise<string> {
  const texts: string[] = [];
  await unhurried(eachOf(parts, (part) => texts.push(JSON.stringify(part, whole))));
  return digest(texts);
}

/** React numbers its ids through the whole run. */
const printDigest = (markup: string, paper: PrintPrefs) =>
  digest([JSON.stringify(paper), markup.replaceAll(/_r_\w+_/g, '')]);

/** Maps and pictures would become empty objects and long lists. */
const whole = (_: string, value: unknown) => {
  if (value instanceof Map) return [...value];
  return value instanceof Uint8Array ? new TextDecoder('latin1').decode(value) : value;
};

/** Another version of the application may write the same content in another way. */
async function digest(texts: string[]): Promise<string> {
  const content = new Blob([await api.appVersion(), '\n', ...texts]);
  const bytes = new Uint8Array(await crypto.subtle.digest('SHA-256', await content.arrayBuffer()));
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}
