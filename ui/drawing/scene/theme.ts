// The three looks of a drawing. Colours go into the picture as listed; widths are in mm.
import { TEXT_COLORS } from '#model/drawing/annotations/annotationText.ts';
import type { TextColor } from '#model/drawing/objects.ts';
import type { DrawingStyle } from '#model/symbol/symbolSvg.ts';

export interface Theme {
  line: string;
  lineW: number;
  hatch: string;
  hatchW: number;
  /** The fill of a part runs from its upper left to its lower right corner. */
  fillA: string;
  fillB: string;
  dim: string;
  dimW: number;
  /** The colour of the texts of dimensions. */
  text: string;
  pass: string;
  passB: string;
  mono: boolean;
  /** The surface under the drawing. Who draws on another one replaces it. */
  bg: string;
  selection: string;
  /** On paper: the numbers of passes are at least so high, or as large as their pass allows (mm of the drawing). */
  numberHeight?: number;
  /** On a sheet whose lines keep their widths at every scale, those of passes follow their size: its scale. */
  passScale?: number;
}

export const THEMES: Record<DrawingStyle, Theme> = {
  default: {
    line: '#222428',
    lineW: 0.22,
    hatch: '#c5c7cb',
    hatchW: 0.09,
    fillA: '#fbfbfb',
    fillB: '#e3e4e6',
    dim: '#2e9e4f',
    dimW: 0.14,
    text: '#2e9e4f',
    pass: '#c8102e',
    passB: '#1f4aa8',
    mono: false,
    bg: '#f6f6f7',
    selection: '#1a8ad4',
  },
  contrast: {
    line: '#000000',
    lineW: 0.3,
    hatch: '#8f9298',
    hatchW: 0.11,
    fillA: '#ffffff',
    fillB: '#d6d8dc',
    dim: '#14803a',
    dimW: 0.18,
    text: '#14803a',
    pass: '#b0001f',
    passB: '#0b2f86',
    mono: false,
    bg: '#ececee',
    selection: '#1a8ad4',
  },
  bw: {
    line: '#000000',
    lineW: 0.25,
    hatch: '#9c9c9c',
    hatchW: 0.08,
    fillA: '#ffffff',
    fillB: '#ffffff',
    dim: '#000000',
    dimW: 0.14,
    text: '#000000',
    pass: '#000000',
    passB: '#000000',
    mono: true,
    bg: '#ffffff',
    selection: '#1a8ad4',
  },
};

/** A style that this version does not know is drawn as "default". */
export const themeOf = (style: string): Theme =>
  Object.hasOwn(THEMES, style) ? THEMES[style as DrawingStyle] : THEMES.default;

export function textFill(theme: Theme, color: TextColor): string {
  return theme.mono || !Object.hasOwn(TEXT_COLORS, color) ? TEXT_COLORS.black : TEXT_COLORS[color];
}

/** On every text of a drawing: that family in that weight is what the layout measures. */
export const SCENE_FONT = {
  'font-family': "'Inter Variable', 'Segoe UI', Arial, sans-serif",
  'font-weight': 500,
};
