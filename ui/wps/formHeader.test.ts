import { expect, test } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import { chooseForm } from '#model/wps/chooseForm.ts';
import { FORM_TEMPLATES } from '#model/wps/formTemplates.ts';
import { defaultPqr } from '#model/wps/pqr.ts';
import { formNumber } from './formHeader.ts';

test.each([
  ['QW-482', 'WPS-001', 'PQR-7', 'WPS-001'],
  ['QW-483', 'WPS-001', 'PQR-7', 'PQR-7'],
  ['QW-483', 'WPS-001', '', ''], // the procedure's own
  ['QW-483', '2027/7', '', '2027/7'], // of a drawing that is nothing but a PQR
])('the form %s of %s, tested as "%s", bears the number "%s"', (template, number, tested, shown) => {
  const doc = createDocument('ISO2553');
  Object.assign(doc.wps.header, { template, number });
  expect(formNumber({ ...doc, pqr: defaultPqr({ number: tested }) })).toBe(shown);
});

test("a procedure's number is not that of its test, however it is written", () => {
  const doc = createDocument('ISO2553');
  doc.wps.header.number = 'GT-12';
  const test = FORM_TEMPLATES.find(({ kind }) => kind === 'pqr');
  if (test) doc.wps = chooseForm(doc.wps, test);
  expect(formNumber(doc)).toBe('');
});
