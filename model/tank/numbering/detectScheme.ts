// Which numbering the welds of a log already follow.
export interface DetectedScheme {
  preset: 'sequential' | 'course';
  matches: number;
  /** In capitals; of a sequential scheme only. */
  prefix?: string;
}

/**
 * One run of letters or digits with its hyphen may come first: 'S-VW-2' has the prefix 'S-', 'T-5'
 * has none.
 */
const SEQUENTIAL = /^([\p{L}\d]+-)?(VW|HW|HAW|RBW|T)-\d+$/iu;
const BY_COURSE = /^[VH]\d+(-\d+)?$/i;
/** Fewer can be chance. */
const ENOUGH = 3;

export function detectScheme(numbers: readonly string[]): DetectedScheme | undefined {
  const prefixes = new Map<string, number>();
  let [sequential, byCourse] = [0, 0];
  for (const number of numbers.map((typed) => typed.trim())) {
    const match = SEQUENTIAL.exec(number);
    if (match) {
      const prefix = (match[1] ?? '').toUpperCase();
      prefixes.set(prefix, (prefixes.get(prefix) ?? 0) + 1);
      sequential += 1;
    } else if (BY_COURSE.test(number)) byCourse += 1;
  }
  if (Math.max(sequential, byCourse) < ENOUGH) return undefined;
  // A tie goes to the sequential scheme.
  if (sequential < byCourse) return { preset: 'course', matches: byCourse };
  // At least three sequential matches get here, so the map isn't empty. The sort is stable: of
  // equally frequent prefixes the one met first wins.
  const [[prefix]] = [...prefixes].sort(([, a], [, b]) => b - a) as [[string, number]];
  return { preset: 'sequential', matches: sequential, prefix };
}
