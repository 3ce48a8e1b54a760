// What a weld symbol or a note points at.
import type { EdgeRef } from './dimension.ts';
import type { Vec } from './geometry.ts';

export type AnchorMarker = 'dot' | 'none' | 'arrow';
export type AnnotationAnchor =
  | { kind: 'edge'; ref: EdgeRef; t: number }
  | { kind: 'obj'; obj: string; local: Vec }
  | { kind: 'point'; p: Vec; marker: AnchorMarker };
