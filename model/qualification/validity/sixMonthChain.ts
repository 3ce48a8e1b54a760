// A certificate holds from one half year to the next: each must bring a confirmation, or a use of the process.
import { addMonths, isRealDay } from '#model/days.ts';
import { oncePerText } from '#model/perRecord.ts';

/** The test date and all later days that gave the certificate another half year, the earliest first. */
export type Chain = readonly [string, ...string[]];

const halfYearAfter = oncePerText((day) => addMonths(day, 6));

/** Entries come earliest first. One that is too late doesn't count, unless it renews the certificate. */
export function runChain<Entry extends { date: string }>(
  testDate: string,
  entries: readonly Entry[],
  renews: (entry: Entry) => boolean,
): Chain {
  const chain: [string, ...string[]] = [testDate];
  let [last, deadline] = [testDate, halfYearAfter(testDate)];
  for (const entry of entries) {
    const { date } = entry;
    if (date <= testDate || !isRealDay(date)) continue;
    // Most entries come early, and need no new deadline to be compared with.
    if (date > deadline) deadline = halfYearAfter(last);
    if (date > deadline && !renews(entry)) continue;
    chain.push(date);
    last = date;
  }
  return chain;
}

/** Until when the certificate holds, by what was entered up to today. */
export const deadlineOn = (chain: Chain, today: string): string =>
  halfYearAfter(chain.findLast((day) => day <= today) ?? chain[0]);
