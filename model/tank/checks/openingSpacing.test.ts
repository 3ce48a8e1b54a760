/*
 * Runs whole tanks through buildLayout and compares the opening spacing findings that come back,
 * so the checks are tested together with the layout that places the welds. Small helpers place a
 * manhole or nozzle at a known distance from a seam, and the tables pair values just inside and
 * just outside a limit with the exact text expected. A limit changed in a checking module
 * therefore shows up here as a changed or missing line.
 */
import { expect, test } from 'vitest';
import { buildLayout } from '../layout/buildLayout.ts';
import { defaultRoof } from '../record/roof.ts';
import { defaultTank, normalizeTank, type TankDefinition } from '../record/tank.ts';

/** What the checks say of openings in a course of that thickness. Its first vertical seam stands at 10,000 mm. */
function findings(standard: TankDefinition['standard'], thickness: number, openings: object[], over: object = {}) {
  const course = { height: 2400, thickness, plateLength: 10000, plateCount: 9, closureLength: 4300, closure: 'closed' };
  // The overrides are spread last, so a row can replace anything set before it, such as the roof.
  const tank = normalizeTank({ ...defaultTank(), standard, courses: [course], openings, ...over });
  const { issues } = buildLayout(tank as TankDefinition);
  // A layout may report other kinds of issue for such a bare tank. They are dropped so that they
  // cannot disturb the comparison.
  const own = issues.filter(({ kind }) => kind === 'openingSpacing');
  // Clause, page and English text are joined into one string, with "i " before the text of a
  // finding that is only informative. A wrong citation or severity thus fails as surely as a wrong
  // number. The Turkish text is not compared.
  return own.map(
    ({ cite, text, severity }) => `${cite?.ref} (${cite?.page}) ${severity === 'info' ? 'i ' : ''}${text.en}`,
  );
}

/** A manhole of 600 mm whose edge is that far from the first vertical seam. */
const beside = (gap: number, more: object = {}) => ({
  ...{ tag: 'M1', type: 'manhole', size: 600, elevation: 1200 },
  pos: { mode: 'seam', seamKey: 'V:0:1', distance: 300 + gap },
  ...more,
});
/** One far from all vertical seams. */
const free = (more: object) => beside(3000, more);
/**
 * Built on free, so the centre stands 3300 mm from the first vertical seam whatever the size. Even
 * the 1600 mm nozzle keeps 2500 mm clear, which leaves the height as the thing under test.
 */
const nozzle = (size: number, elevation: number, more: object = {}) =>
  free({ tag: 'N1', type: 'nozzle', size, elevation, ...more });

