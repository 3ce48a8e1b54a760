import { expect, test } from 'vitest';
import { emptyPqrRef, emptyThermal } from '#model/wps/emptySections.ts';
import { defaultWps } from '#model/wps/wps.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { evaluate, formatMessage } from '../findings/evaluate.ts';
import { fromWpsData } from '../input/wpsInput.ts';
import { fromRows, type RuleRow, rowFromWps, type WpsRuleInput } from '../ruleInput.ts';
import { THERMAL_RULES } from './thermalRules.ts';

type Conditions = Pick<WpsRuleInput, 'regime'> & Partial<WpsRuleInput>;
const ISO: Conditions = { regime: 'ISO', thermal: { preheatMin: 100, interpassMax: 250 } };
const ASME: Conditions = { ...ISO, regime: 'ASME' };
const ASME_INCHES: Conditions = { ...ASME, imperial: true };

test.each<[Conditions, Partial<RuleRow>, string[]]>([
  [ISO, { preheat: '50', interpass: '300' }, ['preheat-below-min', 'interpass-above-max']],
  [ISO, { preheat: '49-120', interpass: '180-301' }, ['preheat-low', 'interpass-high']],
  [ASME, { preheat: '45', interpass: '305' }, ['preheat-below-min', 'interpass-above-max']],
  [ASME, { preheat: '44', interpass: '306' }, ['preheat-low', 'interpass-high']],
  [ASME_INCHES, { preheat: '44.4', interpass: '305.6' }, ['preheat-below-min', 'interpass-above-max']], // 112, 582 °F
  [{ ...ISO, thermal: { pwht: { applied: false } } }, { preheat: '10', interpass: '900' }, []],
])('%j, %j', (conditions, row, ruleIds) => {
  const found = evaluate(fromRows({ ...conditions, rows: [rowFromWps(row)] }), THERMAL_RULES);
  expect(found.map(({ ruleId }) => ruleId)).toEqual(ruleIds);
});

test('what the procedure asks is to be covered by the test, also where each pass states its own', () => {
  let template = 'EN ISO 15609-1 WPS';
  const found = (preheatMin: string, interpassMax: string, ...rows: Parameters<typeof newWpsRow>[0][]) => {
    const wps = {
      ...defaultWps(),
      header: { ...defaultWps().header, template },
      rows: rows.map((row) => newWpsRow(row)),
      thermal: { ...emptyThermal(), preheatMin, interpassMax },
      pqrRef: { ...emptyPqrRef(), preheat: '100', interpass: '180' },
    };
    return evaluate(fromWpsData(wps, 'ISO', false), THERMAL_RULES).map(({ ruleId, field }) => [ruleId, field]);
  };
  const uncovered = [
    ['preheat-low', 'thermal.preheat'],
    ['interpass-high', 'thermal.interpass'],
  ];
  const tested = { preheat: '100', interpass: '180' };
  expect(found('20', '250', {}, tested)).toEqual(uncovered);
  expect(found('20', '250', tested)).toEqual(uncovered);
  expect(found('50', '230', {}, tested)).toEqual([]);
  expect(found('50', '230', tested)).toEqual([]);
  template = 'EN ISO 15614-1 WPQR'; // the record of that very test
  expect(found('20', '250', {}, tested)).toEqual([]);
});

test('within the tolerance a pass follows what the procedure asks for, not what was tested', () => {
  const found = (preheat: string, interpass: string) => {
    const wps = {
      ...defaultWps(),
      rows: [newWpsRow({ preheat, interpass })],
      thermal: { ...emptyThermal(), preheatMin: '20', interpassMax: '250' },
      pqrRef: { ...emptyPqrRef(), preheat: '25', interpass: '210' },
    };
    return evaluate(fromWpsData(wps, 'ISO', false), THERMAL_RULES).map((finding) => formatMessage(finding, 'en'));
  };
  expect(found('20', '250')).toEqual([]);
  expect(found('15', '255')).toEqual([
    expect.stringMatching(/15 °C is below the specified minimum of 20 °C/),
    expect.stringMatching(/255 °C exceeds the specified maximum of 250 °C/),
  ]);
  expect(found('20', '261')).toEqual([expect.stringMatching(/upper limit of 260 °C .* recorded maximum 210 °C/)]);
});

test('the clause tells how the limit came about', () => {
  const [preheat] = evaluate(
    fromRows({ ...ASME_INCHES, rows: [rowFromWps({ pass: 2, preheat: '40' })] }),
    THERMAL_RULES,
  );
  expect(preheat?.citation().detail).toEqual({
    tr: 'QW-406.1 · Ön tav alt sınırı. Kayıtlı en düşük ön tav 212 °F eksi 100 °F ile alt sınır 112 °F. Paso 2: 104 °F.',
    en: 'QW-406.1 · Preheat lower limit. Recorded minimum preheat 212 °F minus 100 °F gives a lower limit of 112 °F. Pass 2: 104 °F.',
  });
});

test.each<[Conditions, temperature: number | undefined, sentence: RegExp]>([
  [ISO, undefined, /applied at a temperature not stated\..* ±20 °C\.$/],
  [ASME_INCHES, 600, /applied at 1112 °F\..* ±45 °F\.$/],
])('a heat treatment after welding: %j at %s °C', (conditions, temperature, sentence) => {
  const pwht = { applied: true, ...(temperature && { temperature }) };
  const [note] = evaluate(fromRows({ ...conditions, rows: [], thermal: { pwht } }), THERMAL_RULES);
  expect(note && formatMessage(note, 'en')).toMatch(sentence);
});
