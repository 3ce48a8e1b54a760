// How often welds were rejected, counted in welds and in diameter-inches.
import { roundTo } from '#model/rounding.ts';
import { rateOf } from '../rates.ts';

export interface RejectRate {
  /** A welder's code, or a method. */
  key: string;
  welds: number;
  /** The welds with a verdict. */
  examined: number;
  rejected: number;
  /** In %, not rounded. */
  rejectRate: number | null;
  diExamined: number;
  diRejected: number;
  rejectRateDi: number | null;
}

type Count = Pick<RejectRate, 'welds' | 'examined' | 'rejected' | 'diExamined' | 'diRejected'>;

/** The counts of each key, in the order in which the keys turn up. */
export class RejectCounts extends Map<string, Count> {
  /** Without a verdict the weld counts as not examined. */
  add(key: string, isRejected: boolean | undefined, inches: number): void {
    const count = this.get(key) ?? { welds: 0, examined: 0, rejected: 0, diExamined: 0, diRejected: 0 };
    if (count.welds === 0) this.set(key, count);
    count.welds++;
    if (isRejected === undefined) return;
    count.examined++;
    count.diExamined += inches;
    if (!isRejected) return;
    count.rejected++;
    count.diRejected += inches;
  }

  rates(): RejectRate[] {
    return [...this].map(([key, { welds, examined, rejected, diExamined, diRejected }]) => ({
      key,
      welds,
      examined,
      rejected,
      rejectRate: rateOf(rejected, examined),
      diExamined: roundTo(diExamined, 1),
      diRejected: roundTo(diRejected, 1),
      rejectRateDi: rateOf(diRejected, diExamined),
    }));
  }
}
