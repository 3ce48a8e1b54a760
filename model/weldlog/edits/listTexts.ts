// How spreadsheets write what stands in a list: read as the person means it who looks at the sheet.
import { weldNoKey } from '../keys.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { WeldRecord } from '../record/weld.ts';
import { weldsNumbered } from '../status/projectIndex.ts';
import type { CellBlock } from './pastedCells.ts';

export const isBlank = (text: string): boolean => text.trim() === '';

/** The lines without the dashes that lists write where there is nothing. */
export const withoutDashes = (
  { lines, columns }: CellBlock,
  isMeant: (column: string) => boolean,
): CellBlock['lines'] =>
  lines.map((line) => line.map((text, at) => (/^\s*[-–—]+\s*$/.test(text) && isMeant(columns[at] ?? '') ? '' : text)));

/** The lines with the texts of cells that were merged over several of them: only the first of those has it. */
export function unmerged({ lines, columns }: CellBlock, keys: readonly string[]): CellBlock['lines'] {
  const above = new Map<string, string>();
  return lines.map((line) => {
    if (line.every(isBlank)) return line;
    return keys.reduce((next, key) => {
      const at = columns.indexOf(key);
      const text = next[at];
      if (text === undefined) return next;
      if (!isBlank(text)) above.set(key, text);
      return isBlank(text) && above.has(key) ? next.with(at, above.get(key) ?? '') : next;
    }, line);
  });
}

/** Spreadsheets make 1 of 001: where no weld on its line has that number, and one has the other, that is meant. */
export function withZeros(project: WeldLogProject, { lines, columns }: CellBlock, key: string): CellBlock['lines'] {
  const [no, of] = [columns.indexOf(key), columns.indexOf('line')];
  return lines.map((line) => {
    const text = line[no]?.trim() ?? '';
    if (!/^[1-9]\d*$/.test(text)) return line;
    const isOnLine = (one: WeldRecord) => isBlank(line[of] ?? '') || weldNoKey(one.line) === weldNoKey(line[of] ?? '');
    if (weldsNumbered(project, text).some(isOnLine)) return line;
    const weld = project.welds.find(
      (one) => /^0+/.test(one.weldNo) && one.weldNo.replace(/^0+/, '') === text && isOnLine(one),
    );
    return weld ? line.with(no, weld.weldNo) : line;
  });
}
