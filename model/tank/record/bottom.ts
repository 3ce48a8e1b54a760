import { choice, closedRecord, type RecordOf } from '#model/record.ts';
import { notNegativeOr, positiveOr, ringCountOr } from './memberReaders.ts';

/** The reader of a tank's bottom, which takes its defaults from the diameter and the thickness of the lowest course. */
export const bottomOf = (diameter: number, thickness: number) =>
  closedRecord({
    /** `annularOnly`: the bottom plates are not laid out. */
    mode: choice(['fullLayout', 'annularOnly'], 'fullLayout'),
    annular: closedRecord({
      count: ringCountOr(Math.max(4, Math.ceil((Math.PI * (diameter + 2 * thickness + 120)) / 7000))),
      width: positiveOr(750),
      /** Outside the shell. */
      projection: notNegativeOr(60),
      thickness: positiveOr(8),
    }),
    plates: closedRecord({
      width: positiveOr(2000),
      length: positiveOr(8000),
      thickness: positiveOr(6),
      lap: notNegativeOr(60),
    }),
  });
export interface TankBottom extends RecordOf<ReturnType<typeof bottomOf>> {}

export const defaultBottom = (diameter: number, thickness: number): TankBottom =>
  bottomOf(diameter, thickness)(undefined);
