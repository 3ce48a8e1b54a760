/*
 * Checks the scene of a tank against figures worked out by hand from its plate lengths and
 * diameter. Most tests go through sceneOf, which lays out a two-course tank of 30 m, gives it
 * fixed erection states and makes every seam but V:0:2 active. A change to the plates, the states
 * or that seam therefore shifts expectations in several tests at once. Points are compared by
 * their radius, their height and their angle from north, which separate a wrong offset from a
 * wrong turn.
 */
import { expect, test } from 'vitest';
import type { Vec3 } from '#model/joints/branch/space.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { normalizeOpening, type TankOpening } from '../record/opening.ts';
import { defaultRoof } from '../record/roof.ts';
import type { ErectionState } from '../record/seamEntry.ts';
import { defaultTank, normalizeTank, type TankDefinition } from '../record/tank.ts';
import { trialCourse } from '../rules/trialRun.fixture.ts';
import { buildTank3D } from './buildTank3D.ts';
import { ringPieces } from './sceneSeams.ts';
import type { SceneSeam } from './tankScene.ts';

/** 30 m across. The lower course has lost its closure plate, the upper one is turned by half a plate. */
const plates = { height: 2400, thickness: 12, plateLength: 9000, plateCount: 10 } as const;
/**
 * Ten plates of 9000 and the closure plate make 94,085 mm below and 94,285 mm above. A full ring
 * of 12 mm plate is π × 30,012, about 94,285 mm, so only the lower one falls short.
 */
const COURSES = [
  trialCourse({ ...plates, closureLength: 4085, closure: 'closed' }),
  trialCourse({ ...plates, closureLength: 4285, closure: 'closed', startOffset: 4500 }),
];
/**
 * Both sizes and places can be overridden, but the index passed is 0 for each opening; tests with
 * two of them give the second an id of its own.
 */
const opening = (over: object) => normalizeOpening({ tag: 'N1', size: 600, ...over }, 0) as TankOpening;

/**
 * The overrides replace whole fields of the tank, so passing courses drops the two above.
 */
function sceneOf(over: Partial<TankDefinition> = {}, marks: readonly Partial<PlannedMark>[] = []) {
  const tank = defaultTank({ diameter: 30_000, courses: COURSES, ...over });
  const layout = layoutOf(tank);
  // Units that are not named here, such as the bottom and the roof, have no state and must come
  // out as planned.
  const states: Record<string, ErectionState> = { annular: 'erected', 'C:0': 'erected', 'C:1': 'fitup' };
  const er = new Map(Object.entries(states).map(([unit, state]) => [unit, { state }]));
  // The scene reads only the marks of a plan. The other fields are empty and just complete its
  // type.
  const plan = {
    marks: marks as PlannedMark[],
    bySeam: new Map(),
    linked: new Map(),
    asked: [],
    open: new Map(),
    pending: [],
    summary: [],
  };
  // V:0:2 is left out so that there is one inactive seam to compare with.
  const active = new Set(layout.seams.map(({ key }) => key).filter((key) => key !== 'V:0:2'));
  return buildTank3D(tank, layout, er, plan, active);
}
const seamOf = ({ seams }: ReturnType<typeof sceneOf>, key: string) => seams.find((seam) => seam.key === key);
/**
 * Distance from the axis of the tank; the height plays no part.
 */
const radius = ({ x, z }: Vec3) => Math.hypot(x, z);
/** Clockwise from north, as seen from above. */
const angle = ({ x, z }: Vec3) => (Math.atan2(x, -z) * 180) / Math.PI;

test('each plate stands where it is built, and says how far it has come', () => {
  const { panels, flats } = sceneOf({ roof: defaultRoof(30_000) });
  const first = panels.find(({ key }) => key === 'P:0:1');
  // The first plate starts at north and ends at 9000 / 94,285 × 360 = 34.36°.
  expect(first).toMatchObject({ course: 0, state: 'erected', zone: 'shell', th0: 0, y0: 0, y1: 2400 });
  expect(first?.th1).toBeCloseTo(34.36, 2);
  // 200 mm are missing in the lower ring, just before north.
  expect(Math.max(...panels.filter(({ course }) => course === 0).map(({ th1 }) => th1))).toBeCloseTo(360 - 0.77, 2);
  // With the offset of 4500 the tenth plate runs from 85,500 to 94,500 mm, past the 94,285 mm of
  // the ring. It is cut at north into two panels with one key.
  expect(panels.filter(({ key }) => key === 'P:1:10').map(({ state }) => state)).toEqual(['fitup', 'fitup']);
  const states = new Map(flats.map(({ zone, state }) => [zone, state]));
  expect(Object.fromEntries(states)).toMatchObject({ annular: 'erected', bottom: 'planned', roof: 'planned' });
});

