/*
 * Checks whole tank layouts: records go through the default and normalizing functions into
 * buildLayout, and the plates, seams, segments and issues that come out are compared, mostly as
 * short texts. The helpers near the top build a small tank and turn parts of a layout into such
 * texts, so the expected lists fix the order of the results as well as their values. Later tests
 * feed in damaged sizes and counts, and the last one checks that layoutOf and keepLayout share one
 * layout object between two states of a tank.
 */
import { expect, test } from 'vitest';
import type { LayoutSeam, Span, TankLayout } from '../plates/tankLayout.ts';
import { normalizeCourse, type ShellCourse } from '../record/course.ts';
import { normalizeOpening } from '../record/opening.ts';
import { defaultRoof } from '../record/roof.ts';
import { coursesFromDiameter } from '../record/sizing.ts';
import { defaultTank, normalizeTank, type TankDefinition } from '../record/tank.ts';
import { buildLayout } from './buildLayout.ts';
import { keepLayout, layoutOf } from './layoutOf.ts';
import { autoStagger } from './stagger.ts';

/** Three courses of 2400 × 8, 2400 × 6 and 1800 × 6 mm on a diameter of 10 m. */
function smallTank(over: Partial<TankDefinition> = {}): TankDefinition {
  const size = { diameter: 10000, height: 6600, courseHeight: 2400, plateLength: 9000 };
  const courses = coursesFromDiameter({ ...size, thicknesses: [8, 6, 6] });
  const tank = defaultTank({ diameter: 10000, courses, ...over });
  // Courses that a test passes in keep their own offsets; the default ones are staggered, which
  // starts the three rings at 0, 3000 and 6000 mm.
  return { ...tank, courses: over.courses ?? autoStagger(tank) };
}
const spans = (list: readonly Span[]) => list.map(({ x0, x1 }) => `${x0}-${x1}`).join(' ');
/**
 * A plate that crosses the zero of its ring has two rects and so prints two spans.
 */
const rects = ({ plates }: TankLayout, course: number) =>
  plates
    .filter((plate) => plate.zone === 'shell' && plate.course === course)
    .map(({ code, rects = [] }) => `${code} ${spans(rects.map(({ x, w }) => ({ x0: x, x1: x + w })))}`);
const ofKind = ({ seams }: TankLayout, ...kinds: LayoutSeam['kind'][]) =>
  seams.filter(({ kind }) => kinds.includes(kind));
const joints = (layout: TankLayout, course: number) =>
  ofKind(layout, 'V').flatMap((seam) => (seam.course === course ? [`${seam.code} ${seam.pts[0]?.x}`] : []));
const kinds = ({ issues }: TankLayout) => issues.map(({ kind }) => kind);
const seamOf = ({ seams }: TankLayout, key: string) => seams.find((seam) => seam.key === key);

