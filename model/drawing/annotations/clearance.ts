// Moves annotations until no text lies on another one and, where there is room, no line runs through a text.
import { BoxIndex } from '#model/geometry/boxIndex.ts';
import {
  add,
  areParallel,
  type BBox,
  bboxIntersects,
  bboxOf,
  inflate,
  mul,
  newVec,
  rotate,
  sub,
  type Vec,
} from '#model/geometry/geometry.ts';
import { sidesOf } from '#model/geometry/polygon.ts';
import { measureText } from '#model/geometry/textWidth.ts';
import { computeBounds } from '#model/symbol/symbolItems.ts';
import type { DrawingDocument } from '../document.ts';
import type { Annotation, DimensionObject } from '../objects.ts';
import { atAngle } from '../parts/edgeShape.ts';
import { noteGeometry } from './annotationNote.ts';
import { textBBox } from './annotationText.ts';
import { weldGeometry } from './annotationWeld.ts';
import { drawDimension } from './dimension.ts';
import { type Segment, TEXT_H } from './dimensionLines.ts';
import type { Marking } from './paperAnnotations.ts';

/** What an annotation takes of the paper. */
interface Room {
  /** The text of an annotation; of a weld symbol all but the arrow. */
  text: BBox;
  lines: readonly Segment[];
  /**
   * The direction of a dimension line. Lines across it do no harm: the text of a dimension covers what lies behind it.
   */
  along?: Vec;
}

/** Around each text (mm). */
const MARGIN = 0.4;

/** In their order, each as near to its place as those before it allow. Nothing comes to lie on the taken boxes. */
export function standClear(
  doc: DrawingDocument,
  markings: readonly Marking[],
  taken: readonly BBox[],
  smaller: number,
): Marking[] {
  const standing = new Standing();
  for (const text of taken) standing.add({ text, lines: [] });
  return markings.map((marking) => {
    let best: { moved: Marking; room: Room } | undefined;
    for (const moved of placesOf(marking)) {
      const room = roomOf(doc, moved, smaller);
      if (!room || standing.coversText(room)) continue;
      const isCrossed = standing.isCrossed(room);
      best = isCrossed ? (best ?? { moved, room }) : { moved, room };
      if (!isCrossed) break;
    }
    if (!best) return marking;
    standing.add(best.room);
    return best.moved;
  });
}

/** About the size of a text (mm). */
const CELL = 12;

/** What has its place already. */
class Standing {
  readonly #texts = new BoxIndex<BBox>(CELL);
  readonly #lines = new BoxIndex<Segment>(CELL);

  add({ text, lines }: Room): void {
    this.#texts.add(text, text);
    for (const line of lines) this.#lines.add(bboxOf(line), line);
  }

  coversText({ text }: Room): boolean {
    return this.#texts.someNear(text, (other) => bboxIntersects(other, text));
  }

