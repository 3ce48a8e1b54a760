import { changed, edited } from '#model/change.ts';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { linksOf } from '#model/tank/links/linksOf.ts';
import { setPlateData } from '#model/tank/links/seamEdits.ts';
import { hasHeatsOf, suggestHeats } from '#model/tank/links/weldFromSeam.ts';
import { seamOrSegment } from '#model/tank/numbering/segments.ts';
import { seamByKey } from '#model/tank/plates/layoutIndex.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { TankView } from '#model/weldlog/tankViews.ts';

/** Gives a plate its heat. The welds on its seams take it over where they have none yet, or the one that it corrects. */
export function enterHeat(view: TankView, plateKey: string, heatNo: string): WeldLogProject {
  const tank = setPlateData(view.tank, plateKey, { heatNo });
  const layout = layoutOf(tank);
  const { seamOfWeld } = linksOf(view, tank);
  const welds = edited(view.welds, (weld) => {
    const seam = seamOrSegment(layout, seamOfWeld.get(weld.id) ?? '');
    if (!seam?.plates.includes(plateKey)) return weld;
    const isCorrected = heatNo !== '' && hasHeatsOf(weld, layoutOf(view.tank), seam);
    if (!isCorrected && !seamByKey(layout).has(seam.key)) return weld; // a stretch of a long seam
    const open = isCorrected ? changed(weld, { heat1: undefined, heat2: undefined }) : weld;
    return changed(open, suggestHeats(open, layout, seam) ?? {});
  });
  return changed<WeldLogProject>(view, { tank, welds });
}
