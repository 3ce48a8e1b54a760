// How parts are drawn: outlines with their hatching, sections, welds and passes.
import type { Part as PartRecord, PassPart, SectionPart, ShapePart, ShapeStyle } from '#model/drawing/objects.ts';
import { localOutline, worldHole, worldPolygon, worldStroke } from '#model/drawing/parts/outline.ts';
import { worldEdges } from '#model/drawing/parts/partEdges.ts';
import { add, clamp, clean, dot, mul, norm, sub, toWorld, type Vec } from '#model/geometry/geometry.ts';
import { area, polygonCentroid } from '#model/geometry/polygon.ts';
import { element, escapeMarkup } from '#model/markup.ts';
import { textOf } from '#model/read.ts';
import { numberOnPaper } from './passNumber.ts';
import { definitionUrl, pointList, ringPath } from './svg.ts';
import { SCENE_FONT, type Theme } from './theme.ts';

/** How far an axis line runs past both ends of its axis. */
export const AXIS_OVERSHOOT = 3.5;

/** Empty for a part without geometry. */
export function Part(part: PartRecord, prefix: string, theme: Theme, passPrefix: string): string {
  if (worldPolygon(part).length === 0) return '';
  return element('g', { 'data-id': part.id }, drawn(part, prefix, theme, passPrefix));
}

function drawn(part: PartRecord, prefix: string, theme: Theme, passPrefix: string): string {
  if (part.type === 'pass') return pass(part, prefix, theme, passPrefix);
  const isRing = part.type === 'section' || part.type === 'shape';
  if (isRing && part.seam) return seam(part, theme) + axes(part, theme);
  return (part.type === 'section' ? section(part, prefix, theme) : outline(part, prefix, theme)) + axes(part, theme);
}

const hatchOf = (part: PartRecord, prefix: string) =>
  definitionUrl(prefix, 'hatch', part.hatch === 'down' ? 'down' : 'up');

/** What a style fills the outline with; plates, tubes and rods are hatched. */
function fillsOf(part: PartRecord, style: ShapeStyle, prefix: string, theme: Theme): string[] {
  if (style === 'black') return [theme.line];
  if (style === 'solid') return [definitionUrl(prefix, 'fill')];
  return style === 'hatch' ? [definitionUrl(prefix, 'fill'), hatchOf(part, prefix)] : [];
}

function outline(part: PartRecord, prefix: string, theme: Theme): string {
  const style = (part.type === 'shape' && part.style) || 'hatch';
  const points = pointList(worldPolygon(part));
  const fills = fillsOf(part, style, prefix, theme).map((fill) => element('polygon', { points, fill }));
  const stroke = {
    fill: 'none',
    stroke: theme.line,
    'stroke-width': theme.lineW * (style === 'ring' ? 2.4 : 1),
    'stroke-linejoin': 'round',
    'stroke-dasharray': style === 'dashed' ? '6 3' : undefined,
  };
  const { closed, runs } = worldStroke(part);
  const lines = closed
    ? [element('polygon', { points, ...stroke })]
    : runs.map((run) => element('polyline', { points: pointList(run), ...stroke, 'stroke-linecap': 'round' }));
  return [...fills, ...lines].join('');
}

function rings(part: SectionPart | ShapePart): string {
  const hole = part.type === 'section' ? worldHole(part) : undefined;
  return ringPath(worldPolygon(part)) + (hole?.length ? ringPath(hole) : '');
}

function section(part: SectionPart, prefix: string, theme: Theme): string {
  const d = rings(part);
  const fills = [definitionUrl(prefix, 'fill'), hatchOf(part, prefix)];
  const stroke = { stroke: theme.line, 'stroke-width': theme.lineW, 'stroke-linejoin': 'round' };
  const filled = fills.map((fill) => element('path', { d, fill, 'fill-rule': 'evenodd' }));
  return filled.join('') + element('path', { d, fill: 'none', 'fill-rule': 'evenodd', ...stroke });
}

/** A weld that is drawn as a shape or a section. */
function seam(part: SectionPart | ShapePart, theme: Theme): string {
  const stroke = { stroke: theme.pass, 'stroke-width': theme.lineW * 1.25, 'stroke-linejoin': 'round' };
  return element('path', { d: rings(part), fill: '#ffffff', 'fill-rule': 'evenodd', ...stroke });
}

function axes(part: PartRecord, theme: Theme): string {
  const stroke = { stroke: theme.line, 'stroke-width': theme.lineW * 0.55, 'stroke-dasharray': '5 1.1 0.9 1.1' };
  const lines = worldEdges(part).flatMap(({ kind, a, b }) => {
    if (kind !== 'axis') return [];
    // Several parts draw the same axis, as both walls of a pipe do: drawn one way and counted from one place, their dashes
    // leave the same gaps.
    const [first, last] = (clean(a.x - b.x) || a.y - b.y) > 0 ? [b, a] : [a, b];
    const along = norm(sub(last, first));
    const over = mul(along, AXIS_OVERSHOOT);
    const [from, to] = [sub(first, over), add(last, over)];
    const place = { x1: from.x, y1: from.y, x2: to.x, y2: to.y };
    return [element('line', { ...place, ...stroke, 'stroke-dashoffset': clean(dot(from, along)) })];
  });
  return lines.join('');
}

/** The height of a pass's label by the size of its outline. */
export const passLabelSize = (pts: readonly Vec[]): number => clamp(0.62 * Math.sqrt(area(pts)), 1.3, 3.8);
export const passStrokeWidth = (pts: readonly Vec[], scale = 1): number =>
  clamp(0.1 * scale * Math.sqrt(area(pts)), 0.16, 0.42);

function pass(part: PassPart, prefix: string, theme: Theme, passPrefix: string): string {
  const { role } = part;
  const local = localOutline(part);
  const color = part.side === 'B' ? theme.passB : theme.pass;
  const width = passStrokeWidth(local, theme.passScale);
  const sideFill = part.side === 'B' ? definitionUrl(prefix, 'sideB') : '#ffffff';
  const body = element('polygon', {
    points: pointList(worldPolygon(part)),
    fill: role === 'penetration' ? definitionUrl(prefix, 'pen') : sideFill,
    'fill-opacity': role === 'backGouging' ? 0.55 : undefined,
    stroke: color,
    'stroke-width': role === 'root' ? width * 1.9 : width,
    'stroke-linejoin': 'round',
    'stroke-dasharray': role === 'backGouging' ? `${3 * width} ${2 * width}` : undefined,
  });
  const label = passPrefix + textOf(part.number);
  const usual = {
    at: toWorld(part, polygonCentroid(local)),
    size: passLabelSize(local) * (label.length > 2 ? 0.82 : 1),
  };
  const { at, size } =
    theme.numberHeight === undefined ? usual : numberOnPaper(worldPolygon(part), label, usual, theme.numberHeight);
  const place = { ...at, 'text-anchor': 'middle', 'dominant-baseline': 'central', 'font-size': size };
  return body + element('text', { ...place, ...SCENE_FONT, fill: color }, escapeMarkup(label));
}
