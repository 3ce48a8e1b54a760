// Which column of a table fills which field.
import type { ImportAdapter, ImportKey } from './adapter.ts';
import { foldName } from './cells/words.ts';
import { headerScores, MIN_SCORE, NAMED_SCORE, PARENT_SCORE } from './headers/headerScores.ts';
import type { ImportField } from './headers/importField.ts';
import { valueKindOf } from './headers/valueKind.ts';
import type { ParsedColumn, ParsedTable } from './table.ts';

/** The column (`ParsedColumn.index`) by the field's key. No column fills two fields. */
export type ColumnMapping = Readonly<Partial<Record<string, number>>>;

/** The score of a column whose cells, not its header, suit the field. */
const VALUE_SCORE = 61;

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
  const pairs = fields.flatMap((field, place) =>
    open.flatMap((column): Pair[] => {
      const score = headerScores(column.raw, fields).get(place) ?? 0;
      const isGroupName = score === PARENT_SCORE && groups.has(groupOf(column.raw));
      return score < MIN_SCORE || isGroupName ? [] : [{ field, column, score }];
    }),
  );
  // Values speak only where the header says nothing: the day of another thing is no day of the weld.
  for (const column of open.filter(({ raw }) => foldName(raw) === '')) {
    const kind = valueKindOf(rows.map(({ cells }) => cells[column.index]));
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

export const mappedFields = (mapping: ColumnMapping): string[] =>
  Object.keys(mapping).filter((field) => mapping[field] !== undefined);

export const keyUsable = (key: ImportKey, mapping: ColumnMapping): boolean =>
  key.fields.every((field) => mapping[field] !== undefined);

export const defaultKey = (keys: readonly ImportKey[], mapping: ColumnMapping): ImportKey | undefined =>
  keys.find((key) => keyUsable(key, mapping));

export const missingRequired = (fields: readonly ImportField[], mapping: ColumnMapping): ImportField[] =>
  fields.filter(({ key, required }) => required && mapping[key] === undefined);
