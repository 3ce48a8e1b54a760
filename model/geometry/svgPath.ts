// Path data of symbols: reading, moving, mirroring and bounding it. Only upper-case (absolute) commands exist.
import { shortNumber } from '#model/rounding.ts';
import { type BBox, bboxOf, type Vec } from './geometry.ts';

/** How many numbers each command takes. */
export const CMD_ARGS = { M: 2, L: 2, H: 1, V: 1, C: 6, Q: 4, A: 7, Z: 0 } as const;
type PathCommand = keyof typeof CMD_ARGS;
export interface PathSegment {
  cmd: PathCommand;
  args: number[];
}
/** A point (x, y) goes to (ox + x·sx, oy + y·sy); a negative scale mirrors. */
export interface PathTransform {
  ox: number;
  oy: number;
  sx: number;
  sy: number;
}

/** The form in which coordinates are written into SVG: at most 3 decimals. */
export const coordinate = (value: number): string => shortNumber(value, 3);

export function parsePath(d: string): PathSegment[] {
  return [...d.matchAll(/([MLHVCQAZ])([^MLHVCQAZ]*)/g)].flatMap(([text, letter, run = '']) => {
    const cmd = letter as PathCommand;
    if (cmd === 'Z') return [{ cmd, args: [] }];
    const numbers = (run.match(/-?(?:\d+\.?\d*|\.\d+)(?:e-?\d+)?/g) ?? []).map(Number);
    const count = CMD_ARGS[cmd];
    if (numbers.length === 0 || numbers.length % count !== 0) throw new Error(`Bozuk path komutu: ${text}`);
    return Array.from({ length: numbers.length / count }, (_, group): PathSegment => {
      const args = numbers.slice(group * count, (group + 1) * count);
      return { cmd: cmd === 'M' && group > 0 ? 'L' : cmd, args };
    });
  });
}

export function transformPath(d: string, t: PathTransform): string {
  const x = (value: number) => coordinate(t.ox + value * t.sx);
  const y = (value: number) => coordinate(t.oy + value * t.sy);
  const write = ({ cmd, args }: PathSegment): string[] => {
    if (cmd === 'H') return args.map(x);
    if (cmd === 'V') return args.map(y);
    if (cmd !== 'A') return args.map((value, i) => (i % 2 === 0 ? x(value) : y(value)));
    const [rx = 0, ry = 0, rotation = 0, large = 0, sweep = 0, endX = 0, endY = 0] = args;
    const radii = [coordinate(rx * Math.abs(t.sx)), coordinate(ry * Math.abs(t.sy))];
    const turned = t.sx * t.sy < 0 ? 1 - sweep : sweep;
    return [...radii, String(rotation), String(large), String(turned), x(endX), y(endY)];
  };
  return parsePath(d)
    .map((segment) => segment.cmd + write(segment).join(' '))
    .join(' ');
}

/** Straight lines through the points. */
export function linePath(points: readonly Vec[], write: (value: number) => string = coordinate): string {
  return points.map(({ x, y }, i) => `${i === 0 ? 'M' : 'L'}${write(x)} ${write(y)}`).join(' ');
}

/** Pushes 25 points of an SVG arc without rotation, both ends included; only the end when a radius is 0. */
export function sampleArc(
  x1: number,
  y1: number,
  rx: number,
  ry: number,
  large: number,
  sweep: number,
  x2: number,
  y2: number,
  push: (x: number, y: number) => void,
): void {
  if (rx === 0 || ry === 0) {
    push(x2, y2);
    return;
  }
  const [dx, dy] = [(x1 - x2) / 2, (y1 - y2) / 2];
  // Radii too small for the chord grow until the arc is a half ellipse.
  const growth = Math.sqrt(Math.max(1, (dx / rx) ** 2 + (dy / ry) ** 2));
  const [a, b] = [Math.abs(rx) * growth, Math.abs(ry) * growth];
  const reach = (a * dy) ** 2 + (b * dx) ** 2;
  const offset = reach === 0 ? 0 : Math.sqrt(Math.max(0, ((a * b) ** 2 - reach) / reach));
  const side = large === sweep ? -offset : offset;
  const [cx, cy] = [(side * a * dy) / b, (-side * b * dx) / a];
  const start = Math.atan2((dy - cy) / b, (dx - cx) / a);
  let turn = Math.atan2((-dy - cy) / b, (-dx - cx) / a) - start;
  if (sweep === 0 && turn > 0) turn -= 2 * Math.PI;
  if (sweep !== 0 && turn < 0) turn += 2 * Math.PI;
  for (let i = 0; i <= 24; i += 1) {
    const angle = start + (turn * i) / 24;
    push(cx + (x1 + x2) / 2 + a * Math.cos(angle), cy + (y1 + y2) / 2 + b * Math.sin(angle));
  }
}

/** Bézier curves count with their control points: never too small, and exact for every built-in symbol. */
export function pathBounds(d: string): BBox {
  const points: Vec[] = [];
  let at: Vec = { x: 0, y: 0 };
  let start = at;
  for (const { cmd, args } of parsePath(d)) {
    const [x = 0, y = 0] = args.slice(-2);
    if (cmd === 'A') {
      const [rx = 0, ry = 0, , large = 0, sweep = 0] = args;
      sampleArc(at.x, at.y, rx, ry, large, sweep, x, y, (px, py) => points.push({ x: px, y: py }));
    }
    if (cmd === 'C' || cmd === 'Q') {
      for (let i = 0; i < args.length; i += 2) points.push({ x: args[i] ?? 0, y: args[i + 1] ?? 0 });
    }
    if (cmd === 'Z') at = start;
    else if (cmd === 'H') at = { x, y: at.y };
    else if (cmd === 'V') at = { x: at.x, y: x };
    else at = { x, y };
    if (cmd === 'M') start = at;
    points.push(at);
  }
  return bboxOf(points);
}
