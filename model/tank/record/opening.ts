import { isRecord, textOf } from '#model/read.ts';
import { choice, closedRecord, numberOr, type Reader, type RecordOf } from '#model/record.ts';
import { mark, notNegativeOr, ownTextOr, positiveOr, trimmedTextOr, typedPositiveOr } from './memberReaders.ts';

const atAngle = closedRecord({ mode: choice(['angle'], 'angle'), angle: numberOr(0) });
const atSeam = closedRecord({ mode: choice(['seam'], 'seam'), seamKey: ownTextOr(''), distance: numberOr(0) });
/** The place of an opening: its angle, or its distance from a seam along the shell. */
export type OpeningPlace = RecordOf<typeof atAngle> | RecordOf<typeof atSeam>;

const place: Reader<OpeningPlace> = (stored) => {
  if (!isRecord(stored)) return atAngle(undefined);
  if (stored.mode === 'seam' && typeof stored.seamKey === 'string') return atSeam(stored);
  return atAngle(stored.mode === 'angle' ? stored : undefined);
};

/** Its reader, for the entry at that place of the stored list. */
const openingAt = (count: number) =>
  closedRecord({
    id: (stored) => ownTextOr('')(stored) || `o${count}`,
    tag: trimmedTextOr(`N${count}`),
    type: choice(['nozzle', 'manhole', 'cleanout', 'other'], 'nozzle'),
    zone: choice(['shell', 'bottom', 'roof'], 'shell'),
    /** The outside diameter of the neck. */
    size: positiveOr(600),
    /** The height of the centre above the bottom; in the bottom or the roof its distance from the axis. */
    elevation: notNegativeOr(900),
    pos: place,
    /** The diameter of the reinforcing pad. */
    padDia: typedPositiveOr(null),
    note: (stored): string | undefined => (stored ? textOf(stored) || undefined : undefined),
    /** Stress-relieved. */
    pwht: mark,
    /** The size of the fillet around the pad. */
    weldSize: typedPositiveOr(undefined),
    /** Its reinforcement reaches the bottom. */
    lowType: mark,
    /** The purchaser has agreed that it lies on a seam. */
    onSeamAccepted: mark,
  });
export interface TankOpening extends RecordOf<ReturnType<typeof openingAt>> {}

/** Undefined for what is no record. The place in the stored list counts from 0. */
export const normalizeOpening = (stored: unknown, at: number): TankOpening | undefined =>
  isRecord(stored) ? openingAt(at + 1)(stored) : undefined;
