/*
 * Checks the export of a welding record from the filled document to the finished CSV text. A
 * shared builder makes a new document for each call, so a test can overwrite its header, rows or
 * PQR without touching the others. The sheets are built first and then joined into one CSV, and
 * the expected texts are written out in full, so a changed label, column order or rounding shows
 * up here. The test record is also turned into its sheet directly, without a document around it.
 */
import { expect, test } from 'vitest';
import { createDocument, type DrawingDocument } from '#model/drawing/document.ts';
import { emptyPqrRef } from '#model/wps/emptySections.ts';
import { defaultPqr, newBend, newHardness, newImpact, newTensile } from '#model/wps/pqr.ts';
import { newWpsMaterial } from '#model/wps/wps.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { pqrTestsSheet } from './pqrTestsSheet.ts';
import { wpsDocumentCsv } from './wpsDocumentCsv.ts';
import { wpsExportSheets } from './wpsExportSheets.ts';

function drawing(template: string): DrawingDocument {
  const doc = createDocument('AWSA2.4');
  // A number of one space counts as blank, so the form takes PQR-7 from the PQR record instead.
  Object.assign(doc.wps.header, { template, number: ' ' });
  doc.wps.joint.backing = 'no';
  doc.wps.qualification = { impactRequired: true };
  doc.wps.rows = [
    newWpsRow({ layer: '1', filler: 'A;B', current: '140.5', voltage: '25', travel: '10', lengthMm: '250' }),
  ];
  doc.wps.materials = [newWpsMaterial({ designation: 'S355, "N"', thickness: '3/8' })];
  // The macro is an object, so it yields no row in the form sheet, while number and laboratory do.
  doc.pqr = defaultPqr({ number: 'PQR-7', laboratory: 'L', macro: { note: 'ok', result: null } });
  return doc;
}

test('the filled fields are listed by section; the test record only where the form is one', () => {
  const of = (template: string) => wpsExportSheets(drawing(template), 'pass', 'en');
  const [, , form] = of('QW-483 x');
  // The template stands twice: first the label of the known form, then the text as typed.
  expect(form?.rows.map(({ section, field, value }) => `${section}: ${field} = ${value}`)).toEqual([
    'Header: template = ASME IX QW-483 PQR',
    'Header: number = PQR-7',
    'Header: template = QW-483 x',
    'Qualification: regime = ASME',
    'Qualification: impactRequired = true',
    'Joint: backing = no',
    'PQR: number = PQR-7',
    'PQR: laboratory = L',
  ]);
  // The PQR record is there both times; the template alone decides whether the fourth sheet is
  // added.
  expect([of('QW-483'), of('')].map((sheets) => sheets.length)).toEqual([4, 3]);
});

test('one CSV file holds all sheets, with inches where the drawing has them', () => {
  const lines = wpsDocumentCsv(wpsExportSheets(drawing(''), 'pass', 'tr'), 'tr').split('\r\n');
  // Heat input is 140.5 × 25 × 60 / 10 = 21075 J/in, shown as 21,08, and the length is 250 / 25.4
  // = 9,84 in. "A;B" is quoted because it holds the separator.
  expect(lines.slice(0, 6)).toEqual([
    'Katman/Paso;Proses;İlave metal;Tel çapı [in];Polarite;Metal transferi;Tel hızı [in/dk];Akım [A];Gerilim [V];İlerleme hızı [in/dk];Verim k;Isı girdisi [kJ/in];Ön tav [°C];Pasolar arası [°C];Uzunluk [in]',
    '1;;"A;B";;;;;140,5;25;10;;21,08;;;9,84',
    '',
    'Esas malzemeler',
    'Gösterim;Malzeme grubu / P-No;Re max [MPa];Yarı mamul;Kalınlık [in];Çap [in];Not',
    '"S355, ""N""";;;;3/8;;',
  ]);
  expect(lines.at(-1)).toBe('Bağlantı;backing;no');
});

test('a CSV file has one decimal sign, whatever was typed; names and days keep their points', () => {
  const doc = drawing('QW-483');
  Object.assign(doc.wps.header, { revision: '1.0', date: '05.03.2026' });
  doc.wps.rows = [newWpsRow({ layer: '1', current: '120,5-140.5', voltage: '25', travel: '10,5' })];
  doc.wps.materials = [newWpsMaterial({ group: '1.2', thickness: '12.5' })];
  // These become rows of field and value, so the CSV must go by the field name: pNo keeps its
  // point, thickness gets the comma.
  doc.wps.pqrRef = emptyPqrRef({ pNo: '1.3', thickness: '12.5' });
  doc.pqr = defaultPqr({ hardness: [newHardness({ values: '210; 215.5' })] });
  const csv = (lang: 'tr' | 'en') => wpsDocumentCsv(wpsExportSheets(doc, 'pass', lang), lang);
  for (const text of ['120,5-140,5', '10,5', '0,', ';1.2;', ';12,5;', 'pNo;1.3', ';1.0', '05.03.2026', '210; 215,5'])
    expect(csv('tr')).toContain(text);
  for (const text of ['120.5-140.5', '10.5', ';1.2;', ';12.5;']) expect(csv('en')).toContain(text);
  expect(csv('en')).not.toMatch(/\d,\d/);
});

test('what follows from the readings stands beside them; what does not is left out', () => {
  const pqr = defaultPqr({
    tensile: [
      newTensile({ specimen: 'T1', width: '20', thickness: '10', maxLoad: '90', result: 'pass' }),
      newTensile(),
    ],
    bend: [newBend()],
    impact: [newImpact({ location: 'HAZ', temperature: '-20', e1: '40', e2: '42' })],
    hardness: [newHardness({ values: '210; 215,5' })],
  });
  const cells = pqrTestsSheet(pqr, 'en').rows.map((row) => Object.values(row).join('|'));
  // A = 20 × 10 = 200 mm² and Rm = 90 kN / 200 mm² = 450 MPa. The average (40 + 42) / 2 = 41 J
  // leaves out the empty third value, and 215,5 is rounded to 216. An empty specimen keeps its row
  // and units, but gets no numbers.
  expect(cells).toEqual([
    'Tensile|T1|A=200 mm²|Rm=450 MPa||Acceptable',
    'Tensile||A= mm²|Rm= MPa||',
    'Bend|||180°||',
    'Impact|HAZ|-20 °C|40 / 42 / |avg 41 J|',
    'Hardness HV||210; 215,5|max 216||',
  ]);
});
