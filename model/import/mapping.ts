// Which column of a table fills which field.
import { oncePerVersion } from '#model/perRecord.ts';
import type { KnownColumn } from '#model/workbook.ts';
import type { ImportAdapter, ImportKey } from './adapter.ts';
import { cellText } from './cells/cellText.ts';
import { foldName } from './cells/words.ts';
import { headerScores, MIN_SCORE, NAMED_SCORE, NO_GUESS, PARENT_SCORE } from './headers/headerScores.ts';
import { leafOf } from './headers/headerText.ts';
import type { ImportField } from './headers/importField.ts';
import { valueKindOf } from './headers/valueKind.ts';
import { type ParsedColumn, type ParsedTable, textsIn } from './table.ts';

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

type Target = Pick<ImportAdapter<object, unknown, unknown>, 'fields' | 'exportOnly' | 'settled'>;

/** The best pairs, as the headers and then the values tell. */
export const suggestMapping = (table: ParsedTable, target: Target): ColumnMapping => proposalsFor(target)(table);

/** Each preview asks again what was proposed for its table. */
const proposalsFor = oncePerVersion((target: Target) => oncePerVersion((table: ParsedTable) => propose(table, target)));

function propose(table: ParsedTable, { fields, exportOnly, settled }: Target): ColumnMapping {
  const pairs = pairsIn(table, withoutExported(table.columns, exportOnly), fields);
  const mapping: Partial<Record<string, number>> = {};
  const used = new Set<ParsedColumn>();
  for (const { field, column } of pairs) {
    if (field.key in mapping || used.has(column)) continue;
    mapping[field.key] = column.index;
    used.add(column);
  }
  // A column that two fields are named after makes room for one that has no other: beside "Dia", "CAP" is no diameter.
  for (const { field, column, score } of pairs) {
    if (score < NAMED_SCORE || used.has(column)) continue;
    const holder = mapping[field.key];
    const other = pairs.find(
      (pair) => pair.column.index === holder && pair.score >= NAMED_SCORE && !(pair.field.key in mapping),
    );
    if (!other) continue;
    mapping[other.field.key] = holder;
    mapping[field.key] = column.index;
    used.add(column);
  }
  return settled?.(mapping, table) ?? mapping;
}

/** Which column may fill which field, the best pair first. */
function pairsIn(table: ParsedTable, columns: readonly ParsedColumn[], fields: readonly ImportField[]): Pair[] {
  const groups = groupsOf(columns);
  const pairs = fields.flatMap((field, place) =>
    columns.flatMap((column): Pair[] => {
      const scores = headerScores(column.raw, fields);
      const score = scores.get(place) ?? 0;
      if (score < MIN_SCORE) return [];
      const isOfGroup = score === PARENT_SCORE && groups.has(groupOf(column.raw));
      const isShared = [...scores].some(([other, its]) => other !== place && its >= NO_GUESS);
      return isOfGroup || (isShared && !isSuited(field, table, column)) ? [] : [{ field, column, score }];
    }),
  );
  // Values speak only where the header says nothing: the day of another thing is no day of the weld. Processes and methods always are.
  const named = new Set(pairs.map(({ column }) => column));
  for (const column of columns.filter((one) => !named.has(one))) {
    const kind = valueKindOf(table.rows, column.index);
    const field = kind && fields.find(({ valueHint }) => valueHint === kind);
    if (field && (foldName(column.raw) === '' || kind === 'process' || kind === 'method'))
      pairs.push({ field, column, score: VALUE_SCORE });
  }
  return pairs.sort((a, b) => b.score - a.score);
}

/** Most of its cells can be values of the field. */
function isSuited({ suits }: ImportField, table: ParsedTable, { index }: ParsedColumn): boolean {
  if (!suits) return true;
  const texts = textsIn(table, index).slice(0, SAMPLE);
  return texts.filter(suits).length * 2 >= texts.length;
}

const groupOf = (header: string) => foldName(header.split('›', 1)[0] ?? '');

