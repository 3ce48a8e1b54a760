import { expect, test } from 'vitest';
import { bboxIntersects } from '#model/geometry/geometry.ts';
import { computeBounds, type SymbolItem, type SymbolRole } from './symbolItems.ts';
import { layoutWeldSymbol, type WeldSymbolLayout } from './symbolLayout.ts';
import type { SymbolLayoutOptions } from './symbolSetting.ts';
import { defaultWeldSymbol, type SymbolStandard, type WeldSide, type WeldSymbol } from './weldSymbol.ts';

const FILLET: WeldSide = { weldType: 'fillet', size: { a: 5 } };
const INTERMITTENT: WeldSide = { ...FILLET, l: 50, e: 100, n: 3 };
const oneSide = (arrowSide: WeldSide | null, more: Partial<WeldSymbol> = {}): WeldSymbol => ({
  arrowSide,
  otherSide: null,
  ...more,
});
const bothSides = (side: WeldSide, more: Partial<WeldSymbol> = {}): WeldSymbol => ({
  arrowSide: side,
  otherSide: { ...side },
  ...more,
});

/** The numbers, rounded: 17.085, not 17.085000000000001. */
function rounded<T>(value: T): T {
  return JSON.parse(JSON.stringify(value, (_, v) => (typeof v === 'number' ? Math.round(v * 1000) / 1000 + 0 : v)));
}
const having = (layout: WeldSymbolLayout, role: SymbolRole) => rounded(layout.items.filter((i) => i.role === role));
const rolesOf = (layout: WeldSymbolLayout) => layout.items.map((item) => item.role);
const textsOf = (layout: WeldSymbolLayout) => layout.items.flatMap((item) => (item.kind === 'text' ? item.text : []));
const baselines = (items: SymbolItem[]) => items.flatMap((item) => (item.kind === 'text' ? [[item.x, item.y]] : []));

test('the default ISO symbol, number by number', () => {
  const layout = layoutWeldSymbol(defaultWeldSymbol('ISO2553'), 'ISO2553');
  const width = 0.35;
  expect(rounded(layout)).toEqual({
    standard: 'ISO2553',
    items: [
      { kind: 'line', role: 'reference', x1: 0, y1: 0, x2: 17.085, y2: 0, width },
      { kind: 'line', role: 'identification', x1: 0, y1: 1.8, x2: 17.085, y2: 1.8, width, dash: [2.4, 1.2] },
      { kind: 'path', role: 'glyph', d: 'M9.285 0 V-4.4 L13.285 0 Z', width, fill: false },
      { kind: 'path', role: 'contour', d: 'M9.285 -5.2 A1.8 1 0 0 1 12.885 -5.2', width, fill: false },
      { kind: 'text', role: 'size', x: 6.885, y: -0.9, text: 'a5', fontSize: 3.5, anchor: 'end' },
      { kind: 'line', role: 'arrow', x1: 0, y1: 0, x2: -10.725, y2: 8.999, width },
      { kind: 'path', role: 'arrowhead', d: 'M-10.725 8.999 L-8.943 6.455 L-7.91 7.686 Z', width, fill: true },
    ],
    bounds: { minX: -10.9, minY: -6.375, maxX: 17.26, maxY: 9.174 },
    arrowTip: { x: -10.725, y: 8.999 },
    referenceLine: { x1: 0, x2: 17.085, y: 0 },
    symbolCenterX: 11.085,
    warnings: [],
    approximations: [],
  });
});

test.each<[string, SymbolStandard, SymbolLayoutOptions]>([
  ['AWS', 'AWSA2.4', { units: 'mm' }],
  ['AS', 'AS', { units: 'inFrac' }],
  ['ISO system B', 'ISO2553', { isoSystem: 'B' }],
])('%s hangs the arrow side below a single line', (_, standard, options) => {
  const layout = layoutWeldSymbol(oneSide({ weldType: 'square', size: { s: 6 } }), standard, options);
  expect(rolesOf(layout)).not.toContain('identification');
  expect(having(layout, 'glyph')).toMatchObject([{ d: expect.stringMatching(/^M\S+ 0 V4.4 /) }]);
  expect(having(layout, 'size')).toMatchObject([{ y: 3.42 }]);
});

