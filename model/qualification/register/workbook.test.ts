import { expect, test } from 'vitest';
import type { CellValue, SheetModel } from '#model/workbook.ts';
import { emptyQualification } from '../certificate.ts';
import { continuityEntry } from '../continuity.ts';
import { emptyExam } from '../exam.ts';
import { emptyWelder } from '../welder.ts';
import { workbookSheets } from './workbook.ts';

const TODAY = '2025-06-02';
const COLOURS: Record<string, string> = { FFF8D7DA: 'red', FFFFF3CD: 'yellow', FFD4EDDA: 'green', FFE2E3E5: 'grey' };

const textOf = (value: CellValue) => (value instanceof Date ? value.toISOString().slice(0, 10) : String(value ?? ''));

/** Some columns, each row as one line, with the colours of the row and of single cells. */
const read = (sheet: SheetModel | undefined, ...headers: string[]) =>
  sheet?.rows.map((row, index) => {
    const cells = headers.map((header) => {
      const key = sheet.columns.find((column) => column.header === header)?.key ?? header;
      const colour = COLOURS[sheet.cellFill?.(row, key, index) ?? ''];
      return textOf(sheet.value?.(row, key)) + (colour ? ` (${colour})` : '');
    });
    return [COLOURS[sheet.rowFill?.(row, index) ?? ''] ?? 'plain', ...cells].join(' | ');
  });

const VALID = { testDate: '2025-03-03', deposit: 10, position: 'PF' };
const WELDERS = [
  emptyWelder({
    stamp: 'K-1',
    name: 'Ayşe',
    qualifications: [
      emptyQualification({ ...VALID, certNo: 'A', revalidation: 'a' }),
      emptyQualification({ ...VALID, certNo: 'B', process: 'MAG', testDate: '2020-01-01' }),
      emptyQualification({
        ...{ standard: 'ASME-IX', certNo: 'C', process: 'GTAW', product: 'T', position: '6G', layers: 2, deposit: 5 },
        testDate: '2024-09-01',
        continuity: [
          continuityEntry.make({ date: '2024-12-31', kind: 'use', by: 'Ali' }),
          continuityEntry.make({ date: '2025-08-31', kind: 'revalidation', method: 'b' }),
        ],
      }),
    ],
    exams: [
      emptyExam({ date: '2025-09-01', process: '141', retest: true }),
      emptyExam({ date: '2025-02-01', status: 'failed' }),
    ],
  }),
  emptyWelder({ stamp: 'K-2', inactive: true }),
];

test('the register fills five sheets', () => {
  const [certificates, welders, confirmations, tests, matrix] = workbookSheets(WELDERS, TODAY, 'en', 'Register');
  expect([certificates?.title, welders?.title]).toEqual([undefined, ['Register']]);
  expect(read(certificates, 'Certificate No', 'Process', 'Position', 'Layers', 'Revalidation (9.3)', 'Expiry')).toEqual(
    [
      'green | A | 135 (GMAW) | PF (3G ↑) |  | a | 2028-03-03',
      'red | B | MAG (135) | PF (3G ↑) |  | b | 2022-01-01',
      'yellow | C | GTAW (141) | 6G (H-L045) | 2 |  | ',
    ],
  );
  expect(read(certificates, 'Range: positions', 'Range: thickness', 'Last confirmation', 'Status')).toEqual([
    'green | PA, PF | 3–20 mm |  | Valid',
    'red | PA, PF | 3–20 mm |  | Expired',
    'yellow | F, H, V, O | max. 10 mm | 2025-08-31 | Confirmation due',
  ]);
  expect(read(welders, 'Stamp', 'Certificates', 'Valid', 'Status (worst)', 'Next due', 'Active')).toEqual([
    'red | K-1 | 3 | 2 | Expired | 2022-01-01 | Active',
    'plain | K-2 | 0 | 0 | Incomplete |  | Inactive',
  ]);
  expect(read(confirmations, 'Certificate No', 'Date', 'Type', 'Confirmed by / signature', '+6 months')).toEqual([
    'plain | C | 2025-08-31 | Revalidation b) |  | 2026-02-28',
    'plain | C | 2024-12-31 | Use (continuity) | Ali | 2025-06-30',
  ]);
  expect(read(tests, 'Stamp', 'Date', 'Standard', 'Process', 'Result', 'Retest')).toEqual([
    'red | K-1 | 2025-02-01 | ISO 9606-1 |  | Failed | ',
    'plain | K-1 | 2025-09-01 | ISO 9606-1 | 141 | Planned | Yes',
  ]);
  expect(read(matrix, 'Stamp', '135 (GMAW)', '141 (GTAW)')).toEqual([
    'plain | K-1 | Valid: BW PA, PF · 3–20 mm (green) | Confirmation due: BW T F, H, V, O · max. 10 mm (yellow)',
    'plain | K-2 |  | ',
  ]);
});

test('an empty register has its columns all the same', () => {
  const sheets = workbookSheets([], TODAY, 'tr');
  expect(sheets.map(({ name, columns, rows }) => [name, columns.length, rows.length])).toEqual([
    ['Sertifikalar', 37, 0],
    ['Kaynakçılar', 13, 0],
    ['6 aylık onaylar', 10, 0],
    ['Sınav planı', 13, 0],
    ['Yetkinlik matrisi', 3, 0],
  ]);
});
