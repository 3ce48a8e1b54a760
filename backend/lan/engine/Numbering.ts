// Numbers that no two installations may give: the server gives them, and mends those that were given without it.
import type { CounterRequest } from '#bridge/lan.ts';
import { dayStamp, isDay } from '#model/days.ts';
import { isNumbered } from '#model/inspection/record/inspection.ts';
import { yearOf } from '#model/inspection/record/numbers.ts';
import { parseCardNo } from '#model/qualification/register/cardNumbers.ts';
import { isFiniteNumber, isRecord, recordsOf, type Stored, textOf, withoutMissing } from '#model/read.ts';
import { memberOf } from '#model/sync/merge.ts';
import { rulesOf } from '#model/sync/mergeRules.ts';
import { childKey, lastSeg, parentKeyOf, parseRk, ROOT_KEY, rkOf } from '#model/sync/recordKeys.ts';
import { COLL_KIND } from '#model/sync/schema.ts';
import type { OpResult, SyncOp } from '../protocol/ops.ts';
import { type Changes, SYSTEM } from './Changes.ts';
import { lotIdOf } from './lotIdOf.ts';
import { formatGiven, HIGHEST, plainNo, requestScope } from './numbersOf.ts';
import type { Records } from './Records.ts';

export interface Renumbered extends NonNullable<OpResult['renumbered']> {
  d: Stored;
}

/** Each number writes all of these counters, and anybody who may add records can name a new day. */
const MOST_KEPT = 1000;

/** The counters that stand in the records themselves, by scope. */
const ROOT_COUNTERS = { card: ['wd.root', 'cardSeq'], insp: ['in.root', 'seq'] } as const;

export class Numbering {
  readonly #records: Records;
  /** The highest number that the server has given, by scope and series. It never falls. */
  readonly #given: Map<string, number>;
  readonly #now: () => number;

  constructor(records: Records, given: Map<string, number>, now: () => number) {
    this.#records = records;
    this.#given = given;
    this.#now = now;
  }

  give(counter: CounterRequest): string {
    if (counter.kind !== 'ndtreq') return this.#next(counter.kind, counter.year);
    const { projectId, date } = counter;
    const isThere = this.#records.live(rkOf('wl.project', childKey(ROOT_KEY, projectId))) !== undefined;
    return this.#next(requestScope(projectId), date, isThere);
  }