test('equal sides need no identification line, whichever side it would lie on', () => {
  const symmetrical = { arrowSide: FILLET, otherSide: { size: { a: 5 }, weldType: 'fillet' } }; // typed in another order
  expect(rolesOf(layoutWeldSymbol(symmetrical, 'ISO2553'))).not.toContain('identification');
  const layout = layoutWeldSymbol({ arrowSide: null, otherSide: FILLET }, 'ISO2553', { isoDashedBelow: false });
  expect(having(layout, 'identification')).toMatchObject([{ y1: -1.8 }]);
  expect(having(layout, 'glyph')).toMatchObject([{ d: expect.stringMatching(/^M\S+ -1.8 V-6.2 /) }]);
});

// biome-ignore format: a table is read by columns
test.each<[string, SymbolStandard, SymbolLayoutOptions, boolean, boolean]>([
  ['r-spot', 'ISO2553', {},                 false, true],
  ['r-spot', 'ISO2553', { isoSystem: 'B' }, false, true],
  ['f-spot', 'ISO2553', {},                 true,  false],
  ['f-spot', 'ISO2553', { isoSystem: 'B' }, true,  true],
  ['f-spot', 'ISO2553', { isoSystem: 'B' }, false, false],
  ['spot',   'AWSA2.4', {},                 false, false],
  ['spot',   'AWSA2.4', {},                 true,  true],
  ['fillet', 'AWSA2.4', {},                 true,  false],
])('%s in %s %o, no side significance %s: centred %s', (weldType, standard, options, noSideSignificance, centred) => {
  const layout = layoutWeldSymbol(bothSides({ weldType }, { modifiers: { noSideSignificance } }), standard, options);
  expect(having(layout, 'glyph')).toHaveLength(centred ? 1 : 2);
  expect(layout.warnings).toEqual(
    centred ? ['Ortalanmış sembolde iki taraf verildi; yalnızca ok tarafı çizildi'] : [],
  );
});

test('staggered welds move the other side, and ISO marks their lengths with a Z', () => {
  const symbol = bothSides(INTERMITTENT, { modifiers: { staggered: true } });
  const iso = layoutWeldSymbol(symbol, 'ISO2553');
  const [arrow, other] = baselines(having(iso, 'size'));
  expect((other?.[0] ?? 0) - (arrow?.[0] ?? 0)).toBeCloseTo(3.6, 2);
  expect(having(iso, 'stagger')).toHaveLength(2);
  const aws = layoutWeldSymbol(symbol, 'AWSA2.4', { units: 'mm' });
  expect(having(aws, 'stagger')).toEqual([]);
  // Without the Z marks the line is shorter by their room; both write texts of other widths, too.
  const lengthGap = (layout: WeldSymbolLayout) =>
    (baselines(having(layout, 'length'))[0]?.[0] ?? 0) - layout.symbolCenterX;
  expect(lengthGap(iso) - lengthGap(aws)).toBeCloseTo(2.2, 2);
});

test('marks pile up outwards: contour, finish, angle', () => {
  const groove = { weldType: 'v-groove', angle: 60.04, rootGap: 2, contour: 'flush', finish: 'G' };
  const layout = layoutWeldSymbol(oneSide(groove), 'ISO2553');
  expect(textsOf(layout)).toEqual(['2', 'G', '60°']);
  expect(baselines(rounded([...layout.items]))).toEqual([
    [7, -2.8],
    [7, -6.3],
    [7, -9.52],
  ]);
});

test('a root gap that is too wide for its groove stands between finish and angle', () => {
  const groove = { weldType: 'v-groove', angle: 60, rootGap: 2.5, finish: 'G' };
  for (const [standard, outwards] of [['ISO2553', -1] as const, ['AS', 1] as const]) {
    const texts = layoutWeldSymbol(oneSide(groove), standard).items.filter((item) => item.kind === 'text');
    expect(texts.sort((a, b) => outwards * (a.y - b.y)).map(({ text }) => text)).toEqual(['G', '2.5', '60°']);
  }
});

