/*
 * Builds tanks of three courses and compares the codes in their layouts with a table of expected
 * ones. The schemes run as part of `buildLayout`, so the tests cover the way from the tank's
 * definition to the finished codes of plates, seams, segments and junctions. Further tests turn
 * the start and direction of the count, and mix in codes of users.
 */
import { expect, test } from 'vitest';
import { buildLayout } from '../layout/buildLayout.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { type NumberingScheme, SEQUENTIAL_DEFAULT } from '../record/scheme.ts';
import { defaultTank } from '../record/tank.ts';
import { junctions } from './junctions.ts';

const course = (thickness: number, closureLength: number, startOffset: number) => ({
  ...{ height: 2000, plateLength: 8000, plateCount: 2, closure: 'closed' as const },
  ...{ thickness, closureLength, startOffset },
});
/**
 * The plates fill each ring: 2 · 8000 + 2887 = 18887, about π · 6012, and 2 · 8000 + 2868 = 18868,
 * about π · 6006. The middle course is shifted by 4000, so its vertical seams don't meet those of
 * its neighbours.
 */
const courses = [course(12, 2887, 0), course(6, 2868, 4000), course(6, 2868, 0)];
/**
 * Without an argument the tank gets no scheme and its code templates apply; an empty object gives
 * the sequential default.
 */
const tankWith = (scheme?: Partial<NumberingScheme>) =>
  defaultTank({ diameter: 6000, courses, ...(scheme && { scheme: { ...SEQUENTIAL_DEFAULT, ...scheme } }) });

/**
 * H and SB have no template here and fall back to the default one, but with two digits: 'S-HW-03'.
 */
const custom = {
  preset: 'custom',
  pad: 2,
  plate: 'P{course}-{seqInCourse}',
  templates: { V: '{prefix}{kind}{course}-{seqInCourse}', T: '{kind}{course}-{angle}' },
} as const;

function codeIn({ plates, seams, segments, junctionCodes }: TankLayout) {
  const codes = new Map([...plates, ...seams, ...segments].map(({ key, code }) => [key, code]));
  // The dash stands for a key without a code, as junctions have where no scheme numbers them.
  return (key: string) => codes.get(key) ?? junctionCodes?.get(key) ?? '–';
}

// biome-ignore format: one line is one row
const CODES = `
  P:0:1 P:0:2 P:0:3     | T1-01 T1-02 T1-03C | S1 S1 S1A                   | P1-01 P1-02 P1-03A
  P:1:1 P:1:2 P:1:3     | T2-01 T2-02 T2-03C | S2 S2 S2A                   | P2-03 P2-01 P2-02A
  P:2:1 P:2:2 P:2:3     | T3-01 T3-02 T3-03C | S3 S3 S3A                   | P3-01 P3-02 P3-03A
  V:0:1 V:0:2 V:0:3     | V1-01 V1-02 V1-03  | S-VW-2 S-VW-3 S-VW-1        | S-VW1-02 S-VW1-03 S-VW1-01
  V:1:1 V:1:2 V:1:3     | V2-01 V2-02 V2-03  | S-VW-6 S-VW-4 S-VW-5        | S-VW2-03 S-VW2-01 S-VW2-02
  V:2:1 V:2:2 V:2:3     | V3-01 V3-02 V3-03  | S-VW-8 S-VW-9 S-VW-7        | S-VW3-02 S-VW3-03 S-VW3-01
  H:0 H:1               | H1 H2              | H1 H2                       | H1 H2
  HS:0:1 HS:0:2 HS:0:3  | H1-01 H1-02 H1-03  | S-HW-3 S-HW-1 S-HW-2        | S-HW-03 S-HW-01 S-HW-02
  HS:1:1 HS:1:2 HS:1:3  | H2-01 H2-02 H2-03  | S-HW-4 S-HW-5 S-HW-6        | S-HW-04 S-HW-05 S-HW-06
  SB                    | SB                 | SB                          | SB
  SBS:1 SBS:2 SBS:3     | SB-01 SB-02 SB-03  | S-HAW-1 S-HAW-2 S-HAW-3     | S-HAW-01 S-HAW-02 S-HAW-03
  J:V:0:3:top J:V:1:2:bot J:V:1:3:bot J:V:0:1:top J:V:1:1:bot J:V:0:2:top | – – – – – – | S-T-1 S-T-2 S-T-3 S-T-4 S-T-5 S-T-6 | T1-0 T1-22 T1-76 T1-152 T1-229 T1-305
  J:V:2:3:bot J:V:1:2:top J:V:1:3:top J:V:2:1:bot J:V:1:1:top J:V:2:2:bot | – – – – – – | S-T-7 S-T-8 S-T-9 S-T-10 S-T-11 S-T-12 | T2-0 T2-22 T2-76 T2-153 T2-229 T2-305`;

