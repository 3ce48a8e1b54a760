import type { MapState } from '../links/seamStatus.ts';
import { markKind } from '../marks/markKind.ts';
import type { TankRuleModel } from '../plan/tankRuleModel.ts';
import { seamByKey } from '../plates/layoutIndex.ts';

/** The stretch of a long seam along one plate. */
export interface SegmentProgressRow {
  key: string;
  code: string;
  /** The key of the whole seam. */
  hKey: string;
  hCode: string;
  /** It is welded by itself. */
  own: boolean;
  /** The number of its own weld, or that of the whole seam. */
  weldNo?: string;
  state: MapState;
  /** Films that cover it, by their kind. */
  spots: number;
  junctions: number;
  full: number;
  /** How many of them are done. */
  done: number;
  rejected: number;
}

export const segmentProgress = ({ layout, st, plan }: TankRuleModel): SegmentProgressRow[] =>
  layout.segments.map(({ key, code, seam }) => {
    const status = st.get(key)?.weld ? st.get(key) : st.get(seam);
    const films = (plan.linked.get(key) ?? []).filter(
      ({ method, status }) => method === 'RT' && status !== 'dismissed',
    );
    const kinds = films.map(markKind);
    const states = films.map(({ status, bySegment }) => bySegment?.get(key) ?? status);
    const count = <Value>(values: readonly Value[], ...wanted: Value[]) =>
      values.filter((value) => wanted.includes(value)).length;
    return {
      ...{ key, code, hKey: seam, hCode: seamByKey(layout).get(seam)?.code || seam },
      own: st.get(key)?.weld !== undefined,
      ...(status?.weld && { weldNo: status.weld.weldNo }),
      state: status?.state ?? 'pending',
      spots: count(kinds, 'spot'),
      junctions: count(kinds, 'junction'),
      full: count(kinds, 'full'),
      done: count(states, 'accept', 'repaired'),
      rejected: count(states, 'reject'),
    };
  });
