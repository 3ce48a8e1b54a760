/*
 * Checks by plain numbers the order in which placeTag tries the places around a circle, the strict
 * edges of hit, and how fitted shrinks or breaks a text to suit its room.
 */
import { expect, test } from 'vitest';
import { type Anchor, hit, placeTag, textBox } from './labelPlaces.ts';
import { fitted } from './titleLines.ts';

/** Where its box lies around a circle of 2 mm at (50, 50), and whether a line leads to it. */
const tagBeside = (...things: Parameters<typeof placeTag>[5]) => placeTag(50, 50, 2, 'M1', 2, things);

test('a tag takes the nearest free place, and the last of all when none is left', () => {
  const first = tagBeside();
  const second = tagBeside(first.box);
  // The last two boxes leave none of the eight places at 0.8 or 3 mm free; at 6 mm the upper left
  // one is, its text ending at x = 50 - 0.7 * 8 = 44.4.
  const third = tagBeside(first.box, second.box, { x: 46, y: 40, w: 20, h: 16 }, { x: 0, y: 50.5, w: 100, h: 8 });
  expect([first.box.y + first.box.h < 48, second.box.x > 52, third.box.x < 46]).toEqual([true, true, true]);
  expect([first.leader, second.leader]).toEqual([undefined, undefined]);
  const far = tagBeside({ x: 40, y: 44, w: 20, h: 12 });
  expect(far.leader).toMatchObject({ x1: 50, y1: 48 });
  // Even the places 15 mm away lie in this box, so the fallback at y = 50 - 2 - 0.6 is taken,
  // without a leader.
  const crowded = tagBeside({ x: 0, y: 0, w: 100, h: 100 });
  expect([crowded.leader, crowded.y]).toEqual([undefined, 47.4]);
});

test('boxes that only touch do not overlap', () => {
  // Five letters of size 2 must be wider than 6.1 and at most 6.2, so the numbers below depend on
  // CHAR_WIDTH.
  const box = (x: number, anchor?: Anchor) => textBox(x, 10, 'ABCDE', 2, anchor);
  expect(hit(box(0, 'start'), box(6.2, 'start'))).toBe(false);
  expect(hit(box(0, 'start'), box(6.1, 'start'))).toBe(true);
  expect(hit(box(0, 'end'), box(0, 'start'))).toBe(false);
});

// biome-ignore format: one line is one value
test.each([
  ['Tank T-01',                                 ['Tank T-01'],                              2.5],
  ['API 650, 14th Ed. — Bölüm 8.1',             ['API 650, 14th Ed. — Bölüm 8.1'],          2.3],
  ['API 650, 14th Ed. (2025) — radyografi haritası 8.1.8.1', ['API 650, 14th Ed. (2025)', '— radyografi haritası 8.1.8.1'], 2.3],
  ['X'.repeat(50),                              ['X'.repeat(25), 'X'.repeat(25)],           2.5],
])('%s', (value, lines, size) => {
  // The second row stays on one line at 2.3 rather than breaking at 2.5.
  const found = fitted(value, 2.5, { width: 40, height: 8, least: 1.8 });
  expect(found.lines).toEqual(lines);
  expect(found.size).toBeCloseTo(size);
});
