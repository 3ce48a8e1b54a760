/*
 * Checks that a file's first bytes, weighed against its ending, decide how it is read or which
 * error it gives, and that a text can be parsed again in another way. The workbook reader is
 * mocked, so a sheet called 'Liste' shows that the bytes were taken for a workbook.
 */
import { expect, test, vi } from 'vitest';
import { ImportFileError, parseText, readImportFile } from './importFile.ts';

vi.mock('#ui/workbook/xlsx.ts', () => ({ readXlsxSheets: async () => [{ name: 'Liste', grid: [] }] }));

const OLE = [0xd0, 0xcf, 0x11, 0xe0];
const ZIP = [0x50, 0x4b, 3, 4];
/**
 * Its zero byte must survive decoding to be refused, while the zeros of UTF_16 vanish there.
 */
const PDF = [0x25, 0x50, 0x44, 0x46, 0x2d, 0x0a, 0xe2, 0, 0xd3, 0x3b, 0x61];
const UTF_16 = [0x61, 0, 0x3b, 0, 0x62, 0];
const TEXT = [...'a;b'].map((sign) => sign.charCodeAt(0));

test.each<[string, number[], string]>([
  ['liste.csv', [], 'empty'],
  ['liste.csv', OLE, 'xls'],
  ['parolali.XLSX', OLE, 'read'],
  ['liste.zip', ZIP, 'read'],
  ['liste', ZIP, 'Liste'],
  ['liste.xls', ZIP, 'Liste'],
  ['liste.2024.xlsx', TEXT, 'liste.2024'],
  ['liste.xlsx', PDF, 'read'],
  ['liste.csv', UTF_16, 'liste'],
])('%s beginning with %j: %s', async (name, bytes, outcome) => {
  const file = { name, arrayBuffer: async () => Uint8Array.from(bytes).buffer };
  // The error is caught as a value, so one column can hold an error code or a sheet name.
  const read = await readImportFile(file).catch((error) => error);
  expect(read instanceof ImportFileError ? read.code : read.sheets[0].name).toBe(outcome);
});

test('a text is read once more in another way', () => {
  // 0xfe can't occur in UTF-8 but is ş in windows-1254, so these bytes read ş;a,b.
  const bytes = Uint8Array.from([0xfe, 0x3b, 0x61, 0x2c, 0x62]);
  const first = parseText('a.csv', bytes);
  expect([first.text, first.sheets[0]?.grid]).toEqual([
    { bytes, encoding: 'windows-1254', delimiter: ';' },
    [['ş', 'a,b']],
  ]);
  expect(parseText('a.csv', bytes, 'windows-1254', ',').sheets[0]?.grid).toEqual([['ş;a', 'b']]);
});
