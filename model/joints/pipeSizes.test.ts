import { expect, test } from 'vitest';
import { findPipe, npsToOd, PIPE_SIZES, pipeDims, SCHEDULES } from './pipeSizes.ts';

test('a larger size is wider, and a higher schedule thicker', () => {
  const rises = (values: number[]) => values.every((value, i) => i === 0 || value > (values[i - 1] ?? 0));
  expect(rises(PIPE_SIZES.flatMap(({ dn }) => dn)) && rises(PIPE_SIZES.map(({ od }) => od))).toBe(true);
  for (const { nps, walls } of PIPE_SIZES) {
    const numbered = SCHEDULES.filter((schedule) => Number(schedule)).flatMap((schedule) => walls.get(schedule) ?? []);
    expect([rises(numbered), (walls.get('5S') ?? 9) < (walls.get('10S') ?? 0), walls.has('STD')], nps).toEqual([
      true,
      true,
      true,
    ]);
  }
  // The standard prints both, and neither is rounded from the other.
  for (const { nps, od, odInches } of PIPE_SIZES) expect(Math.abs(odInches * 25.4 - od), nps).toBeLessThan(0.5);
  // As the printed walls add up.
  const sum = PIPE_SIZES.flatMap(({ walls }) => [...walls.values()]).reduce((total, wall) => total + wall, 0);
  expect(sum).toBeCloseTo(2752.46);
});

test.each([
  ['NPS 1-1/4', '1-1/4'],
  ['2"', '2'],
  ['2 ″', '2'],
  ['20', '20'],
  ['DN 20', '3/4'],
  ['dn80', '3'],
  ['80', '3'],
  ['', undefined],
  ['7', undefined],
  ['2.5', undefined],
])('%j is the size %s', (key, nps) => {
  expect(findPipe(key)?.nps).toBe(nps);
});

test('a pipe has its dimensions only in the schedules of its size', () => {
  expect(pipeDims('2', '40')).toEqual({
    nps: '2',
    dn: 50,
    od: 60.3,
    odInches: 2.375,
    wall: 3.91,
    id: expect.closeTo(52.48),
    massPerM: expect.closeTo(5.437, 3),
    circumference: expect.closeTo(189.438, 3),
    schedule: '40',
  });
  expect([pipeDims('8', 'STD')?.wall, pipeDims('14', 'XXS')]).toEqual([8.18, undefined]);
});

test.each([
  [0.75, 26.7],
  [2.5, 73],
  [30, 762],
])('a pipe of %d in. is %d mm wide', (inches, od) => {
  expect(npsToOd(inches)).toBe(od);
});
