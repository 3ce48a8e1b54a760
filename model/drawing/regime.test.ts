import { expect, test } from 'vitest';
import type { SymbolStandard } from '#model/symbol/weldSymbol.ts';
import type { QualificationStandard } from '#model/wps/wps.ts';
import { createDocument } from './document.ts';
import { regimeFor } from './regime.ts';

test.each<[string, QualificationStandard | undefined, string, SymbolStandard, string]>([
  ['the chosen standard decides', 'ISO15614-1', 'AWS D1.1 Annex J WPS', 'AWSA2.4', 'ISO'],
  ['then the form', undefined, 'aws d1.1', 'AWSA2.4', 'AWS'],
  ['then the symbols', undefined, 'EN ISO 15609-1 WPS', 'AWSA2.4', 'ASME'],
  ['else ISO', undefined, '', 'AS', 'ISO'],
])('%s', (_, qualificationStandard, template, standard, regime) => {
  const doc = createDocument(standard);
  const wps = { ...doc.wps, qualificationStandard, header: { ...doc.wps.header, template } };
  expect(regimeFor({ ...doc, wps })).toBe(regime);
});
