// The one look of all tables in workbooks: titles, a blue header that stays in sight, and rows with their colours.
import type { CellStyle, WriteSheet } from 'hucre/xlsx';
import { type Argb, type CellValue, type SheetModel, sheetName, type WorkbookImage } from '../../model/workbook.ts';

type StyledCells = NonNullable<WriteSheet['cells']>;
type SheetImage = NonNullable<WriteSheet['images']>[number];

/** Some rows of a sheet. They travel to the worker that writes them. */
export interface RowBlock {
  rows: NonNullable<WriteSheet['rows']>;
  /** The colour of a row, or those of its cells with commas between them. */
  fills: (string | undefined)[];
}

const FORMAT = { date: 'dd.mm.yyyy', number: '0.##', percent: '0.0%', text: undefined };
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

/** What stands above the rows. */
export function sheetHead(sheet: SheetModel): WriteSheet {
  const { title = [], titleCol = 1, columns } = sheet;
  const before = Array<null>(Math.max(1, titleCol) - 1).fill(null);
  const titles = title.map((line) => [...before, line]);
  const rows = [...titles, ...(titles.length > 0 ? [[]] : []), columns.map(({ header }) => header)];
  const header = rows.length - 1;
  const cells: StyledCells = new Map();
  for (const at of title.keys()) {
    const font = at === 0 ? { ...FONT, bold: true, size: 13 } : { ...FONT, size: 10 };
    cells.set(`${at},${before.length}`, { style: { font, numFmt: 'General' } });
  }
  for (const column of columns.keys()) cells.set(`${header},${column}`, { style: HEADER });
  const end = `${columnName(columns.length - 1)}${rows.length + Math.max(1, sheet.rows.length)}`;
  return {
    name: sheetName(sheet.name),
    columns: columns.map(({ header, width, type = 'text' }) => ({
      width: width ?? Math.min(40, Math.max(10, header.length + 4)),
      numFmt: FORMAT[type],
    })),
    rows,
    cells,
    rowDefs: new Map([[header, { height: 30 }]]),
    freezePane: { rows: rows.length },
    ...(columns.length > 0 && { autoFilter: { range: `A${rows.length}:${end}` } }),
    images: (sheet.images ?? []).flatMap((image) => pictureOf(image) ?? []),
  };
}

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

/** What of a value a cell can hold. */
export function writable(value: CellValue): Exclude<CellValue, undefined> {
  if (value === '') return null; // an empty text is no blank cell
  if (typeof value === 'string') return value.slice(0, LONGEST);
  return value === undefined || (value instanceof Date ? Number.isNaN(value.getTime()) : Number.isNaN(value))
    ? null
    : value;
}

/** "A" for 0, "AA" for 26. */
export function columnName(column: number): string {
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