test('a tank of three courses by its templates, by the sequential scheme and by one of its own', () => {
  const layouts = [tankWith(), tankWith({}), tankWith(custom)].map(buildLayout);
  // The first cell of a row holds the keys, the others their codes in the order of `layouts`. In
  // the second course P:1:2 runs from 12000 to 20000, past the end of the ring at 18868, so it
  // counts first: 'P2-01'.
  const rows = CODES.trim()
    .split('\n')
    .map((row) => row.split('|').map((cell) => cell.trim()));
  const expected = rows.map(([keys = '', ...codes]) => [keys, ...codes]);
  const found = rows.map(([keys = '']) => [
    keys,
    ...layouts.map((layout) => keys.split(' ').map(codeIn(layout)).join(' ')),
  ]);
  expect(found).toEqual(expected);
  // Undefined without a scheme; true where both full plates of a course are 'S1'; false where
  // `{seqInCourse}` tells them apart.
  expect(layouts.map(({ platesShared }) => platesShared)).toEqual([undefined, true, false]);
  expect(layouts[0]?.junctionCodes).toBeUndefined();
});

// The seams V:0:3, V:0:1 and V:0:2 stand at about 0°, 152° and 305°. Counted down from 90° they
// are 90°, 297° and 145° away, hence 3, 2, 1.
test.each([
  // The first seam at 90° or after it, in the direction of the scheme.
  [{ startAngle: 90 }, 'V:0:1 V:0:2 V:0:3'],
  [{ startAngle: 90, direction: 'ccw' }, 'V:0:3 V:0:2 V:0:1'],
  [{ order: 'build' }, 'V:0:3 V:0:1 V:0:2'],
] as const)('around the ring with %o', (scheme, keys) => {
  const layout = buildLayout(tankWith(scheme));
  // Cuts off 'S-VW-' and compares the rest as numbers, since as text 10 would come before 9.
  const inOrder = layout.seams
    .filter(({ kind, course }) => kind === 'V' && course === 0)
    .sort((a, b) => Number(a.code.slice(5)) - Number(b.code.slice(5)));
  expect(inOrder.map(({ key }) => key).join(' ')).toBe(keys);
});

test('the codes of users stay, whatever the scheme, and damaged ones count as missing', () => {
  const seamData = {
    'V:0:1': { code: ' W-1 ' },
    'J:V:0:1:top': { code: 'X' },
    'V:0:2': { code: 12 },
    'V:0:3': null,
  };
  const layout = buildLayout({ ...tankWith({}), seamData });
  // The user's code is trimmed, and the scheme's code stays beside it as the default. The number
  // 12 and the null give way to the scheme.
  const codes = layout.seams.slice(0, 3).map(({ code, defaultCode }) => [code, defaultCode]);
  expect(codes).toEqual([
    ['W-1', 'S-VW-2'],
    ['S-VW-3', 'S-VW-3'],
    ['S-VW-1', 'S-VW-1'],
  ]);
  expect(layout.junctionCodes?.get('J:V:0:1:top')).toBe('X');
  // Every junction must find the segment of the horizontal seam on which it lies.
  expect(junctions(layout).map(({ seg }) => seg)).not.toContain(undefined);
});
