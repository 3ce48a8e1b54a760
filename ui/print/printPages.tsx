// Documents that are drawn page by page. A few pages are printed like any sheet. For many the window would stand still, so
// the back end prints them elsewhere, some at a time, while one sees how far it is and can end it.
import type { ReactNode } from 'react';
import { hasBridge } from '#bridge/channels.ts';
import type { SavedExport } from '#bridge/exports.ts';
import { unhurried } from '#ui/page/unhurried.ts';
import { type Paper, paperMm } from './paperMm.ts';
import styles from './print.module.css';
import { type FormFile, printSheet, Sheet, savePdf } from './print.ts';
import { printApart } from './printApart.ts';

/** Each fills one sheet of paper from edge to edge; what is more of it is cut off. */
export type Pages = readonly ReactNode[];

/** So many hold the window for half a second. */
const FEW = 10;
/** That are printed at a time. */
const PIECE = 12;
/** Pieces on their way: the next one is drawn while others are printed. */
const AHEAD = 4;
/** In mm: paper is measured in whole pixels, and a page that is higher would begin a second sheet. */
const ROUNDED = 0.3;

/**
 * Asks where to save the document, and prints it. The pages are made when their turn has come. In long documents they are
 * static markup: pictures are data URLs, and whatever measures itself does so in a layout effect. Null when the user
 * cancelled or ended it, or when there is nothing to print any more.
 */
export async function printPages(
  make: () => Pages | null | Promise<Pages | null>,
  { paper, landscape }: { paper: Paper; landscape: boolean },
  file: FormFile,
): Promise<SavedExport | null> {
  const [width, height] = paperMm(paper, landscape);
  const rule = `@page { size: ${width}mm ${height}mm; margin: 0 }`;
  const style = { width: `${width}mm`, height: `${height - ROUNDED}mm` };
  let many: Pages = [];
  const few = async () => {
    const pages = (await make())?.map((page, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: printed once
      <section key={at} className={styles.page} style={style}>
        {page}
      </section>
    ));
    if (!pages) return null;
    if (pages.length <= FEW || !hasBridge())
      return (
        <>
          <style>{rule}</style>
          {pages}
        </>
      );
    many = pages;
    return null;
  };
  const saved = await printSheet(few, () => savePdf({ ...file, landscape, cssPage: true }));
  return many.length > 0 ? printMany(many, rule, file) : saved;
}

const printMany = (pages: Pages, rule: string, file: FormFile): Promise<SavedExport | null> =>
  printApart(file, { rule, count: pages.length }, async (send) => {
    const pieces = Array.from({ length: Math.ceil(pages.length / PIECE) }, (_, place) =>
      pages.slice(place * PIECE, (place + 1) * PIECE),
    ).entries();
    const lane = async () => {
      for (const [place, piece] of pieces)
        if (!(await send(place, await unhurried(markupOf(piece)), piece.length))) return;
    };
    await Promise.all(Array.from({ length: AHEAD }, lane));
  });

/** It can be interrupted after each page. */
function* markupOf(pages: Pages): Generator<void, string> {
  const sheet = new Sheet('apart');
  try {
    let markup = '';
    for (const page of pages) {
      sheet.draw(page);
      sheet.check();
      markup += sheet.element.innerHTML;
      yield;
    }
    return `<div class="${styles.sheet}">${markup}</div>`;
  } finally {
    sheet.remove();
  }
}
