import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { segmentByKey } from '#model/tank/plates/layoutIndex.ts';
import { seamEntry } from '#model/tank/record/entries.ts';
import type { NdtMark } from '#model/tank/record/ndtMark.ts';

export interface MarkOnSeam {
  mark: NdtMark;
  /** The key under which the tank keeps it. */
  under: string;
}

/**
 * What users, requests and imports have put on a seam or a segment. Most marks of a segment are kept with its seam; those
 * that its weld got from a request lie under its own key.
 */
export function marksOnSeam({ t, layout }: Pick<TankRuleModel, 't' | 'layout'>, key: string): MarkOnSeam[] {
  const marksUnder = (under: string) => (seamEntry(t, under).marks ?? []).map((mark) => ({ mark, under }));
  const whole = segmentByKey(layout).get(key)?.seam;
  return [...(whole ? marksUnder(whole).filter(({ mark }) => mark.seg === key) : []), ...marksUnder(key)];
}