test('an approximated type is drawn as its nearest one and reported', () => {
  const layout = layoutWeldSymbol(oneSide({ weldType: 'scarf' }), 'ISO2553');
  expect(layout.warnings).toEqual(['scarf → bevel (ISO2553 için yaklaşık)']);
  expect(layout.approximations).toEqual([
    { side: 'arrow', from: 'scarf', to: 'bevel', note: 'ISO 2553 scarf sembolü içermez' },
  ]);
  const english = layoutWeldSymbol(oneSide({ weldType: 'scarf' }), 'ISO2553', { language: 'en' });
  expect(english.warnings).toEqual(['scarf → bevel (approximate for ISO2553)']);
  expect(english.approximations).toMatchObject([{ note: 'ISO 2553 has no scarf symbol' }]);
});

test('examinations stand on the AWS line, and in the ISO tail', () => {
  const ndt = { arrow: ['MT'], both: ['UT', 'MT'], length: 50, percent: 10, count: 3 };
  const symbol = oneSide(FILLET, { ndt, tail: { process: 'GMAW', text: ['a', '', 'b'] } });
  const aws = layoutWeldSymbol(symbol, 'AWSA2.4', { units: 'mm' });
  expect(textsOf(aws)).toEqual(['UT+MT 50 10% (3)', 'MT 50 10% (3)', '(5)', 'GMAW', 'a', 'b']);
  expect(having(aws, 'reference')).toHaveLength(2);
  expect(textsOf(layoutWeldSymbol(symbol, 'ISO2553'))).toEqual(['a5', '131/MT+UT 50 10% (3)/a/b']);
});

// biome-ignore format: a table is read by columns
test.each<[SymbolStandard, WeldSymbol['ndt']]>([
  ['AWSA2.4', { arrow: ['VT', 'PT'], other: ['UT'], both: ['RT'], percent: 100 }],
  ['AS',      { arrow: ['VT', 'PT'], other: ['UT'], both: ['RT'], count: 3 }],
  ['AS',      { arrow: ['VT'],       other: ['UT'] }],
  ['AWSA2.4', { arrow: ['VT'],       both: ['RT'], length: 50 }],
])('in %s no examination of %j lies on another one or on the line', (standard, ndt) => {
  const layout = layoutWeldSymbol(bothSides(INTERMITTENT, { ndt }), standard, { units: 'mm' });
  const boxes = layout.items.flatMap((item) =>
    item.role === 'ndt' || item.role === 'reference' ? [computeBounds([item])] : [],
  );
  const pairs = boxes.flatMap((box, i) => boxes.slice(i + 1).map((other) => bboxIntersects(box, other)));
  expect(pairs).not.toContain(true);
});

test('backing lies opposite the weld', () => {
  const backing = { kind: 'backing', removed: true, material: 'Cu' } as const;
  const opposite = layoutWeldSymbol(oneSide({ weldType: 'bevel' }, { backing }), 'AWSA2.4');
  expect(textsOf(opposite)).toEqual(['R', 'Cu']);
  expect(having(opposite, 'backing')).toMatchObject([{ d: 'M4.3 0 L9.7 0 L9.7 -3.09 L4.3 -3.09 Z' }, { y: -0.6 }]);
  const other = { arrowSide: null, otherSide: { weldType: 'bevel' }, backing };
  expect(having(layoutWeldSymbol(other, 'ISO2553'), 'backing')).toMatchObject([{}, { text: 'MR', y: -0.6 }]);
});

test.each<[WeldSymbol['backing'] & object, SymbolStandard]>([
  [{ kind: 'backing' }, 'ISO2553'],
  [{ kind: 'backing', removed: true }, 'AWSA2.4'],
  [{ kind: 'spacer' }, 'ISO2553'],
  [{ kind: 'spacer' }, 'AWSA2.4'],
])('welds on both sides stand clear of %o in %s', (backing, standard) => {
  const { items } = layoutWeldSymbol(bothSides({ weldType: 'v-groove' }, { backing }), standard);
  const [box, ...glyphs] = ['backing', 'glyph'].flatMap((role) =>
    items.filter((item) => item.role === role && item.kind === 'path').map((item) => computeBounds([item])),
  );
  const touching = 0.4; // they share an edge, and each stroke has a width
  for (const { minX, minY, maxX, maxY } of glyphs) {
    const within = { minX, maxX, minY: minY + touching, maxY: maxY - touching };
    expect(box && bboxIntersects(within, box)).toBe(false);
  }
  expect(glyphs).toHaveLength(2);
});

