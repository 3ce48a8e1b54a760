// One drawing, as its file holds it. Lengths are stored in millimetres whatever the display units.
import type { DrawingObject, ViewNumber } from './objects.ts';
import type { PqrRecord } from './pqr.ts';
import type { SymbolStandard } from './weldSymbol.ts';
import type { WpsRecord } from './wps.ts';

export type Units = 'mm' | 'in' | 'inFrac';
export type DrawingStyle = 'default' | 'contrast' | 'bw';
export interface DrawingSettings {
  standard: SymbolStandard;
  units: Units;
  inchFraction: 16 | 32 | 64;
  isoSystem: 'A' | 'B';
  /** In display units. */
  gridStep: number;
  style: DrawingStyle;
  dimLabels: 'symbolic' | 'measured';
  passPrefix: string;
  view3dEngine?: boolean;
  view3dStyle?: string;
}
/** The frame of one view, centred on the drawing's origin. */
export interface DrawingView {
  w: number;
  h: number;
}
export interface DrawingDocument {
  version: 1;
  rev: number;
  id: string;
  meta: { title: string; tags: string[]; createdAt: string; updatedAt: string };
  settings: DrawingSettings;
  views: Record<ViewNumber, DrawingView>;
  /** Newest first. */
  objects: DrawingObject[];
  wps: WpsRecord;
  pqr?: PqrRecord;
}
