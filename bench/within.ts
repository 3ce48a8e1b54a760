/** What was measured beside the most that it may be, as every measurement prints it. A miss stands out. */
export function within(value: number, limit: number, unit = 'times'): string {
  const text = `${value.toFixed(unit === 'times' ? 2 : 0)} of ${limit} ${unit}`;
  return value <= limit ? text : `${text}   <-- MISSED`;
}

/** The same for a time and how many times as long as its baseline it may take. Up to so many ms, which nobody feels, is no miss. */
export const withinTimes = (ms: number, baseline: number, times: number, unfelt = 0): string =>
  ms <= unfelt ? within(ms, unfelt, 'ms') : within(ms / baseline, times);
