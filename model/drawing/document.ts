// One drawing, as its file holds it. Lengths are stored in millimetres whatever the display units.
import type { Units } from '#model/lengths.ts';
import { newUuid } from '#model/randomId.ts';
import { isFiniteNumber } from '#model/read.ts';
import { type Reader, type RecordOf, record } from '#model/record.ts';
import type { DrawingStyle } from '#model/symbol/symbolSvg.ts';
import type { SymbolStandard } from '#model/symbol/weldSymbol.ts';
import type { PqrRecord } from '#model/wps/pqr.ts';
import { defaultWps, type WpsRecord } from '#model/wps/wps.ts';
import type { DrawingObject, ViewNumber } from './objects.ts';
import { DEFAULT_SETTINGS } from './settings.ts';

export type DimLabels = 'symbolic' | 'measured';
export type View3dStyle = 'gray' | 'paper' | 'blue' | 'white';
export interface DrawingSettings {
  standard: SymbolStandard;
  units: Units;
  inchFraction: 16 | 32 | 64;
  isoSystem: 'A' | 'B';
  /** In display units. */
  gridStep: number;
  style: DrawingStyle;
  dimLabels: DimLabels;
  passPrefix: string;
  view3dEngine?: boolean;
  view3dStyle?: View3dStyle;
  /** How deep the joint is in the 3D view, in millimetres. */
  view3dDepth?: number;
}

const length =
  (missing: number): Reader<number> =>
  (stored) =>
    isFiniteNumber(stored) && stored > 0 ? stored : missing;
const view = record({ w: length(100), h: length(70) });
/** The frame of one view, centred on the drawing's origin. */
export interface DrawingView extends RecordOf<typeof view> {}
export const normalizeViews = record({ 1: view, 2: view });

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

/** Revision of the content rules; migrateDocument brings older files here. */
export const DOC_REV = 3;

export function createDocument(standard: SymbolStandard = 'ISO2553', title = ''): DrawingDocument {
  const now = new Date().toISOString();
  return {
    version: 1,
    rev: DOC_REV,
    id: newUuid(),
    meta: { title, tags: [], createdAt: now, updatedAt: now },
    settings: { ...DEFAULT_SETTINGS[standard] },
    views: normalizeViews.make(),
    objects: [],
    wps: defaultWps(),
  };
}

/** The text of a drawing file. */
export const serializeDocument = (doc: DrawingDocument): string => JSON.stringify(doc, null, 2);
