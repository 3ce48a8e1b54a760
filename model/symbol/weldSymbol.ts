// What a weld symbol says, in every standard. All lengths in millimetres; absent fields are missing.

export type SymbolStandard = 'ISO2553' | 'AWSA2.4' | 'AS';

// The lists stand in the order in which they are offered.
// biome-ignore format: read as groups
export const ISO_WELD_TYPES = [
  'fillet', 'square', 'v-groove', 'bevel', 'u-groove', 'j-groove', 'flare-v', 'flare-bevel',
  'steep-flanked-v', 'steep-flanked-bevel', 'plug', 'slot', 'r-spot', 'f-spot', 'r-seam', 'f-seam',
  'stud', 'surfacing', 'edge', 'fl-butt', 'fl-corner', 'y-groove', 'half-y', 'melt-thru',
] as const;
/** The weld types of AWS A2.4 and AS. */
// biome-ignore format: read as groups
export const AWS_WELD_TYPES = [
  'fillet', 'square', 'v-groove', 'bevel', 'u-groove', 'j-groove', 'flare-v', 'flare-bevel',
  'plug', 'slot', 'spot', 'seam', 'stud', 'surfacing', 'back', 'edge', 'scarf',
] as const;
export type IsoWeldType = (typeof ISO_WELD_TYPES)[number];
export type AwsWeldType = (typeof AWS_WELD_TYPES)[number];
export type WeldType = IsoWeldType | AwsWeldType;

export const CONTOURS = ['as-welded', 'flush', 'convex', 'concave', 'blended-toes'] as const;
export type Contour = (typeof CONTOURS)[number];

/** Chipping, grinding, machining, rolling, hammering, unspecified. */
export const FINISH_METHODS = ['C', 'G', 'M', 'R', 'H', 'U'] as const;

export const NDT_METHODS = ['VT', 'PT', 'MT', 'UT', 'RT', 'ET', 'LT', 'AET', 'PAUT', 'TOFD', 'PRT', 'NRT'] as const;

export interface WeldSize {
  a?: number;
  z?: number;
  s?: number;
  leg1?: number;
  leg2?: number;
  throat?: number;
  depth?: number;
}
export interface WeldSide {
  weldType: string;
  size?: WeldSize;
  l?: number;
  /** ISO: the gap between elements; AWS and AS: their pitch. */
  e?: number;
  n?: number;
  angle?: number;
  rootGap?: number;
  rootFace?: number;
  contour?: string;
  finish?: string;
}
export interface ReferenceLine {
  arrowSide: WeldSide | null;
  otherSide: WeldSide | null;
}
export interface WeldSymbol extends ReferenceLine {
  extraRefs?: ReferenceLine[];
  modifiers?: { allAround?: boolean; field?: boolean; noSideSignificance?: boolean; staggered?: boolean };
  backing?: { kind: 'backing' | 'spacer'; removed?: boolean; material?: string };
  ndt?: { arrow?: string[]; other?: string[]; both?: string[]; length?: number; percent?: number; count?: number };
  tail?: { process?: string; wpsRef?: string; exc?: string; text?: string[] };
}

const DEFAULT_SIZE: Record<SymbolStandard, WeldSize> = {
  ISO2553: { a: 5 },
  'AWSA2.4': { leg1: 6.35 }, // a quarter inch
  AS: { leg1: 6 },
};

export function defaultWeldSymbol(standard: SymbolStandard): WeldSymbol {
  const size = { ...DEFAULT_SIZE[standard] };
  return { arrowSide: { weldType: 'fillet', size, contour: 'convex' }, otherSide: null };
}
