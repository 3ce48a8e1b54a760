import { expect, test } from 'vitest';
import { placeCard } from './placeCard.ts';

// In a window of 1000 × 700, a card of 340 × 200.
// biome-ignore format: a table is read by columns
test.each([
  ['right of the point, its head a little above it', 100, 300, 'right', 118, 260],
  ['left of a point near the right edge',            700, 300, 'right', 342, 260],
  ['never above the window',                         100,  10, 'right', 118,   8],
  ['never below it',                                 100, 690, 'right', 118, 492],
  ['centred below',                                  500, 300, 'below', 330, 318],
  ['above a point near the foot',                    500, 600, 'below', 330, 382],
  ['never past the left edge',                        20, 300, 'below',   8, 318],
  ['never past the right edge',                      990, 300, 'below', 652, 318],
] as const)('%s', (_, x, y, side, left, top) => {
  expect(placeCard({ x, y, side }, { width: 340, height: 200 }, { width: 1000, height: 700 })).toEqual({ left, top });
});
