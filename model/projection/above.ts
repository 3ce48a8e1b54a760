// What hides a body from the viewer.
import { indexAcross } from './acrossIndex.ts';
import { EPS, type Interval, mergeIntervals, subtract } from './intervals.ts';
import { type Prism, topH } from './prism.ts';

/** A weld hides behind another body only when it lies this much lower (mm): neighbouring passes touch. */
export const WELD_TOLERANCE = 0.05;

/** Answers, for one of the prisms, those that reach higher than some of it. One that covers all of it is enough. */
export function lookUpAbove(prisms: readonly Prism[]): (prism: Prism) => readonly Prism[] {
  const highestFirst = prisms.toSorted((a, b) => b.hMax - a.hMax);
  const find = indexAcross(highestFirst, ({ uMin, uMax }) => [uMin, uMax]);
  return (prism) => {
    const above: Prism[] = [];
    for (const other of find([prism.uMin, prism.uMax])) {
      const isAbove = other.hMax > prism.hMin && other.s0 <= prism.s1 + EPS && other.s1 >= prism.s0 - EPS;
      if (!isAbove || other === prism) continue;
      if (coversAll(other, prism)) return [other];
      above.push(other);
    }
    return above;
  };
}

const coversAll = (over: Prism, under: Prism): boolean =>
  over.hMin > under.hMax + WELD_TOLERANCE &&
  over.uMin <= under.uMin &&
  over.uMax >= under.uMax &&
  over.s0 <= under.s0 &&
  over.s1 >= under.s1;

/** Whether the prism is higher than h at that place across. */
export const isHigher = ({ uMin, uMax, hMin, hMax, poly }: Prism, u: number, h: number): boolean =>
  hMax > h && u > uMin - EPS && u < uMax + EPS && (hMin > h || topH(poly, u) > h);

/** What is hidden of a run, when each prism above it hides the answered pieces. */
export function hiddenOf(
  run: Interval,
  above: readonly Prism[],
  hides: (prism: Prism) => readonly Interval[],
): readonly Interval[] {
  let hidden: Interval[] = [];
  let many = 1;
  for (const prism of above) {
    hidden.push(...hides(prism));
    if (hidden.length < many) continue;
    hidden = [...mergeIntervals(hidden)];
    if (subtract([run], hidden).length === 0) break; // most of what lies deep is hidden by the first few
    many = 2 * hidden.length;
  }
  return mergeIntervals(hidden);
}
