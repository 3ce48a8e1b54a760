// The layer view of the pass table: the passes of one layer and side in one line, their values merged.
import { shortNumber } from '#model/rounding.ts';
import { compressNumbers } from './passRuns.ts';
import { parseRange } from './typedNumbers.ts';
import { MEASURED_VALUES, type RowTextName, rowText, WELDING_VALUES, type WpsRow } from './wpsRows.ts';

export interface RowGroup {
  key: string;
  label: string;
  rows: WpsRow[];
  /** The line that stands for the group. Its id is the group's key. */
  merged: WpsRow;
}

export const TEXT_KEYS = ['process', 'filler', 'polarity', 'transfer'] as const satisfies readonly RowTextName[];
export const MERGE_KEYS = [...WELDING_VALUES, 'efficiency', 'preheat', 'interpass'] as const;
const TEXTS = new Set<RowTextName>(TEXT_KEYS);

/** One text where all agree, "min–max" where all are numbers, else every distinct text. */
export function mergeRanges(texts: readonly string[], asText = false): string {
  const distinct = [...new Set(texts.map((text) => text.trim()).filter((text) => text !== ''))];
  if (distinct.length <= 1) return distinct[0] ?? '';
  const ranges = asText ? [] : distinct.map(parseRange).filter((range) => range !== null);
  if (ranges.length < distinct.length) return distinct.join(' / ');
  const min = shortNumber(Math.min(...ranges.map((range) => range.min)), 3);
  const max = shortNumber(Math.max(...ranges.map((range) => range.max)), 3);
  return min === max ? min : `${min}–${max}`;
}

export const rowsHaveSideB = (rows: readonly WpsRow[]): boolean => rows.some((row) => row.side === 'B');

/** A row without a layer is a group of its own. */
export function rowGroupKey({ id, layerIdx, side }: WpsRow): string {
  if (layerIdx === undefined) return `R${id}`;
  return (side === 'B' ? 'BL' : 'L') + layerIdx;
}

/** The groups in the order of their first rows. */
export function groupRows(rows: readonly WpsRow[], prefix = ''): RowGroup[] {
  const sided = rowsHaveSideB(rows);
  return [...Map.groupBy(rows, rowGroupKey)].flatMap(([key, members]) => {
    const [first] = members;
    if (first === undefined) return [];
    const side = sided ? `${first.side ?? 'A'} · ` : '';
    const label = side + passesOf(members, prefix);
    return { key, label, rows: members, merged: mergedRow(first, members, key, label) };
  });
}

function passesOf(rows: readonly WpsRow[], prefix: string): string {
  const passes = rows.map((row) => row.pass).filter((pass) => pass !== undefined);
  return passes.length === rows.length ? compressNumbers(passes, prefix) : rows.map((row) => row.layer).join(', ');
}

function mergedRow(first: WpsRow, rows: readonly WpsRow[], id: string, layer: string): WpsRow {
  const merged: WpsRow = { ...first, id, layer };
  const mergedText = (name: RowTextName) =>
    mergeRanges(
      rows.map((row) => rowText(row, name)),
      TEXTS.has(name),
    );
  for (const name of MERGE_KEYS) merged[name] = mergedText(name);
  // What was measured on the first pass does not speak for the whole layer either.
  for (const name of MEASURED_VALUES) if (rows.some((row) => name in row)) merged[name] = mergedText(name);
  return merged;
}

/** Types a value into every row of a group; the rows belong to a draft. */
export function applyToGroup(rows: readonly WpsRow[], groupKey: string, member: RowTextName, value: string): void {
  for (const row of rows) if (rowGroupKey(row) === groupKey) row[member] = value;
}
