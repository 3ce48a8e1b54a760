import { isInch, type Units } from '#model/lengths.ts';
import { convertPqrUnits, convertTyped, convertWpsUnits, LENGTH } from '#model/wps/wpsUnits.ts';
import type { DrawingDocument } from './document.ts';
import { GRID_STEPS } from './settings.ts';

/**
 * Switches a draft to other units of display. Between mm and inch the procedure and its tested values are converted, and
 * the grid takes the middle step of the new ones. Specimens stay in mm.
 */
export function applyUnits({ settings, wps, pqr }: DrawingDocument, units: Units): void {
  const { units: oldUnits } = settings;
  settings.units = units;
  if (isInch(oldUnits) === isInch(units)) return;
  settings.gridStep = GRID_STEPS[units][1];
  convertWpsUnits(wps, oldUnits, units);
  for (const tested of [wps.pqrRef, pqr?.variables]) if (tested) convertPqrUnits(tested, oldUnits, units);
  if (pqr) pqr.fillet.size = convertTyped(pqr.fillet.size, LENGTH, oldUnits, units);
}
