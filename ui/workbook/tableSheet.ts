// The one look of all tables in workbooks: titles, a blue header that stays in sight, and rows with their colours.
import type { CellStyle, WriteOptions, WriteSheet } from 'hucre/xlsx';
import {
  type Argb,
  type CellValue,
  type SheetModel,
  sheetName,
  type WorkbookColumn,
  type WorkbookImage,
} from '#model/workbook.ts';

type StyledCells = NonNullable<WriteSheet['cells']>;
type SheetImage = NonNullable<WriteSheet['images']>[number];

/** Some rows of a sheet. They travel to the worker that writes them. */
export interface RowBlock {
  rows: NonNullable<WriteSheet['rows']>;
  /** The colour of a row, or those of its cells with commas between them. */
  fills: (string | undefined)[];
}

const FORMAT = { date: 'dd.mm.yyyy', number: '0.##', percent: '0.0%', text: undefined };
/**
 * The style of texts after a number or a day, which they would touch: on paper, row 1 of the line 6"-P-1001 reads
 * 16"-P-1001.
 */
const APART: CellStyle = { alignment: { horizontal: 'left', indent: 1 } };
const BLOCK = 200;

export const solid = (rgb: Argb) => ({ type: 'pattern', pattern: 'solid', fgColor: { rgb } }) as const;

/** Without a name a program takes one of its own. */
const FONT = { name: 'Calibri', size: 11 };
const HEADER: CellStyle = {
  font: { ...FONT, bold: true, color: { rgb: 'FFFFFFFF' } },
  fill: solid('FF2F5D8A'),
  alignment: { vertical: 'center', wrapText: true },
  numFmt: 'General',
};

/** How every sheet is printed: lying, with all its columns on one page. */
export const PAGE_SETUP: NonNullable<WriteSheet['pageSetup']> = {
  paperSize: 'a4',
  orientation: 'landscape',
  fitToPage: true,
  fitToWidth: 1,
  fitToHeight: 0, // as many as it takes
  margins: { left: 0.24, right: 0.24, top: 0.28, bottom: 0.2, header: 0, footer: 0 }, // inches
};
/** In characters: the columns of a wider sheet could not be read on one page. They run over several, on which the first repeats. */
const WIDEST = 300;
const SEVERAL_PAGES = { fitToPage: false, scale: 65 };

/** What stands above the rows. */
export function sheetHead(sheet: SheetModel): WriteSheet {
  const { title = [], titleCol = 1, columns } = sheet;
  const before = Array<null>(Math.max(1, titleCol) - 1).fill(null);
  const titles = title.map((line) => [...before, writable(line)]);
  const rows = [...titles, ...(titles.length > 0 ? [[]] : []), columns.map(({ header }) => header)];
  const header = rows.length - 1;
  const cells: StyledCells = new Map();
  for (const at of title.keys()) {
    const font = at === 0 ? { ...FONT, bold: true, size: 13 } : { ...FONT, size: 10 };
    cells.set(`${at},${before.length}`, { style: { font, numFmt: 'General' } });
  }
  for (const column of columns.keys()) cells.set(`${header},${column}`, { style: HEADER });
  const end = `${columnName(columns.length - 1)}${rows.length + Math.max(1, sheet.rows.length)}`;
  const widths = columns.map((column, at) => widthFor(column, at, sheet));
  const lines = Math.max(2, ...columns.map((column, at) => linesOf(column, widths[at])));
  const isWide = widths.reduce((sum, width) => sum + width, 0) > WIDEST;
  return {
    name: sheetName(sheet.name),
    columns: columns.map(({ type = 'text' }, column) => ({
      width: widths[column],
      numFmt: FORMAT[type],
      ...(isApart(columns, column) && { style: APART }),
    })),
    rows,
    cells,
    rowDefs: new Map([[header, { height: lines * LINE }]]),
    freezePane: { rows: rows.length, ...(isWide && { columns: 1 }) },
    pageSetup: { ...PAGE_SETUP, ...(isWide && SEVERAL_PAGES) },
    ...(columns.length > 0 && { autoFilter: { range: `A${rows.length}:${end}` } }),
    images: (sheet.images ?? []).flatMap((image) => pictureOf(image) ?? []),
  };
}

/** In points. */
const LINE = 15;

/** How many lines a header takes that is broken between its words. */
function linesOf({ header }: WorkbookColumn, width = 0): number {
  let [lines, room] = [0, 0];
  for (const { length } of header.split(/\s+/)) {
    if (lines === 0 || length > room) [lines, room] = [lines + 1, width - 1];
    room -= length + 1;
  }
  return lines;
}

