import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { tankById } from '#model/weldlog/tankViews.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { codeKey } from '../record/codes.ts';
import { weldPlaces } from './codeKeys.ts';
import { linksOf } from './linksOf.ts';

/** The weld on the seam with this code. Its own number may be another one, since several tanks bear the same codes. */
export function weldOnSeam(
  project: WeldLogProject,
  { tankId, weldNo }: Pick<WeldRecord, 'tankId' | 'weldNo'>,
): WeldRecord | undefined {
  const tank = tankById(project, tankId);
  const named = codeKey(weldNo);
  const place = tank && weldPlaces(layoutOf(tank)).find(({ code }) => code === named);
  return place && linksOf(project, tank).bySeam.get(place.key);
}
