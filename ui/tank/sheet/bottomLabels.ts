// What is written on the plates of the bottom and around it. A label that has no room is left out.
import { add, bboxOf, mul, norm, pointInPolygon, type Vec } from '#model/geometry/geometry.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { LayoutPlate } from '#model/tank/plates/tankLayout.ts';
import type { SheetBox, SheetLayout } from '#model/tank/sheet/sheetLayout.ts';
import { PAPER_INK } from '../look/paperLook.ts';
import { hit, textBox } from './labelPlaces.ts';
import { boxAround, type Tagged } from './OpeningTags.tsx';
import { boxOf, type WritingProps } from './Writing.tsx';

export interface BottomLabels {
  inside: readonly WritingProps[];
  /** The codes of the annular seams, and of the annular plates where these are too narrow. */
  around: readonly WritingProps[];
  /** Patches that are too small for theirs. */
  apart: readonly Tagged[];
}

/** They keep clear of the given things, and of each other. */
export function bottomLabels(
  { layout, active }: TankRuleModel,
  { kb, minFont }: SheetLayout,
  at: (point: Vec) => Vec,
  things: readonly SheetBox[],
): BottomLabels {
  const taken = [...things];
  const free = (places: readonly WritingProps[]): WritingProps[] => {
    const label = places.find((one) => !taken.some((box) => hit(box, boxOf(one))));
    if (!label) return [];
    taken.push(boxOf(label));
    return [label];
  };
  const outside = (code: string, { x, y }: Vec, color: string): WritingProps => {
    const towards = norm({ x, y });
    const label = { text: code, size: minFont, anchor: 'middle' as const, color };
    const { w, h } = boxOf({ ...label, x: 0, y: 0 });
    const away = OUTSIDE + (Math.abs(towards.x) * w + Math.abs(towards.y) * h) / 2;
    const middle = add(at(mul(towards, layout.bottomRadius)), mul(towards, away));
    return { ...label, x: middle.x, y: middle.y + 0.35 * minFont };
  };

  const plates = Map.groupBy(
    layout.plates.filter(({ view }) => view === 'bottom'),
    ({ zone }) => zone,
  );
  const of = (...zones: LayoutPlate['zone'][]) => zones.flatMap((zone) => plates.get(zone) ?? []);
  const ring = of('annular');
  const patches = of('bpatch').map((plate) => ({ plate, places: placesOn(plate, minFont, at), ...roundOf(plate, at) }));
  const patchCodes = patches.flatMap(({ places }) => free(places.slice(0, 1)));
  taken.push(...patches.map(boxAround));
  const seams = layout.seams.filter(({ kind }) => kind === 'A');
  const codes = seams.flatMap(({ key, code, label }) =>
    free([outside(code, label, active.has(key) ? PAPER_INK.seam : PAPER_INK.seamInactive)]),
  );
  const onRing = ring.map((plate) => placesOn(plate, minFont, at));
  const isNarrow = onRing.some((places) => places.length === 0);
  const size = Math.max(minFont, Math.min(2.6, 900 * kb));
  return {
    inside: [
      ...patchCodes,
      ...(isNarrow ? [] : onRing.flatMap(free)),
      ...of('sketch', 'bottom').flatMap((plate) =>
        free([...placesOn(plate, size, at), ...(size > minFont ? placesOn(plate, minFont, at) : [])]),
      ),
    ],
    around: [
      ...codes,
      ...(isNarrow ? ring.flatMap(({ code, label }) => free([outside(code, label, INK.annular)])) : []),
    ],
    apart: patches.filter(({ places }) => places.length === 0),
  };
}

const INK = { sketch: '#5d6976', annular: '#3b5574', other: '#26303a' };

function roundOf({ key, code, poly = [] }: LayoutPlate, at: (point: Vec) => Vec): Tagged {
  const { minX, maxX, minY, maxY } = bboxOf(poly.map(at));
  const r = Math.max(maxX - minX, maxY - minY) / 2;
  return { id: key, tag: code, x: (minX + maxX) / 2, y: (minY + maxY) / 2, r };
}

/** From the edge of the plan to a code: films lie between them. */
const OUTSIDE = 1;
/** From the usual place of a label, as shares of its plate's size. */
const ASIDE = [0, 0.12, -0.12, 0.25, -0.25, 0.36, -0.36];

/** Where the code lies within the plate, the usual place first. */
function placesOn({ zone, code, poly, label }: LayoutPlate, size: number, at: (point: Vec) => Vec): WritingProps[] {
  if (!poly) return [];
  const corners = poly.map(at);
  const { minX, maxX, minY, maxY } = bboxOf(corners);
  if (size > maxY - minY || textBox(0, 0, code, size).w > maxX - minX) return [];
  const color = zone === 'sketch' || zone === 'annular' ? INK[zone] : INK.other;
  const { x, y } = at(label);
  return ASIDE.flatMap((down) => ASIDE.map((right) => ({ down, right })))
    .sort((a, b) => Math.hypot(a.down, a.right) - Math.hypot(b.down, b.right))
    .map(({ down, right }) => ({
      ...{ x: x + right * (maxX - minX), y: y + down * (maxY - minY) + 0.35 * size },
      ...{ text: code, size, anchor: 'middle' as const, weight: 600, color },
    }))
    .filter((writing) => {
      const { x, y, w, h } = boxOf(writing);
      const [right, bottom] = [x + w, y + h];
      return [
        { x, y },
        { x: right, y },
        { x, y: bottom },
        { x: right, y: bottom },
      ].every((corner) => pointInPolygon(corner, corners));
    });
}
