import { expect, test } from 'vitest';
import { citationsOf } from '#model/citation.ts';
import { fromRows } from '../ruleInput.ts';
import { temperatureFindings } from '../temperatureLimit.ts';
import { isFilletJoint, testDiameter, testPieceOf, testThickness } from '../testPiece.ts';
import type { Finding, Severity, WpsRule } from '../wpsRule.ts';
import { evaluate, formatMessage } from './evaluate.ts';
import { countBySeverity, passFindings, worst, wrap } from './findingsIndex.ts';

const C = citationsOf('ISO15614-1');
const [CLAUSE, OTHER] = [C('8.4.6', '', ''), C('8.4.7', '', '')];
const input = fromRows({ regime: 'ASME', rows: [] });
const note = { severity: 'info', field: 'joint.type' } as const;

const rule = (members: Partial<WpsRule>): WpsRule => ({
  id: 'rule',
  regimes: ['ASME'],
  citations: { ISO: CLAUSE },
  check: () => [note],
  ...members,
});

test('a finding gets the id and the clause of its rule where it has none', () => {
  const rules = [
    rule({ regimes: ['ISO'], citations: { ASME: CLAUSE } }), // for others
    rule({ citations: {} }), // without a clause nothing is decided
    rule({
      check: () => [
        { ...note, ruleId: '' },
        { ...note, ruleId: 'own', citation: () => OTHER },
      ],
    }),
  ];
  const found = evaluate(input, rules).map(({ ruleId, citation }) => [ruleId, citation()]);
  expect(found).toEqual([
    ['rule', CLAUSE], // that of other rules, since it has none for these
    ['own', OTHER],
  ]);
});

test('a message is filled once', () => {
  const messages = { value: { tr: 'Dolgu {value}, {f}', en: 'Filler {value}, {f}' } };
  const params = () => ({ value: '$& {f}', value_tr: 'a' });
  expect(formatMessage({ ruleId: 'value', params }, 'tr', messages)).toBe('Dolgu a, {f}');
  expect(formatMessage({ ruleId: 'value', params }, 'en', messages)).toBe('Filler $& {f}, {f}');
  expect(formatMessage({ ruleId: 'unknown' }, 'en', messages)).toBe('unknown');
});

test('findings by field, row and pass', () => {
  const found = (severity: Severity, rowId?: string, passNumber?: number): Finding => ({
    ruleId: 'rule',
    severity,
    field: 'rows.filler',
    rowId,
    passNumber,
    citation: () => CLAUSE,
  });
  const [whole, second, first, pass] = [
    found('info', '', 3),
    found('warning', 'b', 3),
    found('info', 'a'),
    found('info', 'pass-3'),
  ];
  const index = wrap([whole, second, first, pass]);
  expect(index.get('rows.filler')).toEqual([whole]);
  expect(index.get('rows.filler', ['a', 'b'])).toEqual([first, second]);
  expect(index.get('rows.filler', [])).toEqual([]);
  expect(passFindings(index, 3)).toEqual([whole, pass]);
  expect([worst(index.all), worst([])]).toEqual(['warning', undefined]);
  expect(countBySeverity(index.all)).toEqual({ info: 3, warning: 1, error: 0 });
});

// biome-ignore format: a table is read by columns
test.each([
  // of, recorded, tolerance, typed, inches, severity
  ['preheat',   100, 50,      '100-150',  false, undefined],
  ['preheat',   100, 50,      '50',       false, 'warning'], // the limit itself is allowed
  ['preheat',   100, 50,      '49.9-120', false, 'error'],
  ['preheat',   100, 100 / 1.8, '44.4',   true,  'warning'], // typed as 112 °F, which is the limit
  ['preheat',   100, 100 / 1.8, '43.9',   true,  'error'],
  ['interpass', 250, 50,      '180-250',  false, undefined],
  ['interpass', 250, 50,      '180-320',  false, 'error'], // the upper end counts
  ['interpass', 250, 100 / 1.8, '305.6',  true,  'warning'], // 582 °F
  ['interpass', undefined, 50, '900',     false, undefined],
] as const)('%s: recorded %s, tolerance %s, %s °C, inches %s', (of, recorded, tolerance, typed, imperial, severity) => {
  const rows = [{ id: 'a', pass: 2, [of]: typed }];
  const findings = temperatureFindings(fromRows({ regime: 'ISO', imperial, rows: rows as never }), {
    of,
    recorded,
    tolerance: () => tolerance,
    ruleIds: { error: 'error', warning: 'warning' },
    citation: () => CLAUSE,
  });
  expect(findings.map(({ ruleId }) => ruleId)).toEqual(severity ? [severity] : []);
});

test.each([
  ['F', 'FW', true],
  ['köşe kaynağı', 'FW', true],
  ['Flanş', 'BW', true],
  ['T-joint', 'T', false],
  ['TJ', 'T', false],
  ['Tek V', 'BW', false],
  ['branş', 'branch', false],
  ['', 'BW', false],
])('the joint type "%s" is a piece of %s', (type, piece, isFillet) => {
  const joint = { type };
  expect([testPieceOf({ joint }), isFilletJoint({ joint })]).toEqual([piece, isFillet]);
});

test('the size of the test piece is that of the first material that tells it', () => {
  const materials = [
    { thickness: 'x', diameter: '0' },
    { thickness: '3/8-1/2', diameter: '4 1/2' },
  ];
  const inches = fromRows({ regime: 'ASME', imperial: true, rows: [], materials });
  expect([testThickness(inches), testDiameter(inches)]).toEqual([0.5, 4.5]);
  expect(testThickness({ ...inches, imperial: false })).toBeUndefined(); // in mm these are no numbers
});
