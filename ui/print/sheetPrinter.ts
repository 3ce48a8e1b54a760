import { api } from '#bridge/api.ts';
import type { PrintPdfTo } from '#bridge/exports.ts';
import styles from './print.module.css';
import { emptyDocument } from './printApart.ts';

/** So many rows hold the window for half a second while they are printed. */
const MANY_ROWS = 400;

export const isLongSheet = (markup: string): boolean => markup.split('<tr').length > MANY_ROWS;

/** The markup as the styles of the document expect it. */
export const sheetMarkup = (markup: string): string => `<div class="${styles.sheet}">${markup}</div>`;

/** Prints sheets into the archive beside the application's own page, which goes on meanwhile. */
export interface SheetPrinter {
  /** False when it failed: then the page itself has to print. */
  print(markup: string, sheet: PrintPdfTo): Promise<boolean>;
  end(): Promise<void>;
}

/** It begins with the first sheet. */
export function newSheetPrinter(): SheetPrinter {
  let begun: Promise<number | null> | undefined;
  return {
    async print(markup, sheet) {
      begun ??= api.longPrint.begin({ document: emptyDocument(document.title, '') }).catch(() => null);
      const print = await begun;
      if (print === null) return false;
      return api.archive.printPdfTo({ ...sheet, apart: { print, html: sheetMarkup(markup) } }).then(
        () => true,
        () => false, // the page meets the same failure and tells it, unless only the printer was gone
      );
    },
    async end() {
      const print = await begun;
      if (typeof print === 'number') await api.longPrint.end({ print, save: false }).catch(() => {}); // it has ended by itself
    },
  };
}
