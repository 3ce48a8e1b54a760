/** What was measured beside the most that it may be, as every measurement prints it. A miss stands out. */
export function within(value: number, limit: number, unit = 'times'): string {
  const text = `${value.toFixed(unit === 'times' ? 2 : 0)} of ${limit} ${unit}`;
  return value <= limit ? text : `${text}   <-- MISSED`;
}