  /** Whether a line runs through the text, or one of its own lines through another text. */
  isCrossed({ text, lines, along }: Room): boolean {
    const isInWay = ([a, b]: Segment) => !along || areParallel(sub(b, a), along);
    return (
      this.#lines.someNear(text, (line) => isInWay(line) && cuts(line, text)) ||
      lines.some((line) => isInWay(line) && this.#texts.someNear(bboxOf(line), (other) => cuts(line, other)))
    );
  }
}

/** Whether the segment runs through the box. */
function cuts([a, b]: Segment, { minX, minY, maxX, maxY }: BBox): boolean {
  // The shares of its way at which it enters and leaves the box, first between the sides, then between top and bottom.
  let [enters, leaves] = [0, 1];
  for (const [from, way, low, high] of [
    [a.x, b.x - a.x, minX, maxX],
    [a.y, b.y - a.y, minY, maxY],
  ] as const) {
    const ends = way === 0 ? [from > low && from < high ? 0 : 1, 1] : [(low - from) / way, (high - from) / way];
    enters = Math.max(enters, Math.min(...ends));
    leaves = Math.min(leaves, Math.max(...ends));
  }
  return enters < leaves;
}

/** From one place that is tried to the next (mm), and how many there are in each direction. */
const STEP = 1.7;
const STEPS = Array.from({ length: 24 }, (_, i) => (i + 1) * STEP);

/** The marking where it is, then farther and farther from there. */
function placesOf(marking: Marking): Marking[] {
  if (marking.type === 'dimension') {
    const { kind, offset, ang = -45 } = marking;
    if (kind === 'diameterCircle') return [marking, ...STEPS.map((step) => ({ ...marking, ang: ang + 8 * step }))];
    const outwards = offset < 0 ? -1 : 1;
    const ways = kind === 'angle' ? [1] : [outwards, -outwards];
    return [marking, ...ways.flatMap((way) => STEPS.map((step) => ({ ...marking, offset: offset + way * step })))];
  }
  // Away from the joint, which stands about the drawing's origin.
  const { x, y } = marking.type === 'text' ? marking : marking.offset;
  const moved = (by: Vec): Marking =>
    marking.type === 'text' ? { ...marking, ...add(marking, by) } : { ...marking, offset: add(marking.offset, by) };
  return [
    marking,
    ...STEPS.flatMap((step) => [moved(newVec(0, y > 0 ? step : -step)), moved(newVec(x < 0 ? -step : step, 0))]),
  ];
}

function roomOf(doc: DrawingDocument, marking: Marking, smaller: number): Room | null {
  const room = marking.type === 'dimension' ? dimensionRoom(doc, marking, smaller) : annotationRoom(doc, marking);
  return room && { ...room, text: inflate(room.text, MARGIN) };
}

function dimensionRoom(doc: DrawingDocument, dimension: DimensionObject, smaller: number): Room | null {
  const drawing = drawDimension(doc, dimension, smaller);
  if (!drawing) return null;
  const { at, angle, base, sub = '' } = drawing.text;
  const [x, y] = [measureText(base + sub, TEXT_H) / 2, 0.4 * TEXT_H];
  const corners = [newVec(-x, -y), newVec(x, -y), newVec(x, y), newVec(-x, y)];
  const arcs = drawing.arcs.flatMap(({ center, r, a0, sweep }) =>
    chainOf(Array.from({ length: 9 }, (_, i) => add(center, mul(atAngle(a0 + (sweep * i) / 8), r)))),
  );
  return {
    text: bboxOf(corners.map((corner) => add(at, rotate(corner, angle)))),
    lines: [...drawing.lines, ...arcs],
    ...(dimension.kind !== 'angle' && { along: rotate(newVec(1, 0), angle) }),
  };
}

/** From each point to the next. */
const chainOf = (points: readonly Vec[]): Segment[] => sidesOf(points).slice(0, -1);

function annotationRoom(doc: DrawingDocument, marking: Annotation): Room | null {
  if (marking.type === 'text') {
    const text = textBBox(marking);
    return text && { text, lines: [] };
  }
  if (marking.type === 'note') {
    const note = noteGeometry(doc, marking);
    if (!note) return null;
    const { circle, shoulder, textAt, size, tip, leaderEnd } = note;
    const lines: Segment[] = [[tip, leaderEnd]];
    if (circle) return { text: inflate(bboxOf([circle.c]), circle.r), lines };
    return { text: bboxOf([...(shoulder ?? []), newVec(textAt.x, textAt.y - size)]), lines };
  }
  const symbol = weldGeometry(doc, marking);
  if (!symbol) return null;
  const { layout, translate, tip } = symbol;
  const { minX, minY, maxX, maxY } = computeBounds(
    layout.items.filter(({ role }) => role !== 'arrow' && role !== 'arrowhead'),
  );
  const [corner, opposite] = [add(translate, newVec(minX, minY)), add(translate, newVec(maxX, maxY))];
  const start = add(translate, newVec(marking.offset.x < 0 ? layout.referenceLine.x2 : 0, 0));
  return { text: bboxOf([corner, opposite]), lines: [[start, tip]] };
}
