import { expect, test } from 'vitest';
import { createDocument, type DrawingDocument } from '#model/drawing/document.ts';
import { type DrawingObject, makeNote, makeText, makeWeldSymbol } from '#model/drawing/objects.ts';
import { add, type BBox, bboxIntersects, bboxOf, newVec, rotate } from '#model/geometry/geometry.ts';
import { rectangle } from '#model/geometry/polygon.ts';
import { measureText } from '#model/geometry/textWidth.ts';
import { makeBranchJoint } from '#model/joints/branch/branchJoint.ts';
import { makeJoint } from '#model/joints/buttJoints.ts';
import { makeFitting } from '#model/joints/fittings/fittings.ts';
import { paperScene, readableAt } from './paperScene.ts';
import { numberOnPaper } from './passNumber.ts';
import { themeOf } from './theme.ts';

const drawing = (...objects: DrawingObject[]): DrawingDocument => ({
  ...createDocument(),
  settings: { ...createDocument().settings, dimLabels: 'measured' },
  objects,
});
const at = (x: number, y: number) => ({ kind: 'point', p: newVec(x, y), marker: 'dot' }) as const;
const symbol = {
  arrowSide: { weldType: 'v-groove', angle: 60, size: { s: 7.1 } },
  otherSide: null,
  tail: { wpsRef: 'WPS-004' },
};
const written = (y: number) => [
  makeWeldSymbol({ anchor: at(-20, y), offset: newVec(-20, -30), symbol }),
  makeWeldSymbol({ anchor: at(-10, y), offset: newVec(-40, -36), symbol }),
  makeNote({ anchor: at(0, y), offset: newVec(20, -20), text: 'A105N' }),
  makeNote({ anchor: at(8, y), offset: newVec(20, -26), balloon: true, number: 2 }),
  makeText({ x: -80, y: 160, text: 'Kaynak öncesi 100 °C ön ısıtma', size: 's' }),
  makeText({ x: -80, y: 166, text: 'Kökte argon koruma', size: 's' }),
];

const attribute = (text: string, name: string) => new RegExp(` ${name}="(.*?)"`).exec(text)?.[1];

/** The room of every text, in mm on paper. */
function textsOn(markup: string, unit: number): { text: string; size: number; box: BBox }[] {
  return [...markup.matchAll(/<text[^>]*>.*?<\/text>/g)].map(([element]) => {
    const [, x, y, turn] = /translate\((\S+) (\S+)\) rotate\((\S+)\)/.exec(element) ?? [];
    const place = newVec(Number(x ?? attribute(element, 'x')), Number(y ?? attribute(element, 'y')));
    const text = element.replace(/<.*?>/g, '');
    const size = Number(attribute(element, 'font-size'));
    const width = measureText(text, size);
    const left = { start: 0, middle: -width / 2, end: -width }[attribute(element, 'text-anchor') ?? 'start'] ?? 0;
    const top = attribute(element, 'dominant-baseline') === 'central' ? -0.36 * size : -0.72 * size;
    const corners = [newVec(left, top), newVec(left + width, top + 0.72 * size)];
    const { minX, minY, maxX, maxY } = bboxOf(corners.map((corner) => add(place, rotate(corner, Number(turn ?? 0)))));
    return {
      text,
      size: unit * size,
      box: { minX: minX * unit, minY: minY * unit, maxX: maxX * unit, maxY: maxY * unit },
    };
  });
}

const branch = { D: 219.1, T: 8.18, d: 114.3, t: 6.02, fit: 'setIn' } as const;

test.each<[string, DrawingObject[]]>([
  ['a 6″ flange', [...makeFitting('flangeWN', newVec(0, 0), { nps: '6' }).objects, ...written(-100)]],
  ['a branch of DN100 in DN200', [...makeBranchJoint('long', newVec(0, 0), branch).objects, ...written(-150)]],
  ['wide plates', [...makeJoint('doubleVAsym', newVec(0, 0), { w: 400 }).objects, ...written(-12)]],
])('on a small sheet every text of %s can be read, and none lies on another', (_, objects) => {
  const doc = drawing(...objects);
  for (const scale of [0.5, 0.2, 0.1, 0.05]) {
    const smaller = readableAt(scale);
    const { markup } = paperScene(doc, 1, { theme: themeOf('default'), prefix: 'p', smaller });
    const texts = textsOn(markup, scale * smaller);
    expect(texts.length).toBeGreaterThan(12);
    expect(Math.min(...texts.map(({ size }) => size))).toBeGreaterThanOrEqual(1.8 - 1e-9);
    const collisions = texts.flatMap(({ text, box }, i) =>
      texts
        .slice(i + 1)
        .flatMap((other) => (bboxIntersects(box, other.box) ? `1:${1 / scale} ${text} / ${other.text}` : [])),
    );
    expect(collisions).toEqual([]);
  }
});

test('a weld symbol grows as a whole from the tip of its arrow', () => {
  const weld = makeWeldSymbol({ anchor: at(50, 20), offset: newVec(20, -30), symbol });
  const drawn = (smaller: number) =>
    [
      ...paperScene(drawing(weld), 1, { theme: themeOf('default'), prefix: 'p', smaller }).markup.matchAll(
        / (x|y)[12]?="(.*?)"/g,
      ),
    ].map(([, axis, value]) => smaller * Number(value) - (axis === 'x' ? 50 : 20));
  const [usual, large] = [drawn(1), drawn(4)];
  expect(usual.length).toBeGreaterThan(10);
  expect(large).toEqual(usual.map((way) => expect.closeTo(4 * way, 1)));
});

// biome-ignore format: a table is read by columns
test.each([
  ['a wide pass',           [6, 4],   '12', 1.3, 2.5,  2.5],
  ['a narrow one',          [0.6, 4], '1',  1.3, 2.5,  1.67],
  ['a flat one',            [6, 0.9], '12', 1.3, 2.5,  1.96],
  ['one that is readable',  [6, 4],   '7',  3,   1.8,  3],
])('the number in %s is as large as it is wanted or has room', (_, [w = 0, h = 0], label, usual, wanted, size) => {
  const place = { at: newVec(0, 0), size: usual };
  expect(numberOnPaper(rectangle(w, h), label, place, wanted).size).toBeCloseTo(size, 1);
});

test('in a pass that narrows its number stands where there is room', () => {
  const funnel = [newVec(-2, -5), newVec(2, -5), newVec(0.4, 0), newVec(0.4, 6), newVec(-0.4, 6), newVec(-0.4, 0)];
  const place = numberOnPaper(funnel, '1', { at: newVec(0, 0), size: 1.3 }, 1.8);
  expect(place).toMatchObject({ size: 1.8 });
  expect(place.at.y).toBeLessThan(-1);
});
