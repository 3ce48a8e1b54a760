import { produce } from 'immer';
import { expect, test } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import { applyUnits } from '#model/drawing/drawingUnits.ts';
import { isInch } from '#model/lengths.ts';
import { emptyPwht } from '#model/wps/emptySections.ts';
import { pqrVariablesFromWps, typedPqrValue } from '#model/wps/pqrFromWps.ts';
import { defaultWps, newWpsMaterial, type Regime } from '#model/wps/wps.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { evaluate, formatMessage } from '../findings/evaluate.ts';
import { fromWpsData } from '../input/wpsInput.ts';
import { fromRows, type PqrValues, type RuleJoint, type RuleRow, rowFromWps, type WpsRuleInput } from '../ruleInput.ts';
import { pqrHeatInput } from './heatRules.ts';
import { PQR_MESSAGES, PQR_RULES } from './rules.ts';

interface Given extends Partial<Omit<WpsRuleInput, 'rows' | 'joint' | 'materials'>> {
  rows?: readonly Partial<RuleRow>[];
  joint?: Partial<RuleJoint>;
  groups?: readonly string[];
}

const found = (regime: Regime, { rows = [], groups = [], ...given }: Given) =>
  evaluate(
    fromRows({
      regime,
      ...given,
      rows: rows.map((row, at) => rowFromWps({ id: `r${at + 1}`, pass: at + 1, ...row })),
      materials: groups.map((group) => ({ group })),
    }),
    PQR_RULES,
  );
const ids = (regime: Regime, given: Given) =>
  found(regime, given).map(({ ruleId, rowId }) => (rowId ? `${ruleId} ${rowId}` : ruleId));
const messages = (regime: Regime, given: Given, lang: 'tr' | 'en' = 'en') =>
  found(regime, given).map((finding) => formatMessage(finding, lang, PQR_MESSAGES));

// biome-ignore format: a table is read by columns
test.each<[pqr: string, production: string, unknown: string]>([
  ['141/135',       '141 TIG MAG 135',                '136 MIG'], // a workshop name is one number
  ['GMAW',          '131 135 138 GMAW GMAW-P MAG',    '136 SMAW'],
  ['135',           'GMAW',                           '131'],
  ['GTAW ve SMAW',  '141 143 TIG 111 GTAW/SMAW',      'SAW 141+135'],
  ['FCAW',          '136 137 114 FCAW-S',             'GMAW'],
  ['FCAW-S',        '114 FCAW',                       '136'],
  ['Lazer and 151', 'lazer 15',                       'veri'],
  ['',              '111',                            ''],
])('a test with "%s" covers %s, not %s', (process, production, unknown) => {
  const rows = (texts: string) => texts.split(' ').map((one) => ({ process: one }));
  expect(ids('ISO', { pqr: { process }, rows: rows(production) })).toEqual([]);
  const others = found('ISO', { pqr: { process }, rows: rows(unknown) });
  expect(others.map(({ params }) => params?.().value)).toEqual(unknown.split(' ').filter(Boolean));
});

const MAG = { process: '135', current: '200', voltage: '25', efficiency: '1' };
const travelFor = (heat: number) => String(30 / heat); // cm/min for kJ/mm
const impact = { impactRequired: true };
const hardness = { hardnessRequired: true };