  /** Undefined when no other record has the number. `newLots` holds the lots that the batch has brought. */
  renumber(op: SyncOp, d: Stored, live: Stored | undefined, newLots: Map<string, string>): Renumbered | undefined {
    const { coll, key } = parseRk(op.rk);
    const isNewlyTaken = (scope: string, before: unknown, now: unknown) =>
      plainNo(now) !== plainNo(before) && this.#records.numbers.isTaken(scope, plainNo(now), op.rk);

    if (coll === 'wd.welder' && isNewlyTaken('card', live?.cardNo, d.cardNo)) {
      const year = parseCardNo(plainNo(d.cardNo))?.year ?? yearOf(this.#today());
      const to = this.#next('card', String(year));
      return { d: { ...d, cardNo: to }, field: 'cardNo', from: textOf(d.cardNo), to };
    }
    if (coll === 'wl.request') {
      const scope = requestScope(lastSeg(parentKeyOf(key)));
      if (!isNewlyTaken(scope, live?.no, d.no)) return undefined;
      const date = textOf(d.date);
      const to = this.#next(scope, isDay(date) ? date : this.#today());
      return { d: { ...d, no: to }, field: 'no', from: textOf(d.no), to };
    }
    if (coll !== 'in.record') return undefined;
    const lot = op.newNumbers?.lot ? this.#newLot(op.rk, d, live, newLots) : undefined;
    const sound = lot?.d ?? d;
    if (!isNumbered({ no: plainNo(d.no) }) || !isNewlyTaken('insp', live?.no, d.no)) return lot;
    const date = textOf(d.date);
    const to = this.#next('insp', yearOf(/^\d{4}/.test(date) ? date : this.#today()));
    return { d: { ...sound, no: to }, field: 'no', from: textOf(d.no), to };
  }

  /** Inspections that were made together keep their common lot. */
  #newLot(rk: string, d: Stored, live: Stored | undefined, newLots: Map<string, string>): Renumbered | undefined {
    const from = lotIdOf(d);
    if (from === undefined || from === (live && lotIdOf(live))) return undefined;
    const isTaken = this.#records.numbers.isTaken('lot', from, rk);
    const year = /^P-(\d{4})/.exec(from)?.[1] ?? yearOf(this.#today());
    const to = newLots.get(from) ?? (isTaken ? this.#next('lot', year) : from);
    newLots.set(from, to);
    return to === from ? undefined : { d: { ...d, lot: { ...(d.lot as Stored), id: to } }, field: 'lot', from, to };
  }

  /** The results of welds name the request from which they came. */
  carryIntoWelds(changes: Changes, requests: readonly { rk: string; from: string; to: string }[]): void {
    for (const [project, ofProject] of Map.groupBy(requests, ({ rk }) => parentKeyOf(parseRk(rk).key))) {
      const keyOf = (no: unknown, item: unknown) => `${textOf(item)} ${textOf(no)}`;
      const numbers = new Map<string, string>();
      for (const { rk, from, to } of ofProject)
        for (const { id } of recordsOf(this.#records.live(rk)?.d.items)) numbers.set(keyOf(from, id), to);
      const numberOf = (result: unknown) =>
        isRecord(result) ? numbers.get(keyOf(result.requestNo, result.requestItemId)) : undefined;
      for (const [weld, { d }] of [...this.#records.liveOf('wl.weld', project)]) {
        const results = Array.isArray(d.ndt) ? d.ndt : [];
        const others = results.filter((result) => numberOf(result) !== undefined);
        if (others.length === 0) continue;
        const ndt = results.map((result) => {
          const requestNo = numberOf(result);
          return requestNo === undefined ? result : { ...result, requestNo };
        });
        const notes = new Set(others.map((result) => `${result.requestNo} → ${numberOf(result)}`));
        changes.commit(weld, { ...d, ndt }, { by: SYSTEM, note: `Talep no ${[...notes].join(', ')}` });
      }
    }
  }

  /** Who works without the server counts on from them. */
  bumpRootCounters(changes: Changes): void {
    for (const [scope, [coll, field]] of Object.entries(ROOT_COUNTERS)) {
      if (!changes.kinds.has(COLL_KIND.get(coll) ?? '')) continue;
      const rk = rkOf(coll, ROOT_KEY);
      const root = this.#records.live(rk)?.d;
      if (!root) continue;
      const counter = isRecord(root[field]) ? root[field] : {};
      const higher = [...this.#records.numbers.highestOf(scope)].filter(([year, n]) => n > countIn(counter, year));
      if (higher.length === 0) continue;
      const raised = { ...counter, ...Object.fromEntries(higher) };
      changes.commit(rk, { ...root, [field]: raised }, { by: SYSTEM, note: 'Sayaç' });
    }
  }

  /** A number once given is never given again, also when its record is never written. The newest counters are kept. */
  #next(scope: string, series: string, isKept = true): string {
    const name = `${scope}:${series}`;
    const [coll = '', field = ''] = scope === 'card' || scope === 'insp' ? ROOT_COUNTERS[scope] : [];
    const counted = countIn(this.#records.live(rkOf(coll, ROOT_KEY))?.d[field], series);
    const n = Math.max(this.#records.numbers.highest(scope, series), this.#given.get(name) ?? 0, counted) + 1;
    this.#given.delete(name);
    if (isKept) this.#given.set(name, n);
    const [oldest = ''] = this.#given.size > MOST_KEPT ? this.#given.keys() : [];
    this.#given.delete(oldest);
    return formatGiven(scope, series, n);
  }

  #today(): string {
    return dayStamp(new Date(this.#now()));
  }
}

/** The server counts by its records. Whoever may not edit them has no say in where it goes on. */
export function keepCounters(coll: string, before: Stored | undefined, after: Stored): Stored {
  const counters = rulesOf(coll).maxMap?.map((name) => [name, memberOf(before, name)]);
  return counters ? withoutMissing({ ...after, ...Object.fromEntries(counters) }) : after;
}

function countIn(counter: unknown, series: string): number {
  const count = memberOf(counter, series);
  return isFiniteNumber(count) && count <= HIGHEST ? count : 0;
}
