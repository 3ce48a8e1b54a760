// An older tank under repair: a door sheet and a new plate in its shell, judged by the rules for existing tanks.
import { erectionSequence } from '#model/tank/erection/erectionUnits.ts';
import { autoStagger } from '#model/tank/layout/stagger.ts';
import { syncTankLinks } from '#model/tank/links/syncTankLinks.ts';
import { coursesFromDiameter } from '#model/tank/record/sizing.ts';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { setResult } from '#model/weldlog/status/weldResults.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { dayAdd, demoId } from '../calendar.ts';
import { DEMO_NDT_COMPANY, DEMO_PERSON, WELDER, type WelderKey } from '../firm.ts';
import { DEMO_WPS } from '../procedures.ts';
import type { DayAt } from './examinationDays.ts';
import { siteProject } from './siteProject.ts';
import { looked } from './visualExaminations.ts';

/**
 * The tags return as the first part of the weld numbers in `ROWS`, such as DS1-L and RP1-C, so a
 * renamed patch needs its welds renamed too. The thicknesses follow the shell: elevation 1050 lies
 * in the first course of 2000 with 10, and 3000 in the second with 8.
 */
const PATCHES = [
  {
    id: 'demo-ds1',
    tag: 'DS1',
    kind: 'door',
    shape: 'rect',
    angle: 60,
    elevation: 1050,
    w: 1800,
    h: 1500,
    thickness: 10,
    note: 'Bakım için geçici kapı açıklığı (API 653 9.2.4)',
  },
  {
    id: 'demo-rp1',
    tag: 'RP1',
    kind: 'replacement',
    shape: 'circle',
    angle: 210,
    elevation: 3000,
    w: 700,
    h: 700,
    thickness: 8,
    note: 'Korozyon nedeniyle daire yenileme plakası',
  },
] as const;

/**
 * Builds a plain tank first, because both the stagger and the list of erection units are worked
 * out from it. Every unit then gets the same `built` entry, so the whole tank counts as erected on
 * one day in 2012. The seam 'V:0:3' is the one welded as V1-03: seam keys count courses from 0,
 * weld numbers from 1.
 */
function repairedTank(day: DayAt): TankDefinition {
  const diameter = 15000;
  const size = { diameter, height: 6000, courseHeight: 2000, plateLength: 8000, thicknesses: [10, 8, 6] };
  const tank = defaultTank({ tag: 'T-03', diameter, courses: coursesFromDiameter(size) });
  const built = { state: 'erected', erectedDate: '2012-05-20' } as const;
  return {
    ...tank,
    courses: autoStagger(tank),
    api653: { enabled: true },
    erection: Object.fromEntries(erectionSequence(tank).map((unit) => [unit, built])),
    patches: PATCHES,
    seamData: { 'V:0:3': { origin: 'repaired' } },
    tolerances: [
      {
        id: 'demo-tol-r1',
        kind: 'peak',
        course: 0,
        angle: 60,
        value: 7,
        date: day(-1),
        by: DEMO_PERSON,
        note: 'DS1 dikişleri',
      },
    ],
  };
}

/**
 * The days are relative to today and start at -3, one day after the project is created at -4.
 */
const ROWS: readonly [weldNo: string, day: number, welder: WelderKey][] = [
  ['DS1-L', -3, 'B'],
  ['DS1-R', -3, 'B'],
  ['DS1-A', -2, 'D'],
  ['DS1-U', -2, 'D'],
  ['RP1-C', -1, 'B'],
  ['V1-03', -1, 'D'],
];

/**
 * The line is cut from the weld number: DS1-L gives 'T-03 DS1' and RP1-C gives 'T-03 RP1'. V1-03
 * belongs to no patch, so its line is written out. Its thickness falls under the default of 10,
 * like the door sheet's welds.
 */
const repairWelds = (day: DayAt): WeldRecord[] =>
  ROWS.map(([weldNo, madeOn, welder]) => {
    const weld = newWeld({
      id: demoId('wr', weldNo),
      weldNo,
      line: weldNo === 'V1-03' ? 'T-03 Gövde K1 (onarım)' : `T-03 ${weldNo.slice(0, 3)}`,
      date: day(madeOn),
      wps: DEMO_WPS.doubleV.wps,
      welders: WELDER[welder],
      thickness: weldNo === 'RP1-C' ? 8 : 10,
      material: 'S235JR',
      weldType: 'BW',
      process: welder === 'D' ? '136' : '135',
      ndtRequired: ['RT'],
    });
    // Only DS1-L gets a film result. The other five require RT as well but are left without one
    // here.
    return weldNo === 'DS1-L' ? filmed(looked(weld)) : looked(weld);
  });

/**
 * Dates the film one day after the weld, so DS1-L, made on day -3, has its result on day -2. The 0
 * puts the result in the first cycle, before any repair.
 */
const filmed = (weld: WeldRecord): WeldRecord =>
  setResult(weld, 'RT', 'accept', 0, {
    date: dayAdd(weld.date, 1),
    reportNo: 'RT-T03-01',
    company: DEMO_NDT_COMPANY,
  });

export function buildDemoRepairProject(day: DayAt): WeldLogProject {
  const project = siteProject('Tank T-03 (onarım, API 653)', day, -4, {
    id: demoId('p', 'tank653'),
    discipline: 'Tank',
    code: 'API 653',
    mode: 'basic',
    diameterUnit: 'mm',
    welds: repairWelds(day),
  });
  // The tank has to be in the project before the links are synced, since they join its seams to
  // the welds.
  return syncTankLinks(withTanks(project, [repairedTank(day)]));
}
