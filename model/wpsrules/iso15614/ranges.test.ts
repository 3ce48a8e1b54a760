/*
 * Checks the numeric limits and the wording of the rules for thickness, diameter, fillet throat,
 * position, current, heat input and the list of required tests. The tables feed in a tested value
 * and compare the range that comes back, with values chosen on both sides of a row boundary or a
 * footnote. The last table compares whole citations in both languages, so a changed word in the
 * rules fails here even if the numbers still hold.
 */
import { expect, test } from 'vitest';
import { currentTypeCovered, heatInputLimits, positionsQualified } from './conditions.ts';
import { requiredTests } from './tests.ts';
import { buttRange, buttRangeNone, depositedMax, diameterRange, filletRange, level1ImpactMin } from './thickness.ts';

// biome-ignore format: a table is read by columns
test.each([
  // t,  level, multi, untested, min, max, notes
  [2,    1,     true,  false,    1,   4,    []],
  [12,   1,     true,  true,     1.5, 24,   []], // the footnote is level 2's
  [100,  1,     true,  false,    5,   200,  []],
  [200,  1,     true,  false,    5,   266,  []],
  [5,    2,     false, false,    3,   6.5,  []],
  [8,    2,     false, true,     4,   10.4, []],
  [10,   2,     false, true,     5,   12,   ['impact-not-tested-12']],
  [10,   2,     true,  false,    3,   20,   ['a']],
  [10,   2,     true,  true,     3,   12,   ['a', 'impact-not-tested-12']],
  [6,    2,     true,  true,     3,   12,   ['a']],
  [120,  2,     true,  false,    50,  240,  []],
] as const)('a butt weld of %s mm, level %s, several runs %s, impact untested %s', (t, level, multiRun, untested, min, max, notes) => {
  // With impact untested at level 2, 12 mm caps the upper end. For 10 mm in a single run, 1.3t
  // would be 13, so the note appears. For 8 mm it is 10.4, below the cap, and no note is given.
  const range = buttRange(t, { level, multiRun, impactSpecifiedNotTested: untested });
  // A null range fails here, and an empty `notes` demands that there are none.
  expect(range).toMatchObject({ min, notes });
  // Compared with a tolerance, as products such as 1.3 × 8 need not be exact in floating point.
  expect(range?.max).toBeCloseTo(max);
});

test('a thick single run covers nothing, and neither does what is no length', () => {
  // 50 mm fails for its single run, the other values because they are no usable length. Both give
  // null instead of an empty range.
  for (const t of [50, 0, -3, Number.NaN, undefined]) expect(buttRange(t, { level: 2, multiRun: false })).toBeNull();
  // A null range carries no citation, so the reason comes from a function of its own.
  expect(buttRangeNone(50)().detail.en).toBe(
    'Table 7 · row "40 < t ≤ 100", Level 2 single-run column empty (—). A single-run weld with t = 50 mm gives no thickness range. The single-run column gives values only up to 40 mm, thicker parts need a multi-run test.',
  );
});

// At t = 30 mm the limit follows s while s is below 20 mm (2 × 10 = 20), and t from there on (2 ×
// 30 = 60).
test.each([
  [30, 25, 60],
  [30, 10, 20],
  [15, 25, 50],
  [50, 20, 200],
  [120, 25, 300],
  [200, 25, 266],
])('of a piece of %s mm, %s mm deposited cover %s mm', (t, s, max) => {
  // The tolerance is tight enough to tell 1.33 × 200 = 266 from four thirds of 200, which is
  // 266.67.
  expect(depositedMax(t, s)?.max).toBeCloseTo(max);
});

// 16 mm is the highest minimum, 10 mm covers nothing thinner than itself, and 6 mm reaches down to
// half.
test.each([
  [20, 16],
  [16, 16],
  [10, 10],
  [6, 3],
])('at level 1 with impact requirements %s mm cover %s mm and more', (t, min) => {
  expect(level1ImpactMin(t).min).toBe(min);
});

test.each([
  [2, { min: 1.4, max: 4 }],
  [10, { min: 3, max: 20 }],
  [30, { min: 5, max: undefined }],
])('a fillet weld in %s mm', (t, material) => {
  expect(filletRange(t)).toMatchObject({ material, throat: null });
});

test('a throat is limited by a single run', () => {
  // A throat of 4 mm gives 0.75 × 4 = 3 and 1.5 × 4 = 6. The third argument, false, stands for a
  // single run.
  expect(filletRange(10, 4, false)?.throat).toEqual({ min: 3, max: 6 });
  // No throat given: there is nothing to limit, so null and not a range of zeros.
  expect(filletRange(10, undefined, false)?.throat).toBeNull();
  expect(diameterRange(60.3)).toMatchObject({ min: 30.15 });
  // Null means that the diameter sets no limit at level 1. The call above, without a level, gets
  // the level 2 rule.
  expect(diameterRange(60.3, 1)).toBeNull();
});

