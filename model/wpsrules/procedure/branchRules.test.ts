import { expect, test } from 'vitest';
import { createDocument } from '../../drawing/document.ts';
import { newSession } from '../../field/fieldSession.ts';
import { headerFromDrawing } from '../../field/headerFromDrawing.ts';
import { pqrVariablesFromWps } from '../../wps/pqrFromWps.ts';
import { newWpsMaterial, type Regime } from '../../wps/wps.ts';
import { evaluate, formatMessage } from '../findings/evaluate.ts';
import { sessionInput } from '../input/sessionInput.ts';
import { fromWps } from '../input/wpsInput.ts';
import { fromRows, type WpsRuleInput } from '../ruleInput.ts';
import { docDefaults } from '../scope/docDefaults.ts';
import { isoProcedureScope } from '../scope/isoProcedureScope.ts';
import { BRANCH_MESSAGES, BRANCH_RULES } from './branchRules.ts';
import { THICKNESS_MESSAGES, THICKNESS_RULES } from './thicknessRules.ts';

test.each<[Regime, type: string, refs: string[]]>([
  ['ISO', 'Dal bağlantısı', ['8.3.4', '5.4']],
  ['AWS', 'branch', ['Table 10.6']],
  ['ASME', 'branch', []],
  ['ISO', 'V', []],
])('%s, %s: notes about branches', (regime, type, refs) => {
  const findings = evaluate(fromRows({ regime, rows: [], joint: { type } }), BRANCH_RULES);
  expect(findings.map(({ citation }) => citation().ref)).toEqual(refs);
  for (const finding of findings) expect(formatMessage(finding, 'tr', BRANCH_MESSAGES)).not.toMatch(/[{}]/);
});

test('a branch is qualified by its own diameter and tests, in all that is written of its test piece', () => {
  const doc = createDocument();
  const { joint } = doc.wps;
  const pipe = (thickness: string, diameter: string) => newWpsMaterial({ designation: 'P265GH', thickness, diameter });
  const wps = {
    ...doc.wps,
    joint: { ...joint, type: 'branch' },
    materials: [pipe('7,11', '168,3'), pipe('5,49', '88,9')],
  };
  const tested = { ...wps, pqrRef: pqrVariablesFromWps(wps, false) };
  const ofTest = (input: WpsRuleInput) =>
    evaluate(input, THICKNESS_RULES).map((finding) => formatMessage(finding, 'en', THICKNESS_MESSAGES));
  const range = 'A test piece with an outside diameter of D = 88.9 mm qualifies diameters of 44.45 mm and over.';
  expect(ofTest(fromWps({ ...doc, wps }))).toContain(range);

  const header = headerFromDrawing({ ...doc, wps }, newSession());
  expect(header).toMatchObject({ thicknessMm: '7,11 / 5,49', diameter: '88,9' });
  const base = 'A test piece of t = 7.11 mm qualifies parent material thicknesses of 3–14.22 mm — Level 2 (default).';
  expect(ofTest(sessionInput({ ...newSession(), header }))).toEqual([base, range]);

  const smaller = { ...tested, materials: [pipe('7,11', '168,3'), pipe('3,91', '60,3')] };
  expect(ofTest(fromWps({ ...doc, wps: smaller }))).toEqual([base, range]);

  const defaults = docDefaults({ ...doc, wps });
  expect(defaults.D).toBe('88,9');
  const scope = isoProcedureScope({
    ...defaults,
    mode: 'procedure',
    imperial: false,
    t: 7.11,
    s: 0,
    D: 88.9,
    a: 0,
    layers: 0,
  });
  expect(scope.find(({ key }) => key === 'tests')?.items?.map(({ en }) => en)).not.toContainEqual(
    expect.stringMatching(/tensile/i),
  );
});
