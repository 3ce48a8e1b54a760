/** Orders versions of the application: below 0 when a is the lower one. What follows the numbers, such as "-beta", counts as 0. */
export function cmpVersion(a: string, b: string): -1 | 0 | 1 {
  const [left, right] = [numbers(a), numbers(b)];
  for (let place = 0; place < Math.max(left.length, right.length); place++) {
    const step = (left[place] ?? 0) - (right[place] ?? 0);
    if (step !== 0) return step < 0 ? -1 : 1;
  }
  return 0;
}

const numbers = (version: string): number[] => version.split(/[.-]/).map((part) => Number.parseInt(part, 10) || 0);