// biome-ignore format: a table is read by columns
test.each<[Regime, Partial<WpsRuleInput>, PqrValues, heat: number, finding?: string]>([
  ['ISO',  impact,                  { heatInputMax: 1.2 },                     1.5],
  ['ISO',  impact,                  { heatInputMax: 1.2 },                     1.51,  'pqr-heat-high'],
  ['ISO',  {},                      { heatInputMax: 1.2 },                     9],
  ['ISO',  { ...impact, level: 1 }, { heatInputMax: 1.2 },                     1.204], // the tested value, rounded when written
  ['ISO',  { ...impact, level: 1 }, { heatInputMax: 1.2 },                     1.21,  'pqr-heat-high'],
  ['ISO',  hardness,                { heatInputMin: 0.8, heatInputMax: 1.2 },  0.6],
  ['ISO',  hardness,                { heatInputMin: 0.8, heatInputMax: 1.2 },  0.55,  'pqr-heat-low'],
  ['ISO',  hardness,                { heatInputMax: 1.2 },                     0.8,   'pqr-heat-low'],
  ['ASME', {},                      { heatInputMax: 1.2 },                     9],
  ['ASME', impact,                  { heatInputMax: 1.2 },                     1.204],
  ['ASME', impact,                  { heatInputMax: 1.2 },                     1.21,  'pqr-heat-high'],
  ['ASME', impact,                  { heatInputMin: 1.2 },                     9],
  ['AWS',  impact,                  { heatInputMax: 1.2 },                     1.21,  'pqr-heat-high'],
  ['AWS',  { ...impact, aws: { pqrRows: [rowFromWps({})] } }, { heatInputMax: 1.2 }, 9], // each pass has its own
])('%s, %o, tested %o: %s kJ/mm', (regime, conditions, pqr, heat, finding) => {
  const rows = [{ ...MAG, travel: travelFor(heat) }];
  expect(ids(regime, { ...conditions, pqr, rows })).toEqual(finding ? [`${finding} r1`] : []);
});

test('heat input as the message tells it, in the unit of the drawing', () => {
  const given = { ...impact, pqr: { heatInputMax: 1.2 }, rows: [{ ...MAG, travel: travelFor(1.51) }] };
  expect(messages('ISO', given, 'tr')[0]).toContain('Paso 1: ısı girdisi 1,51 kJ/mm, PQR');
  expect(messages('ISO', given, 'tr')[0]).toContain('üst sınır 1,5 kJ/mm değerini aşıyor');
  expect(messages('ISO', { ...given, imperial: true })[0]).toContain('exceeds the upper limit of 1.5 kJ/in');
});

// biome-ignore format: a table is read by columns
test.each<[Regime, impactRequired: boolean, process: string, pqr: string, polarity: string, finding?: string]>([
  ['ISO',  false, '111', 'AC',        'DC+'],
  ['ISO',  false, 'SMAW', 'DC− / AC', 'DC+'],
  ['ISO',  true,  '111', 'AC',        'DC+',  'pqr-current-type'],
  ['ISO',  false, '135', 'DC− / DC+', 'DCEP'],
  ['ISO',  false, '135', 'DC− / DC+', 'AC',   'pqr-current-type'],
  ['ISO',  false, '135', 'DC/+',      'DC−',  'pqr-current-type'],
  ['ISO',  false, '135', 'DC',        'AC'],
  ['ASME', false, '111', 'AC',        'DC+',  'pqr-current-type-note'],
  ['ASME', true,  '111', 'AC',        'DC+',  'pqr-current-type'],
  ['ASME', true,  '111', 'AC',        ''],
])('%s, impact %s: %s tested on %s, welded on %s', (regime, impactRequired, process, polarity, own, finding) => {
  const rows = [{ process, polarity: own }];
  expect(ids(regime, { impactRequired, pqr: { polarity }, rows })).toEqual(finding ? [`${finding} r1`] : []);
});

const treated = (temperature?: number) => ({ applied: true, ...(temperature && { temperature }) });

