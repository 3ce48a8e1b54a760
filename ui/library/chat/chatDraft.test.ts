/*
 * Runs each sample through both functions, with the bar marking the caret: first which word after
 * "@" is found, then what text and caret remain once it is cut.
 */
import { expect, test } from 'vitest';
import { activeMention, removeMention } from './chatDraft.ts';

test.each([
  ['@fl|', 'fl', '|'],
  ['Bak @Köşe| lütfen', 'Köşe', 'Bak | lütfen'],
  ['Bak @|', '', 'Bak |'],
  ['ada@firma|', undefined, 'ada@firma|'],
  ['@fl anş|', undefined, '@fl anş|'],
])('in "%s" the drawing "%s" is meant', (marked, query, left) => {
  const caret = marked.indexOf('|');
  const text = marked.replace('|', '');
  expect(activeMention(text, caret)).toBe(query);
  const cut = removeMention(text, caret);
  expect(`${cut.text.slice(0, cut.caret)}|${cut.text.slice(cut.caret)}`).toBe(left);
});
