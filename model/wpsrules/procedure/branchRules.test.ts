import { expect, test } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import { newSession } from '#model/field/fieldSession.ts';
import { headerFromDrawing } from '#model/field/headerFromDrawing.ts';
import { makeBranchJoint } from '#model/joints/branch/branchJoint.ts';
import { governingPipe } from '#model/joints/branch/governingPipe.ts';
import { pqrVariablesFromWps } from '#model/wps/pqrFromWps.ts';
import { newWpsMaterial, type Regime, type WpsMaterial } from '#model/wps/wps.ts';
import { evaluate, formatMessage } from '../findings/evaluate.ts';
import { sessionInput } from '../input/sessionInput.ts';
import { fromWps } from '../input/wpsInput.ts';
import { fromRows, type WpsRuleInput } from '../ruleInput.ts';
import { docDefaults } from '../scope/docDefaults.ts';
import { isoProcedureScope } from '../scope/isoProcedureScope.ts';
import { testThickness } from '../testPiece.ts';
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

const material = (thickness: string, diameter = ''): WpsMaterial => newWpsMaterial({ thickness, diameter });
const [MAIN, BRANCH, SHELL] = [material('16', '168,3'), material('5', '88,9'), material('16')];

/** A drawing of a branch connection whose procedure is for these materials. */
function branchDrawing(fit: 'setOn' | 'setIn', materials: readonly WpsMaterial[]) {
  const doc = createDocument();
  const { objects } = makeBranchJoint('long', undefined, { D: 168.3, T: 16, d: 60.3, t: 5, fit });
  return {
    ...doc,
    objects,
    wps: { ...doc.wps, joint: { ...doc.wps.joint, type: 'branch' }, materials: [...materials] },
  };
}

test.each([
  ['setOn', [MAIN, BRANCH], '5', '3–10 mm', '5 / 16'],
  ['setIn', [BRANCH, MAIN], '16', '8–32 mm', '16 / 5'],
  ['setOn', [SHELL, BRANCH], '5', '3–10 mm', '5 / 16'],
  ['setIn', [BRANCH, SHELL], '16', '8–32 mm', '16 / 5'],
  ['setOn', [material('16 / 5', '168,3 / 60,3')], '5', '3–10 mm', '5 / 16'],
  ['setIn', [material('5 / 16', '60,3 / 168,3')], '16', '8–32 mm', '16 / 5'],
  ['setIn', [material('5 / 16', '60,3')], '16', '8–32 mm', '16 / 5'],
] as const)(
  '%s: one pipe gives the thickness, in the procedure, its PQR, the test and the calculator',
  (fit, materials, t, range, text) => {
    const doc = branchDrawing(fit, materials);
    const pqrRef = pqrVariablesFromWps(doc.wps, false, 'ISO', governingPipe(doc));
    const header = headerFromDrawing(doc, newSession());
    expect([pqrRef.thickness, header.thicknessMm, docDefaults(doc).t]).toEqual([text, text, t]);

    const tested = { ...doc, wps: { ...doc.wps, pqrRef } };
    expect(docDefaults(tested).t).toBe(t);
    for (const input of [fromWps(doc), fromWps(tested), sessionInput({ ...newSession(), header })]) {
      const [found, ...others] = evaluate(input, THICKNESS_RULES);
      expect(found && formatMessage(found, 'en', THICKNESS_MESSAGES)).toContain(
        `t = ${t} mm qualifies parent material thicknesses of ${range}`,
      );
      expect(others.map(({ ruleId }) => ruleId)).toEqual(['diameter-range']);
    }
  },
);

test('a procedure is compared with its PQR by the pipe that gives the thickness', () => {
  const { wps } = branchDrawing('setOn', [MAIN, BRANCH]);
  const pqrRef = { ...pqrVariablesFromWps(wps, false), thickness: '5 / 16' };
  const changes = (branch: string, main: string) => {
    const doc = branchDrawing('setOn', [material(main, '168,3'), material(branch, '88,9')]);
    return evaluate(fromWps({ ...doc, wps: { ...doc.wps, pqrRef } }), THICKNESS_RULES).flatMap((found) =>
      found.ruleId === 'pqr-thickness-change'
        ? [[found.params?.().value_en, doc.wps.materials.findIndex(({ id }) => id === found.rowId)]]
        : [],
    );
  };
  expect([changes('10', '60'), changes('12', '16'), changes('≤ 12', '16')]).toEqual([
    [],
    [['12 mm', 1]],
    [['12 mm', 1]],
  ]);
});

test.each([
  ['the rules of ASME IX', { qualificationStandard: 'ASME-IX' }],
  ['another kind of joint', { joint: { ...createDocument().wps.joint, type: 'BW' } }],
  ['pipes that nothing tells apart', { materials: [material('16', '88,9'), material('8', '88,9')] }],
] as const)('%s: the first material gives the thickness', (_, members) => {
  const doc = branchDrawing('setOn', [MAIN, BRANCH]);
  const wps = { ...doc.wps, ...members } as typeof doc.wps;
  expect(testThickness(fromWps({ ...doc, wps }))).toBe(16);
});