test('the developed shell', () => {
  const layout = buildLayout(smallTank());
  // The circumference is taken at mid-thickness: π × 10008 is 31441.06 for the 8 mm course. The
  // drawn length is the same in whole millimetres, so thinner courses above are a little shorter.
  expect(layout.courses.map(({ circumference, length, y0 }) => [circumference.toFixed(2), length, y0])).toEqual([
    ['31441.06', 31441, 0],
    ['31434.78', 31435, 2400],
    ['31434.78', 31435, 4800],
  ]);
  // The closure plate takes what three plates of 9000 leave: 31441 − 27000 = 4441. T2-04C starts
  // at 30000, fills the last 1435 mm of its ring and goes on from 0 to 3000.
  expect([0, 1, 2].map((course) => rects(layout, course))).toEqual([
    ['T1-01 0-9000', 'T1-02 9000-18000', 'T1-03 18000-27000', 'T1-04C 27000-31441'],
    ['T2-01 3000-12000', 'T2-02 12000-21000', 'T2-03 21000-30000', 'T2-04C 30000-31435 0-3000'],
    ['T3-01 6000-15000', 'T3-02 15000-24000', 'T3-03 24000-31435 0-1565', 'T3-04C 1565-6000'],
  ]);
  // Seam n stands at the end of plate n, so the last seam of a ring lies at its start offset: 0,
  // 3000 and 6000.
  expect([0, 1, 2].map((course) => joints(layout, course))).toEqual([
    ['V1-01 9000', 'V1-02 18000', 'V1-03 27000', 'V1-04 0'],
    ['V2-01 12000', 'V2-02 21000', 'V2-03 30000', 'V2-04 3000'],
    ['V3-01 15000', 'V3-02 24000', 'V3-03 1565', 'V3-04 6000'],
  ]);
  expect(seamOf(layout, 'V:0:4')?.plates).toEqual(['P:0:4', 'P:0:1']);
  // The seam between two courses takes the thinner plate, 6 of 8 and 6 mm, and the length of the
  // upper ring, while its label stands at the end of the longer lower one.
  expect(seamOf(layout, 'H:0')).toMatchObject({
    code: 'H1',
    thickness: 6,
    length: 31435,
    label: { x: 31441, y: 2400 },
  });
  // A horizontal seam is cut into segments by the plates of the course above it. The list goes on
  // with the segments of the shell-to-bottom seam, hence the slice.
  expect(layout.segments.slice(0, 8).map(({ code, plate }) => `${code} ${plate}`)).toEqual([
    ...['H1-01 P:1:1', 'H1-02 P:1:2', 'H1-03 P:1:3', 'H1-04 P:1:4'],
    ...['H2-01 P:2:1', 'H2-02 P:2:2', 'H2-03 P:2:3', 'H2-04 P:2:4'],
  ]);
  expect(spans(layout.segments[3]?.spans ?? [])).toBe('30000-31435 0-3000');
  expect([layout.shellHeight, layout.shellLength, layout.issues]).toEqual([6600, 31441, []]);
});

test('the annular ring, the bottom and the roof', () => {
  const layout = buildLayout(smallTank({ roof: defaultRoof(10000) }));
  const inZone = (zone: string) => layout.plates.filter((plate) => plate.zone === zone);
  const summary = (zone: string) => inZone(zone).map(({ code, length, width }) => `${code} ${length}×${width}`);
  expect(layout.bottomRadius).toBe(5068);
  // Five plates share the outer edge of the ring: 2π × 5068 / 5 is 6369 mm.
  expect(summary('annular')).toEqual(['A01', 'A02', 'A03', 'A04', 'A05'].map((code) => `${code} 6369×750`));
  expect(seamOf(layout, 'AS:5')?.pts[1]?.x).toBeCloseTo(5068 * Math.sin((36 * Math.PI) / 180), 6);
  // SB follows the shell at π × 10000. AB follows the inner edge of the annular ring, 5068 − 750 =
  // 4318 mm from the centre, and 2π × 4318 is 27131.
  expect(['SB', 'AB'].map((key) => seamOf(layout, key)?.length)).toEqual([31416, 27131]);

  // No plate of 8000 × 2000 fits whole into a circle of that radius, so all of them are cut ones.
  expect(inZone('bottom')).toEqual([]);
  // Keys hold the row and the place in it, and places may be absent, such as BP:1:0. The codes run
  // on without a gap.
  expect(inZone('sketch').map(({ key, code }) => `${code} ${key}`)).toEqual([
    ...['SK01 BP:0:0', 'SK02 BP:0:1', 'SK03 BP:1:1', 'SK04 BP:2:0'],
    ...['SK05 BP:2:1', 'SK06 BP:3:1', 'SK07 BP:4:0', 'SK08 BP:4:1'],
  ]);
  expect(summary('sketch').slice(2, 4)).toEqual(['SK03 8000×2000', 'SK04 4408×2000']);
  const bottom = ofKind(layout, 'B', 'SK').map(({ key, code, length }) => `${code} ${key} ${length}`);
  // The slice leaves the length of the last seam out of the comparison.
  expect([bottom.length, bottom[0], bottom[10]?.slice(0, 14)]).toEqual([11, 'SK-01 BS:t:0:0 1498', 'SK-11 BS:t:4:0']);

  // Eight sectors share the edge: 2π × 5000 / 8 is 3927 mm.
  expect(summary('roof')).toEqual([1, 2, 3, 4, 5, 6, 7, 8].map((n) => `R0${n} 4000×3927`));
  expect(seamOf(layout, 'RR:8')?.pts[1]?.y).toBeCloseTo(-5000, 6);
  // After the eight segments of the horizontal seams come those at the foot of the shell, then
  // those at its top, 6600 mm up.
  expect(layout.segments.slice(8).map(({ code, y }) => `${code} ${y}`)).toEqual([
    ...['SB-01 0', 'SB-02 0', 'SB-03 0', 'SB-04 0'],
    ...['RS-01 6600', 'RS-02 6600', 'RS-03 6600', 'RS-04 6600'],
  ]);
});