test('the roof is a cone on the shell; without one its openings lie level with the shell', () => {
  const openings = [opening({ zone: 'roof', elevation: 0 }), opening({ id: 'b', zone: 'bottom', elevation: 5000 })];
  const [roofed, open] = [sceneOf({ roof: defaultRoof(30_000), openings }), sceneOf({ openings })];
  // 15,000 × tan 9.5° is 2510.
  expect([roofed.roofRise, open.roofRise].map(Math.round)).toEqual([2510, 0]);
  // The roof opening sits in the middle, where the cone adds its full rise to the shell: 4800 +
  // 2510.
  expect([roofed, open].map(({ openings: [top] }) => Math.round(top?.center.y ?? 0))).toEqual([7310, 4800]);
  expect(roofed.openings.map(({ normal }) => normal.y)).toEqual([1, -1]);
  // At the edge the cone adds nothing, so the roof seam lies at 4800 plus its 4 mm of clearance,
  // and the bottom seam at its 2 mm.
  expect(seamOf(roofed, 'RS')?.pts[0]).toEqual({ x: 15_000, y: 4804, z: 0 });
  expect(seamOf(roofed, 'SB')?.pts[0]).toEqual({ x: 15_000, y: 2, z: 0 });
});

test('a ring that is welded plate by plate lies where it lies as a whole', () => {
  const scene = sceneOf({ roof: defaultRoof(30_000) });
  const layout = layoutOf(defaultTank({ diameter: 30_000, courses: COURSES, roof: defaultRoof(30_000) }));
  // The lower course has ten plates and a closure plate. The upper one has as many, but the plate
  // across north gives two pieces, hence 12.
  for (const [key, count, y] of [
    ['SB', 11, 2],
    ['RS', 12, 4804],
  ] as const) {
    const pieces = ringPieces(layout, seamOf(scene, key) as SceneSeam, scene.R);
    // A set with a single entry proves that all points share one radius and one height.
    expect([
      pieces.length,
      new Set(pieces.flatMap(({ pts }) => pts).map((point) => `${Math.round(radius(point))} ${point.y}`)),
    ]).toEqual([count, new Set([`15000 ${y}`])]);
    expect(pieces[0]).toMatchObject({ seam: key, code: `${key}-01` });
  }
});

test('a seam follows the shell in chords of two degrees', () => {
  const scene = sceneOf();
  const upright = seamOf(scene, 'V:0:1');
  // Seams are drawn 6 mm in front of the shell radius of 15,000.
  expect(upright?.pts.map(radius)).toEqual([expect.closeTo(15_006), expect.closeTo(15_006)]);
  expect(angle(upright?.pts[0] as Vec3)).toBeCloseTo(34.36, 2);
  expect([upright?.active, seamOf(scene, 'V:0:2')?.active]).toEqual([true, false]);
  // 9 m of 94.3 m turn by 34.4°.
  expect(seamOf(scene, 'HS:0:1')).toMatchObject({ seam: 'H:0', pts: { length: 19 } });
  // What the upper ring reaches beyond the lower one is no seam.
  const ends = scene.seams.filter(({ seam }) => seam === 'H:0').map(({ pts }) => angle(pts.at(-1) as Vec3));
  // The lower ring ends at about -0.77°, outside this window, so only a stretch that ends within
  // the gap would be found.
  expect(ends.filter((end) => end > -0.7 && end < 0)).toEqual([]);
});

