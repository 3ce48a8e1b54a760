import { expect, test } from 'vitest';
import { qw451BaseRange, qw451DepositedMax, qw451GrooveTests, qw4036ImpactMin } from './procedureRanges.ts';

test.each([
  [1, '', 1, 2],
  [1.5, '', 1.5, 3],
  [10, '', 1.5, 20],
  [10.5, '', 5, 21],
  [19, '', 5, 38],
  [50, '136', 5, 100, 'Note 3'],
  [150, 'smaw', 5, 200, 'Note 3'],
  [151, '135', 5, 200.83],
])('a coupon of %d mm, process "%s", qualifies %d to %d mm', (T, process, min, max, ...notes) => {
  expect(qw451BaseRange(T, process)).toMatchObject({ min, max: expect.closeTo(max, 9), notes });
});

test.each([
  [30, 10, '', 20],
  [30, 20, '', 60],
  [60, 20, '111', 200, 'Note 3'],
  [60, 20, '136', 40, 'Note 3'],
  [60, 10, '136', 20],
  [160, 20, '', 212.8],
])('T %d and t %d mm, process "%s", allow a deposit of %d mm', (T, t, process, max, ...notes) => {
  expect(qw451DepositedMax(T, t, process)).toMatchObject({ min: 0, max: expect.closeTo(max, 9), notes });
});

test.each([
  [6, 3],
  [10, 10],
  [20, 16],
])('with impact tests a coupon of %d mm qualifies %d mm and over', (T, min) => {
  expect(qw4036ImpactMin(T)?.min).toBe(min);
});

test.each([undefined, Number.NaN, 0, -5])('a thickness of %s has no range', (T) => {
  expect([qw451BaseRange(T), qw451DepositedMax(T, 5), qw451DepositedMax(5, T), qw4036ImpactMin(T)]).toEqual(
    Array(4).fill(null),
  );
});

const [tension, face, root, side] = [
  'Tension: 2 specimens',
  'Face bend: 2 specimens',
  'Root bend: 2 specimens',
  'Side bend: 4 specimens',
];
const note5 = 'Note 5: four side bends may replace the face and root bends';
test.each([
  [undefined, false, [tension, face, root]],
  [9.9, false, [tension, face, root]],
  [10, false, [tension, face, root, note5]],
  [19, false, [tension, side]],
  [0.375, true, [tension, face, root, note5]],
  [0.75, true, [tension, side]],
])('a groove weld of thickness %s (inches: %s) needs %j', (T, imperial, items) => {
  expect(qw451GrooveTests(T, imperial).items.map(({ en }) => en)).toEqual(items);
});

test('the citations name row, values and result in both languages', () => {
  expect(qw451BaseRange(10)?.citation().detail).toEqual({
    tr: 'Tablo QW-451.1 · "1/16 – 3/8 in. (1,5 – 10 mm)" satırı (1/16 in. (1,5 mm) – 2T). T = 10 mm için esas metal kalınlık kapsamı 1,5–20 mm.',
    en: 'Table QW-451.1 · row "1/16 – 3/8 in. (1.5 – 10 mm)" (1/16 in. (1.5 mm) – 2T). For T = 10 mm the base metal thickness range is 1.5–20 mm.',
  });
  expect(qw451BaseRange(50, '136')?.citation().detail.en).toMatch(/For this process \(FCAW-G\) the maximum is 2T\.$/);
  expect(qw451BaseRange(0.375, '', true)?.citation().detail.en).toContain('is 0.063–0.75 in.');
  expect(qw451DepositedMax(160, 20)?.citation().detail.en).toContain('(1.33T for t ≥ 3/4 in.). For T = 160 mm');
  expect(qw451GrooveTests(12.345).citation().detail).toEqual({
    tr: 'Tablo QW-451.1 · "3/8 – < 3/4 in. (10 – 19 mm)" satırları. T = 12,35 mm için gerekli testler: 2 çekme; 2 yüz eğme; 2 kök eğme. Not 5: yüz ve kök eğme yerine 4 yan eğme yapılabilir.',
    en: 'Table QW-451.1 · rows "3/8 – < 3/4 in. (10 – 19 mm)". Tests required for T = 12.35 mm: 2 tension; 2 face bends; 2 root bends. Note 5: four side bends may be substituted for the face and root bends.',
  });
  expect(qw451GrooveTests(undefined).citation().detail.en).toContain('. Tests required: 2 tension;');
});
