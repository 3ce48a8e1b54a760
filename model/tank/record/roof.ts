import { choice, closedRecord, type RecordOf } from '#model/record.ts';
import { notNegativeOr, positiveOr, ringCountOr } from './memberReaders.ts';

/** The reader of a tank's roof, which takes its defaults from the diameter. */
export const roofOf = (diameter: number) =>
  closedRecord({
    type: choice(['cone'], 'cone'),
    plates: ringCountOr(Math.max(8, Math.round((Math.PI * diameter) / 6000))),
    thickness: positiveOr(5),
    /** The roof plates run from here to the shell. */
    crownRadius: notNegativeOr(1000),
  });
export interface TankRoof extends RecordOf<ReturnType<typeof roofOf>> {}

export const defaultRoof = (diameter: number): TankRoof => roofOf(diameter)(undefined);
