// What the procedures of the example's pipe joints have in common.
import type { RowValues } from '#model/templates/builtin/passValues.ts';

export const PURGE = { backing: 'Argon', backingFlow: '5-8' };

type WeldedWith = [current: string, voltage: string, travel: string];

/**
 * The first call fixes process and polarity, the second makes a new row. All arguments are
 * strings, so swapped current and voltage would still compile.
 */
const welded =
  (process: string, polarity: string) =>
  (filler: string, wireDia: string, ...[current, voltage, travel]: WeldedWith): RowValues => ({
    process,
    filler,
    wireDia,
    polarity,
    current,
    voltage,
    travel,
  });

export const GTAW = welded('GTAW', 'DCEN');
export const SMAW = welded('SMAW', 'DCEP');
export const FCAW = welded('FCAW', 'DCEP');
