// How the films on the upright and level seams of the shell are drawn, also on those around a patch: true to scale where that
// can be seen, else a little larger. Lengths are mm on paper.
import type { Vec } from '#model/geometry/geometry.ts';
import { FILM } from '#model/tank/marks/films.ts';
import type { PlannedMark } from '#model/tank/marks/plannedMark.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { segmentByKey } from '#model/tank/plates/layoutIndex.ts';
import type { LayoutSeam, SeamKind } from '#model/tank/plates/tankLayout.ts';
import type { SheetBox, SheetLayout } from '#model/tank/sheet/sheetLayout.ts';
import { drawableMarks } from '../drawing/drawableMarks.ts';
import { EXTRA_SPOT, SPOT_COLOR, SPOT_STROKE } from '../look/markLook.ts';
import type { PaperShell } from './shellPieces.ts';

export interface FilmGlyph {
  key: string;
  fill: string;
  stroke: string;
  /** The bars of a local film. */
  bars: readonly SheetBox[];
  /** Along a whole seam or segment. */
  lines: readonly (readonly [Vec, Vec])[];
  /** Where it says that the film was accepted after a repair. */
  badge?: Vec;
}

interface Place {
  model: TankRuleModel;
  sheet: SheetLayout;
  shell: PaperShell;
}

const DRAWN: ReadonlySet<SeamKind> = new Set(['V', 'H', 'P']);

/** None on seams that can't be examined yet. */
export const filmGlyphs = (place: Place): FilmGlyph[] =>
  place.model.layout.seams
    .filter(({ kind, key, pts }) => DRAWN.has(kind) && pts.length > 1 && place.model.active.has(key))
    .flatMap((seam) =>
      drawableMarks(place.model, seam)
        .filter(({ status }) => status !== 'dismissed')
        .map((mark) => glyphOf(place, seam, mark)),
    );

function glyphOf(place: Place, seam: LayoutSeam, mark: PlannedMark): FilmGlyph {
  const { key, status, role, pos = seam.length / 2 } = mark;
  const [foot = { x: 0, y: 0 }, end = foot] = seam.pts;
  const isUpright = foot.x === end.x;
  const at = place.shell.at(isUpright ? { x: foot.x, y: foot.y + pos } : { x: foot.x + pos, y: foot.y });
  const isWhole = mark.extent === 'full';
  return {
    ...{ key, fill: SPOT_COLOR[status] },
    stroke: isUpright && role === 'defect' ? EXTRA_SPOT.color : SPOT_STROKE[status],
    bars: isWhole
      ? []
      : isUpright
        ? barsOn(place.sheet, at, mark, pos >= seam.length / 2)
        : [levelBar(place.sheet, at)],
    lines: !isWhole ? [] : isUpright ? [besideOf(place.shell, seam)] : linesAbove(place, seam, mark),
    ...(status === 'repaired' && { badge: { x: at.x + BADGE, y: at.y - BADGE } }),
  };
}

/** From the middle of a film to that of its badge, to the right and upwards. */
const BADGE = 1.3;
/** The least size of a film, also across its seam. */
const LEAST = 1.1;
/** Half the way that a junction film reaches along the horizontal seam, and its way along the vertical one (mm of the tank). */
const COVER = { h: 50, v: 75 };
const ARM = 0.7;

function barsOn(
  { kx, ky }: SheetLayout,
  { x, y }: Vec,
  { junction, cover }: PlannedMark,
  isUpper: boolean,
): SheetBox[] {
  if (!junction) {
    const h = Math.max(LEAST, FILM * ky);
    return [{ x: x - LEAST / 2, y: y - h / 2, w: LEAST, h }];
  }
  const { h, v } = cover ?? COVER;
  const [half, along] = [Math.max(0.8, h * kx), Math.max(1, v * ky)];
  return [
    { x: x - half, y: y - ARM / 2, w: 2 * half, h: ARM },
    { x: x - ARM / 2, y: isUpper ? y : y - along, w: ARM, h: along },
  ];
}

function levelBar({ kx }: SheetLayout, { x, y }: Vec): SheetBox {
  const w = Math.max(LEAST, FILM * kx);
  return { x: x - w / 2, y: y - LEAST / 2, w, h: LEAST };
}

/** From the seam to the line beside it. */
const BESIDE = 0.7;

function besideOf(shell: PaperShell, { pts }: LayoutSeam): [Vec, Vec] {
  const [from = { x: 0, y: 0 }, to = from] = [pts[0], pts.at(-1)];
  const beside = ({ x, y }: Vec) => ({ x: x + BESIDE, y });
  return [beside(shell.at(from)), beside(shell.at(to))];
}

function linesAbove({ model, shell }: Place, { length, pts }: LayoutSeam, { seg }: PlannedMark): [Vec, Vec][] {
  const segment = seg === undefined ? undefined : segmentByKey(model.layout).get(seg);
  const { x: start, y } = pts[0] ?? { x: 0, y: 0 };
  const end = start + length;
  const above = ({ x, y }: Vec) => ({ x, y: y - BESIDE });
  return (segment?.spans ?? [{ x0: start, x1: end }])
    .flatMap(({ x0, x1 }) => shell.lines({ x: x0, y }, { x: Math.min(x1, end), y }))
    .map(([from, to]) => [above(from), above(to)]);
}

/** The box around a line on paper. */
export const boxAlong = ([from, to]: readonly [Vec, Vec]): SheetBox => ({
  ...{ x: Math.min(from.x, to.x) - 0.3, y: Math.min(from.y, to.y) - 0.3 },
  ...{ w: Math.abs(to.x - from.x) + 0.6, h: Math.abs(to.y - from.y) + 0.6 },
});

/** What a text should not cover. */
export const boxesOf = ({ bars, lines, badge }: FilmGlyph): SheetBox[] => [
  ...bars,
  ...lines.map(boxAlong),
  ...(badge ? [{ x: badge.x - 0.75, y: badge.y - 0.75, w: 1.5, h: 1.5 }] : []),
];
