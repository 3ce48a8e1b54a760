import { expect, test } from 'vitest';
import { sizeSuggestions } from './sizeSuggestions.ts';

// biome-ignore format: a table is read by columns
test.each([
  ['≥5',   ['<5', '≤5', '>5', '≥5', '5–y']],
  ['<= 5', ['<5', '≤5', '>5', '≥5', '5–y']],
  ['4-6',  ['<4', '≤4', '>4', '≥4', '4–y']],
  ['',     ['<3', '≤3', '>3', '≥3', '3–y']],
])('"%s"', (typed, shown) => {
  const suggestions = sizeSuggestions(typed);
  expect(suggestions.map((one) => one.shown)).toEqual(shown);
  expect(suggestions.at(-1)?.text).toBe(shown.at(-1)?.replace('y', ''));
});
