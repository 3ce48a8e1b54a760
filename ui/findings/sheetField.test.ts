import { expect, test } from 'vitest';
import { I } from '#model/optionItem.ts';
import { type SheetField, sheetText, sheetValue } from './sheetField.ts';

const field: SheetField<{ type: string }> = {
  member: 'type',
  label: { tr: 'Tür', en: 'Type' },
  words: [I('branch', 'Dal bağlantısı', 'Branch')],
};

test.each([
  ['tr', 'branch', 'Dal bağlantısı'],
  ['en', 'branch', 'Branch'],
  ['en', 'BW', 'BW'],
] as const)('in %s "%s" is read as "%s", and stored again when that is typed', (lang, stored, word) => {
  expect(sheetText(field, stored, 'mm', lang)).toBe(word);
  expect(sheetValue(field, word, 'mm', lang)).toBe(stored);
});
