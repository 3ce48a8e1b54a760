// How a whole tank lies on one sheet of paper: the developed shell above, its bottom, the legend and two tables below.
// Lengths are mm on paper from the upper left corner, unless they are said to be of the tank.
import type { Language } from '#model/language.ts';
import { roundTo, shortNumber, wholeText } from '#model/rounding.ts';
import type { TankRuleModel } from '../plan/tankRuleModel.ts';

/** Width and height; the sheet always lies. */
export const TANK_PAPER = { A3: [420, 297], A2: [594, 420] } as const;
export type TankPaper = keyof typeof TANK_PAPER;

/** No text is smaller. */
const MIN_FONT: Readonly<Record<TankPaper, number>> = { A3: 1.8, A2: 2 };
const [MARGIN, INNER, TITLE_LINE] = [10, 4, 6];
/** Around the shell, for the numbers of courses, the codes of horizontal seams and the angles. */
const [LEFT_STRIP, RIGHT_STRIP, BOTTOM_STRIP] = [14, 16, 8];
/** The most that the shell may take of the height. */
const TOP_BAND = 0.58;
/** Between the halves of a split shell, as a share of its height. */
const HALF_GAP = 0.18;
/** How many times higher than wide the shell may be drawn. */
const MOST_COMPRESSED = 4;
/** The estimated width of a character, as a share of the text's height. */
export const CHAR_WIDTH = 0.62;

export interface SheetBox {
  x: number;
  y: number;
  w: number;
  h: number;
}

export interface SheetOptions {
  paper: TankPaper;
  /** A long shell may be drawn higher than it is. */
  compress: boolean;
  /** The half from 0° to 180° above the other one. */
  split: boolean;
}

/** Lengths of the tank. */
export interface SheetLayoutInput extends SheetOptions {
  shellLength: number;
  shellHeight: number;
  bottomDia: number;
  /** The length of the shortest plate that is no closure plate. */
  minPlate?: number | undefined;
  /** The height of the lowest course. */
  minCourse?: number | undefined;
  /** The length of the longest code of a plate. */
  codeChars?: number | undefined;
}

/** 0: no labels on plates and vertical seams; 1: their numbers within the course; 2: their codes. */
export type SheetDetail = 0 | 1 | 2;

export interface SheetLayout {
  pageW: number;
  pageH: number;
  frame: SheetBox;
  /** The room that the shell may take, and what it takes. */
  shellArea: SheetBox;
  shell: SheetBox;
  /** On paper for each mm of the tank: across, upwards, and of the bottom plan. */
  kx: number;
  ky: number;
  kb: number;
  /** How many times higher than wide the shell is drawn. */
  compression: number;
  bottomArea: SheetBox;
  bottomCenter: { x: number; y: number };
  legend: SheetBox;
  progress: SheetBox;
  title: SheetBox;
  minFont: number;
  lod: SheetDetail;
  /** The height of the labels on plates. */
  font: number;
  /** "1 : scaleN" */
  scaleN: number;
  /** The length of a half (of the tank), and how far down the second one is moved. */
  split?: { half: number; offY: number };
}

export function tankSheetLayout(input: SheetLayoutInput): SheetLayout {
  const { paper, split } = input;
  const [pageW, pageH] = TANK_PAPER[paper];
  const frame = { x: MARGIN, y: MARGIN, w: pageW - 2 * MARGIN, h: pageH - 2 * MARGIN };
  const topH = TOP_BAND * frame.h;
  const shellArea = {
    x: frame.x + INNER + LEFT_STRIP,
    y: frame.y + INNER + TITLE_LINE,
    w: frame.w - 2 * INNER - LEFT_STRIP - RIGHT_STRIP,
    h: topH - INNER - TITLE_LINE - BOTTOM_STRIP,
  };
  const [length, height] = [Math.max(1, input.shellLength), Math.max(1, input.shellHeight)];
  const offset = (1 + HALF_GAP) * height;
  const drawn = split ? { w: length / 2, h: height + offset } : { w: length, h: height };
  const { kx, ky } = scalesOf(shellArea, drawn, input.compress);
  const [w, h] = [drawn.w * kx, drawn.h * ky];
  const shell = { x: shellArea.x + Math.max(0, (shellArea.w - w) / 2), y: shellArea.y, w, h };

  // A flat shell leaves more room to what is below it.
  const lowY = frame.y + Math.min(topH, shell.y + shell.h + BOTTOM_STRIP + INNER - frame.y);
  const lowH = frame.y + frame.h - lowY - INNER;
  const low = { y: lowY + TITLE_LINE, h: lowH - TITLE_LINE };
  const bottomArea = { ...low, x: frame.x + INNER, w: Math.min(low.h, 0.4 * frame.w) };
  const rightX = bottomArea.x + bottomArea.w + 6;
  const rightW = frame.x + frame.w - INNER - rightX;
  const legend = { ...low, x: rightX, w: Math.min(0.38 * rightW, 120) };
  const titleH = Math.min(0.42 * lowH, 40);
  const column = { x: rightX + legend.w + INNER, w: rightW - legend.w - INNER };
  const minFont = MIN_FONT[paper];
  return {
    ...{ pageW, pageH, frame, shellArea, shell, kx, ky, bottomArea, legend, minFont },
    compression: roundTo(ky / kx, 2),
    kb: (Math.min(bottomArea.w, bottomArea.h) - 6) / Math.max(1, input.bottomDia),
    bottomCenter: { x: bottomArea.x + bottomArea.w / 2, y: bottomArea.y + bottomArea.h / 2 },
    progress: { ...column, y: low.y, h: low.h - titleH - 3 },
    title: { ...column, y: frame.y + frame.h - INNER - titleH, h: titleH },
    ...labelsFor(input, { kx, ky, length, height, minFont }),
    scaleN: Math.round(1 / ky),
    ...(split && { split: { half: length / 2, offY: offset * ky } }),
  };
}

