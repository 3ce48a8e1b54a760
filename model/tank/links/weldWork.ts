// How far the weld of a seam has come.
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { factsOf } from '#model/weldlog/status/projectIndex.ts';

/** It was welded, examined or repaired, even if it is cut out by now. */
export const hasWork = (weld: WeldRecord | undefined): weld is WeldRecord =>
  weld !== undefined && (weld.date !== '' || weld.ndt.length > 0 || weld.repairs.length > 0);

/** There is a weld to examine: it has a date or a result, and nobody has cut it out. */
export const isWeldedRec = (weld: WeldRecord | undefined): weld is WeldRecord =>
  weld !== undefined && (weld.date !== '' || weld.ndt.length > 0) && factsOf(weld).status !== 'cutOut';
