// Cells of a spreadsheet, as the clipboard brings them.
import { parseDelimited } from '#model/import/cells/textTable.ts';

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
