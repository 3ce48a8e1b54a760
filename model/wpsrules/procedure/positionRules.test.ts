import { expect, test } from 'vitest';
import { evaluate } from '../findings/evaluate.ts';
import { fromRows, type RuleJoint, type WpsRuleInput } from '../ruleInput.ts';
import { POSITION_RULES } from './positionRules.ts';

type Conditions = Pick<WpsRuleInput, 'regime'> & Partial<WpsRuleInput>;
const ISO: Conditions = { regime: 'ISO' };
const ASME: Conditions = { regime: 'ASME' };
const PIPE = [{ id: '', designation: '', group: '', thickness: '', diameter: '4 1/2' }];

const butt = (position: string, ...requiredPositions: string[]) => ({ type: 'V', position, requiredPositions });
const fillet = (position: string, ...requiredPositions: string[]) => ({ type: 'FW', position, requiredPositions });

// What is covered, then each position that isn't.
test.each<[Conditions, Partial<RuleJoint>, string[]]>([
  [
    ISO,
    butt(' pf', 'pg', 'PE', ''),
    ['all positions except the vertical-down positions (PG, PJ, J-L045)', 'PG (vertical down)'],
  ],
  [ISO, butt('PG', 'PA'), ['PG', 'PG (vertical down)', 'PA (flat)']], // first that it needs a test of its own
  [{ ...ISO, hardnessRequired: true }, butt('PF', 'PA', 'PF'), ['PF (vertical up)', 'PA (flat)']],
  [
    { ...ISO, welderQualification: true },
    butt('PE', 'PB', 'PC'),
    ['PA (flat), PC (horizontal), PE (overhead)', 'PB (horizontal-vertical)'],
  ],
  [{ ...ISO, welderQualification: true }, butt('3G', 'PA'), []],
  [ASME, butt('3G', '2G', 'PA', 'O'), ['flat (F), vertical (V)', '2G (horizontal groove)', 'overhead (O)']],
  [{ ...ASME, imperial: true, materials: PIPE }, butt('3G + 4G'), []], // no test of a pipe
  [
    { ...ASME, imperial: true, materials: PIPE },
    butt('5G', '6G'),
    ['flat (F), vertical (V), overhead (O)', '6G (45° inclined fixed pipe, groove)'],
  ],
  [ASME, fillet('3F', 'H', '3F'), ['flat (F), horizontal (H), vertical (V)']],
  [ASME, butt('1G'), ['for the welder flat (F); for the procedure all positions']],
  [{ ...ASME, welderQualification: true }, butt('1G'), ['flat (F)']],
  [ASME, butt('7G', '1G'), []],
  [ISO, butt(' ', 'PA'), []],
])('%j, %j', (conditions, joint, told) => {
  const findings = evaluate(fromRows({ ...conditions, rows: [], joint }), POSITION_RULES);
  const texts = findings.map(({ params }) => {
    const { position, covered_en, required_en } = params?.() ?? {};
    return required_en ?? covered_en ?? position;
  });
  expect(texts).toEqual(told);
});
