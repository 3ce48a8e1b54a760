/*
 * Checks three things about measurements on a tank: the limit that each standard sets, the count
 * of verdicts, and the place on the drawing. The limit cases run through `limitOf`, which lays a
 * tank out, evaluates one measurement and joins limit, clause, page and Turkish explanation into
 * one string. The three tests share the tank built at the top. A limit case lays its own values
 * over a copy of it, so no case can affect the next.
 */
import { expect, test } from 'vitest';
import { buildLayout } from '../layout/buildLayout.ts';
import type { ToleranceRecord } from '../record/seamEntry.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { evalTolerance, tolerancePoint, toleranceSummary } from './tolerances.ts';

/**
 * Ten plates of 9400 mm with no closure length make a course 94000 mm long. The x values of the
 * last test rest on this: 90° is a quarter of it, 23500.
 */
const course = (height: number, thickness: number) => ({
  ...{ height, thickness, plateLength: 9400, plateCount: 10, closureLength: 0, startOffset: 0 },
  closure: 'closed' as const,
});
/**
 * The courses differ in height and thickness so that a mix-up shows. Together they are 14450 mm
 * high, enough for the EN14015 plumb limit to stop at 50 mm instead of H/200. The thicknesses lie
 * on either side of a step: 12.5 still gets 10 mm, 12.6 already 8 mm.
 */
const courses = [course(2400, 12.5), course(12050, 12.6)];
const tank = defaultTank({ courses });

/**
 * The optional number is the index of a course, not a measured value. Without it the measurement
 * applies to the whole shell.
 */
type Case = [TankDefinition['standard'], ToleranceRecord['kind'], Partial<TankDefinition>, number?];
/** Limit, clause and page. A course by its index. */
function limitOf([standard, kind, over, measured]: Case): string {
  // `over` comes last, and the layout is built from the result, so a case that replaces `courses`
  // also changes the shell height from which its limit follows.
  const own = { ...tank, standard, ...over };
  // Compared with undefined, not tested for truth: course 0 is a real course and must reach the
  // record.
  const record = { kind, angle: 0, value: 0, ...(measured !== undefined && { course: measured }) };
  // A limit that does not exist ends up as the word "undefined" in the string, which is what the
  // rows without a numeric limit expect.
  const { limit, clause, page, how } = evalTolerance(own, buildLayout(own), record);
  return `${limit} | ${clause} (${page}) | ${how?.tr}`;
}

