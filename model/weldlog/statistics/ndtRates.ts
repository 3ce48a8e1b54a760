// How many butt welds are looked into, beside the part that the project asks for.
import { roundTo } from '#model/rounding.ts';
import { rateOf, weldsNeeded } from '../rates.ts';

export interface NdtRateRow {
  /** A line, or a welder's code. */
  key: string;
  buttWelds: number;
  /** Welds that were examined, or chosen for it. */
  examined: number;
  /** In %, as `target`. */
  actual: number;
  target: number | null;
  /** How many more welds have to be chosen. */
  shortfall: number;
}

/** Counts for each key. The highest percentage that a weld asks for holds for all. */
export class NdtCounts extends Map<string, Pick<NdtRateRow, 'buttWelds' | 'examined' | 'target'>> {
  add(key: string, isExamined: boolean, percent: number | null): void {
    const count = this.get(key) ?? { buttWelds: 0, examined: 0, target: null };
    if (count.buttWelds === 0) this.set(key, count);
    count.buttWelds++;
    if (isExamined) count.examined++;
    if (percent !== null) count.target = Math.max(count.target ?? 0, percent);
  }

  rates(): NdtRateRow[] {
    return [...this].map(([key, { buttWelds, examined, target }]) => ({
      key,
      buttWelds,
      examined,
      actual: roundTo(rateOf(examined, buttWelds) ?? 0, 1),
      target,
      shortfall: target === null ? 0 : Math.max(0, weldsNeeded(target, buttWelds) - examined),
    }));
  }
}
