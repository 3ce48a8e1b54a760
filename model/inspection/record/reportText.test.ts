/*
 * Checks how entered values are printed with label, unit and the decimal sign of the language.
 */
import { expect, test } from 'vitest';
import { mm, T } from '../check/inputs.ts';
import { measText } from './reportText.ts';

/**
 * One measured and one free text input: only the first may have its decimal sign changed, so the
 * place "2.5" keeps its point in Turkish.
 */
const inputs = [
  mm('wall', 'Et kalınlığı', 'Wall'),
  { id: 'place', label: T('Konum', 'Location'), kind: 'text' },
] as const;

test.each([
  ['tr', { wall: '7.05', place: '2.5' }, ['Et kalınlığı: 7,05 mm', 'Konum: 2.5']],
  ['en', { wall: '7,05' }, ['Wall: 7.05 mm']],
  ['en', { wall: '7,05 / 7,1' }, ['Wall: 7,05 / 7,1 mm']],
  ['en', { wall: '0.28"' }, ['Wall: 0.28"']],
] as const)('in %s the number %o has the decimal sign of its limit', (lang, values, expected) => {
  expect(measText({ inputs }, values, lang)).toEqual(expected);
});
