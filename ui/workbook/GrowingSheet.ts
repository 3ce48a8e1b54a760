import type { ColumnDef, WriteOptions, WriteSheet } from 'hucre/xlsx';
import { oncePerText } from '#model/perRecord.ts';
import { type RowBlock, repeatedOnPaper, solid } from './tableSheet.ts';

/** A table in the worker, to which its rows come block by block. */
export class GrowingSheet {
  readonly #head: WriteSheet;
  readonly #rows: RowBlock['rows'];
  /** The fills by the place of the row. */
  readonly #fills = new Map<number, string>();

  constructor(head: WriteSheet) {
    this.#head = head;
    this.#rows = [...(head.rows ?? [])];
  }

  add({ rows, fills }: RowBlock): void {
    for (const [at, fill] of fills.entries()) if (fill) this.#fills.set(this.#rows.length + at, fill);
    this.#rows.push(...rows);
  }

  /**
   * The writer gives a cell the style of its column. A style of its own would need an entry in a map for every single cell,
   * and that takes most of the writing time. So the columns take on the colours of each row when the writer comes to it.
   */
  finished(): WriteSheet {
    const { columns: plain = [] } = this.#head;
    const inColours = oncePerText((fill) => coloured(plain, fill.split(',')));
    const [rows, fills] = [this.#rows, this.#fills];
    let columns = plain;
    function* walk() {
      for (const [at, row] of rows.entries()) {
        const fill = fills.get(at);
        columns = fill ? inColours(fill) : plain;
        yield row;
      }
      columns = plain;
    }
    return {
      ...this.#head,
      rows: Object.assign([...rows], { [Symbol.iterator]: walk }),
      get columns() {
        return columns;
      },
    };
  }
}

/** The workbook with its tables behind the sheets that it has already. */
export function withTables(frame: WriteOptions, tables: readonly GrowingSheet[]): WriteOptions {
  const finished = tables.map((table) => table.finished());
  return {
    ...frame,
    sheets: [...frame.sheets, ...finished],
    namedRanges: [...(frame.namedRanges ?? []), ...finished.map(repeatedOnPaper)],
  };
}

/** One colour is that of all columns. */
const coloured = (columns: readonly ColumnDef[], colours: readonly string[]): ColumnDef[] =>
  columns.map((column, at) => {
    const rgb = colours.length > 1 ? colours[at] : colours[0];
    const { numFmt, style } = column;
    return rgb ? { ...column, style: { ...style, fill: solid(rgb), ...(numFmt && { numFmt }) } } : column;
  });
