// Every certificate lives from one half year to the next: it must be confirmed, or its process used, before each has passed.
import { addMonths } from '../days.ts';

export interface ContinuityPoint {
  date: string;
  /** Starts the chain anew, also when it was broken. */
  renew: boolean;
}

/** Points come earliest first. What is too late breaks the chain for good, unless a later point renews it. */
export function runChain(
  start: string,
  points: readonly ContinuityPoint[],
): { deadline: string; brokenAt?: string | undefined } {
  let deadline = addMonths(start, 6);
  let brokenAt: string | undefined;
  for (const { date, renew } of points) {
    if (date < start || (brokenAt !== undefined && !renew)) continue;
    if (date > deadline && !renew) brokenAt = deadline;
    else [deadline, brokenAt] = [addMonths(date, 6), undefined];
  }
  return { deadline, brokenAt };
}

export const byDate = (a: { date: string }, b: { date: string }): number =>
  a.date < b.date ? -1 : a.date > b.date ? 1 : 0;
