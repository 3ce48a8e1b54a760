// What a weld symbol says, in every standard. All lengths in millimetres; absent fields are missing.

export type SymbolStandard = 'ISO2553' | 'AWSA2.4' | 'AS';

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
