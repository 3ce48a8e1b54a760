// Reads letters out of TrueType fonts: their outlines and widths, without hints, kerning or variations.
import { characterMap } from './characterMap.ts';
import { type GlyphPoint, glyphReader } from './glyphOutline.ts';

/** In font units, of which `unitsPerEm` make the size of a text; y grows upwards. Reads the file's bytes as it is asked. */
export interface ParsedFont {
  unitsPerEm: number;
  ascender: number;
  /** Below zero. */
  descender: number;
  /** 0, the sign for a missing one, when the font has none for the character. */
  glyphIndex(codePoint: number): number;
  advance(glyph: number): number;
  contours(glyph: number): GlyphPoint[][];
}

const TABLES = ['head', 'hhea', 'maxp', 'hmtx', 'cmap', 'loca', 'glyf'] as const;
type Tables = Record<(typeof TABLES)[number], number>;

const COLLECTION = 0x74746366; // "ttcf"
const VERSIONS = [0x00010000, 0x74727565]; // "true"

/**
 * Reads a font, in a collection the first one. Null for other files, also for fonts whose outlines are PostScript's.
 */
export function parseTtf(bytes: Uint8Array): ParsedFont | null {
  if (bytes.length < 12) return null;
  const data = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const start = data.getUint32(0) === COLLECTION ? data.getUint32(12) : 0;
  if (!VERSIONS.includes(data.getUint32(start))) return null;
  const tables = tableOffsets(data, start);
  if (!isWhole(tables)) return null;
  const { head, hhea, maxp, hmtx, cmap, loca, glyf } = tables;
  const longMetrics = data.getUint16(hhea + 34);
  const hasLongOffsets = data.getInt16(head + 50) === 1;
  return {
    unitsPerEm: data.getUint16(head + 18),
    ascender: data.getInt16(hhea + 4),
    descender: data.getInt16(hhea + 6),
    glyphIndex: characterMap(data, cmap),
    // The glyphs after the long metrics are as wide as the last of them.
    advance: (glyph) => data.getUint16(hmtx + 4 * Math.min(glyph, longMetrics - 1)),
    contours: glyphReader(data, data.getUint16(maxp + 4), (glyph) =>
      hasLongOffsets ? glyf + data.getUint32(loca + 4 * glyph) : glyf + 2 * data.getUint16(loca + 2 * glyph),
    ),
  };
}

/** The tables by their tags, with their places from the start of the file. */
function tableOffsets(data: DataView, start: number): Partial<Tables> {
  const records = Array.from({ length: data.getUint16(start + 4) }, (_, i) => start + 12 + 16 * i);
  return Object.fromEntries(records.map((at) => [tagAt(data, at), data.getUint32(at + 8)]));
}

const tagAt = (data: DataView, at: number): string =>
  String.fromCharCode(...[0, 1, 2, 3].map((place) => data.getUint8(at + place)));

const isWhole = (tables: Partial<Tables>): tables is Tables => TABLES.every((name) => tables[name] !== undefined);
