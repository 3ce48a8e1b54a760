// What the user hears about edits that the server has not taken as they were sent: one notice for all of a kind, because
// each waits for the one before to be read.
import type { DataNotice } from '#bridge/data.ts';
import { recordLabel } from '#model/sync/recordLabels.ts';
import type { OpResult } from '../protocol/ops.ts';
import type { Edit } from './edits.ts';

/**
 * Conflicts alone set until, to 'decided'; for the other notices it stays undefined.
 */
export interface Notice extends Pick<DataNotice, 'until'> {
  text: string;
  /**
   * True for conflicts and refusals, false for what is told about edits that the server did take.
   */
  error: boolean;
}

/** An edit with the server's answer. */
export interface Answered {
  edit: Edit;
  result: OpResult;
}

/**
 * Splits the answers into taken, conflicting and refused ones and lets a function for each kind
 * write the text. An edit taken without a new number or a dropped approval leaves no notice, and
 * no answers give an empty list.
 */
export function noticesOf(answers: readonly Answered[]): Notice[] {
  // A merged edit counts as taken; what the server changed in it is told by the last three
  // notices.
  const isTaken = ({ result: { status } }: Answered) => status === 'ok' || status === 'merged';
  const taken = answers.filter(isTaken);
  // The keys are the texts 'true' and 'false', and a group without members is missing from the
  // result, hence the defaults. Whatever is neither taken nor a conflict counts as refused.
  const { true: met = [], false: refused = [] } = Object.groupBy(
    answers.filter((one) => !isTaken(one)),
    ({ result }) => `${result.status === 'conflict'}`,
  );
  // A conflict that names no kind is treated as a change of the same fields.
  const kindOf = ({ result }: Answered) => result.conflictKind ?? 'fields';
  // The functions below return undefined when no answer concerns them, which becomes an empty list
  // here and vanishes when spread.
  const told = (text: string | undefined, error = false, until?: Notice['until']): Notice[] =>
    text === undefined ? [] : [{ text, error, until }];
  // The order is the order of telling: first what the user must decide, then what was refused,
  // last what was taken with changes. One taken edit can appear in two notices, say with a new
  // number and a dropped approval.
  return [
    ...[...Map.groupBy(met, kindOf)].flatMap(([kind, some]) => told(conflicts(some, CONFLICTS[kind]), true, 'decided')),
    ...[...Map.groupBy(refused, ({ result }) => result.reason ?? '').values()].flatMap((some) =>
      told(refusals(some), true),
    ),
    ...told(newNumbers(taken)),
    ...told(droppedApprovals(taken)),
    ...told(refusedApprovals(taken)),
  ];
}

/** What the record is called, by the name that the user gave it. */
const typedLabel = ({ edit: { rk, mine }, result }: Answered) => recordLabel(rk, mine ?? result.record?.d);
/**
 * Reads the server's record only, as these edits were taken and the server may have changed what
 * the user typed, such as the number.
 */
const labelNow = ({ edit: { rk }, result }: Answered) => recordLabel(rk, result.record?.d);

const MOST_NAMED = 5;

/**
 * Seven names give the first five and “ve 2 tane daha”; with five or fewer, rest is not above zero
 * and nothing is added.
 */
function listed(names: readonly string[]): string {
  const rest = names.length - MOST_NAMED;
  return names.slice(0, MOST_NAMED).join(', ') + (rest > 0 ? ` ve ${rest} tane daha` : '');
}

/**
 * The count covers all records, while the text of records may already be shortened by listed.
 */
interface Told {
  one(record: string): string;
  many(count: number, records: string): string;
}

