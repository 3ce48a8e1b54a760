/*
 * Checks the length ranges at and around the limits where one table row gives way to the next,
 * then the citations that explain them. The numeric cases compare only limits and notes; the texts
 * have a test of their own at the end, which builds them from the same functions.
 */
import { expect, test } from 'vitest';
import { depositRange, filletThicknessRange, pipeDiameterRange, productTypeCoverage } from './lengths.ts';

// Everything after the two limits in the last tuple is a footnote letter; an undefined maximum
// means that the range is open upwards.
test.each<[number, string, [number, number | undefined, ...string[]]]>([
  [1, '135', [1, 3]],
  [2, '135', [2, 4]],
  [2, ' 311 ', [2, 3, 'c']],
  [3, '135', [3, 6]],
  [8, '135', [3, 16]],
  [8, '311', [3, 12, 'd']],
  [12, '135', [3, undefined, 'e', 'f']],
  [12, '311', [3, undefined, 'e', 'f']],
])('a butt weld of %d mm by process %s', (s, process, [min, max, ...notes]) => {
  // toMatchObject passes over the citation function, but arrays must match in full, so a row
  // without letters demands empty notes.
  expect(depositRange(s, process)).toMatchObject({ min, max, notes });
});

// 40 mm is the case where the floor decides: half of it is 20, yet the minimum is 25.
test.each([
  [25, 25, 50],
  [40, 25, undefined],
  [60.3, 30.15, undefined],
])('a pipe of %d mm', (D, min, max) => {
  expect(pipeDiameterRange(D)).toMatchObject({ min, max });
});

// 1 mm and 2 mm take different sides of the maximum: 3 beats 2 × 1, and 2 × 2 beats 3.
test.each([
  [1, 1, 3],
  [2, 2, 4],
  [3, 3, undefined],
])('a fillet weld on %d mm', (t, min, max) => {
  expect(filletThicknessRange(t)).toMatchObject({ min, max });
});

// NaN fails every comparison, so without the check at the start of depositRange it would end up in
// the "3 ≤ s < 12" row.
test.each([undefined, Number.NaN, 0, -5])('a test of %s mm covers nothing', (length) => {
  expect([depositRange(length), pipeDiameterRange(length), filletThicknessRange(length)]).toEqual([null, null, null]);
});

test('a pipe covers plate only above 25 mm', () => {
  // An unknown diameter counts as not covering plate, the same as one that is too small.
  expect([25, 25.1, undefined].map((D) => productTypeCoverage('pipe', D).plate)).toEqual([false, true, false]);
});

test('the citations name row, values and result in both languages', () => {
  const citations = [
    depositRange(2),
    depositRange(8.5, '311'),
    depositRange(12),
    pipeDiameterRange(60.3),
    filletThicknessRange(1),
    filletThicknessRange(5),
    productTypeCoverage('plate'),
    productTypeCoverage('pipe'),
  ].map((range) => range?.citation().detail);
  // The second text shows the reduced factor for process 311: 1.5 × 8.5 = 12.75, where another
  // process would reach 17.
  expect(citations.map((detail) => detail?.en)).toEqual([
    'Table 6 · row "s < 3" (s to 3 mm or 2s, whichever is greater). For s = 2 mm the deposited thickness range is 2–4 mm.',
    'Table 6 · row "3 ≤ s < 12" (oxyacetylene (311): 3 mm – 1.5s). For s = 8.5 mm the deposited thickness range is 3–12.75 mm.',
    'Table 6 · row "s ≥ 12" (3 mm and over). For s = 12 mm the deposited thickness range is 3 mm and over. The test piece shall have at least 3 layers (footnote e).',
    'Table 7 · row "D > 25" (0.5D and over, at least 25 mm). For D = 60.3 mm the outside diameter range is 30.15 mm and over.',
    'Table 8 · row "t < 3" (t to 3 mm or 2t, whichever is greater). For t = 1 mm the material thickness range is 1–3 mm.',
    'Table 8 · row "t ≥ 3". For t = 5 mm the material thickness range is 3 mm and over.',
    'Clause 5.3 · Plate test. Fixed pipe is qualified for D ≥ 500 mm (clause 5.3 b). Rotating pipe in positions PA, PB, PC and PD is qualified for D ≥ 75 mm (clause 5.3 c).',
    'Clause 5.3 · Pipe test, D = ?. A pipe test covers plate only if D > 25 mm (clause 5.3 a): plate welds are not covered.',
  ]);
  // Index 1 is the 8.5 mm test with process 311. It has decimals in both the length and the
  // result, so it shows the Turkish decimal comma in each.
  expect(citations[1]?.tr).toBe(
    'Tablo 6 · "3 ≤ s < 12" satırı (oksi-asetilen (311): 3 mm – 1,5s). s = 8,5 mm için yığılan metal kalınlık kapsamı 3–12,75 mm.',
  );
});
