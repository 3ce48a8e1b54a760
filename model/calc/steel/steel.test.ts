/*
 * Checks the three carbon equivalents with their reasons for not applying, then the preheat
 * temperature that builds on CET. Compositions come from the table of known steels or are written
 * out in the row. Limits, missing elements and NaN have rows of their own.
 */
import { expect, test } from 'vitest';
import { type Composition, carbonEquivalent, cet, KNOWN_STEELS } from './carbonEquivalent.ts';
import { cetPreheat } from './cetPreheat.ts';

/**
 * An unknown name gives an empty composition, whose equivalents are all 0, so a misspelt steel
 * shows up as wrong values in its row.
 */
const steel = (name: string) => KNOWN_STEELS.find((one) => one.name === name)?.composition ?? {};
/**
 * This order is that of the values and applicable columns, and of the notes once they are
 * flattened.
 */
const FORMULAS = ['CEV', 'Pcm', 'CET'] as const;

// biome-ignore format: a table is read by columns
test.each<[composition: Composition, values: number[], applicable: boolean[], notes: RegExp[]]>([
  [{ C: 0.18, Mn: 1.4, Si: 0.3 }, [0.413, 0.26, 0.32],   [true, false, true],  [/^Pcm yalnızca/]],
  [steel('S355J2'),               [0.503, 0.326, 0.388], [true, false, true],  [/^Pcm/]],
  [steel('A106 Gr.B'),            [0.656, 0.421, 0.471], [true, false, true],  [/^Pcm/]],
  [{ C: 0.2, Mn: 0.6 },           [0.3, 0.23, 0.26],     [true, false, true],  [/^Pcm/]],
  [{ C: 0.25, Si: Number.NaN },   [0.25, 0.25, 0.25],    [false, false, false], [/^CEV/, /^Pcm/, /^Mn miktarı %0,5–1,9 aralığının dışında/]],
  [{},                            [0, 0, 0],             [false, true, false], [/^CEV/, /^C miktarı %0,05–0,32/, /^Mn/, /^CET değeri/]],
])('the carbon equivalents of %j', (composition, values, applicable, notes) => {
  const results = FORMULAS.map((formula) => carbonEquivalent(formula, composition));
  expect(results.map(({ value }) => value)).toEqual(values);
  expect(results.map((result) => result.applicable)).toEqual(applicable);
  // The notes of all formulas form one list, so a surplus or missing note fails as well as a wrong
  // one.
  expect(results.flatMap((result) => result.notes.map(({ tr }) => tr))).toEqual(notes.map((note) => expect.stringMatching(note)));
});

// biome-ignore format: a table is read by columns
test.each<[cet: number, d: number, HD: number, Q: number, shown: number | undefined, warnings: string[]]>([
  [0.35, 20, 10, 1, 124, []],
  [0.35, 20, 5,  1, 94,  []],
  [0.35, 20, 20, 1, 162, []],
  [cet({ C: 0.18, Mn: 1.4, Si: 0.3 }), 20, 10, 1, 101, []],
  [0.25, 10, 3,  2, 0,   []],
  [0.35, 5,  10, 1, 64,  ['Thickness outside 10–90 mm.']],
  [0.55, 20, 10, 5, 263, ['CET outside 0.20–0.50.', 'Heat input outside 0.5–4.0 kJ/mm.']],
  [Number.NaN, 20, 10, 1, undefined, []],
  [0.35, 20, 10, 0, undefined, []],
])('CET %d, %d mm, HD %d and %d kJ/mm', (value, thickness, hydrogen, heatInput, shown, warnings) => {
  // No composition is passed. The NaN row therefore has nothing to fall back on and gives no
  // result, as does a heat input of 0.
  const result = cetPreheat({ cet: value, thickness, hydrogen, heatInput });
  expect(result?.display).toBe(shown);
  // Without a result the list counts as empty. Otherwise the warnings keep the order of the
  // ranges, CET before heat input.
  expect(result?.warnings.map(({ en }) => en) ?? []).toEqual(warnings);
});

// The formula gives about -55.7 °C here. The display stops at 0, while the citation keeps the
// rounded -56.
test('the worked line tells also a temperature below zero', () => {
  const { citation } = cetPreheat({ cet: 0.25, thickness: 10, hydrogen: 3, heatInput: 2 }) ?? {};
  expect(citation?.detail.en).toMatch(/CET 0\.25, d 10 mm, HD 3 ml\/100 g, Q 2 kJ\/mm → -56 °C\.$/);
});
