// Which films are drawn on a seam, and what the filter of the map leaves out.
import { markKind } from '../../../../model/tank/marks/markKind.ts';
import type { PlannedMark } from '../../../../model/tank/marks/plannedMark.ts';
import type { LayoutSeam } from '../../../../model/tank/plates/tankLayout.ts';
import { seamEntry } from '../../../../model/tank/record/entries.ts';
import type { TankPicture } from './inputs.ts';

type Planned = Pick<TankPicture, 't' | 'plan'>;

/** Those of the plan, and what requests and imports have put on the seam, which no plan holds. */
function allMarks({ t, plan }: Planned, { key, length }: LayoutSeam): readonly PlannedMark[] {
  const { marks = [] } = seamEntry(t, key);
  const asked = marks.filter(({ method, dismissed, source }) => {
    return method === 'RT' && !dismissed && source.kind !== 'manual' && source.kind !== 'rule';
  });
  return [
    ...(plan.bySeam.get(key) ?? []).filter(({ method }) => method === 'RT'),
    ...asked.map(({ dismissed: _, role: __, pos = length / 2, ...mark }) => ({
      ...mark,
      ...{ seam: key, status: 'planned' as const, pos },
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
