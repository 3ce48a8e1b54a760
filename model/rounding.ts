// The one way numbers are rounded and written: halves go up (towards +∞), there is no "-0" and no trailing zero.

export function roundTo(value: number, decimals: number): number {
  const scale = 10 ** decimals;
  return Math.round(value * scale) / scale + 0; // "+ 0" turns -0 into 0
}

/** At most that many decimals, with a point: 2.50 is "2.5". */
export function shortNumber(value: number, decimals: number): string {
  return String(roundTo(value, decimals));
}
