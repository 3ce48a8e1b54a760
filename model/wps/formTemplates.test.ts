import { expect, test } from 'vitest';
import { FORM_TEMPLATES, formTemplate } from './formTemplates.ts';

test.each([
  ...FORM_TEMPLATES.map(({ id, label }) => [label, id]),
  [' asme ix qw-483 pqr ', 'asme-pqr'],
  ['Form QW483 rev. 2', 'asme-pqr'],
  ['AWS D1.1', 'aws-wps'],
  ['D1.1 PQR 4', 'aws-pqr'],
  ['ASME WPQR', 'asme-pqr'],
  ['EN ISO 15614-1 WPQR / F-12', 'iso-wpqr'],
  ['EN ISO 15614/02a', 'iso-wps'],
  ['', 'iso-wps'],
])('the template "%s" is the form %s', (text, id) => {
  expect(formTemplate(text)).toBe(id);
});
