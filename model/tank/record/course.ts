import { isFiniteNumber } from '#model/read.ts';
import { choice, numeric, type Reader, type RecordOf, record } from '#model/record.ts';
import { notNegativeOr, ownText, positiveOr, wholeOrZero } from './memberReaders.ts';

/** The lengths of single plates; what is none is left out, and the later ones move up. */
const plateLengths: Reader<readonly number[] | undefined> = (stored) => {
  if (!Array.isArray(stored)) return undefined;
  const lengths = stored.map(numeric).filter((length) => length !== undefined && length > 0) as number[];
  if (lengths.length === 0) return undefined;
  return lengths.length === stored.length && lengths.every((length, at) => length === stored[at]) ? stored : lengths;
};

const course = record({
  height: positiveOr(2400),
  thickness: positiveOr(10),
  /** The length of each plate that has none of its own. */
  plateLength: positiveOr(10000),
  /** Without the closure plate. */
  plateCount: wholeOrZero,
  /** The length of the closure plate; 0 without one. */
  closureLength: wholeOrZero,
  /** Where the ring begins, in mm from 0° along the shell. */
  startOffset: notNegativeOr(0),
  /** Whether the closure plate closes the ring on site. Absent until the user has said so. */
  closure: choice(['closed', 'gap'], undefined),
  plateLengths,
  /** The place of the closure plate, or of the gap, in the ring. Absent: after the last plate. */
  closureIndex: (stored): number | undefined =>
    isFiniteNumber(stored) && stored >= 1 ? Math.round(stored) : undefined,
  material: (stored): string | undefined => ownText(stored) || undefined,
});
/** One ring of the shell. The lowest course comes first. */
export interface ShellCourse extends RecordOf<typeof course> {}
export const normalizeCourse: Reader<ShellCourse> = course;