/** In characters: of headers, and of texts that the next cell or the table's edge would cut off. */
const [MOST, MOST_OF_TEXTS] = [40, 60];

/** The given width, or one for the header and the texts below it. Only the first block of rows is looked at. */
function widthFor({ key, header, width }: WorkbookColumn, at: number, sheet: SheetModel): number {
  const { columns, rows, value = memberOf } = sheet;
  const first = rows.slice(0, BLOCK);
  const room = isApart(columns, at) ? 4 : 2;
  const lengthIn = (row: object) => {
    const text = value(row, key);
    return typeof text === 'string' ? text.length + room : 0;
  };
  if (width === undefined) return Math.min(MOST, Math.max(10, header.length + 4, ...first.map(lengthIn)));
  const next = columns[at + 1];
  const cut = first.filter((row) => !next || writable(value(row, next.key)) !== null);
  return Math.max(width, Math.min(MOST_OF_TEXTS, Math.max(0, ...cut.map(lengthIn))));
}

/** Whether the column holds texts and the one before it numbers or days. */
const isApart = (columns: SheetModel['columns'], at: number): boolean =>
  (columns[at]?.type ?? 'text') === 'text' && (columns[at - 1]?.type ?? 'text') !== 'text';

type NamedRange = NonNullable<WriteOptions['namedRanges']>[number];

/** What is printed of a sheet, or on each of its pages. The writer's own way forgets the quotes around names with blanks. */
export const printName = (what: 'Area' | 'Titles', sheet: string, ...ranges: string[]): NamedRange => ({
  name: `_xlnm.Print_${what}`,
  scope: sheet,
  range: ranges.map((range) => `'${sheet.replaceAll("'", "''")}'!${range}`).join(),
});

/** What stays in sight on the screen repeats on paper; of the frozen rows only the last, which is the head. */
export const repeatedOnPaper = ({ name, freezePane: { rows, columns } = {} }: WriteSheet): NamedRange =>
  printName('Titles', name, ...(columns ? ['$A:$A'] : []), `$${rows}:$${rows}`);

const memberOf = (row: object, key: string) => (row as Record<string, CellValue>)[key];

/** The rows, block by block. */
export function* rowBlocks({
  columns,
  rows,
  value = memberOf,
  rowFill,
  cellFill,
}: SheetModel): Generator<RowBlock, void> {
  for (let from = 0; from < rows.length; from += BLOCK) {
    const block: RowBlock = { rows: [], fills: [] };
    for (const [place, row] of rows.slice(from, from + BLOCK).entries()) {
      const index = from + place;
      const fill = rowFill?.(row, index);
      const fills = cellFill && columns.map(({ key }) => cellFill(row, key, index) ?? fill);
      block.rows.push(columns.map(({ key }) => writable(value(row, key))));
      block.fills.push(fills?.some(Boolean) ? fills.join() : fill);
    }
    yield block;
  }
}

/** Longer texts make a file that spreadsheet programs call damaged. */
const LONGEST = 32_767;
/** So do these, which the writer lets through. */
const NO_TEXT = /[\ufffe\uffff]/g;

/** What of a value a cell can hold. */
export function writable(value: CellValue): Exclude<CellValue, undefined> {
  if (value === '') return null; // an empty text is no blank cell
  if (typeof value === 'string') return value.slice(0, LONGEST).replace(NO_TEXT, '');
  return value === undefined || (value instanceof Date ? Number.isNaN(value.getTime()) : Number.isNaN(value))
    ? null
    : value;
}

/** "A" for 0, "AA" for 26. */
function columnName(column: number): string {
  const letter = String.fromCharCode(65 + (column % 26));
  return column < 26 ? letter : columnName(Math.floor(column / 26) - 1) + letter;
}

/** Undefined for anything that is no PNG, JPEG or GIF. */
export function pictureOf({ dataUrl, col, row, width, height }: WorkbookImage): SheetImage | undefined {
  const [, type, data] = /^data:image\/(png|jpe?g|gif);base64,(.*)$/is.exec(dataUrl) ?? [];
  if (!type || !data) return undefined;
  const bytes = Uint8Array.from(atob(data), (letter) => letter.charCodeAt(0));
  const kind = type.toLowerCase().replace('jpg', 'jpeg') as SheetImage['type'];
  return { data: bytes, type: kind, anchor: { from: { row, col } }, width, height };
}
