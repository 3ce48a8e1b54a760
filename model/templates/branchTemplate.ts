// The template that is wrapped round the branch: its left edge on the heel, its upper one towards the branch's far end.
import { clamp, degToRad } from '#model/geometry/geometry.ts';
import type { BranchParams } from '#model/joints/branch/branchParams.ts';
import { dihedral } from '#model/joints/branch/intersection.ts';
import { development } from '#model/joints/branch/patterns.ts';
import type { Language } from '#model/language.ts';
import { clearBelow, groundOf } from './labels.ts';
import { type Point, type SheetPrimitive, type TextPrimitive, textAt } from './sheet.ts';
import { plain, STR } from './sheetTexts.ts';

/** The strip with which it laps over itself. */
export const TAB = 12;
const RED = '#c8102e';
const WASTE = '#ececec';

/** Two labels of the grid have room side by side when their lines are so far apart. */
const LABEL_ROOM = 5.7;

/** From the reference line to the first point of the cut, and from its last point to the lower edge. */
const [ABOVE, BELOW] = [20, 18];

const ZONES = [
  [0, 'heel'],
  [90, 'side'],
  [180, 'toe'],
  [270, 'side'],
  [360, 'heel'],
] as const;
/** Between them the cut has room for its own name. */
const BETWEEN = [45, 135, 225, 315];

export interface BranchTemplate {
  prims: SheetPrimitive[];
  /** Without the strip. */
  width: number;
  height: number;
  /** The depth of the cut. */
  depth: number;
}

interface TemplateLook {
  lang: Language;
  /** Between the lines of the grid, in degrees. */
  step: number;
}

/** With its upper left corner at (x0, y0). */
export function branchTemplate(p: BranchParams, [x0, y0]: Point, { lang, step }: TemplateLook): BranchTemplate {
  const { points, width, depth } = development(p, 720, ABOVE);
  // On the pipe, seen from outside, the angle of the development grows to the left; the template is read to the right.
  const cut = points.map(({ x, y }): Point => [x0 + width - x, y0 + y]).toReversed();
  const usual = ABOVE + depth + BELOW;
  const sides: Point = [x0, x0 + width];

  const reference = textAt(x0 + 3, y0 + 4.5, 2.6, STR.ref[lang]);
  const tab = textAt(x0 + width + TAB / 2, y0 + usual / 2, 2.6, STR.tab[lang], { anchor: 'middle', color: '#666' });
  const waste = textAt(x0 + 3, y0 + usual - 2.5, 2.4, STR.waste[lang], { color: '#666' });
  const names = namesBelow(cut, p, tab, lang);
  const below = [...names, clearBelow(waste, [tab, ...names], cut)];
  // Round a thin branch the texts stand one below the other, and take more room.
  const height = Math.max(...below.map(({ y }) => y)) + 2.5 - y0;

  const prims: SheetPrimitive[] = [
    { k: 'rect', x: x0, y: y0, wd: width, ht: height, w: 0.25, color: '#555' },
    { k: 'rect', x: x0 + width, y: y0, wd: TAB, ht: height, w: 0.2, color: '#888', fill: '#f2f2f2' },
    tab,
    { k: 'poly', pts: [...cut, [x0 + width, y0 + height], [x0, y0 + height]], w: 0, fill: WASTE, closed: true },
    ...grid([x0, y0], width, height, step),
    groundOf(reference, '#fff', sides),
    ...below.map((text) => groundOf(text, WASTE, sides)),
    ...ZONES.map(([degrees]): SheetPrimitive => {
      const [x, y] = pointAt(cut, degrees);
      return { k: 'line', a: [x - 2.5, y], b: [x + 2.5, y], w: 0.5, color: RED };
    }),
    { k: 'line', a: [x0, y0], b: [x0 + width + TAB, y0], w: 0.6 },
    reference,
    { k: 'poly', pts: cut, w: 0.6, color: '#000', closed: false },
    ...below,
  ];
  return { prims, width, height, depth };
}

/** The point of the cut at an angle; it has two points for each degree. */
const pointAt = (cut: readonly Point[], degrees: number): Point => cut[2 * degrees] ?? [0, 0];

/** The zones with their angles, and the cut's own name where it stands nearest to it. */
function namesBelow(cut: readonly Point[], p: BranchParams, tab: TextPrimitive, lang: Language): TextPrimitive[] {
  const [[left], [right]] = [pointAt(cut, 0), pointAt(cut, 360)];
  const names: TextPrimitive[] = [];
  const place = (text: TextPrimitive) => clearBelow(text, [tab, ...names], cut);
  for (const [degrees, zone] of ZONES) {
    const [x, y] = pointAt(cut, degrees);
    const psi = dihedral(p, degToRad(360 - degrees));
    const anchor = degrees === 0 ? 'start' : degrees === 360 ? 'end' : 'middle';
    const name = `${STR[zone][lang]} Ψ=${plain(psi)}°`;
    const beside = clamp(degrees === 360 ? x - 1 : x + 1, left + 1, right - 1);
    names.push(place(textAt(beside, y + 5, 2.6, name, { bold: true, anchor, color: RED })));
  }
  const named = BETWEEN.map((degrees) => {
    const [x, y] = pointAt(cut, degrees);
    const inside = clamp(x, left + 13, right - 13);
    const text = place(textAt(inside, y + 5, 2.8, STR.cut[lang], { bold: true, anchor: 'middle' }));
    return { text, away: text.y - y };
  });
  return [...names, named.reduce((nearest, other) => (other.away < nearest.away ? other : nearest)).text];
}

/** A line every so many degrees round the branch. */
function grid([x0, y0]: Point, width: number, height: number, step: number): SheetPrimitive[] {
  // Round a thin branch not every line has room for its label.
  const labelled = [step, 30].find((degrees) => (width * degrees) / 360 >= LABEL_ROOM) ?? 90;
  return Array.from({ length: 360 / step + 1 }, (_, i) => i * step).flatMap((degrees): SheetPrimitive[] => {
    const x = x0 + (width * degrees) / 360;
    const ends = { a: [x, y0], b: [x, y0 + height] } as const;
    const size = degrees % 30 === 0 ? 2.8 : 2.2;
    return [
      degrees % 90 === 0
        ? { k: 'line', ...ends, w: 0.3, color: '#333' }
        : { k: 'line', ...ends, w: 0.12, dash: [1.5, 1.5], color: '#888' },
      ...(degrees % labelled === 0 ? [textAt(x, y0 - 1.5, size, `${degrees}°`, { anchor: 'middle' })] : []),
    ];
  });
}
