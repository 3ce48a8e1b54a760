/*
 * Checks that a change carried over to another version of a tank lands on the same seams although
 * courses have come or gone. `carried` wraps three tanks as files, aligns them, builds a rebaser
 * from the first two and applies it to the third. Edits are functions from tank to tank, so one
 * can be made before or after another and the results compared.
 */
import { expect, test } from 'vitest';
import { makeRebaser } from '#model/sync/rebase.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { readWeldLog } from '#model/weldlog/record/weldLogFile.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { autoStagger } from '../layout/stagger.ts';
import { addUserMark } from '../marks/storedMarks.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { alignTanks } from './alignCourses.ts';
import { addCourse, removeCourse } from './courseEdits.ts';

type Act = (tank: TankDefinition) => TankDefinition;

const project = newProject('P');
const fileWith = (tank: TankDefinition) => readWeldLog({ projects: [withTanks(project, [tank])] });

/** The version with what differs between the two. */
function carried(from: TankDefinition, to: TankDefinition, version: TankDefinition): TankDefinition | undefined {
  const [before, after, aligned] = alignTanks(fileWith(from), fileWith(to), fileWith(version));
  const rebase = makeRebaser('weldlog', before, after, { preferMine: 'typed' });
  return (rebase?.(aligned) ?? aligned).projects[0]?.tank;
}

/**
 * A removal stores its time with the orphans. One fixed time lets separately made results be
 * equal.
 */
const AT = '2026-05-01T10:00:00.000Z';
const below: Act = (tank) => addCourse(tank, 'bottom');
const onTop: Act = (tank) => addCourse(tank, 'top');
const without =
  (index: number): Act =>
  (tank) =>
    removeCourse(tank, index, AT);
const both =
  (...acts: Act[]): Act =>
  (tank) =>
    acts.reduce((next, act) => act(next), tank);
/**
 * The number of courses stays the same here, so it cannot give the exchange away.
 */
const replaced = both(without(4), onTop);

const linked =
  (key: string, weldId: string): Act =>
  ({ seamData, ...tank }) => ({
    ...tank,
    seamData: { ...seamData, [key]: { ...(seamData[key] as object), weldId } },
  });
const filmAskedFor: Act = (tank) => addUserMark(tank, 'V:2:1', { method: 'RT', extent: 'spot', pos: 600 });
const heated: Act = (tank) => ({ ...tank, plateData: { ...tank.plateData, 'P:2:3': { heatNo: 'H7' } } });
const thicker: Act = (tank) => ({
  ...tank,
  courses: tank.courses.map((course, index) => (index === 2 ? { ...course, thickness: 14 } : course)),
});

const staggered: Act = (tank) => ({ ...tank, courses: autoStagger(tank) });
/**
 * Welds are linked on courses 2 to 4 and none on 0 and 1, so courses have to be recognised both by
 * their welds and by build and place.
 */
const welded = both(linked('V:2:1', 'a'), linked('V:3:2', 'b'), linked('H:2', 'c'), linked('V:4:1', 'd'));
const TANK = both(staggered, welded)(defaultTank());

test.each<[string, Act]>([
  ['adds a course below', below],
  ['adds three below', both(below, below, below)],
  ['adds one on top', onTop],
  ['removes the lowest one', without(0)],
  ['takes the top one away and adds one below', both(without(4), below)],
  ['corrects one and adds another below', both(thicker, below)],
  ['puts a new one in place of the top one', replaced],
])('a colleague %s: what is taken back or typed meanwhile stays on its own seam', (_, act) => {
  for (const own of [linked('V:2:2', 'e'), linked('V:4:2', 'f'), filmAskedFor, heated, onTop]) {
    if (own === onTop && [onTop, replaced].includes(act)) continue; // both add one at the same place
    const mine = own(TANK);
    // Carries the colleague's edit from the tank with the own change onto the one without it.
    expect(carried(mine, act(mine), TANK)).toEqual(act(TANK)); // undone
    // Carries the own change onto the tank that the colleague has already edited.
    expect(carried(TANK, mine, act(TANK))).toEqual(act(mine)); // not saved yet
  }
});
