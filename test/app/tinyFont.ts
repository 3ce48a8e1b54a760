// A TrueType font of a few signs, 1000 units high: enough to tell whether a font is read rightly.

const u16 = (...values: number[]) => values.flatMap((value) => [(value >> 8) & 255, value & 255]);
const u32 = (...values: number[]) => values.flatMap((value) => u16(value >>> 16, value));
const zeros = (count: number) => Array<number>(count).fill(0);

type Point = readonly [x: number, y: number];

/** One contour. Each step takes as few bytes as it can. */
function outline(points: readonly Point[], on = 1): number[] {
  const steps = points.map(([x, y], i): Point => [x - (points[i - 1]?.[0] ?? 0), y - (points[i - 1]?.[1] ?? 0)]);
  const kind = (step: number) => (step === 0 ? 16 : Math.abs(step) > 255 ? 0 : step > 0 ? 18 : 2);
  const bytes = (step: number) => (step === 0 ? [] : Math.abs(step) > 255 ? u16(step) : [Math.abs(step)]);
  const flags = steps.map(([dx, dy]) => on + kind(dx) + 2 * kind(dy));
  const [xs, ys] = [steps.flatMap(([dx]) => bytes(dx)), steps.flatMap(([, dy]) => bytes(dy))];
  return [...u16(1, 0, 0, 0, 0, points.length - 1, 0), ...flags, ...xs, ...ys];
}

// biome-ignore format: corners by columns
const square = (size: number): Point[] => [[0, 0], [size, 0], [size, size], [0, size]];
/** A glyph made of parts with their flags, their numbers and places, and what these flags add. */
const composed = (...parts: number[][]) => [...u16(-1, 0, 0, 0, 0), ...parts.flat()];

// biome-ignore format: a table is read by columns
const GLYPHS: readonly [character: string, advance: number, glyph: number[]][] = [
  ['',  500, outline(square(400))],
  [' ', 250, []],
  ['A', 600, outline([[0, 0], [600, 0], [300, 700]])],
  ['.', 200, outline(square(100), 0)], // has control points only
  ['Ȧ', 600, composed([...u16(2 + 32, 2), 0, 0], u16(1 + 2 + 8, 3, 275, 750, 2 ** 13))], // the dot at half its size
  ['Ø', 700, composed([...u16(2 + 64, 2), 100, 256 - 20, ...u16(-(2 ** 14), 2 ** 14)])], // mirrored
  ['𝐀', 600, composed([...u16(2, 6), 0, 0])], // contains itself
];

/** The table for all characters, or the older one for the first 65,536. */
function characterMap(format: 4 | 12): number[] {
  const signs = GLYPHS.map(([character], glyph): Point => [character.codePointAt(0) ?? 0xffff, glyph])
    .filter(([code]) => format === 12 || code < 2 ** 16)
    .sort(([a], [b]) => a - b);
  if (format === 12)
    return [...u16(12, 0), ...u32(0, 0, signs.length), ...signs.flatMap(([code, glyph]) => u32(code, code, glyph))];
  const size = 2 * signs.length;
  const codes = u16(...signs.map(([code]) => code));
  // The first sign is found by a shift, the others in a list of glyphs.
  const shifts = u16(...signs.map(([code, glyph], i) => (i === 0 ? glyph - code : 0)));
  const lists = u16(...signs.map((_, i) => (i === 0 ? 0 : size)));
  const glyphs = u16(...signs.map(([, glyph]) => glyph));
  return [...u16(4, 0, 0, size, 0, 0, 0), ...codes, 0, 0, ...codes, ...shifts, ...lists, ...glyphs];
}

export function tinyFont(format: 4 | 12 = 12): Uint8Array<ArrayBuffer> {
  const glyphs = GLYPHS.map(([, , glyph]) => [...glyph, ...zeros(glyph.length % 2)]);
  const offsets = [0, ...glyphs.map((_, i) => glyphs.slice(0, i + 1).flat().length / 2)];
  const tables = {
    head: [...zeros(18), ...u16(1000), ...zeros(34)],
    hhea: [...zeros(4), ...u16(900, -300), ...zeros(26), ...u16(GLYPHS.length)],
    maxp: [...u32(0x10000), ...u16(GLYPHS.length)],
    hmtx: GLYPHS.flatMap(([, advance]) => u16(advance, 0)),
    cmap: [...u16(0, 1, 3, format === 4 ? 1 : 10), ...u32(12), ...characterMap(format)],
    loca: u16(...offsets),
    glyf: glyphs.flat(),
  };
  const entries = Object.entries(tables);
  const head = [...u32(0x10000), ...u16(entries.length, 0, 0, 0)];
  let at = head.length + 16 * entries.length;
  for (const [tag, { length }] of entries) {
    head.push(...new TextEncoder().encode(tag), ...u32(0, at, length));
    at += length;
  }
  return new Uint8Array([...head, ...entries.flatMap(([, table]) => table)]);
}
