// The example is always of today: all its days count from the moment at which it is built.
import { addDays, addMonths, dayStamp } from '#model/days.ts';

export const dayAdd = (day: string, days: number): string => addDays(day, days);

export const dayRel = (now: Date, days: number): string => addDays(dayStamp(now), days);

/** The same day of another month, at most its last; only then moved by the days. */
export const monthRel = (now: Date, months: number, dayShift = 0): string =>
  addDays(addMonths(dayStamp(now), months), dayShift);

/** The UTC timestamp of a local time on the day. */
export function stampOf(day: string, hour = 9, minute = 0): string {
  const [year = 0, month = 0, date = 0] = day.split('-').map(Number);
  return new Date(year, month - 1, date, hour, minute).toISOString();
}

/** Fixed ids let the example's records name each other. */
export const demoId = (prefix: string, n: number | string): string => `demo-${prefix}-${n}`;
