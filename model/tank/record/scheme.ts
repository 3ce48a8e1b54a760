// How the plates, seams and junctions of the shell are numbered around the whole tank.
import { isFiniteNumber, isRecord } from '#model/read.ts';
import { choice, flagOr, type RecordOf, record } from '#model/record.ts';
import { filledTextOr, optionalRecord, ownText, ownTextOr } from './memberReaders.ts';

/** Vertical seams; segments of the horizontal seams, of the shell-to-bottom and the roof-to-shell seam; T-junctions. */
export type SchemeKind = 'V' | 'H' | 'SB' | 'RS' | 'T';

const scheme = record({
  /** `course`: the scheme is off, the tank's code templates apply. `custom`: with templates of its own. */
  preset: choice(['sequential', 'course', 'custom'], 'sequential'),
  prefix: ownTextOr('S-'),
  abbr: record({
    V: ownTextOr('VW'),
    H: ownTextOr('HW'),
    SB: ownTextOr('HAW'),
    RS: ownTextOr('RBW'),
    T: ownTextOr('T'),
  }),
  /** Courses from the bottom up, or as they are erected. */
  order: choice(['bottom', 'build'], 'bottom'),
  startAngle: (stored): number => (isFiniteNumber(stored) ? ((stored % 360) + 360) % 360 : 0),
  /** Seen from above. */
  direction: choice(['cw', 'ccw'], 'cw'),
  plate: filledTextOr('S{course}'),
  closureSuffix: ownTextOr('A'),
  /** Whether T-junctions have codes of their own. */
  junctionCodes: flagOr(true),
  pad: (stored): number => (isFiniteNumber(stored) ? Math.min(4, Math.max(1, Math.round(stored))) : 1),
  /** A kind without one takes the default. */
  templates: optionalRecord(record({ V: ownText, H: ownText, SB: ownText, RS: ownText, T: ownText })),
});
export interface NumberingScheme extends RecordOf<typeof scheme> {}

export const normalizeScheme = (stored: unknown): NumberingScheme | undefined =>
  isRecord(stored) ? scheme(stored) : undefined;
export const SEQUENTIAL_DEFAULT: NumberingScheme = scheme(undefined);