// biome-ignore format: one line is one limit
test.each([
  ['API650', 13, beside(149.5), []],
  ['API650', 13, beside(149.4), ['5.7.3.2 / Şekil 5.6 (97) M1: 149 mm to seam V1-01 < 150 mm (Fig. 5.6 dim. A; t 13 mm)']],
  ['API650', 14, beside(249.5), []],
  ['API650', 14, beside(249.4), ['5.7.3.1 / Şekil 5.6 (97) M1: 249 mm to seam V1-01 < 250 mm (Fig. 5.6 dim. A; t 14 mm)']],
  ['API650', 14, beside(149.5, { pwht: true }), []],
  ['API650', 14, beside(399.4, { weldSize: 50 }), ['5.7.3.1 / Şekil 5.6 (97) M1: 399 mm to seam V1-01 < 400 mm (Fig. 5.6 dim. A; t 14 mm)']],
  ['API650', 13, beside(-1), ['5.7.3.4 (97) M1: opening lies on seam V1-01 — to be avoided; with Purchaser acceptance the seam is fully radiographed over 3× the opening diameter (5.7.3.4)']],
  ['API650', 13, beside(-1, { onSeamAccepted: true }), ['5.7.3.4 / Şekil 5.6 not 6 (98) i M1: on seam V1-01 (Purchaser accepted, Fig. 5.6 note 6) — seam fully radiographed over 3× opening diameter (5.7.3.4); to other seams F = min(8t, r/2)']],
  ['API650', 13, free({ elevation: 374.5 }), []],
  ['API650', 13, free({ elevation: 374.4 }), ['5.7.3.3 / Şekil 5.6 (97) M1: 74 mm to seam SB < 75 mm (Fig. 5.6 dim. C; t 13 mm)']],
  ['API650', 40, free({ elevation: 599.4, padDia: 700, pwht: true }), []],
  ['API650', 40, free({ elevation: 449.4, padDia: 700, pwht: true }), ['5.7.3.3 / Şekil 5.6 (97) M1: 99 mm to seam SB < 100 mm (Fig. 5.6 dim. C; t 40 mm)']],
  ['API650', 13, free({ elevation: 300, lowType: true }), []],
  ['API650', 13, nozzle(219, 348.5), []],
  ['API650', 13, nozzle(219, 348.4), ['Tablo 5.6a (86) N1: centre elevation 348 mm < 349 mm (Table 5.6a column 8 regular type H_N, NPS 8)']],
  ['API650', 13, nozzle(200, 239.4, { lowType: true }), ['Şekil 5.6 D / Tablo 5.6a (86) N1: centre elevation 239 mm < 240 mm (Table 5.6a column 9 low type — Fig. 5.6 dim. D, NPS 8)']],
  ['API650', 13, nozzle(711, 825), ['Tablo 5.6a (85) N1: centre elevation 825 mm < 826 mm (Table 5.6a column 8 regular type H_N, NPS 28)']],
  ['API650', 13, nozzle(60, 1000, { lowType: true }), ['Tablo 5.6a (86) N1: Table 5.6a column 9 gives no low-type value for NPS 2']],
  ['API650', 13, nozzle(1600, 1000), []],
  ['EN14015', 13, beside(99.5), []],
  ['EN14015', 13, beside(99.4), ['13.7.2 (76) M1: 99 mm to V1-01 < 100 mm']],
  ['EN14015', 13, free({ elevation: 399.4 }), ['13.7.2 (76) M1: 99 mm to SB < 100 mm']],
  ['EN14015', 13, beside(-1, { onSeamAccepted: true }), ['13.7.2 (76) M1: crosses seam V1-01 — only by agreement (A.2), on small-diameter tanks with plates ≤ 10 mm, cut tangent at 45°–90° to the seam; 100 % MT/PT at the cut-out, seam under the pad ground and 100 % RT (13.7.2)']],
  ['API620', 13, beside(-1), []],
  ['API620', 19, free({ elevation: 451.9 }), []],
  ['API620', 19, free({ elevation: 451.8 }), ['5.14.5 (78) M1: 152 mm to bottom-to-shell junction < 152 mm']],
  ['API620', 20, free({ elevation: 1940.6 }), ['5.14.5 (78) M1: 159 mm to roof junction < 160 mm']],
] as const)('%s, %d mm: %j', (standard, thickness, opening, expected) => {
  // The whole list is compared, so an additional finding fails a row as well. The roof is there
  // for the rows measured to the roof junction: in a 2400 mm course a centre at 1940.6 leaves 2400
  // - 1940.6 - 300 = 159.4 mm above the manhole, reported as 159.
  expect(findings(standard, thickness, [opening], { roof: defaultRoof(30000) })).toEqual(expected);
});

// biome-ignore format: one line is one limit
test.each([
  ['API650', 13, 74.4, ['5.7.3.2 / Şekil 5.6 (77) M1: 74 mm to opening M2 < 75 mm (Fig. 5.6 dim. E)']],
  ['API650', 14, 149.5, []],
  ['EN14015', 13, 99.4, ['13.7.2 (76) M1: 99 mm to M2 < 100 mm']],
  ['API620', 13, 151.8, ['5.14.5 (79) M1: 152 mm to M2 < 152 mm']],
  ['API620', 13, 239.4, ['5.17 b (89) i M1–M2: 239 mm < 240 mm — combined reinforcement (5.17)']],
  ['API620', 13, 239.5, []],
] as const)('%s, %d mm, two openings %d mm apart', (standard, thickness, gap, expected) => {
  // M1 has its centre 3300 mm from the seam and M2 3900 mm plus the gap. Taking off the two radii
  // of 300 leaves just the gap between the edges.
  const openings = [free({ weldSize: thickness }), beside(3600 + gap, { tag: 'M2', weldSize: standard === 'API620' ? 30 : thickness })];
  expect(findings(standard, thickness, openings)).toEqual(expected);
});

test('around 0° an opening is measured to the seam on the other side of the join', () => {
  // One degree of this ring is about 262 mm, less than the manhole's radius of 300, so its edge
  // reaches over the join. Measured only along the flat developed shell, a seam drawn at the other
  // end would seem almost a whole ring away. This guards the shift by one ring length in toSeam.
  const atStart = beside(0, { pos: { mode: 'angle', angle: 359 } });
  expect(findings('EN14015', 13, [atStart])).toEqual([expect.stringContaining('crosses seam V1-10')]);
});
