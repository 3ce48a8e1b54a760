/*
 * Turns the citation of each check in the registry into English and expects no Turkish letters and
 * no "Tablo" in the results.
 */
import { expect, test } from 'vitest';
import { STANDARDS } from '../registry.ts';
import { citeText } from './cite.ts';

test('English readers get every citation in English', () => {
  const cites = STANDARDS.flatMap(({ checks }) => checks.map(({ cite }) => citeText(cite, 'en')));
  expect(cites.filter((text) => /[çğışöüÇĞİŞÖÜ]|Tablo/.test(text))).toEqual([]);
  // An empty list would pass the filter above, so one known citation must be there.
  expect(cites).toContain('PO / specification');
  expect(citeText({ ref: 'PO / şartname' }, 'tr')).toBe('PO / şartname');
});
