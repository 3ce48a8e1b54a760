import { TextWriter, Uint8ArrayReader, ZipReader } from '@zip.js/zip.js';
import { readXlsx, type WriteSheet, writeXlsx } from 'hucre/xlsx';
import { expect, test, vi } from 'vitest';
import { type SheetModel, sheetName } from '#model/workbook.ts';
import { GrowingSheet, withTables } from './GrowingSheet.ts';
import { keepPictureSizes } from './pictureSizes.ts';
import { sheetGrids } from './sheetGrid.ts';
import { shownNumber } from './shownNumber.ts';
import { rowBlocks, sheetHead } from './tableSheet.ts';

const PIXEL =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

/** Writes a workbook in the way of the worker. */
function write(...models: SheetModel[]): Promise<Uint8Array> {
  const tables = models.map((model) => {
    const table = new GrowingSheet(sheetHead(model));
    for (const block of rowBlocks(model)) table.add(structuredClone(block));
    return table;
  });
  return writeXlsx(withTables({ sheets: [] }, tables));
}

test('a table under its titles, with formats and colours', async () => {
  const columns = [
    { key: 'no', header: 'No' },
    { key: 'day', header: 'Muayene tarihi', type: 'date' },
    { key: 'rate', header: 'Red oranı (%)', type: 'percent', width: 6 },
    { key: 'wps', header: 'WPS', width: 10 },
    { key: 'by', header: 'Muayene eden', width: 8 },
  ] as const;
  const model: SheetModel<{ no: string; day?: Date; rate?: number | string; by: string; wps?: string; bad?: boolean }> =
    {
      name: 'Talep: A/B',
      title: ['Şantiye', '2026'],
      titleCol: 2,
      columns,
      rows: [
        { no: '007', day: new Date(Date.UTC(2026, 0, 5)), rate: 0.25, by: 'A', wps: 'WPS-1' },
        {
          no: 'W-2/2026-114',
          day: new Date(Number.NaN),
          rate: '12,5',
          by: 'Berk Bahar Ş.',
          wps: 'WPS-ÖM-004',
          bad: true,
        },
      ],
      rowFill: ({ bad }) => (bad ? 'FFFCE4E4' : undefined),
      cellFill: ({ bad }, key) => (bad && key === 'no' ? 'FFD32F2F' : undefined),
    };
  const { sheets } = await readXlsx(await write(model as SheetModel), { readStyles: true });
  const [sheet] = sheets;
  expect(sheet?.name).toBe('Talep  A B');
  const cell = (at: string) => sheet?.cells?.get(at);
  expect([cell('0,1')?.value, cell('1,1')?.value, cell('3,1')?.value]).toEqual(['Şantiye', '2026', 'Muayene tarihi']);
  expect(cell('0,1')?.style?.font).toMatchObject({ bold: true, size: 13 });
  expect(sheet?.rows[4]).toEqual(['007', new Date(Date.UTC(2026, 0, 5)), 0.25, 'WPS-1', 'A']);
  expect([cell('4,1')?.style?.numFmt, cell('4,2')?.style?.numFmt]).toEqual(['dd.mm.yyyy', '0.0%']);
  expect(cell('5,2')).toMatchObject({ value: '12,5', style: { numFmt: '0.0%' } });
  const apart = { horizontal: 'left', indent: 1 }; // from the number before it
  expect(['4,0', '4,3', '5,3'].map((at) => cell(at)?.style?.alignment)).toEqual([undefined, apart, apart]);
  const fills = ['5,0', '5,1', '5,2'].map((at) => cell(at)?.style?.fill);
  expect(fills).toMatchObject(['D32F2F', 'FCE4E4', 'FCE4E4'].map((rgb) => ({ fgColor: { rgb } })));
  expect(sheet?.rowDefs?.get(3)?.height).toBe(45); // "Red / oranı / (%)"
  expect(sheet?.freezePane).toEqual({ rows: 4 });
  expect(sheet?.autoFilter?.range).toBe('A4:E6');
  expect(sheet?.columns?.map(({ width }) => Math.round(width ?? 0))).toEqual([14, 18, 6, 14, 15]); // no text is cut off
});

test('a sheet is printed lying and as wide as the page; one too wide for that repeats its first column', async () => {
  const columns = (count: number) =>
    Array.from({ length: count }, (_, at) => ({ key: `${at}`, header: 'H', width: 20 }));
  const bytes = await write(
    { name: 'Weld Log', title: ['P'], columns: columns(15), rows: [] },
    { name: "Ali's", columns: columns(16), rows: [] },
  );
  const { sheets } = await readXlsx(bytes);
  const lying = { paperSize: 'a4', orientation: 'landscape' };
  expect(sheets.map(({ pageSetup, freezePane }) => ({ pageSetup, freezePane }))).toMatchObject([
    { pageSetup: { ...lying, fitToPage: true, fitToWidth: 1, fitToHeight: 0 }, freezePane: { rows: 3 } },
    { pageSetup: { ...lying, scale: 65 }, freezePane: { rows: 1, columns: 1 } },
  ]);
  // Spreadsheet programs find a sheet with a blank in its name only in quotes.
  const entries = await new ZipReader(new Uint8ArrayReader(bytes)).getEntries();
  const part = entries.find(({ filename }) => filename === 'xl/workbook.xml');
  const text = part && !part.directory ? await part.getData(new TextWriter()) : '';
  expect(text.match(/(?<=Print_Titles[^>]*>)[^<]*/g)).toEqual(["'Weld Log'!$3:$3", "'Ali''s'!$A:$A,'Ali''s'!$1:$1"]);
});

