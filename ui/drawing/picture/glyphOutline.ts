// The outlines of a TrueType font's glyphs.
import type { Vec } from '#model/geometry/geometry.ts';

export interface GlyphPoint extends Vec {
  /** False for the control point of a quadratic curve. */
  on: boolean;
}
type Contours = GlyphPoint[][];

/** Glyphs are made of others, these again of others: at this depth one must contain itself. */
const MAX_DEPTH = 8;

/** Glyph number `glyph` lies between its own offset and the next one's. */
export function glyphReader(data: DataView, count: number, offsetOf: (glyph: number) => number) {
  const contours = (glyph: number, depth = 0): Contours => {
    if (glyph < 0 || glyph >= count || depth > MAX_DEPTH) return [];
    const start = offsetOf(glyph);
    if (offsetOf(glyph + 1) <= start) return []; // as a space
    const length = data.getInt16(start);
    const bytes = new Reader(data, start + 10); // after the box, which outlines don't need
    return length < 0 ? composed(bytes, (part) => contours(part, depth + 1)) : outline(bytes, length);
  };
  return (glyph: number): Contours => contours(glyph);
}

/** Reads one value after the other. Past the end of the file it throws. */
class Reader {
  readonly #data: DataView;
  #at: number;
  constructor(data: DataView, at: number) {
    this.#data = data;
    this.#at = at;
  }
  #pass(bytes: number): number {
    this.#at += bytes;
    return this.#at - bytes;
  }
  skip(bytes: number): void {
    this.#pass(bytes);
  }
  uint8 = () => this.#data.getUint8(this.#pass(1));
  int8 = () => this.#data.getInt8(this.#pass(1));
  uint16 = () => this.#data.getUint16(this.#pass(2));
  int16 = () => this.#data.getInt16(this.#pass(2));
  /** 2 bits before the point, 14 after it. */
  share = () => this.int16() / 2 ** 14;
}

const ON = 1;
const REPEAT = 8;
/**
 * Flags of each coordinate, which is stored as its distance from the last one. `short`: in one byte, whose sign is plus with
 * `same`. Without `short`, `same` means that there is no distance, and nothing is stored.
 */
const X = { short: 2, same: 16 };
const Y = { short: 4, same: 32 };

function outline(bytes: Reader, length: number): Contours {
  if (length === 0) return [];
  const ends = Array.from({ length }, bytes.uint16);
  const count = (ends.at(-1) ?? 0) + 1;
  bytes.skip(bytes.uint16()); // hints
  const flags: number[] = [];
  while (flags.length < count) {
    const flag = bytes.uint8();
    for (let times = flag & REPEAT ? bytes.uint8() : 0; times >= 0; times -= 1) flags.push(flag);
  }
  flags.length = count;
  const [xs, ys] = [coordinates(bytes, flags, X), coordinates(bytes, flags, Y)];
  const points = flags.map((flag, i) => ({ x: xs[i] ?? 0, y: ys[i] ?? 0, on: (flag & ON) !== 0 }));
  return ends.map((end, i) => points.slice(i === 0 ? 0 : (ends[i - 1] ?? 0) + 1, end + 1));
}

function coordinates(bytes: Reader, flags: number[], { short, same }: typeof X): number[] {
  let value = 0;
  return flags.map((flag) => {
    const isSame = (flag & same) !== 0;
    if (flag & short) value += isSame ? bytes.uint8() : -bytes.uint8();
    else if (!isSame) value += bytes.int16();
    return value;
  });
}

const WORDS = 1;
const IS_OFFSET = 2;
const MORE = 32;

/** A glyph made like an accented letter: others' outlines, moved and scaled. */
function composed(bytes: Reader, contoursOf: (glyph: number) => Contours): Contours {
  const whole: Contours = [];
  for (let flags = MORE; flags & MORE; ) {
    flags = bytes.uint16();
    const part = bytes.uint16();
    const argument = flags & WORDS ? bytes.int16 : bytes.int8;
    const place = [argument(), argument()] as const;
    const [dx, dy] = flags & IS_OFFSET ? place : [0, 0]; // else points that shall meet
    const [a, b, c, d] = transform(bytes, flags);
    const placed = ({ x, y, on }: GlyphPoint) => ({ x: a * x + c * y + dx, y: b * x + d * y + dy, on });
    for (const contour of contoursOf(part)) whole.push(contour.map(placed));
  }
  return whole;
}

function transform(bytes: Reader, flags: number): [a: number, b: number, c: number, d: number] {
  if (flags & 8) {
    const scale = bytes.share();
    return [scale, 0, 0, scale];
  }
  if (flags & 64) return [bytes.share(), 0, 0, bytes.share()];
  if (flags & 128) return [bytes.share(), bytes.share(), bytes.share(), bytes.share()];
  return [1, 0, 0, 1];
}
