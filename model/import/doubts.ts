// What a proposed mapping can only guess: there the preview asks. Who has mapped a column by hand knows what it is.
import type { Bilingual } from '#model/language.ts';
import type { ImportAdapter } from './adapter.ts';
import { cellText, isBlankValue } from './cells/cellText.ts';
import type { DateOrder } from './cells/dates.ts';
import { isOrderOpen } from './dayOrder.ts';
import { headerScores, NO_GUESS } from './headers/headerScores.ts';
import type { ImportField } from './headers/importField.ts';
import { valueKindOf } from './headers/valueKind.ts';
import { type ColumnMapping, columnsLeft, suggestMapping } from './mapping.ts';
import type { ParsedColumn, ParsedTable } from './table.ts';

const takenAs = ({ label }: ImportField, rival?: ParsedColumn): Bilingual => ({
  tr: `“${label.tr}” olarak alındı${rival ? `; yoksa o “${rival.name}” sütunu mu?` : ''}`,
  en: `taken as “${label.en}”${rival ? `; or is that the column “${rival.name}”?` : ''}`,
});

const DAY_FIRST: Bilingual = {
  tr: 'gün mü ay mı önce, listeden anlaşılmıyor; gün önce sayıldı',
  en: 'the list doesn’t show whether day or month comes first; taken as day first',
};
const MONTH_FIRST: Bilingual = {
  tr: 'gün mü ay mı önce, listeden anlaşılmıyor; ay önce sayıldı',
  en: 'the list doesn’t show whether day or month comes first; taken as month first',
};

/** What the user has to look at, by the keys of the fields. */
export type ColumnDoubts = Readonly<Partial<Record<string, readonly Bilingual[]>>>;

/**
 * Two independent doubts can arise for a field: whether its column was guessed rightly, and
 * whether its days begin with the day or the month. The first needs the mapping to match a fresh
 * proposal; the second depends on the values alone.
 */
export function doubtsIn(
  table: ParsedTable,
  mapping: ColumnMapping,
  adapter: Pick<ImportAdapter<object, unknown, unknown>, 'fields' | 'exportOnly' | 'settled' | 'doubts'>,
  dateOrder: DateOrder,
): ColumnDoubts {
  const { fields } = adapter;
  const proposed = suggestMapping(table, adapter);
  const left = columnsLeft(table, mapping, adapter.exportOnly);
  const doubted = adapter.doubts?.(mapping, table) ?? {};
  const isOrderUnknown = isOrderOpen(table, mapping, fields);
  // Any field will do here, not just the mapped one. A header known only by its group (64) or by
  // words cut short (70) stays below 72 and counts as a guess.
  const isNamed = ({ raw }: ParsedColumn) => [...headerScores(raw, fields).values()].some((score) => score >= NO_GUESS);
  // The place must be the field's index in this same list, since the scores are keyed by it. A
  // field without a score counts as 0, so it finds no rival.
  const rivalOf = (column: ParsedColumn, place: number) =>
    left.find((one) => (headerScores(one.raw, fields).get(place) ?? 0) >= NO_GUESS && areAlike(table, column, one));
  const doubts = fields.map((field, place) => {
    const { key, type } = field;
    // A field without a column still gets its key, with an empty list.
    const column = table.columns.find(({ index }) => index === mapping[key]);
    if (!column) return [key, []];
    // The adapter's own doubt comes first and hides a rival. Either may be a column, which the
    // question then names; a plain true asks without naming one.
    const doubt = doubted[key] || rivalOf(column, place) || !isNamed(column);
    // A column that differs from the proposal was chosen by hand, so nothing is asked about it.
    const isAsked = doubt && proposed[key] === column.index;
    // The order is judged over all mapped date columns together, so each of them carries the same
    // remark, even one mapped by hand.
    return [
      key,
      [
        ...(isAsked ? [takenAs(field, doubt === true ? undefined : doubt)] : []),
        ...(type === 'date' && isOrderUnknown ? [dateOrder === 'mdy' ? MONTH_FIRST : DAY_FIRST] : []),
      ],
    ];
  });
  return Object.fromEntries(doubts);
}

/** Whether the other one has values of the same kind, and not the same ones. */
const areAlike = ({ rows }: ParsedTable, { index: one }: ParsedColumn, { index: other }: ParsedColumn): boolean =>
  valueKindOf(rows, one) === valueKindOf(rows, other) &&
  rows.some(({ cells }) => !isBlankValue(cells[other]) && cellText(cells[other]) !== cellText(cells[one]));
