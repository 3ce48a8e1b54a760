// The numbers of the welders' cards: "KK-2025-0007". A number that was given once is not given again.
import { normKey } from '#model/search.ts';
import type { YearSeq } from '#model/yearSeq.ts';
import type { WelderRecord } from '../welder.ts';

export const CARD_PREFIX = 'KK';
type Welders = readonly WelderRecord[];

export const formatCardNo = (year: number | string, n: number): string =>
  `${CARD_PREFIX}-${year}-${String(n).padStart(4, '0')}`;

export function parseCardNo(text: string | undefined): { year: number; n: number } | null {
  const [, year, n] = /^KK-(\d{4})-(\d{1,6})$/i.exec(text?.trim() ?? '') ?? [];
  return year && n ? { year: Number(year), n: Number(n) } : null;
}

const plain = (cardNo: string | undefined) => cardNo?.trim().toUpperCase() ?? '';
const formerNos = (welder: WelderRecord) =>
  (welder.cardHistory ?? []).map(({ cardNo }) => plain(cardNo)).filter(Boolean);

/** The present number and all former ones. */
export const allCardNos = (welder: WelderRecord): string[] =>
  [plain(welder.cardNo), ...formerNos(welder)].filter(Boolean);

const holderKeys = (welder: WelderRecord) => new Set(allCardNos(welder).map((cardNo) => normKey(cardNo)));

/** Who has or had a number, however it is written, while welders join and change. */
export class CardHolders {
  readonly #byNo = new Map<string, Map<string, WelderRecord>>();

  constructor(welders: Welders) {
    for (const welder of welders) this.put(welder);
  }

  /** A new welder, or one in the place of what was there before. */
  put(welder: WelderRecord, before?: WelderRecord): void {
    if (before) for (const key of holderKeys(before)) this.#byNo.get(key)?.delete(before.id);
    for (const key of holderKeys(welder)) {
      const holders = this.#byNo.get(key) ?? new Map();
      this.#byNo.set(key, holders.set(welder.id, welder));
    }
  }

  /** Anybody but the welder with this id. */
  other(cardNo: string, id: string | undefined): WelderRecord | undefined {
    const holders = this.#byNo.get(normKey(cardNo))?.values() ?? [];
    for (const holder of holders) if (holder.id !== id) return holder;
    return undefined;
  }
}

/** The next number of the day's year. */
export function nextCardNo(welders: Welders, seq: YearSeq, today: string): { cardNo: string; seq: YearSeq } {
  const year = today.slice(0, 4);
  const given = welders.flatMap(allCardNos).map(parseCardNo);
  const last = given.reduce((last, no) => (no?.year === Number(year) ? Math.max(last, no.n) : last), seq[year] ?? 0);
  return { cardNo: formatCardNo(year, last + 1), seq: { ...seq, [year]: last + 1 } };
}

/** The other welders that have or had this one's number. */
export function cardNoConflicts(welders: Welders, welder: WelderRecord): WelderRecord[] {
  const cardNo = plain(welder.cardNo);
  return cardNo === '' ? [] : welders.filter((other) => other.id !== welder.id && allCardNos(other).includes(cardNo));
}

/** The welder with a new card. The former number stays in the history. */
export function replaceCardNo(
  welder: WelderRecord,
  cardNo: string,
  today: string,
  reason: 'renewed' | 'rehired' | 'manual',
): WelderRecord {
  const next: WelderRecord = { ...welder, cardNo, cardIssued: today };
  if (!welder.cardNo || plain(welder.cardNo) === plain(cardNo)) return next;
  const former = { cardNo: welder.cardNo, issued: welder.cardIssued ?? '', until: today, reason };
  return { ...next, cardHistory: [...(welder.cardHistory ?? []), former] };
}

interface Numbered {
  /** The very same list when no number was given. */
  welders: Welders;
  seq: YearSeq;
  changed: number;
}

/** Gives a number to whoever has none, one that an earlier welder holds, or one that another welder had before. */
export function assignCardNos(welders: Welders, seq: YearSeq, today: string): Numbered {
  const retired = new Set(welders.flatMap(formerNos));
  const held = new Set<string>();
  return numbered(welders, seq, today, (welder) => {
    const cardNo = plain(welder.cardNo);
    const isOwn = !retired.has(cardNo) || formerNos(welder).includes(cardNo);
    const stays = cardNo !== '' && isOwn && !held.has(cardNo);
    if (stays) held.add(cardNo);
    return stays;
  });
}

/** Gives a number to those of the new welders that have none, or one that somebody else has or had. */
export function finalizeWelderCardNos(
  known: ReadonlySet<string>,
  welders: Welders,
  seq: YearSeq,
  today: string,
): Numbered {
  const holders = new CardHolders(welders);
  return numbered(welders, seq, today, (welder) => {
    const { id, cardNo = '' } = welder;
    if (known.has(id) || (normKey(cardNo) !== '' && !holders.other(cardNo, id))) return true;
    holders.put({ ...welder, cardNo: '' }, welder); // the next one that has it may keep it
    return false;
  });
}

function numbered(welders: Welders, seq: YearSeq, today: string, stays: (welder: WelderRecord) => boolean): Numbered {
  let next: { cardNo: string; seq: YearSeq } | undefined;
  let changed = 0;
  const year = today.slice(0, 4);
  const result = welders.map((welder) => {
    if (stays(welder)) return welder;
    const n = (next?.seq[year] ?? 0) + 1;
    next = next ? { cardNo: formatCardNo(year, n), seq: { ...seq, [year]: n } } : nextCardNo(welders, seq, today);
    changed++;
    return { ...welder, cardNo: next.cardNo, cardIssued: welder.cardIssued || today };
  });
  return next ? { welders: result, seq: next.seq, changed } : { welders, seq, changed };
}
