// One side of a weld symbol: its glyph and everything that is written around it.
import { newVec } from '#model/geometry/geometry.ts';
import { linePath, transformPath } from '#model/geometry/svgPath.ts';
import { measureText } from '#model/geometry/textWidth.ts';
import type { Bilingual } from '#model/language.ts';
import { oneOf, textOf } from '#model/read.ts';
import { CONTOUR_GLYPHS, GLYPH_SIZE, type Glyph, getGlyph } from './symbolGlyphs.ts';
import { capHeight, type SymbolSheet } from './symbolItems.ts';
import { type SymbolSetting, TEXT_GAP } from './symbolSetting.ts';
import {
  asLengthText,
  asSizeText,
  awsLengthText,
  awsSizeText,
  formatNumber,
  isoLengthText,
  isoSizeText,
  marked,
} from './symbolTexts.ts';
import { CONTOURS, type WeldSide, type WeldType } from './weldSymbol.ts';
import { mapToStandard } from './weldTypeMaps.ts';

/** A weld type that the standard lacks, drawn as its nearest one. */
export interface Approximation {
  side: 'arrow' | 'other';
  from: string;
  to: WeldType;
  note?: string;
}
export interface SymbolNotes {
  warnings: string[];
  approximations: Approximation[];
}
export interface DrawnSide {
  side: WeldSide;
  glyph: Glyph;
  sizeText: string;
  lengthText: string;
}
/** Where a side stands: above (−1) or below (+1) its base line, or centred on it with all marks above. */
export interface SidePlace {
  dir: number;
  base: number;
  /** To the right, for staggered welds. */
  shift: number;
  isCentred: boolean;
}
/** The places along the reference line that both sides share. */
export interface SymbolColumns {
  center: number;
  /** The ends of the room for the glyphs. */
  left: number;
  right: number;
  /** Room for the Z before each length text of staggered welds; 0 without. */
  zMark: number;
}

/** Between a root gap in its groove and the middle of the strokes beside it. */
const GROOVE_CLEARANCE = 0.3;

/** The baseline of a text that lies beyond an edge, above or below it. */
export const baselineBeyond = (edge: number, dir: number, gap: number, setting: SymbolSetting): number =>
  dir < 0 ? edge - gap : edge + gap + setting.capHeight;

/** Null for no side, and for a weld type that no standard lists: it has no glyph, so the side is left out. */
export function resolveSide(
  side: WeldSide | null | undefined,
  key: Approximation['side'],
  setting: SymbolSetting,
  notes: SymbolNotes,
): DrawnSide | null {
  if (!side) return null;
  const from = textOf(side.weldType);
  const warn = (warning: Bilingual) => notes.warnings.push(warning[setting.language]);
  const mapping = mapToStandard(from, setting.standard, setting.language);
  const glyph = mapping && getGlyph(mapping.type);
  if (!glyph) {
    warn({ tr: `Tanınmayan kaynak tipi çizilmedi: ${from}`, en: `Unknown weld type not drawn: ${from}` });
    return null;
  }
  const contour = textOf(side.contour);
  if (contour !== '' && !CONTOURS.some((known) => known === contour)) {
    warn({ tr: `Tanınmayan kontur çizilmedi: ${contour}`, en: `Unknown contour not drawn: ${contour}` });
  }
  if (mapping.approximated) {
    notes.approximations.push({ side: key, from, to: mapping.type, note: mapping.note });
    const change = `${from} → ${mapping.type}`;
    warn({
      tr: `${change} (${setting.standard} için yaklaşık)`,
      en: `${change} (approximate for ${setting.standard})`,
    });
  }
  return { side, glyph, ...sideTexts(side, setting) };
}

function sideTexts(side: WeldSide, { standard, units, inchFraction, format }: SymbolSetting) {
  if (standard === 'ISO2553') {
    return { sizeText: isoSizeText(side.size, format, side.rootFace), lengthText: isoLengthText(side, format) };
  }
  if (standard === 'AS') return { sizeText: asSizeText(side.size), lengthText: asLengthText(side) };
  return {
    sizeText: awsSizeText(side.size, units, inchFraction),
    lengthText: awsLengthText(side, units, inchFraction),
  };
}

export function drawSide(
  sheet: SymbolSheet,
  { side, glyph, sizeText, lengthText }: DrawnSide,
  { dir, base, shift, isCentred }: SidePlace,
  columns: SymbolColumns,
  setting: SymbolSetting,
): void {
  const { scale, fontSize } = setting;
  const x = columns.center + shift;
  const seatY = (isCentred ? glyph.centerY : undefined) ?? GLYPH_SIZE;
  const height = (seatY - glyph.topY) * scale;
  /** Glyphs and contours below the line are mirrored. */
  const placed = (d: string, y: number) =>
    transformPath(d, { ox: x - glyph.seat.x * scale, oy: y, sx: scale, sy: -dir * scale });

  for (const path of glyph.paths) sheet.path('glyph', placed(path.d, base + dir * seatY * scale), path.fill);

  // A gap too wide for its groove joins the marks outside.
  const gap = isCentred ? '' : marked('', side.rootGap, setting.format);
  const small = 0.8 * fontSize;
  const [left, right, bottom] = glyph.gapRoom ?? [0, 0, 0];
  const isInGroove = measureText(gap, small) <= (right - left) * scale - 2 * GROOVE_CLEARANCE;
  if (isInGroove) {
    const gapX = x + ((left + right) / 2 - glyph.seat.x) * scale;
    const floor = base + dir * (seatY - bottom) * scale;
    sheet.text('root-gap', gap, gapX, dir < 0 ? floor : floor + capHeight(small), 'middle', small);
  }

  // The marks pile up outwards, each beyond the edge of the one before.
  let edge = base + dir * height;
  const contour = CONTOUR_GLYPHS[oneOf(side.contour, CONTOURS, 'as-welded')];
  if (contour.d !== null) {
    edge += dir * 0.8;
    sheet.path('contour', placed(contour.d, edge));
    edge += dir * contour.height * scale;
  }
  const angle = marked('', side.angle, (degrees) => formatNumber(degrees, 1), '°');
  for (const [role, text] of [
    ['finish', textOf(side.finish)],
    ['root-gap', isInGroove ? '' : gap],
    ['angle', angle],
  ] as const) {
    if (text === '') continue;
    sheet.text(role, text, x, baselineBeyond(edge, dir, 0.7, setting), 'middle');
    edge += dir * (0.7 + setting.capHeight);
  }

  const y = baselineBeyond(base, dir, 0.9, setting);
  sheet.text('size', sizeText, columns.left - TEXT_GAP + shift, y, 'end');
  const start = columns.right + TEXT_GAP;
  if (columns.zMark > 0 && lengthText !== '') sheet.path('stagger', letterZ(start, y, setting));
  sheet.text('length', lengthText, start + columns.zMark, y, 'start');
}

function letterZ(x: number, y: number, { capHeight: height }: SymbolSetting): string {
  const [left, right] = [x, x + 1.6];
  return linePath([newVec(left, y - height), newVec(right, y - height), newVec(left, y), newVec(right, y)]);
}
