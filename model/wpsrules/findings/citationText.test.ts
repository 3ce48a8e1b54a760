import { expect, test } from 'vitest';
import { CITATION_INDEX, citationText, type IndexedRef, keyCandidates } from './citationText.ts';

const cite = (standard: string, ref: string, anchor?: string) => ({
  standard,
  ref,
  anchor,
  detail: { tr: '', en: '' },
});

test.each([
  ['ISO15614-1', '8.4.2', undefined, 'Madde 8.4.2', 's. 22'],
  ['ISO15614-1', 'Table 7', '(a)', 'Tablo 7 (a)', 's. 20'],
  ['ASME-IX', 'QW-452.1(b)', undefined, 'QW-452.1(b)', 's. 209'], // a table cited by its bare number
  ['AWS-D1.1', 'Table 6.6', undefined, 'Tablo 6.6', 's. 130'], // lands on the clause of its number
  ['AWS-D1.1', 'Table 5.11', undefined, 'Tablo 5.11', undefined],
  ['AWS-D1.1', '6.8.5.1', undefined, 'Madde 6.8.5.1', 's. 131'], // on the clause above it
  ['ISO9606-1', '5.9', undefined, 'Madde 5.9', undefined],
  ['ISO6947', '', undefined, '', undefined],
])('%s %s', (standard, ref, anchor, label, page) => {
  expect(citationText(cite(standard, ref, anchor))).toMatchObject({ ref: label });
  expect(citationText(cite(standard, ref, anchor)).page).toBe(page);
});

test('a standard that is not in the catalogue is shown by its id', () => {
  expect(citationText(cite('API 650', '8.1'), 'en')).toMatchObject({ standard: 'API 650', short: 'API 650' });
  expect(citationText(cite('ISO6947', ''), 'en')).toMatchObject({ standard: 'ISO 6947:2019', short: 'ISO 6947' });
});

test('the best key is tried first', () => {
  expect(keyCandidates('QW-452.1(b)')).toEqual(['QW-452.1(b)', 'Table QW-452.1(b)', 'QW-452.1', 'Table QW-452.1']);
  expect(keyCandidates('Table 6.6')).toEqual(['Table 6.6', '6.6']);
});

test('the printed pages of a standard all lie equally far from those of its file', () => {
  for (const { refs } of Object.values(CITATION_INDEX.standards)) {
    const distance = ({ page, label }: IndexedRef) => page - Number(label);
    expect(new Set(Object.values(refs).map(distance)).size).toBe(1);
  }
});
