/*
 * Merges each row into one complete run and checks heat input, efficiency and travel speed
 * together. The speed is compared even where no heat comes out, which tells a missing speed from a
 * bad voltage.
 */
import { expect, test } from 'vitest';
import { heatOfRun, speedOf, type TypedRun } from './heatOfRun.ts';

/**
 * 250 mm in 60 s is 250 mm/min, so E is 24 · 220 · 60 ÷ 250,000 = 1.267 kJ/mm and Q is 0.8 of it,
 * 1.014. The 300 in v counts only in the mode "speed".
 */
const RUN = { proc: '135', regime: 'ISO', U: '24', I: '220', mode: 'time', v: '300', len: '250', sec: '60', k: '' };

// biome-ignore format: a table is read by columns
test.each<[entries: Partial<TypedRun>, Q: number | undefined, k: number | undefined, speed: number]>([
  [{},                            1.014, 0.8, 250],
  [{ regime: 'ASME', k: '0,7' },  1.267, 1,   250],
  [{ k: '0,7' },                  0.887, 0.7, 250],
  [{ k: '0' },                    1.014, 0.8, 250],
  [{ k: '-1' },                   1.014, 0.8, 250],
  [{ mode: 'speed' },             0.845, 0.8, 300],
  [{ proc: '141' },               0.76,  0.6, 250],
  [{ proc: '121' },               1.267, 1,   250],
  [{ sec: '' },                   undefined, undefined, Number.NaN],
  [{ sec: '0' },                  undefined, undefined, Number.NaN],
  [{ U: '24 V' },                 undefined, undefined, 250],
])('the heat input of %j', (entries, Q, k, speed) => {
  const run = { ...RUN, ...entries };
  const heat = heatOfRun(run);
  expect([heat?.Q, heat?.k, speedOf(run)]).toEqual([Q && expect.closeTo(Q, 3), k, speed]);
});
