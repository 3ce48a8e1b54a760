// What people have to do next: examine welded seams, and approve what was examined.
import { byNumberedText, byText } from '../../collation.ts';
import type { NdtMethod, WeldRecord } from '../../weldlog/record/weld.ts';
import { factsOf } from '../../weldlog/status/projectIndex.ts';
import { isWelded, type SeamMapState } from '../links/seamStatus.ts';
import { isFilm, isFilmMethod } from '../marks/films.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { filmsToRepeat, hasResult } from '../plan/markResults.ts';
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
  /** Of its weld. */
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
    const marks = (plan.bySeam.get(whole) ?? []).filter((mark) => {
      const stands = standing(unit, mark);
      const isAgain =
        mark.awaitsRetest && hasResult(weld, mark.resultId ?? '') && open.some((one) => one === mark.method);
      return stands === 'due' || (stands === 'reject' && isAgain);
    });
    const methods = counted([...marks.map(({ method }) => method), ...besides(marks, weld, open)]);
    return methods === '' ? [] : [{ seam: key, code, weldNo: weld.weldNo, date: weld.date, methods, marks }];
  });
  const rank = ({ date }: DashboardTodo) => date || UNDATED;
  return todo.sort((a, b) => byText(rank(a), rank(b)) || byNumberedText(a.code, b.code));
}

/**
 * What is to be done besides the marks. Each film that was rejected last is taken again: until then others of the weld don't
 * count. That of a junction may lie on another seam. What waits for a repair is not to be taken yet.
 */
function besides(marks: readonly PlannedMark[], weld: WeldRecord, open: readonly NdtMethod[]): readonly NdtMethod[] {
  const others = open.filter((method) => !marks.some((mark) => mark.method === method));
  if (!marks.some(isFilm) || factsOf(weld).status === 'repairRequired') return others;
  const repaired = marks.filter(({ awaitsRetest }) => awaitsRetest).map(({ method }) => method);
  const listed = [...repaired, ...others].filter(isFilmMethod);
  return [...filmsToRepeat(weld).slice(listed.length), ...others];
}

const counted = (methods: readonly string[]): string =>
  [...Map.groupBy(methods, (method) => method)]
    .map(([method, { length }]) => (length > 1 ? `${method} ×${length}` : method))
    .join(', ');
