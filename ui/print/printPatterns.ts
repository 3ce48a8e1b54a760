// Hatching on paper. In a PDF every pattern becomes a coarse picture, so its lines and dots are drawn one by one.
import { newVec, type Vec } from '#model/geometry/geometry.ts';
import { sidesOf } from '#model/geometry/polygon.ts';
import { coordinate, parsePath } from '#model/geometry/svgPath.ts';

/** Tiles with a ground, lines from edge to edge, and dots. */
const PATTERNS = 'pattern:not(:has(> :not(rect, line, circle)))';

/** Changes the drawings under the element. */
export function drawOutPatterns(sheet: Element): void {
  for (const pattern of sheet.querySelectorAll<SVGPatternElement>(PATTERNS))
    for (const shape of sheet.querySelectorAll(`[fill="url(#${pattern.id})"]`)) {
      shape.before(...Array.from(pattern.children, (part) => drawnOut(part, pattern, shape)));
      shape.setAttribute('fill', 'none');
    }
}

function drawnOut(part: Element, pattern: SVGPatternElement, shape: Element): Element {
  if (part.localName !== 'rect') return stripesOf(part, pattern, shape);
  const ground = shape.cloneNode() as Element;
  ground.setAttribute('fill', `${part.getAttribute('fill')}`);
  ground.removeAttribute('stroke');
  return ground;
}

const numberOf = (element: Element, name: string, missing = 0): number => Number(element.getAttribute(name) ?? missing);

function stripesOf(part: Element, pattern: SVGPatternElement, shape: Element): Element {
  const isDot = part.localName === 'circle';
  const [x, y] = (isDot ? ['cx', 'cy'] : ['x1', 'y1']).map((name) => numberOf(part, name));
  const [dx, dy] = isDot ? [0, 1] : [numberOf(part, 'x2') - (x ?? 0), numberOf(part, 'y2') - (y ?? 0)];
  // A grid as wide as the tile: the lines are its upright ones, the dots stand on its crossings.
  const tile = DOMMatrix.fromMatrix(pattern.patternTransform.baseVal.consolidate()?.matrix);
  const turn = (Math.atan2(-dx, dy) * 180) / Math.PI;
  const grid = tile.translate(x, y).rotate(turn).scale(pattern.width.baseVal.value);
  const toGrid = grid.inverse();
  const place = (p: Vec) => {
    const { x, y } = grid.transformPoint(p);
    return `M${coordinate(x)} ${coordinate(y)}`;
  };
  const stripes = stripesWithin(ringsOf(shape).map((ring) => ring.map((corner) => toGrid.transformPoint(corner))));
  const d = isDot
    ? stripes.flatMap(dotsOn).map((dot) => `${place(dot)}h0`)
    : stripes.map(([from, to]) => place(from) + place(to).replace('M', 'L'));
  const path = document.createElementNS('http://www.w3.org/2000/svg', 'path');
  const width = isDot ? 2 * numberOf(part, 'r') : numberOf(part, 'stroke-width', 1);
  const look = {
    d: d.join(''),
    stroke: part.getAttribute(isDot ? 'fill' : 'stroke'),
    'stroke-width': width * Math.hypot(tile.a, tile.b),
    'stroke-linecap': isDot ? 'round' : 'butt',
    opacity: numberOf(part, 'opacity', 1) * numberOf(shape, 'fill-opacity', 1),
  };
  for (const [name, value] of Object.entries(look)) path.setAttribute(name, `${value}`);
  return path;
}

/** The corners of a polygon, a rectangle or a path of straight lines. */
function ringsOf(shape: Element): Vec[][] {
  if (shape instanceof SVGPolygonElement) return [Array.from(shape.points)];
  if (shape.localName === 'rect') {
    const [x = 0, y = 0, w = 0, h = 0] = ['x', 'y', 'width', 'height'].map((name) => numberOf(shape, name));
    return [[newVec(x, y), newVec(x + w, y), newVec(x + w, y + h), newVec(x, y + h)]];
  }
  const rings: Vec[][] = [];
  for (const { cmd, args } of parsePath(shape.getAttribute('d') ?? '')) {
    const [x, y] = args;
    if (cmd === 'M') rings.push([]);
    if (x !== undefined && y !== undefined) rings.at(-1)?.push({ x, y });
  }
  return rings;
}

type Stripe = [from: Vec, to: Vec];

/** What of the upright lines at whole x lies within the rings, where the inner ones are holes. */
export function stripesWithin(rings: readonly (readonly Vec[])[]): Stripe[] {
  const crossings = new Map<number, number[]>();
  // Through a corner a line crosses only one of its two sides.
  for (const [a, b] of rings.flatMap(sidesOf))
    for (let x = Math.ceil(Math.min(a.x, b.x)); x < Math.max(a.x, b.x); x += 1) {
      const y = a.y + ((b.y - a.y) * (x - a.x)) / (b.x - a.x);
      crossings.set(x, [...(crossings.get(x) ?? []), y]);
    }
  const stripes: Stripe[] = [];
  for (const [x, ys] of crossings) {
    ys.sort((a, b) => a - b);
    for (let i = 1; i < ys.length; i += 2) stripes.push([newVec(x, ys[i - 1] ?? 0), newVec(x, ys[i] ?? 0)]);
  }
  return stripes;
}

function dotsOn([{ x, y }, to]: Stripe): Vec[] {
  const first = Math.ceil(y);
  return Array.from({ length: Math.max(0, Math.floor(to.y) - first + 1) }, (_, i) => ({ x, y: first + i }));
}
