import { expect, test } from 'vitest';
import { evaluate, formatMessage } from '../findings/evaluate.ts';
import { fromRows, type RuleJoint, type WpsRuleInput } from '../ruleInput.ts';
import { THICKNESS_RULES } from './thicknessRules.ts';

type Conditions = Pick<WpsRuleInput, 'regime'> & Partial<WpsRuleInput>;
const ISO: Conditions = { regime: 'ISO' };
const SINGLE: Partial<RuleJoint> = { type: 'V', layers: 'single' };
const testedOn = (thickness: number, diameter?: number) => ({ ...ISO, pqr: { thickness, diameter } });

test.each<[Conditions, Partial<RuleJoint>, thickness: string, diameter: string, RegExp[]]>([
  [ISO, SINGLE, '50', '60,3', [/gives no thickness range/, /D = 60\.3 mm qualifies diameters of 30\.15 mm and over/]],
  [{ ...ISO, level: 1 }, SINGLE, '50', '60,3', [/t = 50 mm .* of 5–200 mm — Level 1 \(selected\)/]],
  [{ ...ISO, impactRequired: true }, SINGLE, '10', '', [/5–12 mm — Level 2 \(default\)/, /upper limit is 12 mm/]],
  [{ ...ISO, impactRequired: true, impactTested: true }, SINGLE, '10', '', [/5–13 mm/]],
  [{ ...ISO, imperial: true }, { type: 'FW' }, '3/8', '4 1/2', [/t = 9\.53 mm .* 3–19\.05 mm/, /57\.15 mm/]],
  [{ ...ISO, level: 1 }, { type: 'FW' }, '10', '100', []],
  [ISO, SINGLE, '0', '100', [/50 mm and over/]],
  [ISO, SINGLE, '', '100', []],
  [{ regime: 'ASME', imperial: true }, {}, '1/2', '4', [/T = 0\.5 in .* 0\.188–1 in\.$/]],
  [
    { regime: 'ASME', imperial: true, impactRequired: true },
    {},
    '0.432',
    '',
    [/0\.188–0\.864 in\.$/, /minimum .* qualified is 0\.432 in/],
  ],
  [
    { regime: 'ASME', imperial: true, impactRequired: true, pqr: { thickness: 0.432 } },
    {},
    '0.237',
    '',
    [/0\.188/, /0\.432 in\.$/, /^Material thickness 0\.237 in is outside .*\(0\.432–0\.864 in\)/],
  ],
  // The PQR names its test piece.
  [testedOn(20), {}, '10-40', '', [/t = 20 mm .* of 10–40 mm/]],
  [
    testedOn(20),
    {},
    '45',
    '60',
    [/t = 20 mm/, /^Material thickness 45 mm is outside .* of the 20 mm test piece .*10–40 mm\)/],
  ],
  [
    testedOn(20, 100),
    {},
    '20',
    '≥ 40',
    [/t = 20/, /D = 100 mm/, /^Outside diameter 40 mm .* of 100 mm diameter .*50 mm and/],
  ],
  [{ ...testedOn(0.787), imperial: true }, {}, '1.575', '', [/9\.99–39\.98 mm/]], // 20 and 40 mm, rounded
  // A thin pipe in a thick flange: each part covers its own range.
  [{ ...ISO, pqr: { thickness: 5.49, thicknesses: [5.49, 22.3] } }, { type: 'FW' }, '20', '', [/t = 5\.49 mm/]],
  [
    { ...ISO, pqr: { thickness: 5.49, thicknesses: [5.49, 22.3] } },
    { type: 'FW' },
    '50',
    '',
    [/t = 5/, /^Material thickness 50 mm/],
  ],
  [
    { ...ISO, pqr: { thickness: 6, thicknesses: [6, 20] } },
    {},
    '60',
    '',
    [/t = 6 mm .* of 3–12 mm/, /t = 20 mm .* of 10–40 mm/, /^Material thickness 60 mm .* of the 20 mm .*10–40 mm\)/],
  ],
  // The unit stands there already.
  [ISO, {}, '20 mm', '', [/t = 20 mm/]],
  [{ ...ISO, imperial: true }, {}, '1 3/4"', '', [/t = 44\.45 mm/]],
  [{ ...testedOn(20), regime: 'ASME' }, {}, '45', '', [/T = 20 mm/, /^Material thickness 45 mm/]],
  [{ ...testedOn(20), regime: 'ASME' }, { type: 'FW' }, '45', '', []], // fillet welds are qualified in any thickness
])('%j, %j, %s, Ø %s', (conditions, joint, thickness, diameter, sentences) => {
  const input = fromRows({ ...conditions, rows: [], joint, materials: [{ thickness, diameter }] });
  const told = evaluate(input, THICKNESS_RULES).map((finding) => formatMessage(finding, 'en'));
  expect(told).toEqual(sentences.map((sentence) => expect.stringMatching(sentence)));
});
