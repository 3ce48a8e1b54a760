// A certificate holds from one half year to the next: each must bring a confirmation, or a use of the process.
import { addMonths, byDate, isRealDay, oncePerDay } from '../days.ts';

/** The test date and all later days that gave the certificate another half year, the earliest first. */
export type Chain = readonly [string, ...string[]];

const halfYearAfter = oncePerDay((day) => addMonths(day, 6));

/** Entries that come too late don't count; only a renewal starts anew. */
export function runChain<Entry extends { date: string }>(
  testDate: string,
  entries: readonly Entry[],
  renews: (entry: Entry) => boolean,
): Chain {
  const chain: [string, ...string[]] = [testDate];
  let deadline = halfYearAfter(testDate);
  for (const entry of entries.filter(({ date }) => date > testDate && isRealDay(date)).sort(byDate)) {
    if (entry.date > deadline && !renews(entry)) continue;
    chain.push(entry.date);
    deadline = halfYearAfter(entry.date);
  }
  return chain;
}

/** Until when the certificate holds, by what was entered up to today. */
export const deadlineOn = (chain: Chain, today: string): string =>
  halfYearAfter(chain.findLast((day) => day <= today) ?? chain[0]);
