// A tank whose seams are the first welds of a log; long seams are welded plate by plate.
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { defaultRoof } from '#model/tank/record/roof.ts';
import { coursesFromDiameter } from '#model/tank/record/sizing.ts';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';

export function generatedTank(diameter: number, height: number): TankDefinition {
  const courses = coursesFromDiameter({ diameter, height, courseHeight: 2400, plateLength: 10_000 });
  return defaultTank({ diameter, courses, roof: defaultRoof(diameter) });
}

export function withTank(log: WeldLogProject, tank: TankDefinition): WeldLogProject {
  const { seams, segments } = layoutOf(tank);
  const whole = seams.filter(({ key }) => !segments.some(({ seam }) => seam === key));
  const codes = [...whole, ...segments].map(({ code }) => code);
  const welds = log.welds.map((weld, at) => ({ ...weld, weldNo: codes[at] ?? weld.weldNo, ndtRequired: [] }));
  return withTanks({ ...log, welds, requests: [] }, [tank]);
}
