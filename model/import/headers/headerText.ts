// The header of a table as texts: one for each column, with the levels of a header of several rows.
import { fold } from '#model/search.ts';
import type { CellValue } from '#model/workbook.ts';
import { cellText } from '../cells/cellText.ts';

export type Grid = readonly (readonly CellValue[])[];

/** Between a group's name and that of its column. */
export const LEVEL_SEP = ' › ';

/** What stands right above a column. */
export const leafOf = (header: string): string => header.slice(header.lastIndexOf('›') + 1).trim();

/** From 0: A, Z is followed by AA. */
export function colLetter(index: number): string {
  const last = String.fromCharCode(65 + (index % 26));
  return index < 26 ? last : colLetter(Math.floor(index / 26) - 1) + last;
}

/** Its lines, without the white space that only lays them out. */
export const headerCellText = (cell: CellValue): string =>
  cellText(cell)
    .split(/\r?\n/)
    .map((line) => line.replace(/\s+/g, ' ').trim())
    .filter(Boolean)
    .join('\n');

/** The text by which two header cells are the same. */
export const foldLevel = (text: string): string => fold(text).replace(/\s+/g, '');

/** The longest of the rows from the first to before the end, from 0. */
export const rowWidth = (grid: Grid, from: number, end: number): number =>
  Math.max(0, ...grid.slice(from, end).map((row) => row.length));

export interface HeaderPlace {
  /** The row of the header as the sheet numbers it, from 1. */
  headerRow: number;
  headerRows: number;
}

/** What stands above each column, from the outermost group inward. */
export function headerNames(
  grid: Grid,
  { headerRow, headerRows }: HeaderPlace,
  width = rowWidth(grid, headerRow - 1, headerRow + headerRows),
): string[] {
  const levels = Array.from({ length: headerRows }, (_, level) =>
    Array.from({ length: width }, (_, column) => headerCellText(grid[headerRow - 1 + level]?.[column])),
  );
  const hasBelow = (level: number, column: number) => levels.slice(level + 1).some((texts) => texts[column]);
  // The name of a group stands in the first of its merged cells only.
  for (const [level, texts] of levels.slice(0, -1).entries())
    for (let column = 1; column < width; column++)
      if (!texts[column] && texts[column - 1] && hasBelow(level, column) && hasBelow(level, column - 1))
        texts[column] = texts[column - 1] as string;
  return Array.from({ length: width }, (_, column) =>
    distinctLevels(levels.map((texts) => texts[column] ?? '')).join(LEVEL_SEP),
  );
}

/** A text merged over several rows counts once. */
const distinctLevels = (texts: string[]) =>
  texts.filter(Boolean).filter((text, level, all) => foldLevel(text) !== foldLevel(all[level - 1] ?? ''));
