import { afterAll, beforeAll, expect, test } from 'vitest';
import { type BBox, newVec, type Vec } from '#model/geometry/geometry.ts';
import { parsePath, sampleArc } from '#model/geometry/svgPath.ts';
import { heuristicEm, measureText, setTextMeasurer } from '#model/geometry/textWidth.ts';
import { capHeight, type SymbolItem, type TextItem } from './symbolItems.ts';
import { layoutWeldSymbol } from './symbolLayout.ts';
import type { SymbolLayoutOptions } from './symbolSetting.ts';
import { AWS_WELD_TYPES, ISO_WELD_TYPES, type SymbolStandard } from './weldSymbol.ts';

// The page's font writes wider digits than the table has.
beforeAll(() => setTextMeasurer((text) => 1.18 * heuristicEm(text)));
afterAll(() => setTextMeasurer(null));

/** Close together along every stroke of the path. */
function pointsAlong(d: string): Vec[] {
  const points: Vec[] = [];
  let [at, start] = [newVec(0, 0), newVec(0, 0)];
  for (const { cmd, args } of parsePath(d)) {
    const [x = 0, y = 0] = args.slice(-2);
    const end = { H: newVec(x, at.y), V: newVec(at.x, x), Z: start }[cmd as string] ?? newVec(x, y);
    if (cmd === 'M') start = end;
    else if (cmd === 'A') {
      const [rx = 0, ry = 0, , large = 0, sweep = 0] = args;
      sampleArc(at.x, at.y, rx, ry, large, sweep, x, y, (px, py) => points.push(newVec(px, py)));
    } else {
      const handles = cmd === 'C' || cmd === 'Q' ? args.slice(0, -2) : [];
      const corners = [at, ...handles.flatMap((hx, i) => (i % 2 ? [] : [newVec(hx, handles[i + 1] ?? 0)])), end];
      for (let i = 0; i <= 60; i += 1) points.push(onCurve(corners, i / 60));
    }
    at = end;
  }
  return points;
}

/** On a line, or a Bézier curve of any degree. */
function onCurve(corners: Vec[], t: number): Vec {
  const [first = newVec(0, 0), ...others] = corners;
  if (others.length === 0) return first;
  const between = others.map((b, i) => {
    const a = corners[i] ?? b;
    return newVec(a.x + t * (b.x - a.x), a.y + t * (b.y - a.y));
  });
  return onCurve(between, t);
}

function inkOf({ text, x, y, fontSize, anchor }: TextItem): BBox {
  const width = measureText(text, fontSize);
  const minX = x - { start: 0, middle: width / 2, end: width }[anchor];
  return { minX, minY: y - capHeight(fontSize), maxX: minX + width, maxY: y };
}

function textsOnStrokes(items: readonly SymbolItem[]): string[] {
  const strokes = items.flatMap((item) =>
    item.kind === 'path' && (item.role === 'glyph' || item.role === 'contour')
      ? pointsAlong(item.d).map((point) => ({ ...point, half: item.width / 2 }))
      : [],
  );
  expect(strokes).not.toEqual([]);
  return items.flatMap((item) => {
    if (item.kind !== 'text') return [];
    const { minX, minY, maxX, maxY } = inkOf(item);
    const isHit = strokes.some(
      ({ x, y, half }) => x + half > minX && x - half < maxX && y + half > minY && y - half < maxY,
    );
    return isHit ? [`${item.role} ${item.text}`] : [];
  });
}

test.each<[SymbolStandard, SymbolLayoutOptions, readonly string[]]>([
  ['ISO2553', {}, ISO_WELD_TYPES],
  ['ISO2553', { isoSystem: 'B' }, ISO_WELD_TYPES],
  ['AWSA2.4', { units: 'inFrac' }, AWS_WELD_TYPES],
  ['AS', {}, AWS_WELD_TYPES],
])('in %s %o no text lies on a stroke of a weld type or contour', (standard, options, types) => {
  const size = { s: 8, depth: 8, leg1: 8 };
  for (const weldType of types) {
    for (const rootGap of [0, 2, 4, 2.5, 0.25, 12]) {
      for (const contour of ['as-welded', 'flush', 'convex', 'concave', 'blended-toes']) {
        const side = { weldType, size, angle: 60, rootGap, contour, l: 50, e: 100, n: 3 };
        const symbol = {
          arrowSide: { ...side, finish: 'G' },
          otherSide: side,
          modifiers: { staggered: rootGap === 12 },
        };
        const { items } = layoutWeldSymbol(symbol, standard, options);
        expect(textsOnStrokes(items), `${weldType}, ${rootGap}, ${contour}`).toEqual([]);
      }
    }
  }
});
