/*
 * Checks the viewport arithmetic on its own first, then `ZoomPan` on top of it, with one long, low
 * box in a small area. `ZoomPan` is observed through its draw callback and its getters, without
 * React or an element.
 */
import { describe, expect, it } from 'vitest';
import { centred, fitScale, fitted, needsFit, zoomed } from './viewport.ts';
import { ZoomPan } from './ZoomPan.ts';

const SHELL = { minX: 0, minY: 0, maxX: 94_000, maxY: 12_000 };
const AREA = { w: 1000, h: 360 };
const MARGIN = { x: 64, y: 30 };
/**
 * The width decides: (1000 − 128) / 94 000 ≈ 0.0093, while the height would allow (360 − 60) / 12
 * 000 = 0.025.
 */
const fitK = fitScale(SHELL, AREA, MARGIN);

it('shows the whole drawing in the middle of the area, at one scale for both directions', () => {
  const { k, ox, oy } = fitted(SHELL, AREA, fitK);
  expect([ox, AREA.w - ox - 94_000 * k]).toEqual([expect.closeTo(64), expect.closeTo(64)]);
  expect(oy).toBeCloseTo(AREA.h - oy - 12_000 * k);
  // An area smaller than its margins would give a negative scale, (30 − 128) / 1; the lower bound
  // keeps it positive.
  expect(fitScale({ minX: 0, minY: 0, maxX: 0, maxY: 0 }, { w: 30, h: 30 }, MARGIN)).toBe(0.00001);
});

it('keeps what is under the pointer there, also at the ends of its range', () => {
  const at = { x: 300, y: 200 };
  const under = ({ k, ox, oy }: typeof start) => [(at.x - ox) / k, (at.y - oy) / k];
  const start = fitted(SHELL, AREA, fitK);
  // Factor 3 stays within the range; the other two are clamped, to 1.2 at the near end and to half
  // of `fitK` at the far end.
  for (const [factor, k] of [
    [3, 3 * fitK],
    [1000, 1.2],
    [0.001, 0.5 * fitK],
  ] as const) {
    const next = zoomed(start, factor, at, fitK);
    expect(next.k).toBeCloseTo(k);
    expect(under(next)).toEqual(under(start).map((value) => expect.closeTo(value, 3)));
  }
  // With a `fitK` of 0.5 the upper limit is 4 × 0.5 = 2, as that exceeds 1.2.
  expect(centred({ x: 1, y: 1 }, 50, AREA, 0.5).k).toBe(2);
});

// A scale up to 1.01 × the last `fitK` still counts as seen whole, so 1.02 keeps its place. A
// width of 19 is below `LEAST`.
describe('after a change it is fitted again', () => {
  const last = { key: 'a', ...AREA, fitK };
  it.each([
    ['before the area is laid out', undefined, { ...last, w: 19 }, fitK, false],
    ['at first', undefined, last, fitK, true],
    ['when nothing is different', last, last, fitK, false],
    ['for another drawing, however near', last, { ...last, key: 'b' }, 1, true],
    ['when the area grows around the whole drawing', last, { ...last, w: 1200 }, fitK, true],
    ['when it shrinks', last, { ...last, w: 700, fitK: 0.7 * fitK }, fitK, true],
    ['but not when the user has zoomed in', last, { ...last, w: 1200 }, 1.02 * fitK, false],
  ])('%s', (_, before, now, k, expected) => expect(needsFit(before, now, k)).toBe(expected));
});

// The small steps stay inside the first piece, so the sharper one comes later, from the stage.
// `zoomBy` draws at once. A piece reaches one area (1000 px) beyond the view: the first 900 px fit
// in, 1800 don't.
it('draws a new piece only when the old one is left, and when a zoom has come to rest', async () => {
  Object.assign(globalThis, { devicePixelRatio: 1 });
  const drawn: number[] = [];
  const pan = new ZoomPan(({ k }) => drawn.push(k));
  pan.resize(AREA);
  pan.show({ box: SHELL, margin: MARGIN, fitKey: 'a' });
  for (let step = 0; step < 5; step++) pan.zoomAt(1.2, { x: 500, y: 180 });
  for (let step = 0; step < 5; step++) pan.panBy({ x: 20, y: 0 });
  expect(drawn).toEqual([expect.closeTo(fitK)]);
  await expect.poll(() => drawn.length).toBe(2);
  pan.zoomBy(20);
  pan.panBy({ x: -900, y: 0 });
  expect(drawn).toHaveLength(3);
  pan.panBy({ x: -900, y: 0 });
  expect(drawn).toHaveLength(4);
});

// At width 0 the search is only stored. The later `resize` fits the drawing first and then runs
// it, so the fit can't undo it; 0.03 wins over the fitted 0.0093.
it('goes to what is looked for once the drawing is shown', () => {
  const pan = new ZoomPan(() => {});
  pan.resize({ w: 0, h: 0 });
  pan.show({ box: SHELL, margin: MARGIN, fitKey: 'a' });
  pan.seek({ x: 50_000, y: 2000 }, () => 0.03);
  pan.resize(AREA);
  expect(pan.viewport.k).toBe(0.03);
  expect(pan.middle).toEqual({ x: expect.closeTo(50_000), y: expect.closeTo(2000) });
});