test.each([
  ['A/B:C', 'A B C'],
  ['x'.repeat(40), 'x'.repeat(31)],
  ['', 'Sayfa'],
])('tab %j', (name, tab) => expect(sheetName(name)).toBe(tab));

test('a text that no cell can hold is cut, in the title too, and other programs can read the workbook', async () => {
  const long = `\uffff${'ğ'.repeat(40_000)}`;
  const columns = [{ key: 'note', header: 'Not' }];
  const bytes = await write({ name: 'A', title: [long], columns, rows: [{ note: long }] });
  const texts = (await readXlsx(bytes)).sheets[0]?.rows.flat().filter((text) => typeof text === 'string') ?? [];
  expect(texts.map((text) => [text.length, text[0]])).toEqual([
    [32_766, 'ğ'],
    [3, 'N'],
    [32_766, 'ğ'],
  ]);
});

test('a picture has its own place, size and proportions; what is none is left out', async () => {
  vi.stubGlobal('createImageBitmap', async () => ({ width: 20, height: 20 })); // of the browser
  const images = [
    { dataUrl: PIXEL, col: 1.5, row: 0, width: 120, height: 48 },
    { dataUrl: 'data:image/svg+xml,<svg/>', col: 1, row: 0, width: 9, height: 9 },
  ];
  const model = { name: 'A', columns: [], rows: [], images };
  const bytes = await keepPictureSizes(await write(model), [{ ...sheetHead(model), columns: [{}, { width: 15 }] }]);
  const entries = await new ZipReader(new Uint8ArrayReader(bytes)).getEntries();
  const drawing = entries.find(({ filename }) => filename === 'xl/drawings/drawing1.xml');
  const text = drawing && !drawing.directory ? await drawing.getData(new TextWriter()) : '';
  expect(text.match(/<xdr:oneCellAnchor>/g)).toHaveLength(1);
  expect(text).toContain('<xdr:ext cx="1143000" cy="457200"/>');
  expect(text).toContain(`<xdr:col>1</xdr:col><xdr:colOff>${55 * 9525}</xdr:colOff>`);
  expect(text).toContain('<a:srcRect l="-75000" t="0" r="-75000" b="0"/>'); // a square in the middle
  expect((await readXlsx(bytes)).sheets).toHaveLength(1);
});

test('a sheet is read as its values, with what is hidden', async () => {
  const cells: WriteSheet['cells'] = new Map([
    ['0,1', { richText: [{ text: 'Kaynak ' }, { text: 'no' }] }],
    ['2,0', { formula: '1/0', formulaResult: '#DIV/0!', type: 'formula' }],
    ['2,1', { value: 'site', hyperlink: { target: 'https://example.com' } }],
  ]);
  const bytes = await writeXlsx({
    sheets: [
      {
        name: 'Liste',
        rows: [['a', null, 1.5, null], [], [null, null, true], []],
        cells,
        columns: [{}, { hidden: true }, {}],
        rowDefs: new Map([[2, { hidden: true }]]),
      },
      { name: 'Gizli', hidden: true, rows: [] },
    ],
  });
  expect(await sheetGrids(bytes)).toEqual([
    {
      name: 'Liste',
      grid: [['a', 'Kaynak no', 1.5], [], ['#DIV/0!', 'site', true]],
      hidden: false,
      hiddenRows: [2],
      hiddenCols: [1],
    },
    { name: 'Gizli', grid: [], hidden: true, hiddenRows: [], hiddenCols: [] },
  ]);
  await expect(sheetGrids(new TextEncoder().encode('no workbook'))).rejects.toThrow();
});

test('a format far below the table does no harm, and only its own columns are hidden', async () => {
  const columns = Array.from({ length: 40 }, (_, column) => ({ hidden: column === 1 || column > 3 }));
  const cells: WriteSheet['cells'] = new Map([['1048575,25', { style: { font: { bold: true } } }]]);
  const sheets = [
    { name: 'Liste', rows: [['1', null, 'x']], columns, cells },
    { name: 'Son', rows: [['b']] },
  ];
  const read = await sheetGrids(await writeXlsx({ sheets }));
  expect(read).toMatchObject([
    { grid: [['1', null, 'x']], hiddenCols: [1] },
    { name: 'Son', grid: [['b']] },
  ]);
});

test('what is merged over several rows stands in each; a day written as a text is a day', async () => {
  const rows = [['L-1', '1', '2024-03-05T00:00:00'], [null, '2'], [], [null, '3']];
  const merges = [{ startRow: 0, startCol: 0, endRow: 3, endCol: 0 }];
  const [sheet] = await sheetGrids(await writeXlsx({ sheets: [{ name: 'Liste', rows, merges }] }));
  const day = new Date('2024-03-05T00:00Z');
  expect(sheet?.grid).toEqual([['L-1', '1', day], ['L-1', '2'], [], ['L-1', '3']]);
});

test.each([
  [1, '0%', '100%'],
  [0.125, '0%', '12.5%'],
  [1, '000', '001'],
  [12, '"W-"0', 'W-12'],
  [12, '\\W\\-000;-0', 'W-012'],
  [5321234567, '0000 000 00 00', '0532 123 45 67'],
  [7, '#,##0" mm"', 7],
  [1.5, '[Red]_-00.00', 1.5],
  [1234, '#,##0', 1234],
])('%j in the format %j is read as %j', (value, format, read) => expect(shownNumber(value, format)).toBe(read));
