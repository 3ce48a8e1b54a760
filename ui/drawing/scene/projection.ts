// How a view from above, from below or from the left is drawn, in mm on paper.
import { add, type BBox, bboxCenter, len, mul, newVec, norm, sub, type Vec } from '#model/geometry/geometry.ts';
import { measureText } from '#model/geometry/textWidth.ts';
import { type Attributes, element, escapeMarkup } from '#model/markup.ts';
import type { Projection, ProjectionLine } from '#model/projection/buildProjection.ts';
import type { Lanes, ProjectionDim, ProjectionNote } from '#model/projection/lanes.ts';
import type { ProjectionWeld } from '#model/projection/weldZone.ts';
import { plainNumber } from '#model/rounding.ts';
import { tile } from './definitions.ts';
import { arrowhead } from './dimension.ts';
import { definitionId, definitionUrl } from './svg.ts';
import { SCENE_FONT, type Theme } from './theme.ts';

const TEXT_SIZE = 2.6;
const ARROW = { length: 1.6, halfWidth: 0.512 };
/** On a shorter dimension line the arrows stand outside. */
const SHORT = 1.6 * TEXT_SIZE;
/** How far extension lines reach past the dimension line. */
const BEYOND = 1.2;
const TEXT_GAP = 0.9;
const HATCH = 1.1;

/** The hatching of the welds. Every SVG with projections in it holds it once for each prefix. */
export function ProjectionDefs(prefix: string, theme: Theme): string {
  const middle = HATCH / 2;
  const hatch = (direction: 'h' | 'v', ends: Attributes) =>
    tile(
      definitionId(prefix, 'pw', direction),
      HATCH,
      element('line', { ...ends, stroke: theme.pass, 'stroke-width': 0.18 }),
    );
  return element(
    'defs',
    {},
    hatch('h', { x1: 0, y1: middle, x2: HATCH, y2: middle }) + hatch('v', { x1: middle, y1: 0, x2: middle, y2: HATCH }),
  );
}

/** The prefix is that of the definitions. */
export function ProjectionShape(projection: Projection, theme: Theme, prefix: string, title?: string): string {
  const { bbox } = projection;
  const place = bbox && newVec(bboxCenter(bbox).x, bbox.maxY + 4);
  const label = title && place ? viewLabel(title, place, theme.mono ? '#000' : undefined) : '';
  return element('g', {}, bodyLines(projection, theme, prefix) + laneTexts(projection, theme) + label);
}

export function bodyLines({ kind, welds, lines }: Projection, theme: Theme, prefix: string): string {
  // Across the run of the weld.
  const hatch = definitionUrl(prefix, 'pw', kind === 'side' ? 'v' : 'h');
  return [...welds.map((weld) => weldShape(weld, theme, hatch)), ...lines.map((line) => lineShape(line, theme))].join(
    '',
  );
}

/** What is written beside a view, with its dimension lines. */
export function laneTexts({ dims, notes }: Lanes, theme: Theme): string {
  const places = labelPlaces(dims);
  const lines = dims.map((dim) => dimShape(dim, places.get(dim) ?? 0, theme));
  return [...lines, ...notes.map((note) => noteShape(note, theme))].join('');
}

/** Where along the lanes the labels stand: in the middle of their lines, or as far aside as the next ones need it. */
function labelPlaces(dims: readonly ProjectionDim[]): Map<ProjectionDim, number> {
  const places = new Map<ProjectionDim, number>();
  for (const lane of Map.groupBy(dims, ({ a, vertical }) => (vertical ? a.x : a.y)).values()) {
    const labels = lane
      .map((dim) => ({
        dim,
        at: dim.vertical ? (dim.a.y + dim.b.y) / 2 : (dim.a.x + dim.b.x) / 2,
        room: measureText(dim.label, TEXT_SIZE) + TEXT_GAP,
      }))
      .sort((one, other) => one.at - other.at);
    // Each pair parts by half of what it lacks; a few rounds settle a whole lane.
    for (let round = 0; round < 20; round += 1) {
      for (const [i, next] of labels.entries()) {
        const label = labels[i - 1];
        const lack = label ? (label.room + next.room) / 2 - (next.at - label.at) : 0;
        if (!label || lack <= 0) continue;
        label.at -= lack / 2;
        next.at += lack / 2;
      }
    }
    for (const { dim, at } of labels) places.set(dim, at);
  }
  return places;
}

