import type { ReactNode } from 'react';
import { api } from '../../bridge/api.ts';
import { hasBridge } from '../../bridge/channels.ts';
import type { SavedExport } from '../../bridge/exports.ts';
import { showProgress } from './longWork.ts';
import { paperMm } from './paperMm.ts';
import { type Content, type FormFile, printedMarkup, printSheet, savePdf } from './print.ts';
import { emptyDocument } from './printPages.tsx';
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
  return long === '' ? saved : printApart(long, prefs, file);
}

/** The window would stand still for as long as it prints. Now one sees that it does, and can end it. */
async function printApart(markup: string, { paper, landscape }: PrintPrefs, file: FormFile) {
  const [width, height] = paperMm(paper, landscape);
  const rule = `@page { size: ${width}mm ${height}mm; margin: ${MARGIN}mm }`;
  const print = await api.longPrint.begin({ ...file, document: emptyDocument(file.defaultName, rule) });
  if (print === null) return null;
  let isEnded = false;
  const breakOff = () => {
    isEnded = true;
    api.longPrint.end({ print, save: false }).catch(() => {}); // it has ended by itself
  };
  const progress = showProgress({ unit: 'pages', end: breakOff });
  try {
    await api.longPrint.piece({ print, place: 0, html: sheetMarkup(markup) });
    return isEnded ? null : await api.longPrint.end({ print, save: true });
  } catch (cause) {
    if (isEnded) return null;
    breakOff();
    throw cause;
  } finally {
    progress.over();
  }
}
