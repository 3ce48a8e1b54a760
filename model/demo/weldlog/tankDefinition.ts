// Tank T-01 of the example: its lower courses stand, the next one is being fitted up.
import { autoStagger } from '#model/tank/layout/stagger.ts';
import { tankKey } from '#model/tank/record/keys.ts';
import type { TankOpening } from '#model/tank/record/opening.ts';
import type { ErectionEntry, PlateDataEntry, ToleranceRecord } from '#model/tank/record/seamEntry.ts';
import { coursesFromDiameter } from '#model/tank/record/sizing.ts';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';
import { dayRel, demoId } from '../calendar.ts';
import { DEMO_PERSON } from '../firm.ts';
import type { DayAt } from './examinationDays.ts';

/**
 * An opening is placed either by an angle or by a distance from a seam. N2 depends on seam
 * 'V:1:3', the third vertical seam of the second course, so changing the plates of that course can
 * move it.
 */
const OPENINGS: readonly TankOpening[] = [
  {
    id: 'demo-m1',
    tag: 'M1',
    type: 'manhole',
    zone: 'shell',
    size: 610,
    elevation: 900,
    pos: { mode: 'angle', angle: 56 },
    padDia: 1200,
  },
  {
    id: 'demo-n2',
    tag: 'N2',
    type: 'nozzle',
    zone: 'shell',
    size: 219,
    elevation: 3500,
    pos: { mode: 'seam', seamKey: 'V:1:3', distance: 1450 },
    padDia: 440,
  },
  {
    id: 'demo-n3',
    tag: 'N3',
    type: 'nozzle',
    zone: 'bottom',
    size: 168,
    elevation: 9000,
    pos: { mode: 'angle', angle: 200 },
    padDia: null,
    note: 'Drenaj çukuru (sump)',
  },
];

const HEATS = ['24-51873', '24-51874', '24-60112'];

/** The plates of the two lowest courses, with their closure plates. */
function plateData({ courses }: TankDefinition): Record<string, PlateDataEntry> {
  // One plate more than `plateCount` is made for each course, to cover the closure plate.
  // Certificates count courses from 1 and heats rotate through the list, shifted by the course:
  // plate 1 of the lowest course gets MTC-101 and heat 24-51874, plate 1 of the next MTC-201 and
  // 24-60112.
  const plates = courses.slice(0, 2).flatMap(({ plateCount }, course) =>
    Array.from({ length: plateCount + 1 }, (_, at): [string, PlateDataEntry] => {
      const no = at + 1;
      const certNo = `MTC-${course + 1}${String(no).padStart(2, '0')}`;
      return [tankKey.plate(course, no), { heatNo: HEATS[(no + course) % HEATS.length], certNo }];
    }),
  );
  return Object.fromEntries(plates);
}

/**
 * Work climbs from the bottom up, and no unit is fitted up before the one below it is erected: the
 * bottom is erected on day -11, when 'C:0' is fitted up. The keys 'C:0' to 'C:4' need five
 * courses, which the sizes in `buildDemoTank` provide.
 */
const erection = (day: DayAt): Record<string, ErectionEntry> => ({
  annular: { state: 'erected', fitupDate: day(-16), erectedDate: day(-14) },
  bottom: { state: 'erected', fitupDate: day(-14), erectedDate: day(-11) },
  'C:0': { state: 'erected', fitupDate: day(-11), erectedDate: day(-8), by: 'Montaj şefi' },
  'C:1': { state: 'erected', fitupDate: day(-8), erectedDate: day(-5) },
  'C:2': { state: 'erected', fitupDate: day(-4), erectedDate: day(-1) },
  'C:3': { state: 'fitup', fitupDate: day(0), note: 'Vinç ile plaka yerleşimi' },
  'C:4': { state: 'planned' },
});

/** The banding is more than its standard allows. */
const tolerances = (day: DayAt): ToleranceRecord[] =>
  (
    [
      { kind: 'round', angle: 45, value: 12, date: day(-6) },
      { kind: 'peak', course: 0, angle: 120, value: 9, date: day(-5) },
      { kind: 'band', course: 0, angle: 200, value: 15, date: day(-4), note: 'H1, 900 mm düşey cetvel' },
      { kind: 'plumb', angle: 300, value: 28, date: day(-1) },
      { kind: 'foundTotal', angle: 0, value: 5, date: day(-15) },
    ] as const
  ).map((measured, at) => ({ id: demoId('tol', at + 1), by: DEMO_PERSON, ...measured }));

export function buildDemoTank(now = new Date()): TankDefinition {
  const day: DayAt = (days) => dayRel(now, days);
  const diameter = 30000;
  // A height of 12000 in courses of 2400 makes five, one for each thickness from 16 down to 8.
  // Changing the height or the course height also affects the erection entries.
  const size = { diameter, height: 12000, courseHeight: 2400, plateLength: 10000, thicknesses: [16, 14, 12, 10, 8] };
  // The capacity is a literal and does not follow the size: a cylinder of 30 m by 12 m holds about
  // 8482 m³.
  const tank = defaultTank({
    tag: 'T-01',
    diameter,
    capacity: 8480,
    courses: coursesFromDiameter(size).map((course) => ({ ...course, material: 'S355J2+N' })),
    openings: OPENINGS,
    erection: erection(day),
    foundation: 'ringwall',
    tolerances: tolerances(day),
  });
  // Stagger and plate data are both derived from the finished tank, because they need its courses.
  // The plate data only reads `plateCount`, so it can use the courses as they were before
  // staggering.
  return { ...tank, courses: autoStagger(tank), plateData: plateData(tank) };
}
