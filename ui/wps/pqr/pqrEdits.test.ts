import { expect, test } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import { emptyPqrRef } from '#model/wps/emptySections.ts';
import { defaultPqr } from '#model/wps/pqr.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { fillPqrVariables, writePqrReference } from './pqrEdits.ts';

/** A drawing whose record and whose variables have these numbers. */
function drawing(number: string, ofVariables: string) {
  const doc = createDocument();
  doc.wps.rows = [newWpsRow({ process: '135' })];
  doc.pqr = { ...defaultPqr(), number, variables: { ...emptyPqrRef(), number: ofVariables, position: 'PC' } };
  return doc;
}

test.each([
  ['PQR-1', '', 'PQR-1'],
  ['PQR-1', 'V-2', 'V-2'],
])('record %s with variables "%s" is %s, also where the procedure refers to it', (number, ofVariables, kept) => {
  const doc = drawing(number, ofVariables);
  fillPqrVariables(doc);
  writePqrReference(doc);
  expect(doc.pqr?.variables).toMatchObject({ number: kept, process: '135', position: '' });
  expect(doc.wps.pqrRef).toEqual(doc.pqr?.variables);
});

test('without a record the reference stays, and filling makes one', () => {
  const doc = createDocument();
  writePqrReference(doc);
  expect(doc.wps.pqrRef).toBeUndefined();
  fillPqrVariables(doc);
  expect(doc.pqr?.variables).toEqual(emptyPqrRef());
});
