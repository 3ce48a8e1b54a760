/*
 * Runs whole scopes through scopeFromInputs and compares the English text of chosen lines, so one
 * row covers the choice of the standard, the units, the rule lookup and the wording together. Each
 * row lays its inputs over a common plate. Two smaller tests cover how ranges are written and how
 * typed lengths are read.
 */
import { expect, test } from 'vitest';
import { scopeFromInputs } from './scopeFromInputs.ts';
import { formatRange, parseScopeNumber, type ScopeInputs, type ScopeKey } from './scopeLine.ts';

/**
 * Regime and mode are left out, so a row has to bring them in through one of the rule sets below.
 * Lengths are absent too: a thickness or diameter plays a part only where a row states it.
 */
const PLATE: Omit<ScopeInputs, 'regime' | 'mode'> = {
  imperial: false,
  position: '',
  joint: 'BW',
  multiRun: true,
  level: 2,
  impactRequired: false,
  impactTested: false,
  hardnessRequired: false,
};
type Rules = Pick<ScopeInputs, 'regime' | 'mode'>;
const ISO: Rules = { regime: 'ISO', mode: 'procedure' };
const ISO_WELDER: Rules = { regime: 'ISO', mode: 'welder' };
const ASME: Rules = { regime: 'ASME', mode: 'procedure' };
const ASME_WELDER: Rules = { regime: 'ASME', mode: 'welder' };
const AWS: Rules = { regime: 'AWS', mode: 'procedure' };
const AWS_WELDER: Rules = { regime: 'AWS', mode: 'welder' };

/** The text of each line, a warning with "!" before it; undefined: there is no such line. */
type Lines = Partial<Record<ScopeKey, string | undefined>>;

