// How a weld symbol is to be laid out: the options and the measures that all its pieces share.
import type { Language } from '#model/language.ts';
import type { Units } from '#model/lengths.ts';
import { GLYPH_SIZE } from './symbolGlyphs.ts';
import { capHeight } from './symbolItems.ts';
import { lengthFormatter } from './symbolTexts.ts';
import type { SymbolStandard } from './weldSymbol.ts';

/** Lengths in millimetres, angles in degrees. */
export interface SymbolLayoutOptions {
  fontSize?: number;
  symbolSize?: number;
  lineWidth?: number;
  arrowLength?: number;
  /** Below the reference line. */
  arrowAngle?: number;
  /** The tail lies at the other end. */
  arrowDirection?: 'left' | 'right';
  /** ISO system A: where the identification line lies. */
  isoDashedBelow?: boolean;
  isoDashGap?: number;
  /** B has one line only, with the arrow side below it. */
  isoSystem?: 'A' | 'B';
  /** The units of the texts; AS always writes millimetres. */
  units?: Units;
  /** Used without `units`. */
  awsUnits?: Units;
  inchFraction?: number;
  tailArm?: number;
  minReferenceLength?: number;
  /** Without arrowhead, all-around circle and field flag too. */
  noArrow?: boolean;
  noTail?: boolean;
  /** The language of the warnings; Turkish without it. */
  language?: Language;
}

/** The room between a text and what stands beside it. */
export const TEXT_GAP = 1.2;

export type SymbolSetting = ReturnType<typeof symbolSetting>;

export function symbolSetting(standard: SymbolStandard, options: SymbolLayoutOptions) {
  const { fontSize = 3.5, symbolSize = 6, inchFraction } = options;
  const isIso = standard === 'ISO2553';
  const units = standard === 'AS' ? 'mm' : (options.units ?? options.awsUnits ?? (isIso ? 'mm' : 'inFrac'));
  return {
    standard,
    isIso,
    /** No identification line: the arrow side is below the line, the other side above it. */
    isSingleLine: !isIso || options.isoSystem === 'B',
    fontSize,
    capHeight: capHeight(fontSize),
    symbolSize,
    /** From the glyph box to millimetres. */
    scale: symbolSize / GLYPH_SIZE,
    lineWidth: options.lineWidth ?? 0.35,
    /** The identification line: below (1) or above (−1) the reference line, and how far. */
    dashDir: options.isoDashedBelow === false ? -1 : 1,
    dashGap: options.isoDashGap ?? 1.8,
    arrowLength: options.arrowLength ?? 14,
    arrowAngle: options.arrowAngle ?? 40,
    arrowLeft: options.arrowDirection !== 'right',
    units,
    inchFraction,
    format: lengthFormatter(units, inchFraction),
    tailArm: options.tailArm ?? 4,
    minReferenceLength: options.minReferenceLength ?? 14,
    noArrow: options.noArrow ?? false,
    noTail: options.noTail ?? false,
    language: options.language ?? 'tr',
  };
}
