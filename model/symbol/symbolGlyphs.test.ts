import { expect, test } from 'vitest';
import { getGlyph } from './symbolGlyphs.ts';

test('every glyph reaches its own height above the reference line', () => {
  // biome-ignore format: a table is read by columns
  const heights: [id: string, top: number, bottom: number][] = [
    ['fillet', 8, 30], ['square', 8, 30], ['v-groove', 6, 30], ['bevel', 6, 30], ['u-groove', 6, 30],
    ['j-groove', 6, 30], ['flare-v', 6, 30], ['flare-bevel', 6, 30], ['steep-flanked-v', 6, 30],
    ['steep-flanked-bevel', 6, 30], ['plug', 10, 30], ['slot', 18, 30], ['r-spot', 17, 29], ['f-spot', 17, 29],
    ['r-seam', 17, 29], ['f-seam', 17, 29], ['spot', 17, 29], ['seam', 17, 29], ['stud', 15, 29],
    ['surfacing', 20, 30], ['edge', 10, 30], ['fl-butt', 6, 30], ['fl-corner', 6, 30], ['y-groove', 6, 30],
    ['half-y', 6, 30], ['melt-thru', 18, 30], ['back', 18, 30], ['scarf', 8, 30],
  ];
  for (const [id, top, bottom] of heights) {
    const { topY, bounds } = getGlyph(id) ?? {};
    expect([id, topY, Math.round(bounds?.maxY ?? 0)]).toEqual([id, top, bottom]);
  }
});

test('a type that no standard lists has no glyph', () => {
  expect(getGlyph('constructor')).toBeUndefined();
  expect(getGlyph('fillet')?.id).toBe('fillet');
});
