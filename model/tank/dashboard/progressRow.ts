// One line of the figures that tell how far a tank has come: of all its seams, of a part of it, or of one type of seam.
import type { Bilingual } from '#model/language.ts';
import { wholePercent } from '#model/rounding.ts';
import { standingAlong } from '../links/courseProgress.ts';
import { isWelded } from '../links/seamStatus.ts';
import { markKind } from '../marks/markKind.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { isDone } from '../plan/markResults.ts';
import type { TankRuleModel } from '../plan/tankRuleModel.ts';
import { segmentsOf } from '../plates/layoutIndex.ts';
import type { LayoutSeam } from '../plates/tankLayout.ts';
import type { ErectionState } from '../record/seamEntry.ts';

const NOTHING = {
  seams: 0,
  /** That can be examined by now. */
  active: 0,
  /** In mm; a seam without length counts as one. */
  length: 0,
  /** A whole percentage of that length. */
  welded: 0,
  /** Examinations but the visual ones, without those that somebody has dismissed. */
  ndtRequired: 0,
  ndtDone: 0,
  ndtAccepted: 0,
  /** Seams that were repaired, not cut out. */
  repairs: 0,
  /** Local films. */
  rtPlan: 0,
  rtTaken: 0,
  rtJunction: 0,
  rtJunctionTaken: 0,
  /** Whole seams or segments. */
  rtFull: 0,
  rtFullDone: 0,
  /** Seams and segments whose welds await the approval of an inspector or the client. */
  approvals: 0,
};
type Counts = typeof NOTHING;

export interface DashboardRow extends Counts {
  /** A unit of erection, a type of seam, or "total". */
  id: string;
  label: Bilingual;
  erection?: ErectionState | undefined;
  /** The first seam that counts in it. */
  focus?: string;
}

export const emptyRow = (id: string, label: Bilingual, erection?: ErectionState): DashboardRow => ({
  ...{ id, label, ...NOTHING },
  ...(erection && { erection }),
});

export function countSeam(row: DashboardRow, { layout, st, active, plan }: TankRuleModel, seam: LayoutSeam): void {
  const { key } = seam;
  // A long seam may have the welds of its segments besides its own, or in place of it.
  const standing = [key, ...segmentsOf(layout, key).map((segment) => segment.key)].flatMap((one) => st.get(one) ?? []);
  row.focus ??= key;
  row.seams++;
  for (const part of standingAlong(layout, st, seam)) {
    row.length += part.length;
    if (isWelded(part.state)) row.welded += part.length;
  }
  if (active.has(key)) row.active++;
  if (standing.some(({ repaired }) => repaired)) row.repairs++;
  row.approvals += standing.filter(({ state }) => state === 'approval').length;
  for (const mark of plan.bySeam.get(key) ?? []) countMark(row, mark);
}

const FILMS = {
  spot: ['rtPlan', 'rtTaken'],
  junction: ['rtJunction', 'rtJunctionTaken'],
  full: ['rtFull', 'rtFullDone'],
} as const;

function countMark(row: DashboardRow, mark: PlannedMark): void {
  const { status, method } = mark;
  if (status === 'dismissed' || method === 'VT') return;
  row.ndtRequired++;
  if (isDone(status)) row.ndtAccepted++;
  if (isDone(status) || status === 'reject') row.ndtDone++;
  if (method !== 'RT') return;
  const [planned, taken] = FILMS[markKind(mark)];
  row[planned]++;
  if (status !== 'planned' && status !== 'due') row[taken]++;
}

/** Until then its welded length is in mm. */
export const withPercentages = (row: DashboardRow): DashboardRow => ({
  ...row,
  welded: wholePercent(row.welded, row.length),
});
