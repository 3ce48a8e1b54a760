// Pass numbers as people write them: runs such as "1–3, 5" or, with a prefix, "P4–P5".

/** One number, or two with a dash between them and perhaps the prefix repeated. */
const RUN = /(\d+)(?:\s*[-–—]\s*(?:\p{L}+\s*)?(\d+))?/u;
/** A mistyped end must not make millions of rows. */
const LONGEST_RUN = 500;

/** Every pass that a label names, in its order: "1, 3-4" is 1, 3 and 4. */
export function expandLabel(label: string): number[] {
  const numbers = label.split(',').flatMap((piece) => {
    const [, first, second = first] = RUN.exec(piece) ?? [];
    if (first === undefined) return [];
    const [a, b] = [Number(first), Number(second)];
    const start = Math.min(a, b);
    return Array.from({ length: Math.min(Math.abs(b - a) + 1, LONGEST_RUN) }, (_, step) => start + step);
  });
  return [...new Set(numbers)];
}

export function compressNumbers(numbers: readonly number[], prefix = ''): string {
  const runs: { first: number; last: number }[] = [];
  for (const number of [...new Set(numbers)].sort((a, b) => a - b)) {
    const run = runs.at(-1);
    if (run?.last === number - 1) run.last = number;
    else runs.push({ first: number, last: number });
  }
  return runs
    .map(({ first, last }) => (first === last ? `${prefix}${first}` : `${prefix}${first}–${prefix}${last}`))
    .join(', ');
}

/** Labels of rows together: their numbers as runs, then the names that are none. */
export function joinLabels(labels: readonly (string | number)[]): string {
  const isNumber = (label: string | number) => /^\d+$/.test(String(label));
  const names = new Set(labels.filter((label) => !isNumber(label)));
  return [compressNumbers(labels.filter(isNumber).map(Number)), ...names].filter((text) => text !== '').join(', ');
}
