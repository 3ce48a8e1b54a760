// What a proposed mapping can only guess. Who has mapped a column by hand knows what it is.
import type { Bilingual } from '#model/language.ts';
import { fold } from '#model/search.ts';
import type { ColumnDoubts, ImportAdapter } from './adapter.ts';
import { cellText, isBlankValue, isEmptyCell } from './cells/cellText.ts';
import { type DateOrder, parseDateValue } from './cells/dates.ts';
import { DEFAULT_PARSE, type ParseOptions } from './cells/parse.ts';
import { isOrderOpen } from './dayOrder.ts';
import { headerScores, NO_GUESS } from './headers/headerScores.ts';
import { valueKindOf } from './headers/valueKind.ts';
import { type ColumnMapping, columnsLeft, suggestMapping } from './mapping.ts';
import type { ParsedTable } from './table.ts';

const NO_HEADER: Bilingual = {
  tr: 'sütunun başlığı yok; ne olduğu değerlerinden tahmin edildi',
  en: 'the column has no header; what it is was guessed from its values',
};
const BY_VALUES: Bilingual = {
  tr: 'başlık tanınmadı; sütunun ne olduğu değerlerinden tahmin edildi',
  en: 'the header is not known; what the column is was guessed from its values',
};
const UNCLEAR: Bilingual = {
  tr: 'başlık bu alanı açıkça söylemiyor; doğru sütun mu?',
  en: 'the header doesn’t clearly name this field; is it the right column?',
};

const APART: Bilingual = {
  tr: 'sütun boş bir sütunun arkasında; başka bir tablonun olabilir',
  en: 'the column stands behind an empty one; it may be of another table',
};

const MONTH_LAST: Bilingual = {
  tr: 'gün mü ay mı önce, listeden anlaşılmıyor; gün önce sayıldı',
  en: 'the list doesn’t show whether day or month comes first; taken as day first',
};
const WHICH_FIRST: Readonly<Record<DateOrder, Bilingual>> = {
  dmy: MONTH_LAST,
  ymd: MONTH_LAST,
  mdy: {
    tr: 'gün mü ay mı önce, listeden anlaşılmıyor; ay önce sayıldı',
    en: 'the list doesn’t show whether day or month comes first; taken as month first',
  },
};

export function doubtsIn<Item extends object, Context, Own>(
  table: ParsedTable,
  mapping: ColumnMapping,
  adapter: Pick<ImportAdapter<Item, Context, Own>, 'fields' | 'exportOnly' | 'settled' | 'doubts'>,
  context: Context,
  options: ParseOptions = DEFAULT_PARSE,
): ColumnDoubts {
  const { fields } = adapter;
  const cellsOf = (column: number) => table.rows.map(({ cells }) => cells[column]);
  const end = endOfTable(table);
  const proposed = suggestMapping(table, adapter);
  const left = columnsLeft(table, mapping, adapter.exportOnly);
  const isOther = (one: number, other: number) =>
    valueKindOf(cellsOf(one)) === valueKindOf(cellsOf(other)) &&
    table.rows.some(({ cells }) => !isBlankValue(cells[one]) && cellText(cells[one]) !== cellText(cells[other]));
  const doubts: Partial<Record<string, Bilingual>> = {};
  for (const [place, { key, valueHint }] of fields.entries()) {
    const column = table.columns.find(({ index }) => index === mapping[key]);
    if (!column || proposed[key] !== column.index) continue;
    const score = headerScores(column.raw, fields).get(place);
    const isByValue = valueHint && score === undefined && valueHint === valueKindOf(cellsOf(column.index));
    if (column.raw === '') doubts[key] = NO_HEADER;
    else if (isByValue) doubts[key] = BY_VALUES;
    else if (column.index >= end) doubts[key] = APART;
    else if (score !== undefined && score < NO_GUESS) doubts[key] = UNCLEAR;
    else {
      const rival = left.find(
        (other) => (headerScores(other.raw, fields).get(place) ?? 0) >= NO_GUESS && isOther(other.index, column.index),
      );
      if (rival) doubts[key] = alsoIn(rival.name);
    }
  }
  for (const [key, doubt] of Object.entries(adapter.doubts?.(mapping, table, context) ?? {}))
    if (proposed[key] === mapping[key]) doubts[key] = doubt;
  if (isOrderOpen(table, mapping, fields))
    for (const { key, type } of fields)
      if (type === 'date' && mapping[key] !== undefined)
        doubts[key] = bothOf(doubts[key], WHICH_FIRST[options.dateOrder]);
  return doubts;
}

/** Another column that may have what this field is about: its header has such a word, and no two rows the same number. */
export function rivalOf(
  field: string,
  word: RegExp,
  isOne: (text: string) => boolean,
  mapping: ColumnMapping,
  { columns, rows }: ParsedTable,
): ColumnDoubts {
  const taken = new Set(Object.values(mapping));
  const rival = columns.find(({ raw, index }) => {
    if (taken.has(index) || !word.test(fold(raw))) return false;
    const texts = rows.flatMap(({ cells }) => (isBlankValue(cells[index]) ? [] : cellText(cells[index])));
    const isNumbering = texts.length > 1 && new Set(texts).size > 0.8 * texts.length;
    return isNumbering && texts.every((text) => isOne(text) && parseDateValue(text) === '');
  });
  if (!rival || mapping[field] === undefined) return {};
  return { [field]: alsoIn(rival.name) };
}

const alsoIn = (name: string): Bilingual => ({
  tr: `“${name}” sütunu da bu olabilir; doğru sütun mu?`,
  en: `it may be the column “${name}” as well; is this the right one?`,
});

/** Where another table may stand beside the first one: behind its only empty column. */
function endOfTable({ columns, rows }: ParsedTable): number {
  const isEmpty = (column: number) => rows.every(({ cells }) => isEmptyCell(cells[column]));
  const gaps = columns.filter(({ index }, at) => at > 0 && columns[at - 1]?.index !== index - 1 && isEmpty(index - 1));
  return gaps.length === 1 ? (gaps[0]?.index ?? 0) : Number.POSITIVE_INFINITY;
}

const bothOf = (one: Bilingual | undefined, other: Bilingual): Bilingual =>
  one ? { tr: `${one.tr}; ${other.tr}`, en: `${one.en}; ${other.en}` } : other;
