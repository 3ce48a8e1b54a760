// Which films are drawn on a seam, and what the filter of the map leaves out.
import { markKind } from '#model/tank/marks/markKind.ts';
import type { PlannedMark } from '#model/tank/marks/plannedMark.ts';
import type { LayoutSeam } from '#model/tank/plates/tankLayout.ts';
import type { TankPicture } from './inputs.ts';

type Planned = Pick<TankPicture, 'plan'>;

/** What requests ask for on the whole seam lies below the films of the plan, often at the same place. */
function allMarks({ plan }: Planned, { key }: LayoutSeam): readonly PlannedMark[] {
  const asked = plan.asked.filter(({ seam, seg, status }) => seam === key && !seg && status !== 'dismissed');
  return [...asked, ...(plan.bySeam.get(key) ?? [])].filter(({ method }) => method === 'RT');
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