// biome-ignore format: a table is read by columns
test.each<[Regime, level: 1 | 2 | undefined, own: PqrValues['pwht'], tested: PqrValues['pwht'], finding?: string]>([
  ['ISO',  undefined, treated(620),   treated(600)],
  ['ISO',  undefined, treated(613.3), treated(593.3)], // 1136 and 1100 °F
  ['ISO',  undefined, treated(620),   treated(595),       'pqr-pwht-temp'],
  ['ISO',  1,         treated(620),   treated(595)],
  ['ASME', undefined, treated(620),   treated(595)],
  ['ISO',  undefined, treated(),      { applied: false }, 'pqr-pwht-change'],
  ['ASME', undefined, undefined,      treated(),          'pqr-pwht-change'],
  ['ASME', undefined, treated(),      undefined],
])('%s, level %s: heat treatment %o, tested %o', (regime, level, own, tested, finding) => {
  const given = { ...(level && { level }), ...(own && { thermal: { pwht: own } }), pqr: { ...(tested && { pwht: tested }) } };
  expect(ids(regime, given)).toEqual(finding ? [finding] : []);
});

test('what the clause about heat treatment compares', () => {
  const given = { thermal: { pwht: treated() }, pqr: { pwht: { applied: false } } };
  expect(messages('ASME', given)).toEqual([
    'Post-weld heat treatment (PWHT) is applied on the WPS and none on the PQR. Adding or deleting PWHT requires a new qualification.',
  ]);
  expect(found('ASME', given)[0]?.citation().detail.en).toContain(
    'Qualified PWHT condition: no PWHT. Production condition: within a specified temperature range.',
  );
  const inches = { imperial: true, thermal: { pwht: treated(620) }, pqr: { pwht: treated(595) } };
  expect(messages('ISO', inches)[0]).toContain('1148 °F differs from the PQR value 1103 °F by more than ±36 °F');
});

