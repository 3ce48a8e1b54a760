import type { WeldRecord } from '#model/weldlog/record/weld.ts';

/** Which weld of the log lies on which seam. Seams and segments are found by their keys. */
export interface TankLinks {
  bySeam: ReadonlyMap<string, WeldRecord>;
  /** The seam of each weld, by the weld's id. */
  seamOfWeld: ReadonlyMap<string, string>;
  /** Found by their code alone, not stored yet. */
  implicit: ReadonlySet<string>;
  unplaced: readonly WeldRecord[];
}
