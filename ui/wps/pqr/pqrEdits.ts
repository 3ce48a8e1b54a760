// What the buttons of the qualification record do with a draft of the drawing.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { regimeFor } from '#model/drawing/regime.ts';
import { governingPipe } from '#model/joints/branch/governingPipe.ts';
import { isInch } from '#model/lengths.ts';
import { defaultPqr, type PqrRecord } from '#model/wps/pqr.ts';
import { pqrVariablesFromWps } from '#model/wps/pqrFromWps.ts';

/** The record of a draft, made by its first edit. */
export function pqrOf(doc: DrawingDocument): PqrRecord {
  doc.pqr ??= defaultPqr();
  return doc.pqr;
}

const numberOf = ({ variables, number }: PqrRecord): string => variables.number || number;

/** The test is recorded as the procedure was welded. Its number stays. */
export function fillPqrVariables(doc: DrawingDocument): void {
  const pqr = pqrOf(doc);
  const variables = pqrVariablesFromWps(doc.wps, isInch(doc.settings.units), regimeFor(doc), governingPipe(doc));
  pqr.variables = { ...variables, number: numberOf(pqr) };
}

/** The procedure refers to this test from now on. Without a record nothing changes. */
export function writePqrReference({ wps, pqr }: DrawingDocument): void {
  if (pqr) wps.pqrRef = { ...pqr.variables, number: numberOf(pqr) };
}
