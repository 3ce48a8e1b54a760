// A cutting template as a PDF at 1:1, one page for each tile of the sheet. Nothing is compressed or embedded, so that every
// reader prints it.
import { coordinate } from '#model/geometry/svgPath.ts';
import { MM_PER_INCH } from '#model/lengths.ts';
import { pdfFile } from '#model/pdf.ts';
import { printableArea } from './pages.ts';
import { ENCODING, estimatedWidth, textRuns } from './pdfText.ts';
import { type SheetPrimitive, type SheetTile, scaleBar, type TemplateSheet, textAt } from './sheet.ts';
import { STR } from './sheetTexts.ts';

/** Points of a PDF in a millimetre. */
const K = 72 / MM_PER_INCH;

/** "0.784 0.063 0.180" for "#c8102e". */
function rgb(color = '#000'): string {
  const digits = color.length === 4 ? color.slice(1).replace(/./g, '$&$&') : color.slice(1);
  return [0, 2, 4].map((i) => (Number.parseInt(digits.slice(i, i + 2), 16) / 255).toFixed(3)).join(' ');
}
const numbers = (...values: number[]): string => values.map(coordinate).join(' ');

/** The operators that draw a primitive, with millimetres as units and y downwards. */
export function primOps(prim: SheetPrimitive): string {
  if (prim.k === 'text') return textOps(prim);
  const stroke = `${numbers(prim.w)} w ${rgb(prim.color)} RG [${(prim.k === 'line' && prim.dash?.join(' ')) || ''}] 0 d\n`;
  if (prim.k === 'line') return `${stroke}${numbers(...prim.a)} m ${numbers(...prim.b)} l S\n`;
  const path = prim.k === 'rect' ? `${numbers(prim.x, prim.y, prim.wd, prim.ht)} re` : polyPath(prim);
  if (path === '') return '';
  if (!prim.fill) return `${stroke}${path} S\n`;
  return prim.w > 0 ? `${rgb(prim.fill)} rg ${stroke}${path} B\n` : `${rgb(prim.fill)} rg ${path} f\n`;
}

type Kind<K extends SheetPrimitive['k']> = Extract<SheetPrimitive, { k: K }>;

function polyPath({ pts, closed }: Kind<'poly'>): string {
  if (pts.length < 2) return '';
  return pts.map((point, i) => `${numbers(...point)} ${i === 0 ? 'm' : 'l'}`).join(' ') + (closed ? ' h' : '');
}

function textOps({ x, y, size, bold = false, anchor, text, color }: Kind<'text'>): string {
  const shift = { start: 0, middle: 0.5, end: 1 }[anchor ?? 'start'] * estimatedWidth(text, size, bold);
  const runs = textRuns(text, bold).map(({ font, string }) => `/${font} 1 Tf ${string} Tj\n`);
  // The page is upside down to have y downwards; the negative height sets the letters upright.
  return `BT ${rgb(color)} rg ${numbers(size, 0, 0, -size, x - shift, y)} Tm\n${runs.join('')}ET\n`;
}

/** Tells programs that copy files that this one is binary. */
const BINARY = '%\xe2\xe3\xcf\xd3\n';

/** The whole drawing is on every page; only the tile is seen. */
function pageContent(sheet: TemplateSheet, tile: SheetTile, i: number, drawing: string): string {
  const { pageW, pageH, tiles, lang } = sheet;
  const area = printableArea(sheet);
  const isOneOfMany = tiles.length > 1;
  const place = STR.page(i + 1, tiles.length, tile.row, tile.col)[lang];
  const header = `Trivane — ${STR.title[lang]} · ${place}${isOneOfMany ? ` · ${STR.align[lang]}` : ''}`;
  const [barX, barY] = [pageW - 110, pageH - 8.5];
  const surroundings = [
    textAt(10, 7, 2.6, header),
    textAt(10, pageH - 3.5, 2.4, STR.print[lang], { color: '#c8102e' }),
    ...scaleBar([barX, barY], 1.6, 0.1),
    textAt(barX - 1.5, barY + 1.6, 2, '100 mm', { anchor: 'end' }),
  ];
  const frame: SheetPrimitive = { k: 'rect', ...area, w: 0.1, color: '#9aa' };
  return [
    `q 2.83465 0 0 -2.83465 0 ${(pageH * K).toFixed(3)} cm\n`,
    ...surroundings.map(primOps),
    `q ${numbers(area.x, area.y, area.wd, area.ht)} re W n\n`,
    `1 0 0 1 ${(area.x - tile.x).toFixed(3)} ${(area.y - tile.y).toFixed(3)} cm\n`,
    drawing,
    'Q\n',
    isOneOfMany ? primOps(frame) : '',
    'Q\n',
  ].join('');
}

export function templatePdf(sheet: TemplateSheet): Uint8Array<ArrayBuffer> {
  const font = (name: string, encoding = '') => `<< /Type /Font /Subtype /Type1 /BaseFont /${name}${encoding} >>`;
  const letters = ` /Encoding ${ENCODING}`;
  const size = [sheet.pageW, sheet.pageH].map((mm) => (mm * K).toFixed(2)).join(' ');
  const fonts = '<< /Font << /F1 3 0 R /F2 4 0 R /F3 5 0 R >> >>';
  const drawing = sheet.prims.map(primOps).join('');
  const pages = sheet.tiles.flatMap((tile, i) => {
    const content = pageContent(sheet, tile, i, drawing);
    const page = `/Type /Page /Parent 2 0 R /MediaBox [0 0 ${size}] /Resources ${fonts} /Contents ${6 + 2 * i} 0 R`;
    return [`<< /Length ${content.length} >>\nstream\n${content}endstream`, `<< ${page} >>`];
  });
  const kids = sheet.tiles.map((_, i) => `${7 + 2 * i} 0 R`).join(' ');
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Kids [${kids}] /Count ${sheet.tiles.length} >>`,
    font('Helvetica', letters),
    font('Helvetica-Bold', letters),
    font('Symbol'),
    ...pages,
  ];
  return pdfFile(objects, BINARY);
}
