// A block of cells from a spreadsheet, written from one cell of a table to the right and down.
import type { PasteCounts } from '#model/pasteCounts.ts';

export interface CellBlock {
  /** The texts of the cells, line by line. */
  lines: readonly (readonly string[])[];
  /** The ids of the records on which the lines fall. */
  ids: readonly string[];
  /** The keys of the columns, the first of them under the first cell. */
  columns: readonly string[];
}

/** Writes the lines, each into its record, and counts. `write` answers undefined where a cell can't take the text. */
export function pastedCells<Row extends { id: string }>(
  { lines, ids, columns }: CellBlock,
  write: (row: Row, column: string, text: string, line: readonly string[]) => Row | undefined,
) {
  let taken = 0;
  /** The places of the texts that are not written yet, line by line. */
  const open = new Map(lines.map((line) => [line, new Set(line.flatMap((text, at) => (text.trim() ? at : [])))]));
  const counts = (): PasteCounts => ({
    taken,
    left: [...open].flatMap(([line, places], at) =>
      Array.from(places, (place) => ({ line: at + 1, text: line[place]?.trim() ?? '' })),
    ),
  });
  function writeCell(row: Row, cell: string, at: number, line: readonly string[]): Row {
    const text = cell.trim();
    const column = columns[at];
    const written = column === undefined ? undefined : write(row, column, text, line);
    if (written === undefined) return row;
    taken++;
    open.get(line)?.delete(at);
    return written;
  }
  const lineOf = new Map(ids.map((id, at) => [id, lines[at]]));
  const writeLine = (row: Row, line: readonly string[] = []) => line.reduce(writeCell, row);
  return { counts, writeLine, writeInto: (row: Row) => writeLine(row, lineOf.get(row.id)) };
}
