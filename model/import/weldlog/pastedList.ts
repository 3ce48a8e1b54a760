// Cells that are pasted into the log are typed where they fall, unless they are a list of welds: that is imported.
import type { Bilingual, Language } from '#model/language.ts';
import { parseVerdict } from '#model/weldlog/columns/cellParsers.ts';
import { COLUMN_BY_KEY, columnLabel } from '#model/weldlog/columns/columns.ts';
import type { ColumnContext } from '#model/weldlog/columns/weldColumn.ts';
import { type CellBlock, isShown } from '#model/weldlog/edits/pasteCells.ts';
import { weldNoKey } from '#model/weldlog/keys.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldsById, weldsNumbered } from '#model/weldlog/status/projectIndex.ts';
import { headerMatches, NAMED_SCORE } from '../headers/headerScores.ts';
import { scoreOf, WELDLOG_FIELDS } from './weldFields.ts';

/** Of the column that is added to a list. */
const LINE: Bilingual = { tr: 'Hat No', en: 'Line No' };

const isBlank = (text = '') => /^\s*[-–—]*\s*$/.test(text);

/**
 * The cells as a table with a header, its own or that of the columns on which they fall. Undefined where each line is about the
 * weld of its row, or the numbers stand alone: those are typed there.
 */
export function pastedList(
  project: WeldLogProject,
  { lines, ids, columns }: CellBlock,
  context: ColumnContext,
): CellBlock['lines'] | undefined {
  const no = columns.indexOf('weldNo');
  if (lines.some((line) => isHeader(line, no === 0))) return lines;
  const isAlone = lines.every((line) => line.every((text, at) => at === no || isBlank(text)));
  const isOnRow = (line: readonly string[], at: number) => {
    const weld = weldsById(project).get(ids[at] ?? '');
    if (!weld || isAlone) return weld !== undefined;
    return line.every((text, place) => agrees(weld, columns[place] ?? '', text.trim(), context));
  };
  const isNumbered = lines.some((line) => !isBlank(line[no]));
  if (isNumbered && ['weldNo', 'line', 'spool'].some((key) => areVerdicts(lines, columns.indexOf(key)))) return lines;
  if (!isNumbered || lines.every(isOnRow)) return undefined;
  const header = columns.map((key) => {
    const column = COLUMN_BY_KEY.get(key);
    return column ? columnLabel(column, context.lang, context.unit) : '';
  });
  return [header.slice(0, Math.max(...lines.map(({ length }) => length))), ...lines];
}

/** Whether the cells bring a header of their own: then they are no answers to the rows on which they fall. */
export const hasHeader = (lines: CellBlock['lines']): boolean => lines.some((line) => isHeader(line, false));

/**
 * A list that is pasted beside the rows of a request, with a column for the lines that it leaves out: many plants number their
 * welds anew on each line, and the list means those that were asked for.
 */
export function withLinesOf(welds: readonly WeldRecord[], lines: CellBlock['lines'], lang: Language): string[][] {
  const top = lines.findIndex((line) => isHeader(line, false));
  const header = lines[top] ?? [];
  const no = header.findIndex(isNumberHeader);
  const hasLines = header.some((text) => scoreOf(text, 'line') >= NAMED_SCORE);
  const width = Math.max(...lines.map(({ length }) => length));
  return lines.map((line, at) => {
    if (hasLines || at < top) return [...line];
    const named = weldsNumbered({ welds }, line[no] ?? '');
    const [of = '', other] = new Set(named.map((weld) => weld.line));
    const cell = at === top ? LINE[lang] : other === undefined ? of : '';
    return [...Array.from({ length: width }, (_, place) => line[place] ?? ''), cell];
  });
}

/** No weld, line or spool is called "Kabul": such a list has other columns than the log, and the import asks for them. */
function areVerdicts(lines: CellBlock['lines'], at: number): boolean {
  const texts = lines.flatMap((line) => (isBlank(line[at]) ? [] : (line[at] ?? '')));
  return texts.length > 0 && texts.every((text) => /^\D{2,}$/.test(text.trim()) && parseVerdict(text) !== '');
}

/** Whether a cell may be about this weld. What was found out about it already is no mistake that a list corrects. */
function agrees(weld: WeldRecord, key: string, text: string, context: ColumnContext): boolean {
  const column = COLUMN_BY_KEY.get(key);
  if (!column) return true;
  const own = `${column.get(weld, context) ?? ''}`;
  const isSame = weldNoKey(text) === weldNoKey(own) || isShown(column, weld, text, context);
  if (isSame || key === 'weldNo') return isSame;
  const isFound = ['vt', 'ndtResult'].includes(key) || key.includes('.');
  const isOfWeld = ['line', 'spool', 'unit'].includes(key) || (isFound && parseVerdict(own) !== 'pending');
  return !isOfWeld || isBlank(text) || own === '';
}

const isNumberHeader = (text: string) => !isBlank(text) && !/\d/.test(text) && scoreOf(text, 'weldNo') >= NAMED_SCORE;

/** Names the column of the weld numbers, and others unless it stands alone above them. */
function isHeader(line: readonly string[], isOnNumbers: boolean): boolean {
  if (!line.some(isNumberHeader)) return false;
  return line.filter((text) => !isBlank(text)).length === 1 ? isOnNumbers : headerMatches(line, WELDLOG_FIELDS) > 1;
}
