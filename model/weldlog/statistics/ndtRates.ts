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
  /** Both figures for the welds that have a verdict, as papers tell them: what is only chosen isn't done. */
  done: { actual: number; shortfall: number };
}

interface Counts extends Pick<NdtRateRow, 'buttWelds' | 'examined' | 'target'> {
  done: number;
}

const shareOf = (welds: number, { buttWelds, target }: Counts) => ({
  actual: roundTo(rateOf(welds, buttWelds) ?? 0, 1),
  shortfall: target === null ? 0 : Math.max(0, weldsNeeded(target, buttWelds) - welds),
});

/** Counts for each key. The highest percentage that a weld asks for holds for all. */
export class NdtCounts extends Map<string, Counts> {
  add(
    key: string,
    { isChosen, isDone, percent }: { isChosen: boolean; isDone: boolean; percent: number | null },
  ): void {
    const count = this.get(key) ?? { buttWelds: 0, examined: 0, done: 0, target: null };
    if (count.buttWelds === 0) this.set(key, count);
    count.buttWelds++;
    if (isChosen) count.examined++;
    if (isDone) count.done++;
    if (percent !== null) count.target = Math.max(count.target ?? 0, percent);
  }

  rates(): NdtRateRow[] {
    return [...this].map(([key, count]) => {
      const { buttWelds, examined, done, target } = count;
      return { key, buttWelds, examined, target, ...shareOf(examined, count), done: shareOf(done, count) };
    });
  }
}
