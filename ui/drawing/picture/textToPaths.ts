// Texts drawn as the outlines of their letters: a file needs no font to show them.
import type { Vec } from '#model/geometry/geometry.ts';
import { shortNumber } from '#model/rounding.ts';
import type { GlyphPoint } from './glyphOutline.ts';
import { inherited, newElement, num, SVG_NS, setAttributes } from './svgDocument.ts';
import type { ParsedFont } from './trueType.ts';

/** The size of texts that name none. */
const DEFAULT_SIZE = 3.5;

/** Stand for a sign that few fonts have, and that every pipe's diameter begins with. */
const LIKE: Partial<Record<string, string>> = { '⌀': 'Ø' };

function glyphsOf(font: ParsedFont, text: string): number[] {
  const glyph = (character: string) => font.glyphIndex(character.codePointAt(0) ?? 0);
  return Array.from(text, (character) => glyph(character) || glyph(LIKE[character] ?? character));
}

/** The width of the text, in the unit of its size. */
export function textAdvance(font: ParsedFont, text: string, size: number): number {
  const widths = glyphsOf(font, text).map(font.advance);
  return (widths.reduce((sum, width) => sum + width, 0) * size) / font.unitsPerEm;
}

interface TextStyle {
  size: number;
  /** What of the text lies on its point: the line that letters stand on, or the middle between their highest and lowest. */
  baseline: 'alphabetic' | 'central';
}

export function textToPathData(
  font: ParsedFont,
  text: string,
  x: number,
  y: number,
  { size, baseline }: TextStyle,
): string {
  const k = size / font.unitsPerEm;
  const line = baseline === 'central' ? y + ((font.ascender + font.descender) / 2) * k : y;
  let pen = x;
  return glyphsOf(font, text)
    .map((glyph) => {
      const from = pen;
      pen += font.advance(glyph) * k;
      const place = ({ x: px, y: py }: Vec) => `${shortNumber(from + px * k, 3)} ${shortNumber(line - py * k, 3)}`;
      return font
        .contours(glyph)
        .map((contour) => contourPath(contour, place))
        .join('');
    })
    .join('');
}

const middle = (a: Vec, b: Vec): Vec => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });

/** Between two control points in a row the curve passes their middle. */
function contourPath(contour: readonly GlyphPoint[], place: (point: Vec) => string): string {
  const first = Math.max(
    0,
    contour.findIndex(({ on }) => on),
  );
  const [begin, next] = [contour[first], contour[(first + 1) % contour.length]];
  if (!begin || !next) return '';
  const start = begin.on ? begin : middle(begin, next);
  let control: Vec | undefined;
  let path = `M${place(start)}`;
  for (const point of [...contour.slice(first + 1), ...contour.slice(0, first + 1)]) {
    if (control) path += `Q${place(control)} ${place(point.on ? point : middle(control, point))}`;
    else if (point.on) path += `L${place(point)}`;
    control = point.on ? undefined : point;
  }
  return `${path}${control ? `Q${place(control)} ${place(start)}` : ''}Z`;
}

interface Segment {
  text: string;
  size: number;
  /** Downwards, for it and all after it. */
  shift: number;
}

function segmentsOf(text: Element, size: number): Segment[] {
  return [...text.childNodes].flatMap((node) => {
    const content = node.textContent ?? '';
    if (node.nodeType === Node.TEXT_NODE) return [{ text: content, size, shift: 0 }];
    if (!(node instanceof Element) || node.localName !== 'tspan') return [];
    const own = (name: string) => num(node.getAttribute(name));
    return [{ text: content, size: own('font-size') ?? size, shift: own('dy') ?? 0 }];
  });
}

/** Puts a path in the place of every text under the root. Outlines around letters are left out. */
export function textToPathsInSvg(root: Element, font: ParsedFont): void {
  for (const text of [...root.getElementsByTagNameNS(SVG_NS, 'text')]) text.replaceWith(pathOf(text, font));
}

const KEPT = ['transform', 'opacity', 'class', 'data-role', 'data-id'];

function pathOf(text: Element, font: ParsedFont): Element {
  const segments = segmentsOf(text, num(inherited(text, 'font-size')) ?? DEFAULT_SIZE);
  const baseline = inherited(text, 'dominant-baseline') === 'central' ? 'central' : 'alphabetic';
  const widths = segments.map((segment) => textAdvance(font, segment.text, segment.size));
  const width = widths.reduce((sum, part) => sum + part, 0);
  const share = { middle: 0.5, end: 1 }[inherited(text, 'text-anchor') ?? ''] ?? 0;
  let x = (num(text.getAttribute('x')) ?? 0) - share * width;
  let y = num(text.getAttribute('y')) ?? 0;
  let d = '';
  for (const [i, segment] of segments.entries()) {
    y += segment.shift;
    d += textToPathData(font, segment.text, x, y, { size: segment.size, baseline });
    x += widths[i] ?? 0;
  }
  const path = newElement('path');
  setAttributes(path, { d, fill: inherited(text, 'fill') ?? '#000' });
  for (const name of KEPT) {
    const value = text.getAttribute(name);
    if (value !== null) path.setAttribute(name, value);
  }
  const title = newElement('title');
  title.textContent = text.textContent;
  path.append(title);
  return path;
}
