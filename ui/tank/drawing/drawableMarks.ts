// Which films are drawn on a seam, and what the filter of the map leaves out.
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { markKind } from '#model/tank/marks/markKind.ts';
import type { PlannedMark } from '#model/tank/marks/plannedMark.ts';
import { middleOf } from '#model/tank/numbering/segments.ts';
import { segmentByKey } from '#model/tank/plates/layoutIndex.ts';
import type { LayoutSeam } from '#model/tank/plates/tankLayout.ts';
import type { TankPicture } from './inputs.ts';

type Planned = Pick<TankPicture, 't' | 'plan'>;

/** The marks of the plan, and what requests and imports ask for besides. */
function allMarks({ t, plan }: Planned, whole: LayoutSeam): readonly PlannedMark[] {
  const asked = plan.asked.filter(
    ({ seam, method, status }) => seam === whole.key && method === 'RT' && status !== 'dismissed',
  );
  return [
    ...(plan.bySeam.get(whole.key) ?? []).filter(({ method }) => method === 'RT'),
    ...asked.map((mark) => ({
      ...mark,
      pos: mark.pos ?? middleOf(whole, segmentByKey(layoutOf(t)).get(mark.seg ?? '')),
    })),
  ];
}

export function drawableMarks(inputs: Planned & Pick<TankPicture, 'filter'>, seam: LayoutSeam): readonly PlannedMark[] {
  const kind = inputs.filter?.kind ?? 'all';
  const marks = allMarks(inputs, seam);
  return kind === 'all' ? marks : marks.filter((mark) => markKind(mark) === kind);
}

/** Left out by the filter: its weld, or that of the whole seam, stands otherwise. */
export function dimmed({ filter, st }: Pick<TankPicture, 'filter' | 'st'>, key: string, whole?: string): boolean {
  if (!filter || filter.state === 'all') return false;
  const status = st.get(key) ?? (whole === undefined ? undefined : st.get(whole));
  return (status?.state ?? 'pending') !== filter.state;
}
