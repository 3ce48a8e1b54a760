// A site with two small tanks that bear the same codes, one by API 650 and one by EN 14015. What stands is welded.
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { courseUnit } from '#model/tank/record/keys.ts';
import { coursesFromDiameter } from '#model/tank/record/sizing.ts';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';

const SIZE = { diameter: 10_000, height: 4800, courseHeight: 2400, plateLength: 8000 };

const smallTank = (tag: string, standard: TankDefinition['standard']) =>
  defaultTank({
    ...{ id: tag, tag, standard, diameter: SIZE.diameter, courses: coursesFromDiameter(SIZE) },
    erection: {
      annular: { state: 'erected' },
      [courseUnit(0)]: { state: 'erected' },
      [courseUnit(1)]: { state: 'fitup' },
    },
  });

/** Every vertical seam has its weld, numbered by the code of the seam; VT has accepted it. */
function weldsOf(tank: TankDefinition): WeldRecord[] {
  const codes = layoutOf(tank).seams.filter(({ kind }) => kind === 'V');
  return codes.map(({ code, thickness }) =>
    newWeld({
      ...{ id: `${tank.tag} ${code}`, weldNo: code, line: `${tank.tag} Gövde`, tankId: tank.id, thickness },
      ...{ date: '2026-03-02', welders: 'K-1', weldType: 'BW' },
      ndt: [{ id: `${tank.tag} ${code} VT`, method: 'VT', cycle: 0, result: 'accept', date: '2026-03-02' }],
    }),
  );
}

export function twoTanks(): WeldLogProject {
  const tanks = [smallTank('T-01', 'API650'), smallTank('T-02', 'EN14015')];
  const project = newProject('Tank sahası', { id: 'tanks', discipline: 'Tank', welds: tanks.flatMap(weldsOf) });
  return withTanks(project, tanks);
}