// A key that a row leaves out is not checked at all, so a line that must be absent has to be named
// with undefined. The position " pf" also covers trimming and upper case. The inch row covers the
// way to mm and back: 0.5 in is 12.7 mm, the upper limit is 25.4 mm, and the line reads 1 in.
test.each<[Rules, Partial<ScopeInputs>, Lines]>([
  [ISO, { t: 10, impactRequired: true, impactTested: true, position: ' pf' }, { base: '3–20 mm', positions: 'PF' }],
  [ISO, { t: 10, impactRequired: true }, { base: '! 3–12 mm', impactMin: undefined }],
  [ISO, { t: 0.5, s: 0.25, D: 4, imperial: true }, { base: '0.25–1 in', deposit: '≤ 0.5 in', diameter: '≥ 2 in' }],
  [ISO, { t: 50, multiRun: false }, { base: '! No range', tests: 'Table 2 (Level 2)' }],
  [
    ISO,
    { t: 0.25, imperial: true, level: 1, impactRequired: true, D: 4 },
    { impactMin: 'min. 0.25 in', diameter: 'Diameter is not an essential variable at Level 1' },
  ],
  [ISO, { joint: 'FW', t: 10, multiRun: false }, { base: '3–20 mm', fillet: undefined }],
  [ISO, { joint: 'FW', t: 10, multiRun: false, a: 5 }, { fillet: '3.8–7.5 mm' }],
  [ISO, { joint: 'FW', t: 10, a: 5, level: 1 }, { base: 'Table 8 does not apply at Level 1', fillet: undefined }],
  [ISO_WELDER, { s: 15, layers: 2, position: 'PG' }, { deposit: '! ≥ 3 mm', positions: 'PG', tests: undefined }],
  [ISO_WELDER, { s: 15, D: 100 }, { deposit: '≥ 3 mm', diameter: '≥ 50 mm' }],
  [
    ISO_WELDER,
    { joint: 'FW', t: 2, position: 'PX' },
    {
      base: '2–4 mm',
      positions: '! "PX" is not in Table 10. Enter an ISO 6947 test position (for example PA, PC, PF, H-L045).',
    },
  ],
  [
    ASME,
    { t: 40, s: 20, D: 100, process: '135', impactRequired: true },
    { base: '5–200 mm', impactMin: 'min. 16 mm', deposit: '≤ 200 mm', diameter: undefined },
  ],
  [ASME, { joint: 'FW' }, { base: undefined, fillet: 'All fillet sizes and diameters', tests: 'Table QW-451.3' }],
  [
    ASME_WELDER,
    { s: 13, layers: 3, D: 100, position: '2G+5G' },
    { deposit: 'Unlimited (maximum to be welded)', diameter: '≥ 73 mm', positions: 'All positions (F, H, V, O)' },
  ],
  [
    ASME_WELDER,
    { joint: 'FW', t: 4, D: 100, position: '7G' },
    {
      base: '4–8 mm',
      fillet: '≤ 4 mm',
      diameter: '≥ 73 mm',
      positions: '! "7G" is not in Table QW-461.9. Enter 1G–6G or 1F–5F.',
    },
  ],
  [
    AWS,
    { t: 20, awsCategory: 'B', impactRequired: true, position: '2F' },
    { base: '3–40 mm', impactMin: 'min. 12 mm', positions: '! none', preheat: 'min. 32 °F (0 °C)' },
  ],
  [AWS, { joint: 'FW', t: 9, a: 5, multiRun: false }, { base: '≥ 3 mm', fillet: 'a ≤ 5 mm', tests: 'Table 6.4' }],
  [
    AWS_WELDER,
    { t: 9, D: 300, position: '3G+4G' },
    {
      base: '! No range',
      tests: undefined,
      diameter: '! Pipe D = 300 mm: not qualified by a plate test',
      positions: 'all positions (F, H, V, OH)',
    },
  ],
  [
    AWS_WELDER,
    { joint: 'FW', t: 9, D: 300, position: '2G' },
    {
      diameter: 'Plate, pipe and box tube fillet welds',
      positions: '! "2G" is not a valid AWS test position for this weld type. Enter 1G–4G or 1F–4F.',
    },
  ],
])('%j, %j', (rules, given, lines) => {
  // The map keeps one line per key; if a scope gave two with the same key, only the last would be
  // compared.
  const found = new Map(scopeFromInputs({ ...PLATE, ...rules, ...given }).map((line) => [line.key, line]));
  // Walks the expected keys rather than the found ones, which is what leaves the other lines
  // unchecked.
  const told = (Object.keys(lines) as ScopeKey[]).map((key) => {
    const { severity, value } = found.get(key) ?? {};
    return [key, severity === 'warning' ? `! ${value?.en}` : value?.en];
  });
  // toEqual treats an undefined member like a missing one, so an absent line matches an expected
  // undefined, while an unexpected text still fails.
  expect(Object.fromEntries(told)).toEqual(lines);
});

test('a range is as short as its limits allow', () => {
  // A minimum of zero counts as no lower limit.
  expect(formatRange({ min: 0, max: 5 }, false).en).toBe('≤ 5 mm');
  // The unit stands once, after the upper limit. Inches keep up to three decimals, so 2.25 is not
  // shortened, and Turkish text takes the decimal comma.
  expect(formatRange({ min: 1.5, max: 2.25 }, true).tr).toBe('1,5–2,25 in');
});

// A hyphen separates and is never a sign: "-5" splits into an empty piece, which Number reads as 0
// and the filter drops, and 5. "20 mm" becomes NaN and is dropped as well, leaving undefined.
// Fractions are read for inches only: "3/8 - 1 1/2" becomes 0.375 and 1.5, and the larger one
// counts.
test.each([
  ['10-20', false, 20],
  ['12,5', false, 12.5],
  ['-5', false, 5],
  ['0', false, undefined],
  ['20 mm', false, undefined],
  ['', false, undefined],
  ['3/8', false, undefined],
  ['3/8 - 1 1/2', true, 1.5],
])('"%s", inches %s, is %s', (text, imperial, value) => {
  expect(parseScopeNumber(text, imperial)).toBe(value);
});
