/*
 * Pins down what a certificate covers under ISO 9606-1, ASME IX, AWS D1.1 and hand-entered ranges.
 * Every case lays a few fields over an empty qualification and sends it through
 * rangeOfQualification. The first table compares the coverage values that welds are matched
 * against, the middle tests compare the lines and notes written for people, and the last table
 * compares the one-line summary beside the designation of the same certificate.
 */
import { expect, test } from 'vitest';
import { emptyQualification, type QualificationRecord } from '../certificate.ts';
import { designation } from '../codes/designation.ts';
import type { RangeCoverage } from './qualifiedRange.ts';
import { rangeOfQualification, rangeSummary } from './rangeOfQualification.ts';

/**
 * Only the fields that matter to a case. The others come from emptyQualification, which the
 * expected designations below show to be a butt weld in plate to ISO 9606-1, process 135, position
 * PA.
 */
type Patch = Partial<QualificationRecord>;
const rangeOf = (patch: Patch) => rangeOfQualification(emptyQualification(patch));

/**
 * Has no diameter on purpose: alone it must give a null pipe range, and with 60.3 mm added the
 * range starts at half of that, 30.15 mm.
 */
const ISO_PIPE: Patch = { process: '141', product: 'T' };
/**
 * Cases spread this first and then override it, so a later position of 3G replaces 6G. The process
 * stays the default 135, which is expected back as GMAW.
 */
const ASME: Patch = { standard: 'ASME-IX', position: '6G' };
/**
 * 12 mm is thick enough for a groove range to follow; the cases that set 6 mm expect none.
 */
const AWS: Patch = { standard: 'AWS-D1.1', position: '3G', thickness: 12 };
/**
 * This standard has no rules of its own in rangeOfQualification, so the range is taken from
 * manualRange. TIG is still expected back as 141.
 */
const COPPER: Patch = { standard: 'ISO9606-3', process: 'TIG' };

// biome-ignore format: one line is one test
test.each<[string, Patch, Partial<RangeCoverage>]>([
  // ISO 9606-1
  ['a plate', { deposit: 10 }, { processes: ['135', '138'], plate: true, fixedPipeMinD: 500, pipeDiameter: null }],
  ['without a deposit the material counts', { thickness: 2 }, { grooveThickness: expect.objectContaining({ max: 4 }) }],
  ['nothing measured', { deposit: 0 }, { grooveThickness: null, filletThickness: null }],
  ['a pipe of unknown diameter', ISO_PIPE, { plate: false, pipeDiameter: null, rotatingPipeMinD: null }],
  ['a pipe', { ...ISO_PIPE, diameter: 60.3 }, { plate: true, pipeDiameter: expect.objectContaining({ min: 30.15 }) }],
  ['two positions', { position: 'ph + PC' }, { groovePositions: ['PA', 'PE', 'PF', 'PH', 'PC', 'H-L045'] }],
  ['a position in no table', { position: 'PB' }, { groovePositions: ['PB'] }],
  ['a supplementary fillet test', { supplementaryFillet: true, position: 'PC' }, { weldTypes: ['BW', 'FW'], filletThickness: { min: 3 }, filletPositions: ['PA', 'PB', 'PC'] }],
  ['one beside inclined pipe', { ...ISO_PIPE, supplementaryFillet: true, position: 'h-l045' }, { groovePositions: ['PA', 'PC', 'PE', 'PF', 'H-L045'], filletPositions: ['PA', 'PB'] }],
  ['a fillet test has no backing', { weld: 'FW', backing: 'bs' }, { backing: null, groovePositions: [] }],
  ['fillers', { fillerGroup: 'fm3', fillerType: 'm' }, { fillerGroups: ['FM1', 'FM2', 'FM3'], fillerTypes: ['S', 'M'] }],
  ['codes in no table', { fillerGroup: 'x', fillerType: 'Q', backing: 'nb' }, { fillerGroups: ['X'], fillerTypes: null, backing: ['nb'] }],
  // ASME IX
  ['a plate groove', { ...ASME, position: '3G' }, { processes: ['GMAW'], pipeDiameter: { min: 73 }, filletThickness: { min: 0 } }],
  ['a pipe covers plate', { ...ASME, product: 'T' }, { plate: true, groovePipePositions: ['F', 'H', 'V', 'O'] }],
  ['a small pipe fillet', { ...ASME, weld: 'FW', product: 'T', diameter: 20 }, { weldTypes: ['FW'], pipeDiameter: { min: 20 } }],
  ['an unknown position', { ...ASME, position: '9G' }, { groovePositions: [], groovePipePositions: null }],
  ['F4 without backing', { ...ASME, fillerGroup: 'F-No. 4', backing: 'ss nb' }, { fNumbers: expect.arrayContaining([{ f: 4, backing: 'without' }]) }],
  ['F4 with backing', { ...ASME, fillerGroup: '4', backing: 'bs' }, { fNumbers: expect.arrayContaining([{ f: 4, backing: 'with' }]) }],
  ['a group of ISO is no F-Number', { ...ASME, fillerGroup: 'FM1' }, { fNumbers: null }],
  // AWS D1.1
  ['a plate groove', AWS, { groovePositions: ['F', 'H', 'V'], pipeDiameter: { min: 600 }, filletThickness: { min: 3 } }],
  ['too thin a plate', { ...AWS, thickness: 6 }, { grooveThickness: null }],
  ['a pipe covers what is entered', { ...AWS, product: 'T', manualRange: { positions: 'F, OH', diameterMin: 100 } }, { plate: false, groovePositions: ['F', 'O'], pipeDiameter: { min: 100 } }],
  ['a pipe without entries', { ...AWS, product: 'T', position: '6G' }, { groovePositions: [], pipeDiameter: null }],
  ['electrodes', { ...AWS, process: '111', fillerGroup: 'F2' }, { fNumbers: [{ f: 1, backing: 'any' }, { f: 2, backing: 'any' }] }],
  ['wires have no F-Numbers', { ...AWS, fillerGroup: '6' }, { fNumbers: null }],
  // entered by hand
  ['an upper limit only', { ...COPPER, manualRange: { thicknessMax: 12 } }, { processes: ['141'], grooveThickness: { min: 0, max: 12 } }],
  ['an emptied upper limit', { ...COPPER, manualRange: { thicknessMax: null } }, { grooveThickness: { min: 0, max: undefined } }],
  ['positions only', { ...COPPER, manualRange: { positions: 'PA' } }, { groovePositions: ['PA'], grooveThickness: null }],
  ['an operator', { standard: 'ISO14732' }, { grooveThickness: { min: 0 } }],
  ['the tested position', { ...COPPER, weld: 'FW', position: 'hl045' }, { filletPositions: ['H-L045'], filletThickness: null }],
])('%s: %j', (_, patch, covered) => {
  // Compares only the fields a case names, also inside a range: an expected { min: 73 } says
  // nothing about an upper limit. Arrays must agree in length and order unless the case uses
  // arrayContaining.
  expect(rangeOf(patch).coverage).toMatchObject(covered);
});

