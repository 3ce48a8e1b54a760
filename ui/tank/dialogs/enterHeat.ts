import { changed, edited } from '#model/change.ts';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { linksOf } from '#model/tank/links/linksOf.ts';
import { setPlateData } from '#model/tank/links/seamEdits.ts';
import { suggestHeats } from '#model/tank/links/weldFromSeam.ts';
import { seamByKey } from '#model/tank/plates/layoutIndex.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { TankView } from '#model/weldlog/tankViews.ts';

/** Gives a plate its heat. The welds on its seams take it over where they have none yet. */
export function enterHeat(view: TankView, plateKey: string, heatNo: string): WeldLogProject {
  const tank = setPlateData(view.tank, plateKey, { heatNo });
  const layout = layoutOf(tank);
  const { seamOfWeld } = linksOf(view, tank);
  const welds = edited(view.welds, (weld) => {
    const seam = seamByKey(layout).get(seamOfWeld.get(weld.id) ?? ''); // not a stretch of a long one
    return seam?.plates.includes(plateKey) ? changed(weld, suggestHeats(weld, layout, seam) ?? {}) : weld;
  });
  return changed<WeldLogProject>(view, { tank, welds });
}