// biome-ignore format: one line is one film
test.each<[string, Partial<PlannedMark>, len: number, at: [angle: number, height: number, radius: number], along: 'up' | 'round' | 'out']>([
  ['in the middle of its seam',        { seam: 'V:0:1' },                                                150,   [34.36, 1200, 15_014],  'up'],
  ['at a place of a level seam',       { seam: 'H:0', pos: 9000, film: 400 },                            400,   [34.36, 2400, 15_014],  'round'],
  ['at a junction, API 650',           { seam: 'V:0:1', pos: 2400, junction: true },                     100,   [34.36, 2400, 15_014],  'up'],
  ['at a junction, API 620',           { seam: 'V:0:1', junction: true, cover: { h: 76.2, v: 76.2 } },   152.4, [34.36, 1200, 15_014],  'up'],
  ['at a junction, along the upright', { seam: 'V:0:1', junction: true, cover: { h: 0, v: 400 } },       100,   [34.36, 1200, 15_014],  'up'],
])('a film %s', (_, mark, len, [turn, height, away], along) => {
  const [found] = sceneOf({}, [{ key: 'm', method: 'RT', extent: 'spot', status: 'due', ...mark }]).marks;
  // At a junction the length is twice the cover h, but at least 100: 2 × 76.2 gives 152.4, while h
  // of 0 gives 100 and v has no say. Elsewhere it is the film's own length, or 150.
  expect(found?.len).toBeCloseTo(len);
  const { at, tangent, normal } = found as NonNullable<typeof found>;
  expect([angle(at), at.y, radius(at)]).toEqual([turn, height, away].map((value) => expect.closeTo(value, 1)));
  expect([angle(normal), Math.round(tangent.y)]).toEqual([expect.closeTo(turn, 1), along === 'up' ? 1 : 0]);
});

test('only what is radiographed or tested by ultrasound of active seams is shown, also when it was dismissed', () => {
  const marks = ['RT', 'UT', 'VT', 'MT'].map((method) => ({
    key: method,
    method,
    seam: 'V:0:1',
    extent: 'spot' as const,
  }));
  const dismissed = { ...marks[0], key: 'gone', status: 'dismissed' as const };
  const inactive = { ...marks[0], key: 'later', seam: 'V:0:2' };
  // SB is active, but it is a circle, and marks on circles get no place.
  const ring = { ...marks[0], key: 'ring', seam: 'SB' };
  const { marks: shown } = sceneOf({}, [...marks, dismissed, inactive, ring]);
  expect(shown.map(({ key }) => key)).toEqual(['RT', 'UT', 'gone']);
});

test('an examination of a whole segment runs along it', () => {
  const mark = { key: 'm', method: 'RT', extent: 'full', seam: 'H:0', seg: 'HS:0:1' } as const;
  const [found] = sceneOf({}, [mark]).marks;
  // The same 19 points as the segment itself has; the normal without length tells that no single
  // place is meant.
  expect([found?.kind, found?.pts?.length, found?.normal]).toEqual(['full', 19, { x: 0, y: 0, z: 0 }]);
});

test('a neck on the border of two courses goes by the lower one', () => {
  // The thick lower course makes the two circumferences differ clearly, so the angle shows which
  // of them was used.
  const courses = [trialCourse({ thickness: 300 }), ...COURSES.slice(1)];
  const openings = [opening({ elevation: 2400, padDia: 900, pos: { mode: 'angle', angle: 90 } })];
  const [neck] = sceneOf({ courses, openings }).openings;
  expect(neck).toMatchObject({ r: 300, padR: 450 });
  // It was set out on the upper ring, of 94,285 mm.
  expect(angle(neck?.normal as Vec3)).toBeCloseTo((90 * 94_285) / (Math.PI * 30_300), 2);
});

test('a damaged tank still has a scene', () => {
  const tank = normalizeTank({
    courses: [{}],
    openings: [null, { elevation: 'x' }],
    patches: [3],
    roof: {},
  }) as TankDefinition;
  const layout = layoutOf(tank);
  const none = {
    marks: [],
    bySeam: new Map(),
    linked: new Map(),
    asked: [],
    open: new Map(),
    pending: [],
    summary: [],
  };
  const scene = buildTank3D(tank, layout, new Map(), none, new Set());
  const lengths = scene.seams.flatMap(({ pts }) => pts).flatMap(({ x, y, z }) => [x, y, z]);
  // A missing measure that slipped into the arithmetic would surface here as NaN.
  expect(lengths.every(Number.isFinite)).toBe(true);
});