const linesOf = (patch: Patch, lang: 'tr' | 'en' = 'en') => {
  const { items, notes } = rangeOf(patch);
  // The lines are not written until items() is called. Each becomes "label: value", followed by
  // the clauses it cites, so a line without a citation has no bar.
  const lines = items().map(({ label, value, citations }) =>
    [`${label[lang]}: ${value[lang]}`, ...citations.map(({ ref }) => ref)].join(' | '),
  );
  // Notes come after all the lines and carry no citation.
  return [...lines, ...notes.map((note) => note[lang])];
};

test.each(['ISO9606-1', 'ASME-IX', 'AWS-D1.1'] as const)(
  '%s: two processes in one certificate are told',
  (standard) => {
    // The note is found by its opening words, so rewording the start of the English text breaks
    // this test.
    const told = (process: string) =>
      linesOf({ standard, process }).some((line) => line.startsWith('Several processes'));
    // Both separators and both notations are tried under each standard. The single processes must
    // give false, which shows that the note isn't simply always there.
    expect(['141/111', 'GTAW + SMAW', '141', 'GTAW'].map(told)).toEqual([true, true, false, false]);
  },
);

test('the lines tell what is covered, with the clauses that say so', () => {
  const iso = { ...ISO_PIPE, diameter: 60.3, position: 'PH', supplementaryFillet: true, deposit: 5, backing: 'bs' };
  // The whole list is compared, so a missing, extra or moved line fails. A deposit of 5 mm gives
  // 3–10 mm, and Turkish writes 30.15 with a comma. The supplementary fillet adds the fillet lines
  // and the note at the end.
  expect(linesOf(iso, 'tr')).toEqual([
    'Proses: 141 (GTAW), 142 (GTAW), 143 (GTAW), 145 (GTAW) | 5.2',
    'Ürün: Boru (T) ve plaka (P) | 5.3',
    'Kaynak türü: Alın (BW) ve köşe (FW) — ek köşe test parçasıyla | 5.4',
    'Yığılan metal kalınlığı s: 3–10 mm (s = 5 mm) | Table 6',
    'Köşe kaynağı kalınlığı: 3 mm ve üzeri',
    'Boru dış çapı: 30,15 mm ve üzeri (D = 60,3 mm) | Table 7',
    'Pozisyonlar: PA (yatay oluk), PE (tavan), PF (düşey yukarı), PH (boru, düşey yukarı) | Table 9',
    'Köşe pozisyonları: PA (yatay oluk), PB (yatay köşe), PC (korniş), PD (tavan köşe), PE (tavan), PF (düşey yukarı), PH (boru, düşey yukarı) | Table 10',
    'Altlık / kaynak ayrıntısı: ss mb, bs | Table 11',
    'Köşe pozisyonları ek köşe test parçasının aynı pozisyonda kaynatıldığı varsayımıyla Tablo 10’dan hesaplanmıştır.',
  ]);
  // With no thickness given the line stays and shows a dash. PX is in no table, so it stands for
  // itself and cites nothing, while a multi-layer test covers a single layer too.
  expect(linesOf({ weld: 'FW', layerTechnique: 'ml', position: 'PX' })).toEqual([
    'Process: 135 (GMAW), 138 (GMAW-C) | 5.2',
    'Product: Plate (P); rotating pipe D ≥ 75 mm (PA, PB, PC, PD), fixed pipe D ≥ 500 mm | 5.3',
    'Weld type: Fillet (FW); does not qualify butt welds | 5.4',
    'Material thickness t: —',
    'Positions: PX',
    'Layers: sl, ml | Table 12',
  ]);
  // 13 mm in 3 layers gives an unlimited thickness. From 4G, overhead grooves are covered in plate
  // but not in pipe up to 610 mm, which is why the positions line tells the two apart.
  expect(linesOf({ ...ASME, position: '4G', deposit: 13, layers: 3, fillerGroup: '4', progression: 'up' })).toEqual([
    'Process: GMAW (135)',
    'Weld type: Groove and fillet | QW-452.6',
    'Weld metal thickness t: unlimited (t = 13 mm, 3 layers) | QW-452.1(b)',
    'Pipe outside diameter: 73 mm (2 7/8 in.) and over (plate test, Note 3)',
    'Positions: Groove (plate, D > 610 mm): flat (F), overhead (O); groove (pipe ≤ 610 mm): flat (F); fillet: flat (F), horizontal (H), overhead (O) | QW-461.9',
    'F-No.: F1 (with backing), F2 (with backing), F3 (with backing), F4 (with backing), F4 (with/without backing) | QW-433',
    'Vertical progression: Uphill (QW-405.3)',
  ]);
  // A 6 mm plate gives no thickness range, yet the positions and F-Numbers are still told.
  expect(linesOf({ ...AWS, thickness: 6, process: 'SMAW', fillerGroup: '3' })).toEqual([
    'Process: SMAW (111)',
    'Weld type: Groove (CJP/PJP) and fillet',
    'Thickness: not calculated (groove test plate ≥ 10 mm)',
    'Positions: Groove: flat (F), horizontal (H), vertical (V); fillet: flat (F), horizontal (H), vertical (V) | Table 6.11',
    'F-No. (SMAW): F3 and lower',
    'A plate groove test qualifies pipe butt welds only for D ≥ 600 mm with backing or backgouging (Table 6.11 footnote b).',
  ]);
  // An upper limit alone reads "max. 12 mm". The pipe diameter was not entered, so its line shows
  // a dash.
  expect(linesOf({ ...COPPER, product: 'T', manualRange: { thicknessMax: 12 } })).toEqual([
    'Process: 141 (GTAW)',
    'Weld type: Butt (BW)',
    'Thickness: max. 12 mm',
    'Pipe outside diameter: —',
    'Positions: PA (flat)',
    'ISO 9606-3 ranges are not calculated by the engine; certificate values are used.',
  ]);
});

