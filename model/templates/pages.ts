// Cuts a sheet into the pages on which it is printed. Neighbours share a strip, with marks to lay them on each other.
import { type BBox, bboxIntersects, bboxOf, inflate, newVec, type Vec } from '#model/geometry/geometry.ts';
import { sidesOf } from '#model/geometry/polygon.ts';
import { pointsAlong } from '#model/passes/contour.ts';
import {
  type LinePrimitive,
  PAGE_MM,
  type Point,
  type SheetPrimitive,
  type SheetTile,
  type TemplateSheet,
  textBox,
} from './sheet.ts';

const MARGIN = 10;
const OVERLAP = 10;
/** What a page loses to its header and footer, besides the margins. */
const HEADER = 8;

export const printableArea = ({ pageW, pageH }: Pick<TemplateSheet, 'pageW' | 'pageH'>) => ({
  x: MARGIN,
  y: MARGIN + HEADER / 2,
  wd: pageW - 2 * MARGIN,
  ht: pageH - 2 * MARGIN - HEADER,
});

const pagesFor = (length: number, page: number): number =>
  length <= page ? 1 : Math.ceil((length - OVERLAP) / (page - OVERLAP));

/** Cuts the sheet into as few pages as it needs, upright unless lying ones are fewer. */
export function paginate(
  prims: readonly SheetPrimitive[],
  width: number,
  height: number,
  { page, lang }: Pick<TemplateSheet, 'page' | 'lang'>,
): TemplateSheet {
  const { w, h } = PAGE_MM[page];
  const sheet = { width, height, prims };
  const [portrait, lying] = [layOut(sheet, w, h), layOut(sheet, h, w)];
  const landscape = lying.tiles.length < portrait.tiles.length;
  const { crosses, ...pages } = landscape ? lying : portrait;
  return {
    width,
    height,
    prims: [...prims, ...crosses],
    page,
    landscape,
    ...pages,
    margin: MARGIN,
    overlap: OVERLAP,
    lang,
  };
}

type Uncut = { width: number; height: number; prims: readonly SheetPrimitive[] };

function layOut({ width, height, prims }: Uncut, pageW: number, pageH: number) {
  const { wd, ht } = printableArea({ pageW, pageH });
  const [stepX, stepY] = [wd - OVERLAP, ht - OVERLAP];
  const [columns, rows] = [pagesFor(width, wd), pagesFor(height, ht)];
  const all = Array.from({ length: rows * columns }, (_, i): SheetTile => {
    const [row, col] = [Math.floor(i / columns), i % columns];
    return { x: col * stepX, y: row * stepY, row: row + 1, col: col + 1 };
  });
  /** A point in a shared strip is on several pages. */
  const pagesOf = ({ x, y }: Vec): SheetTile[] => {
    const [col, row] = [Math.floor(x / stepX), Math.floor(y / stepY)];
    return [row, row - 1].flatMap((r) =>
      [col, col - 1].flatMap((c) => {
        const tile = r >= 0 && c >= 0 && c < columns ? all[r * columns + c] : undefined;
        return tile && x <= tile.x + wd && y <= tile.y + ht ? [tile] : [];
      }),
    );
  };
  const tiles = withoutEmpty(all, prims, pagesOf);
  const kept = new Set(tiles);

  // In the middle of the shared strips.
  const seams = (count: number, step: number) =>
    Array.from({ length: count - 1 }, (_, k) => (k + 1) * step + OVERLAP / 2);
  const [seamsX, seamsY] = [seams(columns, stepX), seams(rows, stepY)];
  const texts = prims.flatMap((prim) => (prim.k === 'text' ? [textBox(prim)] : []));
  /** One every 60 mm, or soon after, where no text is in the way. */
  const along = (length: number, at: (place: number) => Vec) =>
    Array.from({ length: Math.ceil((length - 20) / 60) }, (_, k) => {
      const places = [0, 10, 20, 30, 40].map((further) => at(20 + 60 * k + further));
      return places.find((place) => isClear(place, texts)) ?? at(20 + 60 * k);
    });
  const marks = [
    ...seamsX.flatMap((x) => along(height, (y) => newVec(x, y))),
    ...seamsY.flatMap((y) => along(width, (x) => newVec(x, y))),
    ...seamsX.flatMap((x) => seamsY.map((y) => newVec(x, y))),
  ];
  const shared = marks.filter((mark) => pagesOf(mark).filter((tile) => kept.has(tile)).length > 1);
  return { pageW, pageH, tiles, crosses: shared.flatMap(cross) };
}

/** Half the length of a cross's lines. */
const ARM = 3;

/** Where neighbouring pages are laid on each other. */
function cross({ x, y }: Vec): LinePrimitive[] {
  const look = { k: 'line', w: 0.2, color: '#0050a0' } as const;
  return [
    { ...look, a: [x - ARM, y], b: [x + ARM, y] },
    { ...look, a: [x, y - ARM], b: [x, y + ARM] },
  ];
}

const isClear = (place: Vec, texts: readonly BBox[]): boolean => {
  const box = inflate(bboxOf([place]), ARM);
  return !texts.some((text) => bboxIntersects(text, box));
};

/** Without the pages that show nothing, or nothing that isn't on another one. A blank sheet keeps all of its pages. */
function withoutEmpty(
  tiles: readonly SheetTile[],
  prims: readonly SheetPrimitive[],
  pagesOf: (p: Vec) => SheetTile[],
): SheetTile[] {
  const drawn = new Map<SheetTile, SheetTile[][]>(tiles.map((tile) => [tile, []]));
  for (const point of prims.flatMap((prim) => pointsAlong(linesOf(prim), 2))) {
    const pages = pagesOf(point);
    for (const page of pages) drawn.get(page)?.push(pages);
  }
  const kept = new Set(tiles);
  // From the last one, whose strip is also on the page before it.
  for (const tile of prims.length > 0 ? tiles.toReversed() : []) {
    kept.delete(tile);
    if (drawn.get(tile)?.some((pages) => !pages.some((page) => kept.has(page)))) kept.add(tile);
  }
  return tiles.filter((tile) => kept.has(tile));
}

const vec = ([x, y]: Point): Vec => newVec(x, y);

function linesOf(prim: SheetPrimitive): [Vec, Vec][] {
  if (prim.k === 'line') return [[vec(prim.a), vec(prim.b)]];
  if (prim.k === 'poly') return sidesOf(prim.pts.map(vec)).slice(0, prim.closed ? undefined : -1);
  const { minX, minY, maxX, maxY } =
    prim.k === 'text' ? textBox(prim) : bboxOf([newVec(prim.x, prim.y), newVec(prim.x + prim.wd, prim.y + prim.ht)]);
  return sidesOf([newVec(minX, minY), newVec(maxX, minY), newVec(maxX, maxY), newVec(minX, maxY)]);
}
