// What people have to do next: examine welded seams, and approve what was examined.
import { byNumberedText, byText } from '#model/collation.ts';
import { isWelded, type SeamMapState } from '../links/seamStatus.ts';
import { isFilmMethod } from '../marks/films.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { repairedFilms } from '../marks/weldFilms.ts';
import { hasResult } from '../plan/markResults.ts';
import type { TankRuleModel } from '../plan/tankRuleModel.ts';
import { segmentByKey } from '../plates/layoutIndex.ts';

interface SeamAndWeld {
  /** The key of the seam, or of a segment that is welded by itself. */
  seam: string;
  code: string;
  weldNo: string;
}

/** Its examination is due, or that of its repair. */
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
  const standing = ({ key, whole }: Welded, { seg, status, bySegment }: PlannedMark) =>
    bySegment?.get(key) ?? (key === whole ? !isApart(whole, seg) && status : seg === key && status);
  const todo = weldedOf(model).flatMap((unit): DashboardTodo[] => {
    const { key, code, whole, status, weld } = unit;
    if (!active.has(whole) || !isWelded(status.state)) return [];
    const { open = [] } = status;
    const films = status.weldStatus === 'repairRequired' ? [] : repairedFilms(plan, weld);
    const isAgain = ({ awaitsRetest, method, resultId = '' }: PlannedMark) =>
      isFilmMethod(method)
        ? films.some(({ first }) => first.id === resultId)
        : awaitsRetest && hasResult(weld, resultId) && open.some((one) => one === method);
    const asked = plan.asked.filter(({ seam, covered }) => seam === whole && !covered);
    const marks = [...(plan.bySeam.get(whole) ?? []), ...asked].filter((mark) => {
      const stands = standing(unit, mark);
      return stands === 'due' || (stands === 'reject' && isAgain(mark));
    });
    // The film of a junction may lie on another seam, others on no mark.
    const besides = films.filter(({ first }) => !marks.some(({ resultId }) => resultId === first.id));
    const listed = [...marks.map(({ method }) => method), ...besides.map(({ first }) => first.method)];
    const methods = counted([...listed, ...open.filter((method) => !listed.includes(method))]);
    return methods === '' ? [] : [{ seam: key, code, weldNo: weld.weldNo, date: weld.date, methods, marks }];
  });
  const rank = ({ date }: DashboardTodo) => date || UNDATED;
  return todo.sort((a, b) => byText(rank(a), rank(b)) || byNumberedText(a.code, b.code));
}

const counted = (methods: readonly string[]): string =>
  [...Map.groupBy(methods, (method) => method)]
    .map(([method, { length }]) => (length > 1 ? `${method} ×${length}` : method))
    .join(', ');
