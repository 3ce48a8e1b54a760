/*
 * Checks the way from a header's text to a filled field, on small tables written as text with
 * semicolons. Most tests turn such a text into a grid and a table, then compare which column each
 * field gets, by its index from 0. The fields and settings below are shared, and tests that need
 * other rows spread their own over the settings. Scores are pinned as exact numbers, so a change
 * in the weighing of headers shows here first.
 */
import { expect, test } from 'vitest';
import { textToGrid } from './cells/textTable.ts';
import { headerMatches, headerScores } from './headers/headerScores.ts';
import type { ImportField } from './headers/importField.ts';
import { assign, suggestMapping } from './mapping.ts';
import { DEFAULT_PLAN } from './plan.ts';
import { headerSignature, restoreMapping, serializeMapping } from './savedMapping.ts';
import { extractTable, pickSheet, type TableSettings } from './table.ts';

const field = (key: string, tr: string, en: string, ...aliases: string[]): ImportField => ({
  key,
  label: { tr, en },
  aliases,
});
/**
 * Scores are looked up by a field's place in this list. Only the date has a value hint, so no
 * other field can be filled from cells alone.
 */
const FIELDS = [
  field('no', 'Kaynak No', 'Weld No', 'joint no', 'kaynak numarası'),
  { ...field('date', 'Kaynak Tarihi', 'Weld Date', 'welding date'), valueHint: 'date' as const },
  field('rt', 'RT Sonuç', 'RT Result', 'rt'),
  field('area', 'Alan', 'Area', 'unit'),
];
const SETTINGS: TableSettings = { headerRow: 1, headerRows: 1, dataRow: 2, stopAtEmpty: false, skipHidden: true };
const tableOf = (text: string, settings = SETTINGS) => extractTable(textToGrid(text, ';').grid, settings);

test.each([
  ['no', 'WELD NO.', 100],
  ['no', 'Kaynak › No', 100],
  ['no', 'Kaynak Numarası', 95],
  ['no', 'Kaynak No / Weld No', 90],
  ['no', 'Kaynak No (Weld No)', 88],
  ['no', 'Weld Number', 0],
  ['date', 'Welding Date', 95],
  ['date', 'Kaynak Tarihi (gg.aa.yyyy)', 88],
  ['date', 'Date of Weld', 86],
  ['date', 'Kaynak › Tarih', 81],
  ['date', 'Kaynak Tarihi › Not', 64],
  ['date', 'Tarih', 0],
  ['date', 'Date Welded', 0],
  ['rt', 'NDT › RT Muayenesi › Sonucu', 81],
])('%s suits %j by %i', (key, header, score) => {
  // A field that a header doesn't suit may be absent from the scores, which counts as 0.
  const place = FIELDS.findIndex((one) => one.key === key);
  expect(headerScores(header, FIELDS).get(place) ?? 0).toBe(score);
});

// Three headers name the weld number and one the date, which makes 2; the empty header adds
// nothing.
test('each field counts once, and each header', () =>
  expect(headerMatches(['Weld No', 'weld no.', 'Joint No', 'Weld Date', ''], FIELDS)).toBe(2));

test('the best column fills a field; values speak where headers do not', () => {
  const suggest = (text: string) => suggestMapping(tableOf(text), { fields: FIELDS });
  // Columns 2 and 3 both hold days, but only column 2 has an empty header, so its values may
  // speak. "Boya Tarihi" is the day of something else.
  expect(
    suggest('Kaynak No (eski);Kaynak No;;Boya Tarihi\n1;2;05.03.2024;07.03.2024\n1;2;06.03.2024;07.03.2024'),
  ).toEqual({ no: 1, date: 2 });
  // "RT" carries over to the empty cell beside it, as both columns have a text below. Standing
  // above two different names, it tells nothing of either, and a single record is too small a
  // sample for the values.
  const groups = tableOf('RT;;Not\nRapor;Film;\n1;2;', { ...SETTINGS, headerRows: 2, dataRow: 3 });
  expect(groups.columns.map(({ name }) => name)).toEqual(['RT › Rapor', 'RT › Film', 'Not']);
  expect(suggestMapping(groups, { fields: FIELDS })).toEqual({});
});

test('a column that is only exported fills no field', () => {
  const table = tableOf('Unit / Tank\nT-1');
  expect(suggestMapping(table, { fields: FIELDS })).toEqual({ area: 0 });
  // The same header that filled the area before is now taken out before any pairs are made.
  const exportOnly = [{ label: { tr: 'Birim / Tank', en: 'Unit / Tank' } }];
  expect(suggestMapping(table, { fields: FIELDS, exportOnly })).toEqual({});
});

test('a column fills one field only', () => {
  // Column 1 belonged to the date, which loses it; the number gives up column 0.
  expect(assign({ no: 0, date: 1 }, 'no', 1)).toEqual({ no: 1 });
  expect(assign({ no: 0, date: 1 }, 'no', null)).toEqual({ date: 1 });
});

test('a mapping is found again for the same headers in another order', () => {
  const before = tableOf('Weld No;Line;Tarih;Tarih;\na;b;c;d;e');
  const rest = { keyId: 'no', settings: SETTINGS, options: DEFAULT_PLAN };
  const saved = serializeMapping({ no: 0, rt: 3, area: 4 }, before.columns, rest);
  const after = tableOf('TARİH;line;;tarih;Weld-No\nc;b;e;d;a');
  expect(headerSignature(after.columns)).toBe(headerSignature(before.columns));
  expect(headerSignature(tableOf('Weld No;Line\n1;2').columns)).toBe('2-znabsi');
  // Of two columns with the same name the second is found again as the second. The area is lost
  // because its header was empty, and "gone" because no such field exists.
  expect(restoreMapping({ fields: { ...saved.fields, gone: 'line' } }, after.columns, FIELDS)).toEqual({
    no: 4,
    rt: 3,
  });
});

test('the sheet that names the most fields is taken, a hidden one never beside another', () => {
  const sheet = (name: string, text: string, hidden = false) => ({ name, hidden, ...textToGrid(text, ';') });
  const list = 'Kaynak No;Kaynak Tarihi\n1;2';
  // The first sheet has more records but names no field; the second names as many as the third but
  // is hidden.
  expect(pickSheet([sheet('a', 'x;y\n1;2\n3;4'), sheet('b', list, true), sheet('c', list)], FIELDS)).toBe(2);
  expect(pickSheet([sheet('a', ''), sheet('b', list, true)], FIELDS)).toBe(1);
  expect(pickSheet([sheet('a', '')], FIELDS)).toBe(0);
});

test('columns have names of their own, and a table can end at a gap', () => {
  const text = '\nTarih;Tarih;;\n;;;\n1;2;3;\n;;;\n4;;;';
  const table = tableOf(text, { ...SETTINGS, headerRow: 2, dataRow: 3, stopAtEmpty: true });
  expect(table.columns.map(({ name }) => name)).toEqual(['Tarih', 'Tarih (2)', 'C']);
  // The empty row 3 comes before the first record and ends nothing; row 5 does, so row 6 is left
  // out.
  expect(table.rows.map(({ rowNo }) => rowNo)).toEqual([4]);
  // Without a header the columns go by their letters, and the row of names counts as a record:
  // rows 2, 4 and 6.
  const bare = tableOf(text, { ...SETTINGS, headerRows: 0, dataRow: 1 });
  expect([bare.columns.map(({ name }) => name).join(''), bare.rows.length]).toEqual(['ABC', 3]);
});