// biome-ignore format: one line is one limit
test.each<[...Case, string]>([
  ['API650', 'plumb', {}, 0, 'undefined | 7.5.2 a (177) | tek kuşak: ASTM A6/A20/A480 düzlük-dalgalılık (sayısal sınır API 650’de yok)'],
  ['API650', 'plumb', {}, 7, '72.3 | 7.5.2 a (177) | toplam yükseklik / 200 (H 14450 mm)'],
  ['API650', 'round', { diameter: 11999 }, undefined, '13 | 7.5.3 (177) | yarıçap, alt köşe kaynağının 0,3 m üstü'],
  ['API650', 'round', { diameter: 12000 }, undefined, '19 | 7.5.3 (177) | yarıçap, alt köşe kaynağının 0,3 m üstü'],
  ['API650', 'round', { diameter: 45000 }, undefined, '25 | 7.5.3 (177) | yarıçap, alt köşe kaynağının 0,3 m üstü'],
  ['API650', 'round', { diameter: 75000 }, undefined, '32 | 7.5.3 (177) | yarıçap, alt köşe kaynağının 0,3 m üstü'],
  ['API650', 'peak', {}, 0, '13 | 7.5.4 a (177) | 900 mm yatay şablon (nominal yarıçap)'],
  ['API650', 'band', {}, 0, '13 | 7.5.4 b (177) | 900 mm düşey düz cetvel'],
  ['API650', 'foundLocal', {}, undefined, '3 | 7.5.5.2 (178) | her 9 m çevrede ±3 mm (ringwall / radye dış 0,3 m)'],
  ['API650', 'foundLocal', { foundation: 'none' }, undefined, '3 | 7.5.5.2 (178) | her 3 m çevrede ±3 mm (ringwall yok)'],
  ['API650', 'foundTotal', { foundation: 'slab' }, undefined, '6 | 7.5.5.2 (178) | tüm çevrede ±6 mm (ortalama kota göre)'],
  ['API650', 'foundTotal', { foundation: 'none' }, undefined, '13 | 7.5.5.2 (178) | tüm çevrede ±13 mm (ortalama kota göre)'],
  ['EN14015', 'plumb', {}, 0, '12 | 16.7.3 (90) | kuşak yüksekliği / 200 (2400 mm)'],
  ['EN14015', 'plumb', {}, undefined, '50 | 16.7.3 (90) | min(H/200, 50 mm), H 14450 mm'],
  ['EN14015', 'plumb', { courses: [course(9650, 8)] }, undefined, '48.25 | 16.7.3 (90) | min(H/200, 50 mm), H 9650 mm'],
  ['EN14015', 'round', { diameter: 10000 }, undefined, '5 | 16.7.1 Tablo 24 (89) | iç yarıçap, tabandan 200 mm'],
  ['EN14015', 'round', { diameter: 24680 }, undefined, '12.3 | 16.7.1 Tablo 24 (89) | iç yarıçap, tabandan 200 mm'],
  ['EN14015', 'round', { diameter: 40100 }, undefined, '20 | 16.7.1 Tablo 24 (89) | iç yarıçap, tabandan 200 mm'],
  ['EN14015', 'peak', {}, undefined, '10 | 16.7.5 Tablo 27 (91) | 1 m şablon (tasarım yarıçapı), e 12.5 mm'],
  ['EN14015', 'band', {}, 1, '8 | 16.7.5 Tablo 27 (91) | 1 m düz cetvel, e 12.6 mm'],
  ['EN14015', 'band', { courses: [course(2400, 25)] }, 0, '8 | 16.7.5 Tablo 27 (91) | 1 m düz cetvel, e 25 mm'],
  ['EN14015', 'band', { courses: [course(2400, 25.1)] }, 0, '6 | 16.7.5 Tablo 27 (91) | 1 m düz cetvel, e 25.1 mm'],
  ['EN14015', 'peak', { courses: [] }, undefined, '10 | 16.7.5 Tablo 27 (91) | 1 m şablon (tasarım yarıçapı), e 10 mm'],
  ['EN14015', 'foundLocal', {}, undefined, '5 | 16.2.2 (87) | çevrede 5 m arayla iki nokta seviye farkı ≤ 5 mm'],
  ['EN14015', 'foundTotal', {}, undefined, '24 | 16.2.2 (87) | çevrede herhangi iki nokta seviye farkı ≤ 24 mm'],
  ['API620', 'plumb', {}, 1, 'undefined | 6.5.2.2 (117) | tek plaka: ASTM A6 / A20 / A480 düzlük-dalgalılık (sayısal sınır API 620’de yok)'],
  ['API620', 'plumb', {}, undefined, '72.3 | 6.5.2.1 (117) | toplam yükseklik / 200 (H 14450 mm)'],
  ['API620', 'round', { diameter: 12191 }, undefined, '12.7 | 6.5.3.1 / Tablo 6-1 (117) | düz tabanlı tank: yarıçap, alt köşe kaynağının 1 ft üstü'],
  ['API620', 'round', { diameter: 12192 }, undefined, '19.05 | 6.5.3.1 / Tablo 6-1 (117) | düz tabanlı tank: yarıçap, alt köşe kaynağının 1 ft üstü'],
  ['API620', 'round', { diameter: 45720 }, undefined, '25.4 | 6.5.3.1 / Tablo 6-1 (117) | düz tabanlı tank: yarıçap, alt köşe kaynağının 1 ft üstü'],
  ['API620', 'round', { diameter: 76200 }, undefined, '31.75 | 6.5.3.1 / Tablo 6-1 (117) | düz tabanlı tank: yarıçap, alt köşe kaynağının 1 ft üstü'],
  ['API620', 'peak', {}, 0, '12.7 | 6.5.4 a (117) | 36 in. yatay şablon'],
  ['API620', 'band', {}, 0, '12.7 | 6.5.4 b (117) | 36 in. düşey şablon'],
  ['API620', 'foundLocal', {}, undefined, '3.175 | 6.5.6.2 (118) | her 30 ft çevrede ±1/8 in.'],
  ['API620', 'foundLocal', { foundation: 'slab' }, undefined, '3.175 | 6.5.6.3 (118) | her 30 ft çevrede ±1/8 in.'],
  ['API620', 'foundTotal', { foundation: 'slab' }, undefined, '6.35 | 6.5.6.3 (118) | tüm çevrede ±1/4 in.'],
  ['API620', 'foundTotal', { foundation: 'none' }, undefined, '12.7 | 6.5.6.2 (118) | ringwall yok: tasarım biçiminden ±1/2 in.'],
])('%s %s %j, course %s', (standard, kind, over, measured, expected) => {
  // The rows sit right at the steps. For API650 a diameter of 11999 gives 13 and 12000 gives 19,
  // so the step itself belongs to the larger tank. For the EN14015 thickness it is the other way
  // round: 25 still gets 8, and 25.1 gets 6.
  expect(limitOf([standard, kind, over, measured])).toBe(expected);
});

test('the limit itself is within, the sign does not count, an unknown kind is for information', () => {
  const measured = (id: string, kind: string, value: number) => ({ id, kind, value, angle: 0 }) as ToleranceRecord;
  // Against a peak limit of 13, the value 13 passes and -14 fails. The unknown kind and the
  // plumbness of a single course have no numeric limit, so both count as information however large
  // their value is.
  const tolerances = [
    measured('a', 'peak', 13),
    measured('b', 'peak', -14),
    measured('c', 'settlement', 99),
    { ...measured('d', 'plumb', 99), course: 0 },
  ];
  expect(toleranceSummary({ ...tank, tolerances }, buildLayout(tank))).toEqual({ total: 4, ok: 1, nok: 1, info: 2 });
});

// Heights follow from the two courses: the middle of the upper one is 2400 + 12050 / 2 = 8425.
// Course 9 does not exist, so its banding is drawn as for the whole shell, at 14450 / 2 = 7225.
test.each([
  ['round', 90, undefined, { x: 23500, y: 300 }],
  ['round', -90, undefined, { x: 70500, y: 300 }],
  ['plumb', 0, 0, { x: 0, y: 2400 }],
  ['plumb', 0, undefined, { x: 0, y: 14450 }],
  ['peak', 0, 1, { x: 0, y: 8425 }],
  ['band', 0, 9, { x: 0, y: 7225 }],
  ['foundTotal', 0, 0, { x: 0, y: 0 }],
] as const)('%s at %d° of course %s is drawn in its place', (kind, angle, at, point) => {
  expect(tolerancePoint(tank, buildLayout(tank), { kind, angle, value: 1, course: at })).toEqual(point);
});