/** What a view is called, under it. */
export function viewLabel(text: string, at: Vec, fill = '#3b3f46'): string {
  return textShape(text, at, { 'font-size': 3.2, 'font-weight': 600, fill });
}

/** Heavier than the lines of a section: there is nothing else to see. */
const lineWidth = ({ lineW }: Theme): number => 1.15 * lineW;

function weldShape({ rect, hidden, side }: ProjectionWeld, theme: Theme, hatch: string): string {
  const color = side === 'B' ? theme.passB : theme.pass;
  const box = boxAttributes(rect);
  if (hidden) {
    const line = { stroke: color, 'stroke-width': 0.6 * lineWidth(theme), 'stroke-dasharray': '1.4 0.8', opacity: 0.7 };
    return element('rect', { ...box, fill: 'none', ...line });
  }
  const ground = element('rect', { ...box, fill: color, 'fill-opacity': theme.mono ? 0 : 0.12 });
  return element('g', {}, ground + element('rect', { ...box, fill: hatch }));
}

const boxAttributes = ({ minX, minY, maxX, maxY }: BBox): Attributes => ({
  x: minX,
  y: minY,
  width: maxX - minX,
  height: maxY - minY,
});

function lineShape({ a, b, hidden, kind }: ProjectionLine, theme: Theme): string {
  const width = lineWidth(theme) * (hidden ? 0.7 : kind === 'weld' ? 0.9 : 1);
  const style = { stroke: kind === 'weld' ? theme.pass : theme.line, 'stroke-width': width, 'stroke-linecap': 'round' };
  return straight(a, b, hidden ? { ...style, 'stroke-dasharray': '1.6 0.9', opacity: 0.75 } : style);
}

const straight = (a: Vec, b: Vec, style: Attributes): string =>
  element('line', { x1: a.x, y1: a.y, x2: b.x, y2: b.y, ...style });

function dimShape({ a, b, ea, eb, label, vertical }: ProjectionDim, place: number, theme: Theme): string {
  const line = { stroke: theme.dim, 'stroke-width': theme.dimW };
  const extension = (from: Vec, to: Vec) => {
    const way = sub(to, from);
    return len(way) < 0.2 ? '' : straight(from, add(to, mul(norm(way), BEYOND)), line);
  };
  const along = norm(sub(b, a));
  const out = len(sub(b, a)) < SHORT ? along : mul(along, -1);
  const at = vertical ? newVec(a.x - TEXT_GAP, place) : newVec(place, a.y - TEXT_GAP);
  return [
    extension(ea, a),
    extension(eb, b),
    straight(a, b, line),
    Arrow(a, out, theme.dim),
    Arrow(b, mul(out, -1), theme.dim),
    textShape(label, at, { 'font-size': TEXT_SIZE, fill: theme.text }, vertical ? -90 : 0),
  ].join('');
}

/** The arrow points along the direction. */
export const Arrow = (tip: Vec, direction: Vec, color: string): string => arrowhead(tip, direction, color, ARROW);

const noteShape = ({ at, text, vertical }: ProjectionNote, theme: Theme): string =>
  textShape(text, at, { 'font-size': TEXT_SIZE, 'font-weight': 600, fill: theme.pass }, vertical ? 90 : 0);

/** Centred on the point, where its baseline is, and turned about it (degrees). */
function textShape(text: string, { x, y }: Vec, style: Attributes, angle = 0): string {
  const transform = angle === 0 ? undefined : `rotate(${angle} ${plainNumber(x)} ${plainNumber(y)})`;
  return element('text', { x, y, 'text-anchor': 'middle', ...SCENE_FONT, ...style, transform }, escapeMarkup(text));
}
