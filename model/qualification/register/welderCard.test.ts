import { expect, test } from 'vitest';
import { emptyQualification } from '../certificate.ts';
import { continuityEntry } from '../continuity.ts';
import { emptyWelder } from '../welder.ts';
import { cardData, cardSheetOrder, compact } from './welderCard.ts';

const TODAY = '2025-06-02';
const used = (...days: string[]) => days.map((date) => continuityEntry.make({ date, kind: 'confirm' }));

test('a card lists the certificates that hold, and the latest days of confirmation', () => {
  const qualifications = [
    emptyQualification({ certNo: 'A', testDate: '2025-03-03', deposit: 10, position: 'PF', fillerGroup: 'FM1' }),
    emptyQualification({ certNo: 'B', testDate: '2020-01-01', continuity: used('2020-05-01', '2020-05-01', '') }),
    emptyQualification({
      ...{ certNo: 'C', standard: 'ASME-IX', process: 'GTAW', materialGroup: 'P-1', fillerGroup: ' 6 ' },
      ...{ testDate: '2024-12-20', product: 'T', diameter: 60.3, position: '2G', thickness: 5 },
      continuity: used('2025-02-01', '2025-07-01', '2025-04-01', '2025-05-01', '2025-03-01'),
    }),
  ];
  const { rows, validUntil, confirmations } = cardData(emptyWelder({ qualifications }), TODAY, 'en');
  expect(rows).toMatchObject([
    {
      ...{ certNo: 'A', standard: 'ISO 9606-1', process: '135 (GMAW)', product: 'P', weld: 'BW', group: 'FM1' },
      ...{ thickness: '3–20 mm', diameter: '≥ 500 mm', positions: 'PA, PF (1G, 3G↑)', validUntil: '2025-09-03' },
    },
    {
      ...{
        certNo: 'C',
        standard: 'ASME IX',
        process: 'GTAW (141)',
        product: 'T, P',
        weld: 'BW, FW',
        group: 'P-1 / F6',
      },
      ...{ thickness: '≤ 10 mm', diameter: '≥ 25 mm', positions: 'F, H (PA, PC)', validUntil: '2025-11-01' },
    },
  ]);
  expect(validUntil).toBe('2025-09-03');
  expect(confirmations).toEqual(['2025-05-01', '2025-04-01', '2025-03-01', '2025-02-01']);
});

test.each([
  ['PC', 'PA, PC (1G, 2G)', '≥ 75 mm'], // of pipe that is turned
  ['PE', 'PA, PC, PE (1G, 2G, 4G)', '≥ 500 mm'],
])('a plate test in %s', (position, positions, diameter) => {
  const qualifications = [emptyQualification({ testDate: TODAY, position })];
  expect(cardData(emptyWelder({ qualifications }), TODAY).rows).toMatchObject([{ positions, diameter }]);
});

test.each(['', 'bw', 'toString'])(
  'a certificate for the weld type "%s" and a standard of that name has its card',
  (name) => {
    const unknown = emptyQualification({ testDate: TODAY, weld: name as 'BW', standard: name as 'ISO9606-1' });
    const { rows } = cardData(emptyWelder({ qualifications: [unknown] }), TODAY);
    expect(rows).toMatchObject([{ standard: name, weld: name, positions: 'PA (1G)' }]);
  },
);

test.each([
  [null, '—'],
  [{ min: 0 }, 'sınırsız'],
  [{ min: 3 }, '≥ 3 mm'],
  [{ min: 0, max: 12 }, '≤ 12 mm'],
  [{ min: 1.25, max: 24 }, '1,3–24 mm'],
])('%j in short', (range, text) => {
  expect(compact(range, 'tr')).toBe(text);
});

test('on a turned sheet each back lies behind its front', () => {
  const { fronts, backs } = cardSheetOrder([1, 2, 3, 4, 5], 2, 2);
  const _ = undefined;
  expect(fronts).toEqual([
    [1, 2, 3, 4],
    [5, _, _, _],
  ]);
  expect(backs).toEqual([
    [2, 1, 4, 3],
    [_, 5, _, _],
  ]);
  expect(cardSheetOrder([]).fronts).toEqual([Array(10).fill(_)]);
});