test.each([
  ['BW', 1, ['VT', 'tensile', 'bend']],
  ['branch', 1, ['VT', 'tensile', 'bend']],
  ['BW', 2, ['VT', 'RT/UT', 'surface-crack', 'tensile', 'bend', 'impact', 'hardness', 'macro']],
  ['T', 2, ['VT', 'surface-crack', 'UT/RT', 'hardness', 'macro']],
  ['FW', 2, ['VT', 'surface-crack', 'hardness', 'macro']],
] as const)('the tests of %s at level %s', (piece, level, tests) => {
  // The order counts as well as the content.
  expect(requiredTests(piece, level).tests.map(({ test }) => test)).toEqual(tests);
});

// A blank position gives an empty list in both rows, but covers all just in the one without
// requirements.
test.each([
  [' pa ', false, true, []],
  ['', false, true, []],
  ['pg', false, false, ['PG']],
  ['PF', true, false, ['PF']],
  ['', true, false, []],
])('position "%s", impact or hardness %s', (position, required, all, positions) => {
  expect(positionsQualified(position, required)).toMatchObject({ all, positions });
});

// The minus in 'DC−' is the typographic sign, not a hyphen. A typed hyphen would be a different
// string.
test.each([
  ['111', 'AC', 'DC+', false, true],
  ['111', 'AC', 'DC+', true, false],
  ['141', 'AC', 'DC−', false, false],
  ['141', 'DC−', 'DC−', true, true],
] as const)('%s tested on %s, welded on %s, impact %s', (process, tested, production, impact, covered) => {
  expect(currentTypeCovered(process, [tested], production, impact).covered).toBe(covered);
});

// At level 1 the hardness requirement is on in both rows and the minimum is still 0.
test.each([
  [2, true, true, 0.75, 2, '0,75–2 kJ/mm'],
  [2, false, true, 0.75, undefined, '0,75 kJ/mm ve üzeri'],
  [1, true, true, 0, 1.6, 'en fazla 1,6 kJ/mm'],
  [1, false, true, 0, undefined, 'sınırsız'],
] as const)('heat input at level %s, impact %s, hardness %s', (level, impact, hardness, min, max, text) => {
  // Two different ends show which one each limit uses: 0.75 × 1 = 0.75 and 1.25 × 1.6 = 2.
  const limits = heatInputLimits({ min: 1, max: 1.6 }, { level, impact, hardness, unit: 'kJ/mm' });
  expect(limits).toMatchObject({ min, max });
  // The closing full stop is part of the match, so extra words after the range would fail.
  expect(limits.citation().detail.tr).toContain(`Test ısı girdisi 1–1,6 kJ/mm için kapsam ${text}.`);
});

/** The texts are read beside the standard, so their whole wording counts. */
test.each([
  [
    buttRange(10, { level: 2, multiRun: false, impactSpecifiedNotTested: true }),
    'Tablo 7 · "3 < t ≤ 12" satırı, Seviye 2 tek paso sütunu (0,5t (en az 3 mm) – 1,3t). t = 10 mm için esas malzeme kalınlık kapsamı 5–12 mm. Darbe şartı var ama darbe testi yapılmadığı için üst sınır 12 mm (dipnot a).',
    'Table 7 · row "3 < t ≤ 12", Level 2 single-run column (0.5t (min 3 mm) – 1.3t). For t = 10 mm the parent material thickness range is 5–12 mm. Impact is specified but not tested, so the upper limit is 12 mm (footnote a).',
  ],
  [
    depositedMax(30, 25),
    'Tablo 7 · "20 < t ≤ 40" satırı, yığılan kaynak metali sütunu (s ≥ 20 mm için en fazla 2t). t = 30 mm ve s = 25 mm için yığılan metal kalınlığı en fazla 60 mm.',
    'Table 7 · row "20 < t ≤ 40", deposited weld metal column (max. 2t for s ≥ 20 mm). For t = 30 mm and s = 25 mm the deposited metal thickness is at most 60 mm.',
  ],
  [
    filletRange(10, 4, false),
    'Tablo 8 · "3 < t < 30" satırı (3 mm – 2t). t = 10 mm için esas malzeme kalınlık kapsamı 3–20 mm. Boğaz kalınlığı tek pasoda 0,75a – 1,5a, a = 4 mm için 3–6 mm.',
    'Table 8 · row "3 < t < 30" (3 mm – 2t). For t = 10 mm the parent material thickness range is 3–20 mm. Throat thickness for single run is 0.75a – 1.5a, for a = 4 mm 3–6 mm.',
  ],
  [
    requiredTests('BW', 1),
    'Tablo 1 · tam nüfuziyetli alın kaynağı satırı. Gözle muayene (VT): %100; Enine çekme: 2 numune; Enine eğme: 4 numune.',
    'Table 1 · full-penetration butt weld row. Visual testing (VT): 100 %; Transverse tensile: 2 specimens; Transverse bend: 4 specimens.',
  ],
])('the clause as applied %#', (range, tr, en) => {
  // A null range would give undefined here and fail, so each row also proves that a range exists.
  expect(range?.citation().detail).toEqual({ tr, en });
});
