// What the buttons of the qualification record do with a draft of the drawing.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { regimeFor } from '#model/drawing/regime.ts';
import { governingPipe } from '#model/joints/branch/governingPipe.ts';
import { isInch } from '#model/lengths.ts';
import { parseFiller } from '#model/qualification/asme/fNumber.ts';
import { defaultPqr, type PqrRecord } from '#model/wps/pqr.ts';
import { pqrVariablesFromWps } from '#model/wps/pqrFromWps.ts';
import type { WpsRow } from '#model/wps/wpsRows.ts';

/** The record of a draft, made by its first edit. */
export function pqrOf(doc: DrawingDocument): PqrRecord {
  doc.pqr ??= defaultPqr();
  return doc.pqr;
}

const numberOf = ({ variables, number }: PqrRecord): string => variables.number || number;

/** "6 / 4" for the fillers of the passes; empty while one of them isn't known. */
function fNumbersOf(rows: readonly WpsRow[]): string {
  const numbers = rows.filter(({ filler }) => filler.trim() !== '').map(({ filler }) => parseFiller(filler)?.f);
  return numbers.includes(undefined) ? '' : [...new Set(numbers)].join(' / ');
}

/** The test is recorded as the procedure was welded. Its number stays. */
export function fillPqrVariables(doc: DrawingDocument): void {
  const pqr = pqrOf(doc);
  const variables = pqrVariablesFromWps(doc.wps, isInch(doc.settings.units), regimeFor(doc), governingPipe(doc));
  const fNo = variables.fNo || fNumbersOf(doc.wps.rows);
  pqr.variables = { ...variables, fNo, number: numberOf(pqr) };
}

/** The procedure refers to this test from now on. Without a record nothing changes. */
export function writePqrReference({ wps, pqr }: DrawingDocument): void {
  if (pqr) wps.pqrRef = { ...pqr.variables, number: numberOf(pqr) };
}
