// How a seam stands on the tank map follows from its weld.
import type { Bilingual } from '#model/language.ts';
import { type ApprovalSummary, approvalBadge, approvalSummary } from '#model/weldlog/approval/approval.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { factsOf } from '#model/weldlog/status/projectIndex.ts';
import { currentCycle, type WeldStatus } from '#model/weldlog/status/weldStatus.ts';
import { hasWork } from './weldWork.ts';

/**
 * The order here is the order of a weld's progress and decides nothing in this file: `mapState`
 * picks a state by its own checks. A new entry widens `MapState`, and the label table then fails
 * to compile until it has a text for it.
 */
export const MAP_STATES = ['pending', 'welded', 'approval', 'red', 'repair', 'repaired', 'accepted', 'cut'] as const;
export type MapState = (typeof MAP_STATES)[number];

export const MAP_STATE_LABEL: Readonly<Record<MapState, Bilingual>> = {
  pending: { tr: 'Fit-up / kaynak bekliyor', en: 'Fit-up / welding pending' },
  welded: { tr: 'Kaynak yapıldı · NDT bekliyor', en: 'Welded · NDT pending' },
  approval: {
    tr: 'NDT tamam · 3. taraf / müşteri onayı bekliyor',
    en: 'NDT accepted · TPI / client approval pending',
  },
  red: { tr: 'Red — tamir gerekli', en: 'Rejected — repair required' },
  repair: { tr: 'Tamir yapıldı · tamir NDT’si bekliyor', en: 'Repaired · repair NDT pending' },
  repaired: { tr: 'Tamirli — kabul (yeşil + R)', en: 'Repaired — accepted (green + R)' },
  accepted: { tr: 'Kabul (tamirsiz)', en: 'Accepted (no repair)' },
  cut: { tr: 'Kesildi (cut-out)', en: 'Cut out' },
};

/**
 * A rejected or repaired weld is still a weld, so `red` and `repair` count as welded too.
 */
export const isWelded = (state: MapState): boolean => state !== 'pending' && state !== 'cut';
export const isAccepted = (state: MapState): boolean => state === 'repaired' || state === 'accepted';
/**
 * `approval` counts because the weld has passed its examination and waits for a signature alone.
 * `red` does not, whether an examination or the approval has refused the weld.
 */
export const isNdtDone = (state: MapState): boolean => state === 'approval' || isAccepted(state);

export interface SeamMapState {
  state: MapState;
  /** The weld was repaired, not cut out. */
  repaired: boolean;
  /** How often. */
  cycle: number;
  /**
   * Absent, like `weldStatus`, on a seam that no weld lies on.
   */
  weld?: WeldRecord;
  /** From which the state follows. */
  weldStatus?: WeldStatus;
  approval: ApprovalSummary;
  /** While its approval is awaited: "1/3". */
  badge?: string;
}

/**
 * One object stands for every seam without a weld, so callers must not write to it.
 */
const NO_WELD: SeamMapState = { state: 'pending', repaired: false, cycle: 0, approval: 'notReady' };

/** The rules of the tank may hold the weld back: then they give its status. */
export function seamStatus(
  weld: WeldRecord | undefined,
  project: WeldLogProject,
  gated: WeldStatus | undefined,
): SeamMapState {
  if (!weld) return NO_WELD;
  // A status given by the tank's rules wins over the weld's own, and the approval and the map
  // state below are both worked out from it.
  const weldStatus = gated ?? factsOf(weld).status;
  const approval = approvalSummary(weld, project, weldStatus);
  // One repair that is not a cut-out is enough, even when a later entry cuts the weld out: then
  // the state is `cut` and `repaired` is still true.
  const repaired = weld.repairs.some(({ cutOut }) => !cutOut);
  const state = mapState(weld, weldStatus, approval, repaired);
  return {
    ...{ state, repaired, cycle: currentCycle(weld), weld, weldStatus, approval },
    ...(state === 'approval' && { badge: approvalBadge(weld, project) }),
  };
}

/**
 * The first match wins, so the order of the checks is the rule: cut-out, missing work, the state
 * of the examination, then the approval.
 */
function mapState(weld: WeldRecord, status: WeldStatus, approval: ApprovalSummary, repaired: boolean): MapState {
  // This comes before the check for work, so that a weld that was cut out never shows as pending.
  if (status === 'cutOut') return 'cut';
  // A weld may be in the log with its number alone. Without a date, a result or a repair its seam
  // stays pending, whatever its status says.
  if (!hasWork(weld)) return 'pending';
  if (status === 'repairRequired') return 'red';
  if (status === 'repairNdtPending') return 'repair';
  if (status === 'ndtPending') return 'welded';
  // The approval is asked after the examination states, so it cannot hide an open repair or a
  // missing result. A refusal looks the same on the map as a rejected examination.
  if (approval === 'rejected') return 'red';
  if (approval === 'pending') return 'approval';
  // Whatever gets this far is accepted, also with an approval of `notReady`. A weld with one
  // repair that is no cut-out gives `repaired`, one without repairs gives `accepted`.
  return status === 'repairOk' || repaired ? 'repaired' : 'accepted';
}
