// The cutting template of a branch connection: wrapped round the branch it shows where to cut, and round the main pipe the
// hole. Below stand the numbers of the connection and of the machine.
import { bboxOf, degToRad } from '../drawing/geometry.ts';
import type { BranchParams } from '../joints/branch/branchParams.ts';
import { dihedral } from '../joints/branch/intersection.ts';
import { development, holeDevelopment } from '../joints/branch/patterns.ts';
import { summarize } from '../joints/branch/summary.ts';
import { grooveFor } from '../joints/branch/weldProfile.ts';
import type { Language } from '../language.ts';
import { type Paper, type Point, paginate, type SheetPrimitive, type TemplateSheet, type TextPrimitive } from './sheet.ts';
import { localized, plain, STR } from './sheetTexts.ts';

export interface TemplateOptions {
  page: Paper;
  lang: Language;
  /** Whether the hole of the main pipe is drawn. */
  hole: boolean;
  /** Between the lines of the grid, in degrees. */
  step?: 15 | 30;
  title?: string;
}

/** The template's upper left corner, and the strip with which it laps over itself on the pipe. */
const [X0, Y0, TAB] = [15, 34, 12];
/** From the reference line to the first point of the cut, and from its last point to the lower edge. */
const [ABOVE, BELOW] = [20, 18];
const RED = '#c8102e';

const text = (x: number, y: number, size: number, words: string, look: Partial<TextPrimitive> = {}): TextPrimitive => ({
  k: 'text',
  x,
  y,
  size,
  text: words,
  ...look,
});
