import { expect, test } from 'vitest';
import { evaluate, formatMessage } from '../findings/evaluate.ts';
import { fromRows, type RuleJoint, type RuleRow, rowFromWps, type WpsRuleInput } from '../ruleInput.ts';
import type { WpsRule } from '../wpsRule.ts';
import { awsEssentialVariables } from './essentialRules.ts';
import { awsHeatInputCvn } from './heatInputRules.ts';
import { awsPositions } from './positionRules.ts';
import { awsPreheatTable } from './preheatRules.ts';
import { awsInterpassCvn, awsPreheatDecrease } from './temperatureRules.ts';
import { awsThickness } from './thicknessRules.ts';

type Conditions = Partial<Omit<WpsRuleInput, 'materials' | 'joint' | 'rows'>>;
type Given = Conditions & {
  joint?: Partial<RuleJoint>;
  materials?: Partial<WpsRuleInput['materials'][number]>[];
  rows?: Partial<RuleRow>[];
};

const findingsOf = (rule: WpsRule, { rows = [], ...given }: Given) =>
  evaluate(fromRows({ regime: 'AWS', ...given, rows: rows.map((row) => rowFromWps(row)) }), [rule]);
const sentences = (rule: WpsRule, given: Given) =>
  findingsOf(rule, given).map((finding) => formatMessage(finding, 'en'));
const like = (patterns: readonly RegExp[]) => patterns.map((pattern) => expect.stringMatching(pattern));

const INCHES: Conditions = { imperial: true };
const CVN: Conditions = { impactRequired: true };
const WELDER: Conditions = { welderQualification: true };
const PJP: Partial<RuleJoint> = { penetration: 'partial' };

test.each<[Conditions, Partial<RuleJoint>, thicknesses: string[], RegExp[]]>([
  [{}, {}, ['20'], [/^A test thickness of T = 20 mm .* of 3–40 mm\.$/]],
  [{}, {}, ['30', '300'], [/3 mm and over/]],
  [CVN, {}, ['20', '10'], [/3–40 mm/, /minimum .* is 12 mm/, /^Material thickness 10 mm .* 12–40 mm/]],
  [{}, {}, ['8', '8-50', '2-50', '3-16'], [/3–16 mm/, /^Material thickness 50 mm/, /^Material thickness 2 mm/]],
  [{}, {}, ['2'], [/no thickness range for 2 mm/]],
  [INCHES, {}, ['3/8', '13/16'], [/T = 0\.375 in .* 0\.125–0\.75 in/, /0\.813 in/]],
  [{ aws: { squareNoBackgouge: true } }, {}, ['8'], [/3–8 mm/]],
  [{ aws: { grooveDepth: 8 } }, { weldType: 'pjp' }, ['12'], [/3–24 mm/]],
  [{ aws: { grooveDepth: 30 } }, PJP, ['40'], [/no thickness range for 30 mm/]],
  [{ aws: { grooveDepth: 30 } }, {}, ['40'], [/3 mm and over/]], // welded through after all
  [{}, { type: 'fillet' }, ['8', '50'], [/3 mm and over/]],
  [{ ...WELDER, ...CVN }, {}, ['10'], [/3–20 mm/]],
  [{ pqr: { thickness: 20 } }, {}, ['45', '40'], [/T = 20 mm/, /^Material thickness 45 mm/]],
  [WELDER, {}, ['9'], [/no thickness range for 9 mm/]],
  [WELDER, { type: 'FW' }, ['9'], [/3 mm and over/]],
  [{}, {}, ['', 'thin'], []],
])('thickness: %j, %j, %j', (conditions, joint, thicknesses, told) => {
  const materials = thicknesses.map((thickness) => ({ thickness }));
  expect(sentences(awsThickness, { ...conditions, joint, materials })).toEqual(like(told));
});

test('a material outside the range is told beside the clause that shuts it out', () => {
  const materials = ['20', '10', '50'].map((thickness) => ({ thickness }));
  const clauses = findingsOf(awsThickness, { ...CVN, materials }).map(({ citation }) => citation().detail.en);
  expect(clauses.slice(2)).toEqual(
    like([/^Table 6\.8 .* Material 2 \(10 mm\) is outside this range\.$/, /^Table 6\.2 .* Material 3 \(50 mm\) is/]),
  );
});

const tested = (position: string, ...requiredPositions: string[]) => ({ position, requiredPositions });