/** Without compression both are the same. A shell that is higher than its room is never stretched. */
function scalesOf(area: SheetBox, drawn: { w: number; h: number }, compress: boolean): { kx: number; ky: number } {
  const [kx, upwards] = [area.w / drawn.w, area.h / drawn.h];
  const even = Math.min(kx, upwards);
  return compress ? { kx: even, ky: Math.max(even, Math.min(upwards, MOST_COMPRESSED * kx)) } : { kx: even, ky: even };
}

/** Whether a course, or anything as high, has room for a label. Its height is that on paper. */
export const hasRoom = (height: number, font: number): boolean => font <= 0.35 * height + 1e-9;

/** How much is written on plates, and how large: as far as the shortest and lowest ones have room. */
function labelsFor(
  { minPlate, minCourse, codeChars: chars = 5 }: SheetLayoutInput,
  { kx, ky, length, height, minFont }: { kx: number; ky: number; length: number; height: number; minFont: number },
): { lod: SheetDetail; font: number } {
  const plate = 0.85 * (minPlate ?? length / 10) * kx;
  const course = (minCourse ?? height) * ky;
  const fits = (characters: number) => characters * minFont * CHAR_WIDTH <= plate && hasRoom(course, minFont);
  if (fits(chars))
    return { lod: 2, font: Math.max(minFont, Math.min(3.2, plate / (chars * CHAR_WIDTH), 0.3 * course)) };
  return { lod: fits(3) ? 1 : 0, font: minFont };
}

/** Where all plates are closure plates, their length limits nothing. */
const NO_LIMIT = 1e9;

export function sheetLayoutFor({ t, layout }: TankRuleModel, options: SheetOptions): SheetLayout {
  const plates = layout.plates.filter(({ view }) => view === 'shell');
  // A small patch must not take the labels off all others.
  const lengths = plates.filter(({ closure, zone }) => !closure && zone !== 'patch').map(({ length }) => length);
  const heights = t.courses.map(({ height }) => height).sort((a, b) => a - b);
  const input = {
    ...options,
    shellLength: layout.shellLength,
    shellHeight: layout.shellHeight,
    bottomDia: 2 * layout.bottomRadius,
    ...(plates.length > 0 && { minPlate: Math.min(NO_LIMIT, ...lengths) }),
    codeChars: Math.max(4, ...plates.map(({ code }) => code.length)),
  };
  // A few low courses must not take the labels off all others either: they go without.
  const sheets = heights
    .slice(0, Math.ceil(heights.length / 2))
    .map((minCourse) => tankSheetLayout({ ...input, minCourse }));
  const most = sheets.at(-1)?.lod;
  return sheets.find(({ lod }) => lod === most) ?? tankSheetLayout(input);
}

const WORDS = { tr: { scale: 'ölçek', size: 'punto' }, en: { scale: 'scale', size: 'text' } };

/** "scale ≈ 1:244 · LOD 2 · text 2.1 mm (≥ 1.8)" */
export function sheetInfo({ scaleN, compression, lod, font, minFont }: SheetLayout, lang: Language): string {
  const { scale, size } = WORDS[lang];
  const factor = compression > 1 ? ` (×${compression})` : '';
  return `${scale} ≈ 1:${wholeText(scaleN, lang)}${factor} · LOD ${lod} · ${size} ${shortNumber(font, 1)} mm (≥ ${minFont})`;
}
