/*
 * Runs the code rules of ISO 9606-1 through one table, where each row gives a rule, a tested code,
 * the covered codes as one string and, in some rows, the English citation. Several codes are in
 * loose writing, such as " 141 " or "SS_NB", so the clean-up is checked together with the lookup.
 * A row that expects undefined stands for a code without a table row.
 */
import { expect, test } from 'vitest';
import type { CitedValue } from '../citedRange.ts';
import {
  backingCoverage,
  coveringCoverage,
  fillerGroupCoverage,
  layerTechnique,
  processCoverage,
  wireTypeCoverage,
} from './codes.ts';

/**
 * The null in the result lets rules that reject unknown codes share the table with processCoverage
 * and layerTechnique, which return a value for any string.
 */
type Rule = (tested: string) => CitedValue | null;

// biome-ignore format: one line is one case
test.each<[Rule, string, string | undefined, string?]>([
  [processCoverage, ' 141 ', '141, 142, 143, 145', 'Clause 5.2 · Test with process 141. Processes qualified: 141, 142, 143, 145.'],
  [processCoverage, '142', '142'],
  [processCoverage, '138', '135, 138'],
  [fillerGroupCoverage, 'fm3', 'FM1, FM2, FM3', 'Table 3 · row FM3. A test with filler group FM3 covers: FM1, FM2, FM3.'],
  [fillerGroupCoverage, 'FM6', 'FM5, FM6'],
  [fillerGroupCoverage, 'FM7', undefined],
  [coveringCoverage, 'rb', 'A, RA, RB, RC, RR, R', 'Table 4 · covering type RB row. Covering types qualified: A, RA, RB, RC, RR, R.'],
  [coveringCoverage, 'B', 'A, RA, RB, RC, RR, R, B'],
  [coveringCoverage, 'X', undefined],
  [wireTypeCoverage, 'm', 'S, M', 'Table 5 · wire type M row. Wire types qualified: S, M.'],
  [wireTypeCoverage, 'B', 'B, R, P, V, W, Y, Z'],
  [wireTypeCoverage, 'Z', 'R, P, V, W, Y, Z'],
  [backingCoverage, 'SS_NB', 'ss nb, ss mb, bs, ss gb, ss fb', 'Table 11 · row "ss nb". Backing conditions qualified: ss nb, ss mb, bs, ss gb, ss fb.'],
  [backingCoverage, 'ss,  gb', 'ss mb, bs, ss gb'],
  [backingCoverage, 'bs', 'ss mb, bs'],
  [backingCoverage, 'gb', undefined],
  [layerTechnique, 'ml', 'sl, ml', 'Table 12 · multi-layer (ml) test row. Layer techniques qualified: single layer (sl), multi-layer (ml).'],
  [layerTechnique, 'sl', 'sl', 'Table 12 · single layer (sl) test row. Layer techniques qualified: single layer (sl).'],
])('%o of "%s" covers %s', (rule, tested, covered, citation) => {
  const result = rule(tested);
  // The optional chain turns a null result into undefined, which is what the row for FM7 expects.
  // Joining also fixes the order of the codes.
  expect(result?.value.join(', ')).toBe(covered);
  if (citation) expect(result?.citation().detail.en).toBe(citation);
});
