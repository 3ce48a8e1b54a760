// Cells of a spreadsheet, as the clipboard brings them.
import { parseDelimited } from '#model/import/cells/textTable.ts';
import type { LeftText, PasteCounts } from '#model/pasteCounts.ts';

/** Whether a text is of several cells. Spreadsheets end even a single one with a new line. */
export const isBlock = (text: string): boolean => /[\t\r\n]/.test(text.replace(/\r?\n$/, ''));

/** Line by line. Blank ones at the end would only add empty rows: they count as far as there are `rows` to empty. */
export function cellsOf(text: string, rows: number): string[][] {
  const lines = parseDelimited(text, '\t').map((line) => line.map((cell) => cell.replace(/[\r\n]+/g, ' ')));
  const last = lines.findLastIndex((line) => line.some((cell) => cell.trim() !== ''));
  return lines.slice(0, Math.max(last + 1, rows));
}

/** Whether several cells are pasted. A text of several lines is meant for one entry. */
export function isOfSheet(data: DataTransfer | null): boolean {
  const text = data?.getData('text/plain') ?? '';
  return isBlock(text) && (text.includes('\t') || /<td\b/i.test(data?.getData('text/html') ?? ''));
}

/** The choice that a text means. Keyboards have no minus sign: "DC-" is "DC−", and "DC/−" and "DCEN" are too. */
export const choiceOf = (choices: readonly string[], text: string): string | undefined =>
  ['', ...choices].find((choice) => plain(choice) === plain(text));
const plain = (choice: string) =>
  choice.replace('−', '-').replace('/', '').toUpperCase().replace('DCEN', 'DC-').replace('DCEP', 'DC+');

export interface PastedBlock {
  lines: readonly string[][];
  /** The place of the row in which they begin, and the columns from there on. */
  at: number;
  keys: readonly string[];
}

/** Hands each cell to `write`, which answers whether it was taken. A blank one that has no place is not missed. */
export function writeCells(
  { lines, at, keys }: PastedBlock,
  write: (row: number, key: string, text: string) => boolean,
): PasteCounts {
  let taken = 0;
  const left: LeftText[] = [];
  for (const [below, line] of lines.entries())
    for (const [aside, text] of line.entries()) {
      const key = keys[aside];
      if (key !== undefined && write(at + below, key, text.trim())) taken++;
      else if (text.trim() !== '') left.push({ line: below + 1, text: text.trim() });
    }
  return { taken, left };
}
