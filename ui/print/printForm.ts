import type { ReactNode } from 'react';
import { hasBridge } from '#bridge/channels.ts';
import type { SavedExport } from '#bridge/exports.ts';
import { paperMm } from './paperMm.ts';
import { type Content, type FormFile, printedMarkup, printSheet, savePdf } from './print.ts';
import { printApart } from './printApart.ts';
import type { PrintPrefs } from './printPrefs.ts';
import { isLongSheet, sheetMarkup } from './sheetPrinter.ts';

/** In mm, where the form itself says nothing. */
const MARGIN = 10;

/** Prints a form on the chosen paper and asks where to save it. Null when the user cancelled. */
export async function printForm(content: Content, prefs: PrintPrefs, file: FormFile): Promise<SavedExport | null> {
  let long = '';
  async function short(): Promise<ReactNode> {
    const made = typeof content === 'function' ? await content() : content;
    const markup = made === null || !hasBridge() ? '' : printedMarkup(made);
    if (!isLongSheet(markup)) return made;
    long = markup;
    return null;
  }
  const { paper, landscape } = prefs;
  const saved = await printSheet(short, () => savePdf({ ...file, pageSize: paper, landscape }));
  if (long === '') return saved;
  const [width, height] = paperMm(paper, landscape);
  const rule = `@page { size: ${width}mm ${height}mm; margin: ${MARGIN}mm }`;
  return printApart(file, { rule }, (send) => send(0, sheetMarkup(long)));
}
