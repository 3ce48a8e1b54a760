import type { DrawingDocument } from '#model/drawing/document.ts';
import { isPqrForm } from '#model/wps/formTemplates.ts';

const OF_A_WPS = /^\s*p?wps/i;

/**
 * What the head of the form says. On a PQR the number is that of the test's record, so that the procedure keeps its own.
 * Drawings that are nothing but a PQR may have it in the head alone, where a procedure has "WPS-001" or another form beside.
 */
export function formNumber({ wps, pqr }: Pick<DrawingDocument, 'wps' | 'pqr'>): string {
  const { number } = wps.header;
  if (!isPqrForm(wps.header)) return number;
  return pqr?.number.trim() || (wps.otherForm || OF_A_WPS.test(number) ? '' : number);
}
