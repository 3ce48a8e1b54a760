// Paper for printing to PDF.
import type { Protocol } from 'devtools-protocol';

const inches = (mm: number) => mm / 25.4;

const PAPER = {
  A4: [inches(210), inches(297)],
  A3: [inches(297), inches(420)],
  Letter: [8.5, 11],
  Legal: [8.5, 14],
  Tabloid: [11, 17],
} as const;
export type PaperSize = keyof typeof PAPER;

const MARGIN = 0.4; // inches

/** With cssPage the page's own @page rule decides on size and margins. */
export function printRequest(size: PaperSize, landscape: boolean, cssPage: boolean): Protocol.Page.PrintToPDFRequest {
  const [paperWidth, paperHeight] = PAPER[size];
  const margin = cssPage ? 0 : MARGIN;
  return {
    paperWidth,
    paperHeight,
    landscape,
    preferCSSPageSize: cssPage,
    printBackground: true,
    marginTop: margin,
    marginBottom: margin,
    marginLeft: margin,
    marginRight: margin,
  };
}
