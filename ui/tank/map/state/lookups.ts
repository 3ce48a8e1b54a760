// What the map finds by a key.
import type { PlannedMark } from '#model/tank/marks/plannedMark.ts';
import { seamOrSegment } from '#model/tank/numbering/segments.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { segmentByKey } from '#model/tank/plates/layoutIndex.ts';
import type { LayoutSeam } from '#model/tank/plates/tankLayout.ts';
import type { ErectionEntry } from '#model/tank/record/seamEntry.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';

type Layout = Pick<TankRuleModel, 'layout'>;
type Links = Pick<TankRuleModel, 'layout' | 'links'>;
type Plan = Pick<TankRuleModel, 'plan'>;

/** A segment is seen as a seam of its own. */
export const seamOf = ({ layout }: Layout, key: string): LayoutSeam | undefined => seamOrSegment(layout, key);

/** The key of the whole seam; undefined for what is no segment. */
export const segParent = ({ layout }: Layout, key: string): string | undefined => segmentByKey(layout).get(key)?.seam;

/** Its own weld. */
export const weldOf = ({ links }: Links, key: string): WeldRecord | undefined => links.bySeam.get(key);

/** A segment without a weld of its own is welded with its seam. */
export const weldFor = (model: Links, key: string): WeldRecord | undefined =>
  weldOf(model, key) ?? weldOf(model, segParent(model, key) ?? '');

/** Marks always lie on the whole seam, and name the segment that they are about. */
export function markTarget(model: Layout, key: string): { seam: string; seg?: string } {
  const seam = segParent(model, key);
  return seam ? { seam, seg: key } : { seam: key };
}

export const markOf = ({ plan }: Plan, key: string): PlannedMark | undefined =>
  plan.marks.find((mark) => mark.key === key);

const NONE: readonly PlannedMark[] = [];
/** All that lie on a seam or segment, or cover it. */
export const linkedOf = ({ plan }: Plan, key: string): readonly PlannedMark[] =>
  plan.linked.get(key) ?? plan.bySeam.get(key) ?? NONE;

export const erRec = ({ er }: Pick<TankRuleModel, 'er'>, unit: string): ErectionEntry =>
  er.get(unit) ?? { state: 'planned' };
