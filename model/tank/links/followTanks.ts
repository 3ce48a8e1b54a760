import { changed, edited } from '#model/change.ts';
import { isSigned } from '#model/weldlog/approval/approval.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tankById, tankOfWeld, tanksOf } from '#model/weldlog/tankViews.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import type { TankDefinition } from '../record/tank.ts';
import { seamOfWeld } from './linksOf.ts';
import { seamMaterial } from './weldFromSeam.ts';

/** The members of a tank from which its welds have their line, thickness and material. The others change all the time. */
const SOURCES = ['tag', 'courses', 'bottom', 'roof', 'openings', 'patches', 'bottomPatches', 'plateData'] as const;

const isCorrected = (tank: TankDefinition, old: TankDefinition): boolean =>
  tank !== old && SOURCES.some((member) => tank[member] !== old[member]);

/**
 * The line of a weld begins with the tag of its tank, and its thickness and material are those of its seam: they follow when
 * the tank is corrected. What a user has entered stays, and approved welds keep the thickness and material that were signed.
 */
export function followTanks(project: WeldLogProject, before: WeldLogProject): WeldLogProject {
  const corrected = new Map(
    tanksOf(project).flatMap((tank) => {
      const old = tankById(before, tank.id);
      return old && isCorrected(tank, old) ? [[tank.id, old] as const] : [];
    }),
  );
  if (corrected.size === 0) return project;
  const welds = edited(project.welds, (weld) => {
    const tank = tankOfWeld(project, weld);
    const old = tank && corrected.get(tank.id);
    if (!old) return weld;
    // The edit itself may have written the new line.
    const isOld = weldsById(before).get(weld.id)?.line === weld.line && weld.line.startsWith(`${old.tag} `);
    const named = isOld ? changed(weld, { line: `${tank.tag}${weld.line.slice(old.tag.length)}` }) : weld;
    const [was, seam] = [seamOfWeld(before, old, weld), seamOfWeld(project, tank, weld)];
    if (!was || !seam || isSigned(weld)) return named;
    const hasMaterial = weld.material === seamMaterial(old, layoutOf(old), was);
    return changed(named, {
      thickness: weld.thickness === was.thickness ? seam.thickness : weld.thickness,
      material: (hasMaterial && seamMaterial(tank, layoutOf(tank), seam)) || weld.material,
    });
  });
  return changed(project, { welds });
}