test('a wider bottom has whole plates too', () => {
  const courses = [normalizeCourse({ thickness: 10 })];
  const layout = buildLayout(defaultTank({ diameter: 20000, courses }));
  const plates = (zone: string) => layout.plates.filter((plate) => plate.zone === zone).length;
  expect([plates('bottom'), plates('sketch')]).toEqual([8, 23]);
  expect([ofKind(layout, 'B').length, ofKind(layout, 'SK').length]).toEqual([10, 57]);
  // Without bottom plates the seam along the inside of the annular ring is still there.
  const ringOnly = buildLayout(defaultTank({ courses, bottom: { ...defaultTank().bottom, mode: 'annularOnly' } }));
  expect([ofKind(ringOnly, 'B', 'SK').length, ofKind(ringOnly, 'AB').length]).toEqual([0, 1]);
});

/**
 * A record that cannot be normalized becomes an empty list, which flat() removes where the tank is
 * built.
 */
const opening = (over: object) => normalizeOpening({ id: 'a', tag: 'N1', ...over }, 0) ?? [];
const beside = (seamKey: string) => ({ pos: { mode: 'seam', seamKey, distance: 500 } });

// biome-ignore format: a table is read by columns
test.each<[string, object, (string | number)[][]]>([
  ['a nozzle with its pad',          { size: 610, padDia: 1200, pos: { mode: 'angle', angle: 45 } },
                                                                             [['N-N1-1', 3930.125, 305, 1916], ['N-N1-2', 3930.125, 600, 3770], ['N-N1-3', 3930.125, 341.6, 2146]]],
  ['a pad no wider than the neck',   { padDia: 600 },                        [['N-N1-1', 0, 300, 1885]]],
  ['beside a seam',                  beside('V:0:1'),                        [['N-N1-1', 9500, 300, 1885]]],
  ['beside a seam that is gone',     beside('V:7:1'),                        [['N-N1-1', 0, 300, 1885]]],
  ['beside a seam without ends',     beside('SB'),                           [['N-N1-1', 0, 300, 1885]]],
  ['as high as the shell',           { elevation: 6600 },                    []],
  ['in the roof of a tank without',  { zone: 'roof', elevation: 0 },         [['N-N1-1', 0, 300, 1885]]],
])('an opening: %s', (_name, over, welds) => {
  // At 45° the centre lies at 31441 / 8 = 3930.125 mm, and beside V:0:1 at 9000 + 500 = 9500. A
  // seam that is absent or has no ends to measure from puts the opening at 0.
  const layout = buildLayout(smallTank({ openings: [opening(over)].flat() }));
  const found = ofKind(layout, 'N').map(({ code, circle, length }) => [code, circle?.cx ?? '', circle?.r ?? '', length]);
  expect(found).toEqual(welds);
  // Other kinds of issue may turn up as well, so just this one is counted: once where the opening
  // has no weld, otherwise not at all.
  expect(kinds(layout).filter((kind) => kind === 'openingOutside')).toHaveLength(welds.length === 0 ? 1 : 0);
});

