import { expect, test } from 'vitest';
import type { SymbolItem } from './symbolItems.ts';
import type { WeldSymbolLayout } from './symbolLayout.ts';
import { renderWeldSymbolSvg } from './symbolSvg.ts';

const layoutOf = (...items: SymbolItem[]): WeldSymbolLayout => ({
  standard: 'ISO2553',
  items,
  bounds: { minX: 0, minY: -5, maxX: 20, maxY: 10 },
  arrowTip: { x: 0, y: 0 },
  referenceLine: { x1: 0, x2: 20, y: 0 },
  symbolCenterX: 10,
  warnings: [],
  approximations: [],
});

test('the document fits the symbol, in millimetres or pixels', () => {
  const root = '<svg xmlns="http://www.w3.org/2000/svg"';
  expect(renderWeldSymbolSvg(layoutOf())).toBe(`${root} width="24mm" height="19mm" viewBox="-2 -7 24 19"/>`);
  expect(renderWeldSymbolSvg(layoutOf(), { pxPerMm: 4, background: 'white' })).toBe(
    `${root} width="96" height="76" viewBox="-2 -7 24 19"><rect x="-2" y="-7" width="24" height="19" fill="white"/></svg>`,
  );
});

test('items are written in order, in the colour and strokes of the style', () => {
  const width = 0.35;
  const svg = renderWeldSymbolSvg(
    layoutOf(
      { kind: 'line', role: 'identification', x1: 0, y1: 1.8, x2: 1 / 3, y2: 1.8, width, dash: [2.4, 1.2] },
      { kind: 'path', role: 'arrowhead', d: 'M0 0 L1 1 Z', width, fill: true },
      { kind: 'circle', role: 'all-around', cx: 0, cy: 0, r: 1.8, width, fill: false },
      { kind: 'text', role: 'tail-text', x: 1, y: 2, text: '<a> & "b"', fontSize: 3.5, anchor: 'start' },
    ),
    { style: 'contrast' },
  );
  const stroke = 'stroke="#000000" stroke-width="0.56"';
  expect(svg.slice(svg.indexOf('><') + 1)).toBe(
    [
      `<line x1="0" y1="1.8" x2="0.333" y2="1.8" ${stroke} stroke-dasharray="2.4 1.2" data-role="identification"/>`,
      `<path d="M0 0 L1 1 Z" fill="#000000" ${stroke} stroke-linejoin="round" stroke-linecap="round" data-role="arrowhead"/>`,
      `<circle cx="0" cy="0" r="1.8" fill="none" ${stroke} data-role="all-around"/>`,
      '<text x="1" y="2" font-size="3.5" text-anchor="start" font-family="Inter, \'Segoe UI\', Arial, sans-serif"',
      ' fill="#000000" data-role="tail-text">&lt;a&gt; &amp; &quot;b&quot;</text></svg>',
    ].join(''),
  );
});