/** The names that stand above several columns. They say nothing of a single one. */
function groupsOf(columns: readonly ParsedColumn[]): Set<string> {
  const grouped = Map.groupBy(
    columns.filter(({ raw }) => raw.includes('›')),
    ({ raw }) => groupOf(raw),
  );
  const leaves = (group: readonly ParsedColumn[]) => new Set(group.map(({ raw }) => foldName(leafOf(raw))));
  return new Set([...grouped].filter(([, group]) => leaves(group).size > 1).map(([name]) => name));
}

/** The field gets the column, which leaves any other; with null it has none. */
export function assign(mapping: ColumnMapping, field: string, column: number | null): ColumnMapping {
  const others = Object.entries(mapping).filter(([key, index]) => key !== field && index !== column);
  return Object.fromEntries(column === null ? others : [...others, [field, column]]);
}

const namesOf = (columns: readonly Pick<KnownColumn, 'label'>[]) =>
  new Set(columns.flatMap(({ label }) => [foldName(label.tr), foldName(label.en)]));

function withoutExported(columns: readonly ParsedColumn[], exportOnly: Target['exportOnly'] = []): ParsedColumn[] {
  const names = namesOf(exportOnly);
  return columns.filter(({ raw }) => !names.has(foldName(raw)));
}

const MOST = 0.8;

/**
 * Whether the program itself has written the list: its headers are those of the log or the register, to the letter, and one of
 * them is a column that is only written.
 */
export function isOwnList({ columns }: ParsedTable, { fields, exportOnly = [] }: Omit<Target, 'settled'>): boolean {
  const names = namesOf([...fields, ...exportOnly]);
  const own = columns.filter(({ raw }) => names.has(foldName(raw)));
  return own.length >= MOST * columns.length && withoutExported(own, exportOnly).length < own.length;
}

/** The columns that fill no field. */
export function freeColumns({ columns }: ParsedTable, mapping: ColumnMapping): ParsedColumn[] {
  const taken = new Set(Object.values(mapping));
  return columns.filter(({ index }) => !taken.has(index));
}

/** The columns among them that have something to say. */
export const columnsLeft = (
  table: ParsedTable,
  mapping: ColumnMapping,
  exportOnly?: Target['exportOnly'],
): ParsedColumn[] =>
  withoutExported(freeColumns(table, mapping), exportOnly).filter(({ index }) => textsIn(table, index).length > 0);

export const mappedFields = (mapping: ColumnMapping): string[] =>
  Object.keys(mapping).filter((field) => mapping[field] !== undefined);

/** The keys that the columns of a list leave to choose from. */
export const keysFor = <Key extends ImportKey>(keys: readonly Key[], mapping: ColumnMapping): Key[] =>
  keys.filter(({ unless }) => unless === undefined || mapping[unless] === undefined);

export const keyUsable = (key: ImportKey, mapping: ColumnMapping): boolean =>
  keysFor([key], mapping).length > 0 && key.fields.every((field) => mapping[field] !== undefined);

/** The first usable one. Where rows repeat it, a longer one may tell them apart: numbers that begin anew on each spool. */
export function defaultKey(
  keys: readonly ImportKey[],
  mapping: ColumnMapping,
  { rows }: Pick<ParsedTable, 'rows'>,
): ImportKey | undefined {
  const [first, ...others] = keys.filter((key) => keyUsable(key, mapping));
  const textsOf = ({ fields }: ImportKey) =>
    rows.map(({ cells }) => fields.map((field) => cellText(cells[mapping[field] ?? -1])));
  const tellsApart = (texts: readonly string[][]) => new Set(texts.map(String)).size === rows.length;
  if (!first || tellsApart(textsOf(first))) return first;
  const longer = others.filter(({ fields }) => fields.length > first.fields.length);
  return longer.find((key) => textsOf(key).every((texts) => texts.every(Boolean)) && tellsApart(textsOf(key))) ?? first;
}

export const missingRequired = (fields: readonly ImportField[], mapping: ColumnMapping): ImportField[] =>
  fields.filter(({ key, required }) => required && mapping[key] === undefined);