// biome-ignore format: a table is read by columns
test.each<[Regime, string, Given, string[]]>([
  ['ASME', 'its own F-Number counts before those of its fillers', { filler: { fNo: 6 }, rows: [{ filler: 'E7018' }], pqr: { fNo: 6 } }, []],
  ['ASME', 'F-Numbers of the fillers',  { rows: [{ filler: 'E7018' }, { filler: 'ER70S-6' }, { filler: 'E6010' }], pqr: { filler: 'E7018' } }, ['pqr-f-number-change']],
  ['ASME', 'F-Numbers of a root and its fill', { rows: [{ filler: 'E7018' }, { filler: 'ER70S-6' }], pqr: { fNo: 6, fNos: [6, 4] } }, []],
  ['ASME', 'a filler nobody knows',     { rows: [{ filler: 'X' }],  pqr: { fNo: 4, aNo: 1 } }, []],
  ['ASME', 'A-Numbers 1 and 2',         { filler: { aNo: 2 },       pqr: { aNo: 1 } }, []],
  ['ASME', 'another A-Number',          { filler: { aNo: 3 },       pqr: { filler: 'ER70S-6' } }, ['pqr-a-number-change']],
  ['ISO',  'the standard in front',     { rows: [{ filler: 'ER70S-6' }, { filler: 'AWS A5.18 ER70S-6' }], pqr: { filler: 'SFA-5.18 ER70S-6' } }, []],
  ['ISO',  'a classification of ISO',   { rows: [{ filler: 'G 42 4 M21 3Si1' }, { filler: 'EN ISO 14341-A-G 42 4 M21 3Si1' }], pqr: { filler: 'ISO 14341-A G 42 4 M21 3Si1' } }, []],
  ['ISO',  'digits that are the alloy', { rows: [{ filler: '23 12 L' }], pqr: { filler: 'ISO 14343-A 19 12 3 L' } }, ['pqr-filler-change']],
  ['ISO',  'the symbol of the gas',     { rows: [{ gas: 'M21 Ar + %18 CO2' }], pqr: { gas: 'M21' } }, []],
  ['ISO',  'one finding per process',   { rows: ['135', '135', '141'].map((process) => ({ process, gas: 'C1' })), pqr: { gas: 'M21' } }, ['pqr-gas-change r1', 'pqr-gas-change r3']],
  ['ASME', 'the whole text of the gas', { rows: [{ gas: 'Ar + 18% CO2' }, { gas: 'ar+18%co2' }], pqr: { gas: 'Ar+20%CO2' } }, ['pqr-gas-change r1']],
  ['ISO',  'backing gas left out',      { joint: { backingGas: ' ' },  pqr: { backingGas: 'I1' } }, ['pqr-backing-gas-deleted']],
  ['ISO',  'backing gas unknown',       { pqr: { backingGas: 'I1' } }, []],
  ['ASME', 'metal transfer',            { rows: ['D', 'KISA DEVRE', 'Sprey', ''].map((transfer) => ({ process: '135', transfer })), pqr: { transfer: 'short-circuit' } }, ['pqr-transfer-change r3']],
  ['ASME', 'transfer of other processes', { rows: [{ process: '136', transfer: 'sprey' }], pqr: { transfer: 'D' } }, []],
  ['ASME', 'one pass instead of several', { ...impact, joint: { layers: 'single' }, pqr: { rows: [rowFromWps({}), rowFromWps({})] } }, ['pqr-single-pass']],
  ['ASME', 'its own word on the passes',  { ...impact, joint: { layers: 'single' }, pqr: { layers: 'single', rows: [rowFromWps({}), rowFromWps({})] } }, []],
  ['ASME', 'one electrode or several',  { ...impact, joint: { electrodes: 'single' }, pqr: { electrodes: 'multiple' } }, ['pqr-electrodes-change']],
  ['ASME', 'electrodes without impact', { joint: { electrodes: 'single' }, pqr: { electrodes: 'multiple' } }, []],
  ['AWS',  'backing left out',          { joint: { backing: 'no', sides: 'single' }, pqr: { backing: true } }, ['pqr-backing-deleted']],
  ['AWS',  'welded from both sides',    { joint: { backing: 'no', sides: 'double' }, pqr: { backing: true } }, []],
  ['ISO',  'a sub-group',               { groups: ['1.1', '1.3'], pqr: { groupA: '1.2' } }, []],
  ['ISO',  'another group',             { groups: ['8.1'], pqr: { groupA: '1.2' } }, ['pqr-group-change']],
  ['ISO',  'aluminium itself',          { groups: ['22.3'], pqr: { groupA: '22.3' } }, []],
  ['ISO',  'two test materials',        { groups: ['8.1', '1.1'], pqr: { groupA: '1.2', groupB: '8.1' } }, []],
  ['ASME', 'the pair the other way',    { groups: ['8', '1'], pqr: { groupA: 'P-No. 1', groupB: 'P-No. 8' } }, []],
  ['ASME', 'a P-Number is one',         { groups: ['P1 Gr2'], pqr: { groupA: 'P-No. 1' } }, []],
  ['ASME', 'its groups with impact',    { ...impact, groups: ['P1 Gr2'], pqr: { groupA: 'P1 Gr1' } }, ['pqr-pno-change']],
  ['ASME', 'another P-Number',          { groups: ['P10H'], pqr: { groupA: 'P1', groupB: 'P10H' } }, ['pqr-pno-change']],
])('%s: %s', (regime, _, given, findings) => {
  expect(ids(regime, given)).toEqual(findings);
});

test.each([
  ['P1 Gr2', 'P1 Gr1', 'QW-403.5'],
  ['P8 Gr1', 'P1 Gr1', 'QW-403.11'],
])('%s on a test in %s breaks %s', (group, groupA, clause) => {
  expect(found('ASME', { ...impact, groups: [group], pqr: { groupA } })[0]?.citation().ref).toBe(clause);
});

test('groups and numbers as the messages tell them', () => {
  const rows = [{ filler: 'E6010' }, { filler: 'ER70S-6' }];
  expect(messages('ASME', { rows, groups: ['P8 Gr1', 'P8 Gr2'], pqr: { fNo: 4, groupA: '1', groupB: '8' } })).toEqual([
    expect.stringContaining('Filler metal group F-No. 3, F-No. 6 differs from F-No. 4'),
    expect.stringContaining('Base metal P-No 8 differs from P-No 1 / 8'),
  ]);
  expect(messages('ISO', { groups: ['1.1', '8.1'], pqr: { groupA: '1.2' } })[0]).toContain(
    'group 1.1 / 8.1 is not covered by the PQR test group 1.2',
  );
});

