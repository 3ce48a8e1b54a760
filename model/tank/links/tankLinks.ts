import type { WeldRecord } from '../../weldlog/record/weld.ts';

/** Which weld of the log lies on which seam. Seams and segments are found by their keys. */
export interface TankLinks {
  bySeam: ReadonlyMap<string, WeldRecord>;
  /** By the id of the weld. */
  seamOfWeld: ReadonlyMap<string, string>;
  /** Found by their code alone, not stored yet. */
  implicit: ReadonlySet<string>;
  unplaced: readonly WeldRecord[];
}
