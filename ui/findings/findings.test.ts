import { expect, test, vi } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import { newSession } from '#model/field/fieldSession.ts';
import { emptyThermal } from '#model/wps/emptySections.ts';
import type { Regime, WpsQualification } from '#model/wps/wps.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { formatMessage } from '#model/wpsrules/findings/evaluate.ts';
import type { Finding } from '#model/wpsrules/wpsRule.ts';
import { findingMark } from './findingMark.ts';
import { mergeEqual, sameFindings } from './sameFindings.ts';
import { type ScopeEntries, scopeDefaults, scopeInputs, shownFields } from './scopeState.ts';

vi.stubGlobal('localStorage', { getItem: () => null });
const { wpsFindings } = await import('./useFindings.ts');

const doc = createDocument();

function procedure(current: string, qualification: WpsQualification = {}) {
  const row = newWpsRow({ id: 'r', pass: 1, layer: '1', process: '135', polarity: 'DC+', voltage: '25', travel: '20' });
  return { ...doc, wps: { ...doc.wps, qualification, rows: [{ ...row, current }] } };
}
const ids = (findings: readonly Finding[]) => findings.map(({ ruleId }) => ruleId);

test('the linked test qualifies the drawing, unless it is in other units', () => {
  const session = newSession();
  const passes = session.passes.map((pass) => ({
    ...pass,
    process: '135',
    polarity: 'DC+',
    voltage: '25',
    travel: '20',
  }));
  const tested = { ...session, passes: passes.map((pass) => ({ ...pass, current: '150' })) };
  const of = (linked: typeof session) =>
    ids(wpsFindings(procedure('250', { impactRequired: true }), linked).get('rows.travel', 'r'));
  expect([tested, { ...tested, units: 'in' as const }, { ...session, passes }].map(of)).toEqual([
    ['pqr-heat-high'],
    [],
    [],
  ]);
});

test('findings are the same while they say the same', () => {
  const high = (current: string) => {
    const limited = procedure(current, { impactRequired: true });
    limited.wps.pqrRef = { ...limited.wps.pqrRef, heatInputMax: '1' } as typeof limited.wps.pqrRef;
    return wpsFindings(limited).get('rows.travel', 'r');
  };
  expect(ids(high('250'))).toEqual(['pqr-heat-high']);
  expect(findingMark(high('250'))).toEqual({ invalid: true });
  expect([sameFindings(high('250'), high('250')), sameFindings(high('250'), high('260'))]).toEqual([true, false]);
});

test('what is found alike in many passes is one item that names them', () => {
  const values = { process: '135', polarity: 'DC+', filler: 'ER70S-6' };
  const rows = [1, 2, 3, 5].map((pass) =>
    newWpsRow({ ...values, id: `${pass}`, pass, layer: `${pass}`, preheat: pass === 1 ? '5' : '10' }),
  );
  const thermal = { ...emptyThermal(), preheatMin: '20' };
  const { all } = wpsFindings({ ...doc, wps: { ...doc.wps, rows, thermal, qualificationStandard: 'ASME-IX' } });
  const items = mergeEqual(all);
  const beginOf = (finding: Finding) => formatMessage(finding, 'en').split(' ').slice(0, 4).join(' ');
  expect(items.map(({ finding, all }) => `${all.length}: ${beginOf(finding)}`)).toEqual([
    '1: Required tests for Groove',
    '1: Pass 1: preheat 5',
    '3: Pass 2–3, 5: preheat',
    '4: Filler metal ER70S-6 belongs',
    '4: Filler metal ER70S-6 belongs',
  ]);
  expect(items[2]?.finding.citation().detail.en).toContain('Pass 2–3, 5: 10 °C');
});

// biome-ignore format: a table is read by columns
test.each<['procedure' | 'welder', Regime, 'BW' | 'FW', string]>([
  ['procedure', 'ISO',  'BW', 't s D position'],
  ['procedure', 'ISO',  'FW', 't D a position'],
  ['procedure', 'ASME', 'FW', 't s D position process'],
  ['procedure', 'AWS',  'FW', 't D a position process'],
  ['welder',    'ISO',  'BW', 's layers D position process'],
  ['welder',    'ASME', 'FW', 't D position process'],
  ['welder',    'AWS',  'BW', 't layers D position process'],
])('the calculator for a %s under %s, %s, asks for %s', (mode, regime, joint, fields) => {
  const entries: ScopeEntries = { ...scopeDefaults(doc), regime, joint };
  expect(shownFields(mode, entries).join(' ')).toBe(fields);
  const needed = fields.startsWith('t') ? 't' : 's';
  expect(scopeInputs(mode, entries, doc.settings)).toBeNull();
  expect(scopeInputs(mode, { ...entries, [needed]: '12' }, doc.settings)?.[needed]).toBe(12);
});
