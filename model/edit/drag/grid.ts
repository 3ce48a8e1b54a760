// The drawing grid: what is placed, moved or resized by hand lands on its multiples.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { gridStepMm } from '#model/drawing/settings.ts';
import type { Vec } from '#model/geometry/geometry.ts';

/** The step of what is moved or shaped finely, by an arrow key or a handle: mm, or degrees of an angle. */
export const FINE_STEP = 0.1;

/** The nearest multiple of the step. */
export const toStep = (value: number, step: number): number => Math.round(value / step) * step + 0; // no -0
export const pointToStep = (p: Vec, step: number): Vec => ({ x: toStep(p.x, step), y: toStep(p.y, step) });

export const snapPoint = (doc: DrawingDocument, p: Vec): Vec => pointToStep(p, gridStepMm(doc.settings));

/** How far an arrow key moves the selection (mm). */
export const nudgeStep = (doc: DrawingDocument, fine: boolean): number => (fine ? FINE_STEP : gridStepMm(doc.settings));
