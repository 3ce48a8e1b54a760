// The passes of a joint are shown in one view, and the joint is moved in the other: they go along.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { plainObjects } from '#model/drawing/objectList.ts';
import { isPart, type Part, type ViewNumber } from '#model/drawing/objects.ts';
import { partBBox, worldOutline } from '#model/drawing/parts/outline.ts';
import { BoxIndex } from '#model/geometry/boxIndex.ts';
import { bboxIntersects, inflate } from '#model/geometry/geometry.ts';
import { polygonsMeet } from '#model/geometry/polygon.ts';

/** Between a pass and what it is welded to, as drawn (mm). */
const GAP = 1;
/** About the size of a pass (mm). */
const CELL = 10;

const isPass = ({ type }: Part): boolean => type === 'pass';

/** Passes that touch one another, each with the parts that they touch. */
function weldsOf(parts: readonly Part[]): Part[][] {
  const places = new BoxIndex<Part>(CELL);
  for (const part of parts) places.add(partBBox(part), part);
  const touching = (pass: Part) => {
    const box = inflate(partBBox(pass), GAP);
    return [...places.near(box)].filter(
      (part) => bboxIntersects(box, partBBox(part)) && polygonsMeet(worldOutline(pass), worldOutline(part), GAP),
    );
  };
  const welds: Part[][] = [];
  const welded = new Set<Part>();
  for (const pass of parts.filter(isPass)) {
    if (welded.has(pass)) continue;
    const weld = new Set([pass]);
    for (const part of weld) if (isPass(part)) for (const other of touching(part)) weld.add(other); // it goes on with these
    for (const part of weld) welded.add(part);
    welds.push([...weld]);
  }
  return welds;
}

/**
 * Answers which passes go along with objects that are moved as one: those that the view doesn't show, when all parts that
 * their weld touches are among them. Where passes are shown, as all are without a view, the selection decides.
 */
export function hiddenPasses(doc: DrawingDocument, view?: ViewNumber): (moving: ReadonlySet<string>) => string[] {
  const parts = plainObjects(doc).filter(isPart);
  const isHidden = (part: Part) => isPass(part) && !part.locked && view !== undefined && !part.visible[view];
  const welds = parts.some(isHidden) ? weldsOf(parts) : [];
  return (moving) => {
    const moves = ({ id, locked }: Part) => moving.has(id) && !locked;
    const following = welds.filter((weld) => {
      const material = weld.filter((part) => !isPass(part));
      return material.length > 0 && material.every(moves);
    });
    return following.flatMap((weld) => weld.filter((part) => isHidden(part) && !moves(part)).map(({ id }) => id));
  };
}

/** The listed objects, and the passes that go along when all of them are moved as one in the view. */
export const withHiddenPasses = (
  doc: DrawingDocument,
  ids: ReadonlySet<string>,
  view?: ViewNumber,
): ReadonlySet<string> => new Set([...ids, ...hiddenPasses(doc, view)(ids)]);
