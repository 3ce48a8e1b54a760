// Which column of a table fills which field.
import type { ImportAdapter, ImportKey } from './adapter.ts';
import { cellText, isBlankValue } from './cells/cellText.ts';
import { foldName, foldWords } from './cells/words.ts';
import { isNoise } from './headers/fieldWords.ts';
import { headerScores, MIN_SCORE, NAMED_SCORE, NO_GUESS, PARENT_SCORE } from './headers/headerScores.ts';
import type { ImportField } from './headers/importField.ts';
import { valueKindOf } from './headers/valueKind.ts';
import type { ParsedColumn, ParsedTable } from './table.ts';

/** The column (`ParsedColumn.index`) by the field's key. No column fills two fields. */
export type ColumnMapping = Readonly<Partial<Record<string, number>>>;

/** The score of a column whose cells, not its header, suit the field. */
const VALUE_SCORE = 61;

const SAMPLE = 200; // rows

interface Pair {
  field: ImportField;
  column: ParsedColumn;
  score: number;
}

/** The best pairs, as the headers and then the values tell. */
export function suggestMapping(
  table: ParsedTable,
  {
    fields,
    exportOnly = [],
    settled,
  }: Pick<ImportAdapter<object, unknown, unknown>, 'fields' | 'exportOnly' | 'settled'>,
): ColumnMapping {
  const { columns, rows } = table;
  const ownNames = new Set(exportOnly.flatMap(({ label }) => [foldName(label.tr), foldName(label.en)]));
  const open = columns.filter(({ raw }) => raw === '' || !ownNames.has(foldName(raw)));
  const groups = groupsOf(open);
  /** "No" above 1, 2, 3 … numbers the rows of the list, if not what the records themselves are numbered by. */
  const counting = new Set(
    open.filter(({ raw, index }) => {
      const isBare = foldWords(raw.split(LEVEL).at(-1) ?? '').every(isNoise);
      return isBare && rows.length > 1 && rows.every(({ cells }, at) => cellText(cells[index]) === String(at + 1));
    }),
  );
  /** Most of its cells can be values of the field. */
  const isSuited = ({ suits }: ImportField, { index }: ParsedColumn) => {
    if (!suits) return true;
    const texts = rows.slice(0, SAMPLE).flatMap(({ cells }) => (isBlankValue(cells[index]) ? [] : cells[index]));
    return texts.filter((cell) => suits(cellText(cell))).length * 2 >= texts.length;
  };
  const pairs = fields.flatMap((field, place) =>
    open.flatMap((column): Pair[] => {
      const scores = headerScores(column.raw, fields);
      const score = scores.get(place) ?? 0;
      if (score < MIN_SCORE) return [];
      const isShared = [...scores].some(([other, its]) => other !== place && its >= NO_GUESS);
      const isGroupName = score === PARENT_SCORE && groups.has(groupOf(column.raw));
      const isOther = isGroupName || (isShared && !isSuited(field, column)) || (place > 0 && counting.has(column));
      return isOther ? [] : [{ field, column, score }];
    }),
  );
  // Values speak only where the header says nothing: the day of another thing is no day of the weld. A process is always one.
  const named = new Set(pairs.map(({ column }) => column));
  for (const column of open.filter((one) => !named.has(one))) {
    const kind = valueKindOf(rows.map(({ cells }) => cells[column.index]));
    if (foldName(column.raw) !== '' && kind !== 'process') continue;
    const field = kind && fields.find(({ valueHint }) => valueHint === kind);
    if (field) pairs.push({ field, column, score: VALUE_SCORE });
  }
  const mapping: Partial<Record<string, number>> = {};
  const used = new Set<ParsedColumn>();
  const best = pairs.sort((a, b) => b.score - a.score);
  for (const { field, column } of best) {
    if (field.key in mapping || used.has(column)) continue;
    mapping[field.key] = column.index;
    used.add(column);
  }
  // A column that two fields are named after makes room for one that has no other: beside "Dia", "CAP" is no diameter.
  for (const { field, column, score } of best) {
    if (score < NAMED_SCORE || used.has(column)) continue;
    const holder = mapping[field.key];
    const other = best.find(
      (pair) => pair.column.index === holder && pair.score >= NAMED_SCORE && !(pair.field.key in mapping),
    );
    if (!other) continue;
    mapping[other.field.key] = holder;
    mapping[field.key] = column.index;
    used.add(column);
  }
  return settled?.(mapping, table) ?? mapping;
}

const LEVEL = '›';
const groupOf = (header: string) => foldName(header.split(LEVEL, 1)[0] ?? '');

/** The names that stand above several columns. They say nothing of a single one. */
function groupsOf(columns: readonly ParsedColumn[]): Set<string> {
  const grouped = Map.groupBy(
    columns.filter(({ raw }) => raw.includes(LEVEL)),
    ({ raw }) => groupOf(raw),
  );
  const leaves = (group: readonly ParsedColumn[]) =>
    new Set(group.map(({ raw }) => foldName(raw.split(LEVEL).at(-1) ?? '')));
  return new Set([...grouped].filter(([, group]) => leaves(group).size > 1).map(([name]) => name));
}

/** The field gets the column, which leaves any other; with null it has none. */
export function assign(mapping: ColumnMapping, field: string, column: number | null): ColumnMapping {
  const others = Object.entries(mapping).filter(([key, index]) => key !== field && index !== column);
  return Object.fromEntries(column === null ? others : [...others, [field, column]]);
}

/** The columns that have something to say and fill no field. */
export function columnsLeft(
  { columns, rows }: ParsedTable,
  mapping: ColumnMapping,
  exportOnly: ImportAdapter<object, unknown>['exportOnly'] = [],
): ParsedColumn[] {
  const taken = new Set(Object.values(mapping));
  const ownNames = new Set(exportOnly.flatMap(({ label }) => [foldName(label.tr), foldName(label.en)]));
  return columns.filter(
    ({ index, raw }) =>
      !taken.has(index) && !ownNames.has(foldName(raw)) && rows.some(({ cells }) => !isBlankValue(cells[index])),
  );
}

export const mappedFields = (mapping: ColumnMapping): string[] =>
  Object.keys(mapping).filter((field) => mapping[field] !== undefined);

export const keyUsable = (key: ImportKey, mapping: ColumnMapping): boolean =>
  key.fields.every((field) => mapping[field] !== undefined);

export const defaultKey = (keys: readonly ImportKey[], mapping: ColumnMapping): ImportKey | undefined =>
  keys.find((key) => keyUsable(key, mapping));

export const missingRequired = (fields: readonly ImportField[], mapping: ColumnMapping): ImportField[] =>
  fields.filter(({ key, required }) => required && mapping[key] === undefined);
