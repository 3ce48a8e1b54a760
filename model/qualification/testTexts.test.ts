/*
 * Pins the exact Turkish and English wording of test extents, test lists, test pieces, measured
 * ranges and welding positions. The helpers are called with a value and a language, and whole
 * strings are compared, so a changed blank, dash or decimal comma fails here.
 */
import { expect, test } from 'vitest';
import { asmeLetters, isoPos, testPos } from './codes/positionNames.ts';
import { rangeText } from './rangeText.ts';
import { extentText, levelText, pieceText, testsSentence } from './testTexts.ts';

// Outer blanks and a missing blank before the unit are forgiven, but case is not: "2 Sets" comes
// back as given in both languages.
test.each([
  ['100 %', '%100', '100 %'],
  ['required', 'gerekli', 'required'],
  [' 1 set ', '1 set', '1 set'],
  ['2sets', '2 set', '2 sets'],
  ['1', '1 numune', '1 specimen'],
  ['4', '4 numune', '4 specimens'],
  ['all', 'all', 'all'],
  ['2 Sets', '2 Sets', '2 Sets'],
])('the extent "%s" reads "%s"', (extent, tr, en) => {
  expect([extentText(extent, 'tr'), extentText(extent, 'en')]).toEqual([tr, en]);
});

test('tests and test pieces in words', () => {
  const items = [
    { test: 'VT', extent: '100 %' },
    { test: 'XYZ', extent: '2' },
  ];
  // XYZ has no entry in TEST_NAMES, so its code stands in for a name.
  expect(testsSentence(items, 'tr')).toBe('Gözle muayene (VT): %100; XYZ: 2 numune');
  expect(pieceText('T', 1, 'en')).toBe('T-joint (Level 1)');
  expect(pieceText('FW', 2, 'tr', false)).toBe('Köşe kaynağı — Seviye 2 (varsayılan)');
  expect(levelText(2, true, 'en')).toBe('Level 2 (selected)');
});

test.each([
  [3, undefined, '3 mm ve üzeri', '3 mm and over'],
  [0, 12, 'en fazla 12 mm', 'max. 12 mm'],
  [1.5, 6, '1,5–6 mm', '1.5–6 mm'],
])('from %d to %s', (min, max, tr, en) => {
  expect([rangeText(min, max, 'mm', 'tr'), rangeText(min, max, 'mm', 'en')]).toEqual([tr, en]);
});

test('positions in words', () => {
  expect([isoPos('pf', 'en'), isoPos('PX', 'en')]).toEqual(['pf (vertical up)', 'PX']);
  for (const text of ['2g+3g', '2G and 3G', '2G / 3G'])
    expect(testPos(text, 'en')).toBe('2G (horizontal groove) + 3G (vertical groove)');
  // One unknown part, as in "2G+6GR", leaves the whole text untranslated.
  for (const unknown of ['2G 3G', '6GR', '2G+6GR', '']) expect(testPos(unknown, 'en')).toBe(unknown);
  expect([['F', 'V'], ['F', 'H', 'V', 'O'], []].map((letters) => asmeLetters(letters, 'en'))).toEqual([
    'flat (F), vertical (V)',
    'all positions (F, H, V, O)',
    'not qualified',
  ]);
});
