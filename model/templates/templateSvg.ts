// A cutting template as one picture in true size, and the name of its file.
import { coordinate } from '#model/geometry/svgPath.ts';
import type { BranchParams } from '#model/joints/branch/branchParams.ts';
import { type Attributes, element, escapeMarkup } from '#model/markup.ts';
import { shortNumber } from '#model/rounding.ts';
import type { SheetPrimitive, TemplateSheet } from './sheet.ts';

export function templateSvg({ width, height, prims }: TemplateSheet): string {
  const [w, h] = [width, height].map(coordinate);
  const root = {
    xmlns: 'http://www.w3.org/2000/svg',
    width: `${w}mm`,
    height: `${h}mm`,
    viewBox: `0 0 ${w} ${h}`,
    'font-family': 'Helvetica, Arial, sans-serif',
  };
  const paper = draw('rect', { x: 0, y: 0, width, height, fill: '#ffffff' });
  return element('svg', root, `\n${[paper, ...prims.map(primitiveSvg)].join('\n')}\n`);
}

const draw = (name: string, attributes: Attributes, content?: string): string =>
  element(name, attributes, content, coordinate);

function primitiveSvg(prim: SheetPrimitive): string {
  if (prim.k === 'text') {
    const { x, y, size, bold, anchor = 'start', color = '#000', text } = prim;
    const font = { 'font-size': size, 'font-weight': bold ? 'bold' : undefined, 'text-anchor': anchor };
    return draw('text', { x, y, ...font, fill: color }, escapeMarkup(text));
  }
  const { w, color = '#000' } = prim;
  const stroke = w > 0 ? { stroke: color, 'stroke-width': w } : { stroke: 'none' };
  if (prim.k === 'line') {
    const [[x1, y1], [x2, y2]] = [prim.a, prim.b];
    return draw('line', { x1, y1, x2, y2, ...stroke, 'stroke-dasharray': prim.dash?.join(' ') });
  }
  const { fill = 'none' } = prim;
  if (prim.k === 'rect') {
    return draw('rect', { x: prim.x, y: prim.y, width: prim.wd, height: prim.ht, fill, ...stroke });
  }
  const points = prim.pts.map((point) => point.map(coordinate).join(',')).join(' ');
  return draw(prim.closed ? 'polygon' : 'polyline', { points, fill, ...stroke, 'stroke-linejoin': 'round' });
}

/** Without an extension, and the same in both languages: "kurt-agzi-60,3x4-D114,3-90". */
export function templateFileName({ D, d, t, theta }: BranchParams): string {
  // A diameter that was limited or typed in inches may end in stray digits.
  const size = (value: number) => shortNumber(value, 4).replace('.', ',');
  return `kurt-agzi-${size(d)}x${size(t)}-D${size(D)}-${shortNumber(theta, 4)}`;
}