// biome-ignore format: a table is read by columns
test.each<[heat: string, written: Regime, Regime, current: string, ...findings: RegExp[]]>([
  ['as it was welded',  'ISO',  'ASME', '200', /same calculation/],
  ['as it was welded',  'ASME', 'ISO',  '200', /same calculation/],
  ['as it was welded',  'ASME', 'AWS',  '200'],
  ['hotter',            'ISO',  'ASME', '210', /same calculation/, /heat input 1\.05 kJ\/mm exceeds the upper limit of 1 kJ/],
  ['hotter',            'ASME', 'ISO',  '260', /same calculation/, /heat input 1\.04 kJ\/mm exceeds the upper limit of 1 kJ/], // 0.8 × 1.25
  ['typed',             'ISO',  'ASME', '210', /no pass was compared/],
  ['typed',             'ASME', 'AWS',  '210', /exceeds the upper limit of 1 kJ/],
])('a pass %s on a PQR from the time of %s, now under %s, with %s A', (heat, written, now, current, ...findings) => {
  const row = newWpsRow({ process: '135', voltage: '25', travel: '30', current: '200' });
  const wps = { ...defaultWps(), rows: [row], qualification: impact };
  const typed = heat === 'typed' ? typedPqrValue('heatInputMax', '1', written) : {};
  const pqrRef = { ...pqrVariablesFromWps(wps, false, written), ...typed };
  const input = fromWpsData({ ...wps, pqrRef, rows: [{ ...row, current }] }, now, false);
  const told = evaluate(input, [pqrHeatInput]).map((one) => formatMessage(one, 'en', PQR_MESSAGES));
  expect(told).toEqual(findings.map((finding) => expect.stringMatching(finding)));
});

/** The same values as they are, in other units, and back in their own. */
const UNITS = [
  ['mm', 'in', 'mm'],
  ['in', 'mm', 'in'],
] as const;

test.each(['ISO', 'ASME', 'AWS'] as const)('under %s a procedure keeps to the PQR that was made from it', (regime) => {
  const measured = [112, 137.5, 254].map((lengthMm, at) =>
    newWpsRow({ process: 'GMAW', polarity: 'DC+', arcEnergyJ: `${201_337 + at * 7919}`, lengthMm: `${lengthMm}` }),
  );
  const typed = ['23.7', '31', '6'].map((travel) =>
    newWpsRow({ process: '141', polarity: 'DC−', current: '95-161', voltage: '25', travel, efficiency: '0.5-0.7' }),
  );
  for (const units of UNITS)
    for (const rows of [measured, typed, ...[...measured, ...typed].map((row) => [row])]) {
      const wps = {
        ...defaultWps(),
        rows,
        materials: (regime === 'ISO' ? ['1.2', '8.1'] : ['P1 Gr1', 'P8 Gr1']).map((group) => newWpsMaterial({ group })),
        pwht: { ...emptyPwht(), required: 'yes' as const, temp: '593.3-621.1', time: '60' },
        qualification: { level: 1 as const, impactRequired: true, hardnessRequired: true },
      };
      let doc = createDocument();
      doc.settings.units = units[0];
      doc.wps = { ...wps, pqrRef: pqrVariablesFromWps(wps, isInch(units[0]), regime) };
      const findings = units.flatMap((shown) => {
        doc = produce(doc, (draft) => applyUnits(draft, shown));
        return evaluate(fromWpsData(doc.wps, regime, isInch(shown)), PQR_RULES);
      });
      expect(findings.map((finding) => formatMessage(finding, 'en', PQR_MESSAGES))).toEqual([]);
    }
});
