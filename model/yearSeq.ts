// Numbers that begin anew each year and are given only once.

/** The highest number that was given in each year. */
export type YearSeq = Readonly<Record<string, number>>;

/** The higher counter for each year. The first one itself when it is nowhere lower. */
export function maxSeq(a: YearSeq, b: YearSeq): YearSeq {
  const higher = Object.entries(b).filter(([year, last]) => last > (a[year] ?? 0));
  return higher.length === 0 ? a : { ...a, ...Object.fromEntries(higher) };
}