/** By what somebody else has done: each names the buttons that decide it. */
const CONFLICTS: Readonly<Record<'fields' | 'deleted' | 'modified', Told>> = {
  fields: {
    one: (record) => `${record}: başka biri aynı anda değiştirdi; “Sunucudakini al” ya da “Benimkini yaz” seçin.`,
    many: (count, records) =>
      `${count} kaydı başka biri aynı anda değiştirdi (${records}); her biri için “Sunucudakini al” ya da “Benimkini yaz” seçin.`,
  },
  deleted: {
    one: (record) =>
      `${record}: siz düzenlerken başka biri sildi; “Sunucudakini al” ya da “Benimkini geri yükle” seçin.`,
    many: (count, records) =>
      `${count} kaydı siz düzenlerken başka biri sildi (${records}); her biri için “Sunucudakini al” ya da “Benimkini geri yükle” seçin.`,
  },
  modified: {
    one: (record) => `${record}: siz silerken başka biri değiştirdi; “Sunucudakini al” ya da “Yine de sil” seçin.`,
    many: (count, records) =>
      `${count} kaydı siz silerken başka biri değiştirdi (${records}); her biri için “Sunucudakini al” ya da “Yine de sil” seçin.`,
  },
};

/**
 * The groups come from Map.groupBy and so have at least one member; the empty fallback is there
 * for the type checker.
 */
function conflicts(answers: readonly Answered[], { one, many }: Told): string {
  const names = answers.map(typedLabel);
  return names.length === 1 ? one(names[0] ?? '') : many(names.length, listed(names));
}

/** One notice for all edits that were refused for the same reason. */
function refusals(answers: readonly Answered[]): string | undefined {
  // The caller has grouped by reason, so the first answer can give it for all.
  const [first] = answers;
  if (!first) return undefined;
  // Every status but 'denied' is worded as an invalid change.
  const what = first.result.status === 'denied' ? 'yetkiniz yok' : 'geçersiz değişiklik';
  const why = `${what} — ${first.result.reason ?? ''}`;
  if (answers.length === 1)
    return `${typedLabel(first)}: ${why}. Değişiklik sunucuya yazılmadı (yerel kopyası “Veri” altında, “cakisma” klasöründe).`;
  const names = listed(answers.map(typedLabel));
  return `${answers.length} kayıt (${names}): ${why}. Değişiklikler sunucuya yazılmadı (yerel kopyaları “Veri” altında, “cakisma” klasöründe).`;
}

function newNumbers(answers: readonly Answered[]): string | undefined {
  const given = answers.flatMap((one) => (one.result.renumbered ? [{ one, ...one.result.renumbered }] : []));
  const [first] = given;
  if (!first) return undefined;
  if (given.length === 1)
    return `${labelNow(first.one)}: numara sunucuda ${first.to} olarak verildi (${first.from} başka kayıtta kullanılıyordu).`;
  // Equal pairs are listed once but still counted: seven records that all went from 7 to 8 read “7
  // kaydın” with a single “7 → 8”.
  const numbers = listed([...new Set(given.map(({ from, to }) => `${from} → ${to}`))]);
  return `${given.length} kaydın numarası başka kayıtlarda kullanılıyordu; sunucu yenilerini verdi: ${numbers}.`;
}

function droppedApprovals(answers: readonly Answered[]): string | undefined {
  // An empty list of fields means something else and is left to refusedApprovals.
  const dropped = answers.filter(({ result }) => (result.approvalDropped?.fields.length ?? 0) > 0);
  const [first] = dropped;
  if (!first) return undefined;
  // The fields of all records are joined without repeats, so the notice does not say which field
  // belongs to which record.
  const fields = [...new Set(dropped.flatMap(({ result }) => result.approvalDropped?.fields ?? []))].join(', ');
  if (dropped.length === 1)
    return `${labelNow(first)}: kritik alan değiştiği için onay düştü (${fields}); kayıt yeniden onaya gitti.`;
  const names = listed(dropped.map(labelNow));
  return `${dropped.length} kayıtta kritik alan değiştiği için onay düştü (${fields}); yeniden onaya gittiler: ${names}.`;
}

function refusedApprovals(answers: readonly Answered[]): string | undefined {
  // Without approvalDropped the length is undefined, not 0, so ordinary answers are not counted.
  const count = answers.filter(({ result }) => result.approvalDropped?.fields.length === 0).length;
  return count > 0 ? `Onaylama yetkiniz yok: ${count} kayıttaki onay alınmadı; yeniden onay bekliyor.` : undefined;
}