// biome-ignore format: one line is one certificate
test.each<[Patch, string, string]>([
  [{ materialGroup: '1.1', fillerGroup: 'FM1', fillerType: 'S', deposit: 10, position: 'PF', backing: 'ss nb' }, 'ISO 9606-1 135 P BW 1.1 FM1 S s10 PF ss nb', 'PA, PF · 3–20 mm'],
  [{ thickness: 12.25, product: 'T', diameter: 60.3 }, 'ISO 9606-1 135 T BW t12.3 D60.3 PA', 'PA · 3 mm and over · D 30.15 mm and over'],
  [{ weld: 'FW', thickness: 8, deposit: 5, layerTechnique: 'ml' }, 'ISO 9606-1 135 P FW t8 PA ml', 'PA · 3 mm and over'],
  [{ ...ASME, product: 'T', fillerGroup: 'F-No. 6', thickness: 10, diameter: 114.3, progression: 'up' }, 'ASME IX GMAW Pipe Groove F6 T10 D114.3 6G uphill', 'F, H, V, O · max. 20 mm · D 73 mm and over'],
])('in short: %j', (patch, name, summary) => {
  const certificate = emptyQualification(patch);
  expect(designation(certificate)).toBe(name);
  // A fillet certificate has no groove positions or groove thickness, so its summary falls back to
  // the fillet ones. In the ASME case 10 mm gives a maximum of 20 mm.
  expect(rangeSummary(rangeOfQualification(certificate), 'en')).toBe(summary);
});