test('patches of the shell and the bottom', () => {
  const stored = {
    ...smallTank(),
    patches: [{ h: 900 }, { h: 2399, angle: 0 }, { shape: 'circle', w: 1000 }, { elevation: 9000 }],
    bottomPatches: [{ shape: 'rect' }, { shape: 'circle' }, { shape: 'tombstone', radius: 4000 }],
  };
  // The patches are stored without ids; the keys looked up below, PP:p2 and BPS:bp3, count them
  // from 1 within their own list.
  const layout = buildLayout(normalizeTank(stored) ?? defaultTank());
  expect(ofKind(layout, 'P', 'BP').map(({ code, length }) => `${code} ${length}`)).toEqual([
    ...['P1-L 900', 'P1-R 900', 'P1-A 1200', 'P1-U 1200', 'P2-L 2400', 'P2-R 2400', 'P3-C 3142'],
    ...['BP1-K 2400', 'BP2-K 1885', 'BP3-K 2940'],
  ]);
  // A patch 1 mm short of its course is drawn at the full 2400 and has no upper or lower weld.
  // Around angle 0 it starts at −600 and, unlike a shell plate, is not split at the zero.
  expect(layout.plates.find(({ key }) => key === 'PP:p2')?.rects).toEqual([{ x: -600, y: 0, w: 1200, h: 2400 }]);
  expect(kinds(layout)).toEqual(['patchOutside']);
  const tombstone = seamOf(layout, 'BPS:bp3')?.pts ?? [];
  expect([tombstone.length, tombstone[0]?.y]).toEqual([15, -5000]);
});

/**
 * Three plates cover 27000 of the 31441 mm, which leaves 4441 for a closure plate or a gap.
 */
const ring = { thickness: 8, plateLength: 9000, plateCount: 3 };
/**
 * A tank of one course has no neighbour to be staggered against, so the issues are those of the
 * ring itself.
 */
const oneCourse = (over: Partial<ShellCourse>) =>
  buildLayout(smallTank({ courses: [normalizeCourse({ ...ring, closure: 'closed', ...over })] }));

// biome-ignore format: a table is read by columns
test.each<[string, Partial<ShellCourse>, string[], string[], string[]]>([
  ['closed',              { closureLength: 4441 },                        ['T1-04C'], ['V:0:1', 'V:0:2', 'V:0:3', 'V:0:4'], []],
  ['closure plate first', { closureLength: 4441, closureIndex: 1 },       ['T1-01C'], ['V:0:1', 'V:0:2', 'V:0:3', 'V:0:4'], []],
  ['not answered yet',    { closureLength: 900, closure: undefined },     ['T1-04C'], ['V:0:1', 'V:0:2', 'V:0:3', 'V:0:4'], ['closureUnanswered', 'closureShort', 'closureMismatch']],
  ['a gap',               { closure: 'gap', closureIndex: 3 },            [],         ['V:0:1', 'V:0:3'],                   ['closureGap']],
  ['no gap is left',      { closure: 'gap', plateLengths: [13441] },      [],         ['V:0:1', 'V:0:2', 'V:0:3'],          ['customSize']],
  ['one plate',           { plateCount: 1, plateLength: 31441 },          [],         ['V:0:1'],                            ['customSize']],
  ['too many plates',     { plateCount: 4, height: 1500 },                [],         ['V:0:1', 'V:0:2', 'V:0:3', 'V:0:4'], ['minCourseHeight', 'overflow']],
  ['no plates',           { plateCount: 0 },                              [],         [],                                   []],
])('a ring: %s', (_name, over, closures, seams, issues) => {
  const layout = oneCourse(over);
  expect(layout.plates.filter(({ closure }) => closure).map(({ code }) => code)).toEqual(closures);
  // A gap in third place parts the second plate from the next one, so V:0:2 is missing. A first
  // plate of 13441 fills the ring with the two of 9000, and then the seams are complete.
  expect(ofKind(layout, 'V').map(({ key }) => key)).toEqual(seams);
  // The order counts too: a low course is reported before its overflow, here 4 × 9000 = 36000 on a
  // ring of 31441.
  expect(kinds(layout)).toEqual(issues);
});