test('all-around and field weld stand at the arrow, the tail at the other end', () => {
  const modifiers = { allAround: true, field: true };
  const symbol = oneSide(null, { modifiers, tail: { wpsRef: 'W1' } });
  const layout = layoutWeldSymbol(symbol, 'AS', { arrowDirection: 'right' });
  expect(having(layout, 'all-around')).toMatchObject([{ cx: 14, cy: 0, r: 1.8 }]);
  expect(having(layout, 'field')).toMatchObject([
    { x1: 14, y1: -1.8, y2: -6.8 },
    { d: 'M14 -6.8 L10.5 -5.3 L14 -3.8 Z' },
  ]);
  expect(having(layout, 'tail')).toMatchObject([
    { x1: 0, x2: -3.064, y2: -2.571 },
    { x1: 0, x2: -3.064, y2: 2.571 },
  ]);
  expect(having(layout, 'tail-text')).toMatchObject([{ x: -4.264, y: 1.26, anchor: 'end' }]);
});

test('further operations stand above the first, and all lines are as long as the longest', () => {
  const extraRefs = [
    { arrowSide: null, otherSide: null },
    { arrowSide: INTERMITTENT, otherSide: null },
    { arrowSide: FILLET, otherSide: null },
  ];
  const layout = layoutWeldSymbol(oneSide(FILLET, { extraRefs }), 'ISO2553');
  const lines = having(layout, 'reference');
  const end = rounded(layout.referenceLine.x2);
  expect(end).toBeGreaterThan(30);
  // Each line stands 1.5 above what is drawn on the one below; its own lowest stroke is the identification line.
  const [second, third] = [-8.05, -16.1];
  expect(lines).toMatchObject([
    { y1: 0, x2: end },
    { y1: second, x2: end },
    { y1: third, x2: end },
    { x1: 0, y1: 0, x2: 0, y2: third },
  ]);
  expect(having(layout, 'arrow')).toHaveLength(1);
});

test('a weld type or contour that nobody knows is left out, and said', () => {
  const symbol = { arrowSide: { weldType: 'constructor' }, otherSide: { ...FILLET, contour: 'wavy' } };
  const layout = layoutWeldSymbol(symbol, 'ISO2553');
  expect(rolesOf(layout)).toEqual(['reference', 'identification', 'glyph', 'size', 'arrow', 'arrowhead']);
  expect(layout.warnings).toEqual([
    'Tanınmayan kaynak tipi çizilmedi: constructor',
    'Tanınmayan kontur çizilmedi: wavy',
  ]);
});

test('nothing that a file may hold in a symbol makes the layout fail', () => {
  const odd = [null, 'x', 7, [], {}, [null], { weldType: 5 }, { weldType: 'fillet', size: 'x', l: null, finish: 3 }];
  const members = ['arrowSide', 'otherSide', 'extraRefs', 'modifiers', 'backing', 'ndt', 'tail'];
  const nested = odd.flatMap((value) => [
    { ndt: { arrow: value, length: value }, tail: { text: value, process: value } },
    { extraRefs: [{ arrowSide: value, otherSide: FILLET }, value], backing: { kind: 'backing', material: value } },
    { arrowSide: { ...FILLET, contour: value, angle: value, size: { a: value }, finish: value } },
  ]);
  const single = members.flatMap((member) => odd.map((value) => ({ [member]: value })));
  for (const stored of [...single, ...nested]) {
    for (const standard of ['ISO2553', 'AWSA2.4', 'AS'] as const) {
      const { bounds } = layoutWeldSymbol(stored as unknown as WeldSymbol, standard);
      expect(Object.values(bounds).every(Number.isFinite), JSON.stringify(stored)).toBe(true);
    }
  }
});
