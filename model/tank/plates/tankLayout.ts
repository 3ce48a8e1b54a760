// What a tank is made of, drawn to scale: every plate, every seam, and the stretches of the long seams along one plate each.
// Lengths are millimetres, angles degrees clockwise from the top of the plan. On the developed shell x runs along the ring
// of a course, y up from the lowest edge of the shell; in plan the origin is the tank's centre, x to the right, y downwards.
import type { Vec as Point } from '#model/geometry/geometry.ts';
import type { Bilingual } from '#model/language.ts';
import type { Span } from '../geometry/ring.ts';

export type { Point, Span };

export interface Circle {
  cx: number;
  cy: number;
  r: number;
}

export interface LayoutCourse {
  /** 0 is the lowest course. */
  phys: number;
  /** The number of the course as users see it. */
  no: number;
  buildOrder: number;
  height: number;
  thickness: number;
  y0: number;
  /** At mid wall. */
  circumference: number;
  /** The length of the ring as it was entered. */
  length: number;
  closure?: 'closed' | 'gap' | undefined;
  gap?: readonly Span[];
  gapLength?: number;
}

export type PlateZone = 'shell' | 'annular' | 'bottom' | 'sketch' | 'roof' | 'patch' | 'bpatch';
export type TankDrawing = 'shell' | 'bottom' | 'roof';

export interface LayoutPlate {
  key: string;
  code: string;
  defaultCode: string;
  zone: PlateZone;
  course?: number;
  seq: number;
  closure?: true;
  length: number;
  width: number;
  thickness: number;
  heatNo?: string;
  certNo?: string;
  material?: string | undefined;
  /** A size that the plate catalogue lacks. */
  custom?: true;
  view: TankDrawing;
  /** On the developed shell; two where the plate crosses its end. */
  rects?: readonly { x: number; y: number; w: number; h: number }[];
  /** In plan. */
  poly?: readonly Point[];
  label: Point;
}

/** V, H: of the shell. A, AB, SB: at the annular ring. B, SK: of the bottom. R, RS: of the roof. N: openings. P, BP: patches. */
export type SeamKind = 'V' | 'H' | 'A' | 'SB' | 'B' | 'SK' | 'AB' | 'R' | 'RS' | 'N' | 'P' | 'BP';
export type PatchSide = 'left' | 'right' | 'bottom' | 'top' | 'circle';

export interface LayoutSeam {
  key: string;
  code: string;
  defaultCode: string;
  kind: SeamKind;
  seq: number;
  thickness: number;
  length: number;
  plates: readonly string[];
  view: TankDrawing;
  /** The course of the seam; of a horizontal seam the lower one. */
  course?: number;
  /** Empty for circles. */
  pts: readonly Point[];
  circle?: Circle;
  label: Point;
  opening?: string;
  patch?: string;
  side?: PatchSide;
}

/** The stretch of a horizontal, shell-to-bottom or roof-to-shell seam along one plate. */
export interface SeamSegment {
  key: string;
  code: string;
  defaultCode: string;
  /** The key of the whole seam. */
  seam: string;
  seq: number;
  plate: string;
  spans: readonly Span[];
  y: number;
}

export interface ClauseRef {
  standard: string;
  ref: string;
  page: number;
}

export interface LayoutIssue {
  kind: string;
  severity: 'error' | 'warning' | 'info';
  text: Bilingual;
  keys: readonly string[];
  cite?: ClauseRef;
}

/** Kept for its tank and shared by all who read it: nobody changes it. */
export interface TankLayout {
  courses: readonly LayoutCourse[];
  plates: readonly LayoutPlate[];
  seams: readonly LayoutSeam[];
  segments: readonly SeamSegment[];
  issues: readonly LayoutIssue[];
  shellLength: number;
  shellHeight: number;
  bottomRadius: number;
  /** The codes of the junctions by their ids, when the numbering scheme codes them. */
  junctionCodes?: ReadonlyMap<string, string> | undefined;
  platesShared?: boolean | undefined;
}

export const iss = (
  kind: string,
  severity: LayoutIssue['severity'],
  tr: string,
  en: string,
  keys: readonly string[] = [],
  cite?: ClauseRef,
): LayoutIssue => ({ kind, severity, text: { tr, en }, keys, ...(cite && { cite }) });
