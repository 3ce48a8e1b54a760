// What people have to do next: examine welded seams, and approve what was examined.
import { byNumberedText, byText } from '#model/collation.ts';
import { isWelded, type SeamMapState } from '../links/seamStatus.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import type { TankRuleModel } from '../plan/tankRuleModel.ts';
import { segmentByKey } from '../plates/layoutIndex.ts';

interface SeamAndWeld {
  /** The key of the seam, or of a segment that is welded by itself. */
  seam: string;
  code: string;
  weldNo: string;
}

/** A weld whose examination is due. */
export interface DashboardTodo extends SeamAndWeld {
  /** The date of its weld. */
  date: string;
  /** "RT ×2, VT" */
  methods: string;
  marks: readonly PlannedMark[];
}

export interface DashboardApproval extends SeamAndWeld {
  /** "1/3" */
  badge: string;
}

interface Welded {
  key: string;
  code: string;
  /** The key of the whole seam. */
  whole: string;
  status: SeamMapState;
  weld: NonNullable<SeamMapState['weld']>;
}

function weldedOf({ layout, st }: TankRuleModel): Welded[] {
  const units = [
    ...layout.seams.map(({ key, code }) => ({ key, code, whole: key })),
    ...layout.segments.map(({ key, code, seam }) => ({ key, code, whole: seam })),
  ];
  return units.flatMap((unit) => {
    const status = st.get(unit.key);
    return status?.weld ? [{ ...unit, status, weld: status.weld }] : [];
  });
}

export const approvalsOf = (model: TankRuleModel): DashboardApproval[] =>
  weldedOf(model)
    .filter(({ status }) => status.state === 'approval')
    .map(({ key, code, weld, status }) => ({ seam: key, code, weldNo: weld.weldNo, badge: status.badge ?? '' }));

/** Welds without a date come last. */
const UNDATED = '9999';

/** The oldest welds first. */
export function todoOf(model: TankRuleModel): DashboardTodo[] {
  const { active, plan, st, layout } = model;
  const isApart = (whole: string, seg = '') => segmentByKey(layout).get(seg)?.seam === whole && st.get(seg)?.weld;
  const isDue = ({ key, whole }: Welded, { seg, status, bySegment }: PlannedMark) =>
    key === whole
      ? status === 'due' && !isApart(whole, seg)
      : (bySegment?.get(key) ?? (seg === key ? status : undefined)) === 'due';
  const todo = weldedOf(model).flatMap((unit): DashboardTodo[] => {
    const { key, code, whole, status, weld } = unit;
    if (!active.has(whole) || !isWelded(status.state)) return [];
    const marks = (plan.bySeam.get(whole) ?? []).filter((mark) => isDue(unit, mark));
    if (marks.length === 0) return [];
    return [{ seam: key, code, weldNo: weld.weldNo, date: weld.date, methods: methodsText(marks), marks }];
  });
  const rank = ({ date }: DashboardTodo) => date || UNDATED;
  return todo.sort((a, b) => byText(rank(a), rank(b)) || byNumberedText(a.code, b.code));
}

function methodsText(marks: readonly PlannedMark[]): string {
  const counts = Map.groupBy(marks, ({ method }) => method);
  return [...counts].map(([method, { length }]) => (length > 1 ? `${method} ×${length}` : method)).join(', ');
}