test('the texts of a ring that does not fit', () => {
  // The half millimetre must reach the text, since a rounded height would read 1800 < 1800.
  const texts = oneCourse({ closure: 'gap', height: 1799.5 }).issues.map(({ text }) => text);
  expect(texts).toEqual([
    {
      tr: 'K1: kuşak yüksekliği 1799.5 mm < 1800 mm (Alıcı onayı gerekir).',
      en: 'C1: course height 1799.5 mm < 1800 mm (Purchaser acceptance required).',
    },
    {
      tr: 'K1: kapama eksik — çevrede 4441 mm boşluk (halka kapanmadı).',
      en: 'C1: closure missing — 4441 mm gap (ring open).',
    },
    {
      tr: 'K1: katalog dışı plaka ölçüsü (3 plaka) — aynen çizildi.',
      en: 'C1: plate size not in catalogue (3) — drawn as entered.',
    },
  ]);
});

test("a user's code stands, and segments follow that of their seam", () => {
  // Entries may be damaged: the spaces around X are trimmed, null leaves the plate as it is, and
  // the number 7 does not count as a code, so that segment stays HX-02.
  const tank = smallTank({
    plateData: { 'P:0:1': { code: ' X ', heatNo: 'h', material: '' }, 'P:0:2': null },
    seamData: { 'H:0': { code: 'HX' }, SB: { code: 'BX' }, 'HS:0:2': { code: 7 } },
  });
  const layout = buildLayout(tank);
  expect(layout.plates[0]).toMatchObject({ code: 'X', defaultCode: 'T1-01', heatNo: 'h' });
  expect(layout.segments.map(({ code }) => code).slice(0, 2)).toEqual(['HX-01', 'HX-02']);
  // The segments of SB keep their own prefix, although their seam is given the code BX.
  expect(layout.segments.at(-1)?.code).toBe('SB-04');
});

const plateLengthOf = (plateLength: number) =>
  coursesFromDiameter({ diameter: 30000, height: 12000, courseHeight: 2400, plateLength });

test('a slip of the unit or a damaged count leaves no plates behind, and the rest is laid out', () => {
  const many = 1e9;
  const bottom = (over: object) => ({ ...defaultTank().bottom, ...over });
  // With a lap of 60 a plate of 100 mm advances by 40. The lap of 100 tried further down leaves no
  // advance at all, so a loop over the rows would not end.
  const plates = { width: 100, length: 100, lap: 60, thickness: 6 };
  const annular = { count: many, width: 750, projection: 60, thickness: 8 };
  const roof = { ...defaultRoof(30000), plates: many };
  const countOf = (over: Partial<TankDefinition>, zone: string) =>
    buildLayout(defaultTank(over)).plates.filter((plate) => plate.zone === zone).length;
  // Plates of 1 mm would be more than 94000 in one ring.
  expect(countOf({ courses: plateLengthOf(1) }, 'shell')).toBe(0);
  expect(countOf({ courses: [normalizeCourse({ plateCount: many })] }, 'shell')).toBe(0);
  expect(countOf({ bottom: bottom({ plates }) }, 'sketch')).toBe(0);
  expect(countOf({ bottom: bottom({ plates: { ...plates, lap: 100 } }) }, 'sketch')).toBe(0);
  expect(countOf({ bottom: bottom({ annular }) }, 'annular')).toBe(0);
  expect(countOf({ bottom: bottom({ annular }), roof }, 'roof')).toBe(0);
  // A damaged roof does not take the annular plates with it.
  expect(countOf({ roof }, 'annular')).toBe(14);
});

test('one layout for a tank, also for its next state when nothing that it shows has changed', () => {
  const tank = smallTank();
  // The copy is another object, and layouts are found by the identity of the tank, so it has none
  // until keepLayout hands one on.
  const next = { ...tank, markState: {} };
  const layout = layoutOf(tank);
  expect(layoutOf(tank)).toBe(layout);
  // This works because layoutOf has already run for the old state; keepLayout itself builds
  // nothing.
  keepLayout(next, tank);
  expect(layoutOf(next)).toBe(layout);
});
