// What somebody has typed, as an administrator reads it before it is sent or given up.
import type { OthersChange, OthersWaiting } from '#bridge/lan.ts';
import { recordLabel } from '#model/sync/recordLabels.ts';
import { firstOf } from '#ui/text/firstOf.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { conflictRows, pathLabel } from '../conflicts/conflictRows.ts';
import { TEXTS } from './texts.ts';

/**
 * One line of the table: a field of a changed record, or a line that only names what was done to
 * it.
 */
export interface WaitingRow {
  key: string;
  record: string;
  field: string;
  before: string;
  after: string;
  /** ISO time. */
  at: string;
}

export const waitingRows = (changes: readonly OthersChange[]): WaitingRow[] =>
  changes.flatMap((change) => {
    const { rk, label, at } = change;
    // The order of the spreads matters: the empty before and after come first, and a part that has
    // its own replaces them. The place in the key tells the rows of one change apart.
    return partsOf(change).map((part, place) => ({
      ...{ key: `${rk} ${place}`, record: label[currentLanguage()], at, before: '', after: '' },
      ...part,
    }));
  });

/**
 * An edit gives just its field rows, other acts a row naming the act before them. So an addition
 * with two filled fields gives three rows, an edit with two gives two, and an edit with none a
 * single row naming the act.
 */
function partsOf({ act, fields }: OthersChange): Pick<WaitingRow, 'field'>[] {
  const { acts } = textsNow(TEXTS);
  // A zero counts as filled in; empty text, null, true or false and lists don't.
  const shown = act === 'add' ? fields.filter(isFilled) : fields;
  const rows = shown.flatMap(({ name, before, after }) =>
    conflictRows({ path: [name], mine: after, theirs: before }).map((row) => ({
      field: row.label,
      before: row.theirs,
      after: row.mine,
    })),
  );
  return act === 'edit' && rows.length > 0 ? rows : [{ field: acts[act] }, ...rows];
}

/** A new record has many fields that nobody has filled in. */
const isFilled = ({ name, after }: OthersChange['fields'][number]): boolean =>
  name !== 'id' && (typeof after === 'number' || (typeof after === 'string' && after !== ''));

const MOST_NAMED = 10;
const MOST_FIELDS = 4;

/** What would be lost with somebody's changes: the records with their fields, and how many there are. */
export function lostRecords({ changes, conflicts }: OthersWaiting): { count: number; names: string } {
  const language = currentLanguage();
  // Conflicts come first, so a record that is in both lists takes its label from the conflict.
  const lost = [
    ...conflicts.map(({ rk, mine, server, fields }) => {
      // Without a version of one's own the record was deleted here; its label then comes from the
      // server's version.
      const parts = mine ? fields.map(({ path }) => pathLabel(path, mine)) : [textsNow(TEXTS).acts.delete];
      return { rk, record: recordLabel(rk, mine ?? server, language), parts };
    }),
    ...changes.map((one) => ({
      ...{ rk: one.rk, record: one.label[language] },
      parts: partsOf(one).map(({ field }) => field),
    })),
  ];
  // A record with a conflict and two changes becomes one line and counts once, and a field named
  // several times is listed once.
  const names = [...Map.groupBy(lost, ({ rk }) => rk).values()].map((all) => {
    const fields = [...new Set(all.flatMap(({ parts }) => parts))];
    const shown = firstOf(fields, MOST_FIELDS, (field) => field);
    // Leaves out an empty label or field list together with its colon.
    return [all[0]?.record, shown].filter(Boolean).join(': ');
  });
  // With 13 records, ten are listed, a line tells of 3 more, and the count stays 13. With exactly
  // ten, that line is missing.
  const more = names.length - MOST_NAMED;
  const listed = names.slice(0, MOST_NAMED);
  if (more > 0) listed.push(textsNow(TEXTS).ask.more({ count: more }));
  return { count: names.length, names: listed.join('\n') };
}