test.each<[Conditions, Partial<RuleJoint>, diameter: string, RegExp[]]>([
  [
    {},
    tested('2g', '1G', 'V', ''),
    '',
    [/^Test position 2G \(hor.*: flat \(F\), horizontal \(H\)\.$/, /vertical \(V\)/],
  ],
  [{}, tested('2G', 'all'), '', [/qualifies/, /required position all positions \(F, H, V, OH\)\./]],
  [{}, tested('2F', '3g'), '', [/: none\.$/, /required position 3G \(vertical groove\)\./]],
  [{}, { ...tested('2F'), type: 'FW' }, '100', [/: flat \(F\), horizontal \(H\)\.$/]],
  [{}, { ...tested('3G'), ...PJP }, '', [/: vertical \(V\)\.$/]],
  [WELDER, tested('3G+4G', 'OH'), '', [/: all positions/]],
  [WELDER, { ...tested('4G'), type: 'FW' }, '', [/: flat \(F\), horizontal \(H\), overhead \(OH\)\.$/]],
  [{}, tested('5G', '1G'), '100', [/^5G .* is a test position for pipe\./]],
  [{}, tested('6GR'), '', [/^6GR is a test position for pipe\./]],
  [{}, tested('2G+5G'), '', [/test position for pipe/]],
  [{}, tested('7G'), '100', [/^"7G" is not a valid/]],
  [{ pqr: { thickness: 10, diameter: 100 } }, tested('1G'), '100', [/qualifies/]], // it was welded in pipe
  [{}, tested('1G'), '599', [/qualifies/, /outside diameter of 599 mm/]],
  [{}, tested('1G'), '600', [/qualifies/]],
  [INCHES, tested('1G'), '23 7/8', [/qualifies/, /23\.875 in/]],
  [{}, tested(' ', '1G'), '100', []],
])('position: %j, %j, Ø %s', (conditions, joint, diameter, told) => {
  expect(sentences(awsPositions, { ...conditions, joint, materials: [{ diameter }] })).toEqual(like(told));
});

const plate = (thickness: string, designation = 'A36') => [{ designation, thickness }];

test.each<[Given, RegExp[]]>([
  [{ materials: plate('25') }, [/is 50 °F \(10 °C\)\. .* category B and a thickest part of 25 mm/]],
  [{ materials: plate('25'), thermal: { preheatMin: 5 } }, [/50 °F/, /of 5 °C on the WPS is below the 10 °C/]],
  [
    { materials: plate('25'), rows: [{ process: '135', pass: 1, preheat: '5-20' }] },
    [/50 °F/, /^Pass 1: preheat 5 °C/],
  ],
  [{ materials: [...plate('10'), ...plate('40', 'A572 Gr.65')] }, [/category C and a thickest part of 40 mm/]],
  [{ materials: plate('25'), rows: [{ process: '111', filler: 'E6013' }] }, [/150 °F \(65 °C\).* category A/]],
  [
    { materials: [...plate('10'), ...plate('10', 'A572 Gr.65')], rows: [{ process: '111', filler: 'E6013' }] },
    [/50 °F \(10 °C\).* category C/], // category A needs none yet
  ],
  [{ materials: plate('30', ''), aws: { category: 'E' } }, [/120 °F \(50 °C\).* category E/]],
  // 120 °F is kept as 48.9 °C, and 119 °F as 48.3 °C
  [{ ...INCHES, materials: plate('1 1/4', ''), aws: { category: 'E' }, thermal: { preheatMin: 48.9 } }, [/120 °F/]],
  [
    { ...INCHES, materials: plate('1 1/4', ''), aws: { category: 'E' }, thermal: { preheatMin: 48.3 } },
    [/120 °F/, /of 119 °F on the WPS is below the 120 °F/],
  ],
  [{ materials: plate('2') }, []],
  [{ materials: plate('25', 'S355') }, []],
])('preheat of Table 5.11: %j', (given, told) => {
  const rows = [{ process: '135' }];
  expect(sentences(awsPreheatTable, { rows, ...given })).toEqual(like(told));
});

test('a guessed category is to be verified', () => {
  const detail = (aws: WpsRuleInput['aws']) =>
    findingsOf(awsPreheatTable, { aws, rows: [{ process: '135' }], materials: plate('25') })[0]?.citation().detail.en;
  expect([detail({}), detail({ category: 'B' })]).toEqual(like([/designation; please verify\.$/, /see 5\.7\.2\.$/]));
});

const RECORDED: Conditions = { thermal: { preheatMin: 100, interpassMax: 250 } };

test.each<[WpsRule, Conditions, Partial<RuleRow>, RegExp[]]>([
  [awsPreheatDecrease, {}, { process: '141', preheat: '45' }, [/below the specified minimum of 100 °C/]],
  [awsPreheatDecrease, {}, { process: '141', preheat: '44-120' }, [/more than 55 °C below .* at least 45 °C/]],
  [awsPreheatDecrease, {}, { process: '311', preheat: '84' }, [/more than 15 °C below/]],
  [awsPreheatDecrease, INCHES, { process: '111', preheat: '85' }, [/more than 25 °F below .* at least 187 °F/]],
  [awsPreheatDecrease, INCHES, { process: '111', preheat: '86.1' }, [/below the specified/]], // 187 °F
  [awsInterpassCvn, CVN, { interpass: '180-306' }, [/exceeds the specified maximum/]],
  [awsInterpassCvn, CVN, { interpass: '180-307' }, [/by more than 56 °C.* below 306 °C/]],
  [awsInterpassCvn, {}, { interpass: '900' }, []],
])('$id: %j, %j', (rule, conditions, row, told) => {
  expect(sentences(rule, { ...RECORDED, ...conditions, rows: [row] })).toEqual(like(told));
});

test('the clause tells how the lowest preheat came about, also for a process without a column', () => {
  const rows = [
    { pass: 1, process: '141', preheat: '40' },
    { pass: 2, process: '311', preheat: '40' },
  ];
  const clauses = findingsOf(awsPreheatDecrease, { ...RECORDED, rows }).map(({ citation }) => citation().detail.en);
  expect(clauses).toEqual([
    'Table 6.6 · gas tungsten arc (GTAW) column, item (34). PQR preheat 100 °C minus 55 °C gives a lower limit of 45 °C. Pass 1: 40 °C.',
    expect.stringMatching(/\(footnote d\)\. PQR preheat 100 °C minus 15 °C .* 85 °C\. Pass 2: 40 °C\.$/),
  ]);
});

test.each<[Conditions, pqr: Partial<RuleRow>[], row: Partial<RuleRow>, RegExp[]]>([
  [{}, [{ current: '200' }], { current: '180-230' }, [/amperage 180–230 A deviates 15 % .* \(200 A\), .* ±10 %/]],
  [{}, [{ current: '150-250' }], { current: '150-250' }, []], // all of it was tested
  [{}, [{ current: '150-250' }], { current: '140-250' }, [/140–250 A deviates 30 % .* \(200 A\)/]],
  [{}, [{ travel: '' }], { travel: '10-90' }, []], // nobody knows
  [{}, [], { current: '180-230', travel: '10,5-90' }, [/amperage range 180–230 A/, /range 10\.5–90 cm\/min .* ±25 %/]],
  [{}, [], { current: '190-230', polarity: 'DC+', wireDia: '1' }, []],
  [INCHES, [{ wireSpeed: '300' }], { wireSpeed: '350' }, [/350 in\/min deviates 16\.7 %/]],
  [{}, [{ current: '100' }], { process: '111', current: '200' }, []],
  [{}, [{ current: '100' }], { process: '311', current: '200', polarity: 'AC' }, []],
  [{}, [{ wireDia: '1.2' }], { wireDia: '1,0' }, [/diameter 1,0 mm differs from the PQR value 1\.2 mm/]],
  [{}, [{ wireDia: '1.0-1.2' }], { wireDia: '1.0-1.2' }, []],
  [{}, [{ wireDia: '3.2' }], { process: '111', wireDia: '4-5' }, [/4-5 mm differs/]],
  [INCHES, [{ wireDia: '1/8' }], { process: '111', wireDia: '5/32' }, []],
  [{}, [{ polarity: 'DCEP' }], { polarity: 'DC-' }, [/polarity DC- differs from the PQR \(DCEP\)/]],
  [{}, [{ polarity: 'DC− / DC+' }], { polarity: 'DC+' }, []], // one of them
  [{}, [{ polarity: 'pulsed' }], { polarity: 'AC' }, []],
])('variables of Table 6.6: %j, tested %j, %j', (conditions, pqrRows, row, told) => {
  const aws = { pqrRows: pqrRows.map((tested) => rowFromWps(tested)) };
  expect(sentences(awsEssentialVariables, { ...conditions, aws, rows: [{ process: '135', ...row }] })).toEqual(
    like(told),
  );
});

test('a pass is compared with the tested one of its number, else with the one at its place', () => {
  const pqrRows = [
    { pass: 2, current: '100' },
    { pass: 1, current: '200' },
  ].map((row) => rowFromWps(row));
  const rows = [{ pass: 1 }, {}, { pass: 2 }, { pass: 7 }].map((row) => ({ ...row, process: '135', current: '100' }));
  const found = findingsOf(awsEssentialVariables, {
    aws: { pqrRows },
    rows: rows.map((row, at) => ({ ...row, id: `${at}` })),
  });
  expect(found.map(({ rowId }) => rowId)).toEqual(['0', '1']);
});

const TEST = { process: '135', current: '200', voltage: '25', travel: '30' };

test.each<[Conditions, Partial<RuleRow>, RegExp[]]>([
  [CVN, { current: '180-220', voltage: '24-26', travel: '25-35' }, [/1\.373 kJ\/mm exceeds the PQR value 1 kJ\/mm/]],
  [CVN, {}, []],
  [CVN, { lengthMm: '200', arcEnergyJ: '240000' }, [/1\.2 kJ\/mm/]], // measured
  [{ ...CVN, ...INCHES }, { travel: '25' }, [/12 kJ\/in exceeds the PQR value 10 kJ\/in/]],
  [CVN, { travel: '' }, []],
  [{}, { travel: '10' }, []],
])('heat input: %j, %j', (conditions, row, told) => {
  const aws = { pqrRows: [rowFromWps(TEST)] };
  expect(sentences(awsHeatInputCvn, { ...conditions, aws, rows: [{ ...TEST, ...row }] })).toEqual(like(told));
});
