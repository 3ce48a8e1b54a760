/*
 * Opens small lists with the weld log adapter and checks what a session finds out by itself:
 * mapping, header row, date order, key, blanks to fill and the steps that can be entered. Further
 * tests follow what outlasts a change, from a mapping made by hand to a layout saved for the next
 * list. Storage is a map that is emptied before each test, so no saved layout reaches another one.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { serializeMapping } from '#model/import/savedMapping.ts';
import { weldLogAdapter } from '#model/import/weldlog/weldLogAdapter.ts';
import { parseText } from './importFile.ts';
import { loadSavedMapping, saveMapping } from './savedMappings.ts';
import { changeHeader, changeMapping, changeSettings, type ImportSession, openLoaded, reachable } from './session.ts';

const KEY = 'vnl.import.mappings';
const disk = new Map<string, string>();
vi.stubGlobal('localStorage', {
  getItem: (key: string) => disk.get(key) ?? null,
  setItem: (key: string, text: string) => disk.set(key, text),
});
beforeEach(() => disk.clear());

const target = weldLogAdapter;
/**
 * A title, the header on row 2, two welds, an empty row and one more weld. 03/25 can only have the
 * month first, which settles 'mdy'. Formen is not mapped by itself and so is free for a mapping by
 * hand.
 */
const LIST = 'Proje;X;;\nHat No;Kaynak No;Tarih;Formen\nL1;1;03/25/2026;Ali\nL1;2;04/02/2026;\n;;;\nL2;1;;';
const open = (text = LIST) =>
  openLoaded(parseText('liste.csv', new TextEncoder().encode(text)), target) as ImportSession;
/**
 * Fields come in the mapping's own key order, so the expected strings fix that order too.
 */
const mapped = ({ mapping }: ImportSession) => Object.keys(mapping).join(' ');
const save = ({ mapping, table, keyId, settings, options, signature }: ImportSession) =>
  saveMapping(target.id, signature, serializeMapping(mapping, table.columns, { keyId, settings, options }));

test('what is mapped by hand stays as long as the header does', () => {
  const found = open();
  expect([mapped(found), found.settings.headerRow, found.options.parse.dateOrder]).toEqual([
    'weldNo line date',
    2,
    'mdy',
  ]);
  // Columns count from 0, so 3 is Formen, while headerRow and dataRow count from 1.
  const byHand = changeMapping(found, { ...found.mapping, spool: 3 }, target);
  // Reading starts at row 4 and stops at the empty row 5, so one row is left and the weld on row 6
  // is out.
  const shorter = changeSettings(byHand, { ...byHand.settings, stopAtEmpty: true, dataRow: 4 }, target);
  expect([mapped(shorter), shorter.table.rows.length]).toEqual(['weldNo line date spool', 1]);
  // Row 3 is a weld and now serves as the header, so the mapping by hand goes with the header it
  // was made for.
  const other = changeHeader(byHand, { headerRow: 3, headerRows: 1 }, target);
  expect([mapped(other), other.settings.dataRow]).not.toContain('weldNo line date spool');
  // Separators and spaces alone are no table, so there is no session at all.
  expect(openLoaded(parseText('a.csv', new TextEncoder().encode(';;\n ;')), target)).toBeNull();
});

test('a step can be entered when what it needs is there', () => {
  const found = open();
  // Steps count from 0. Without a session only the first is open; a list whose key is mapped opens
  // up to 3, one without a number up to 2, and a header with no rows up to 1.
  expect([reachable(null, target), reachable(found, target)]).toEqual([0, 3]);
  expect(reachable(changeMapping(found, { line: 0 }, target), target)).toBe(2);
  expect(reachable(open('Hat No;Kaynak No'), target)).toBe(1);
  expect(changeMapping(found, { weldNo: 1 }, target).keyId).toBe('weldNo'); // without a line the number alone decides
});

test.each([
  ['Hat No;Spool;Kaynak No\nL1;S1;1\nL1;S2;1', 'spoolWeld'], // numbers begin anew on each spool
  ['Hat No;Spool;Kaynak No\nL1;S1;1\nL1;S1;1', 'lineWeld'], // two films of one weld
  ['Hat No;Spool;Kaynak No\nL1;;1\nL1;S2;1', 'lineWeld'],
])('the rows of %j are told apart by %s', (list, key) => expect(open(list).keyId).toBe(key));

// In the first list each line is written once above its welds. In the second L1 is repeated, so a
// blank is no sign of merged cells. In the third a number is missing beside its line. In the
// fourth both are blank together, as for a second result of one weld.
test.each<[string, boolean]>([
  ['Hat No;Kaynak No;Kaynakçı\nL1;1;A\n;2;A\nL2;1;B\n;2;B', true],
  ['Hat No;Kaynak No;Kaynakçı\nL1;1;A\nL1;2;A\n;3;A\nL2;1;B', false],
  ['Hat No;Kaynak No;Kaynakçı\nL1;1;A\nL1;;A\nL2;1;B', false],
  ['Hat No;Kaynak No;Sonuç\nL1;1;Kabul\n;;Red\nL1;2;Kabul\n;;Kabul\nL2;1;Kabul\n;;Kabul', true],
])('whether lines and numbers stand once above what is theirs: %j', (list, isOnce) =>
  expect(open(list).options.fillDownKeys).toBe(isOnce),
);

test('the next list of the layout is read as the last one was', () => {
  const first = open();
  const options = { ...first.options, fillDownKeys: true };
  save({
    ...changeMapping(first, { weldNo: 1, note: 3 }, target),
    options,
    settings: { ...first.settings, stopAtEmpty: true },
  });
  // The same headers, two of them swapped and no title. Fields are found by header and not by
  // position: weldNo moves from column 1 to 0. The header row is found anew, while stopAtEmpty
  // comes from what was saved.
  const next = open('Kaynak No;Hat No;Tarih;Formen\n7;L9;01.02.2026;Can');
  expect(next).toMatchObject({
    ...{ restored: true, mapping: { weldNo: 0, note: 3 }, keyId: 'weldNo', options },
    settings: { headerRow: 1, stopAtEmpty: true, skipHidden: true },
  });
});

test('forty layouts are kept for each target, and nothing damaged is believed', () => {
  const first = open();
  // The first save has to replace the damaged entry and still leave that of the other target
  // untouched.
  disk.set(KEY, JSON.stringify({ welders: { x: { fields: {} } }, weldlog: 'damaged' }));
  vi.useFakeTimers({ now: 0 });
  // Counts from 0 to 40, which makes 41 layouts for 40 places. The clock moves on a second before
  // each save, as saveMapping sorts by savedAt, so s0 is the oldest and drops out.
  for (let count = 0; count <= 40; count++) {
    vi.advanceTimersByTime(1000);
    save({ ...first, signature: `s${count}` });
  }
  vi.useRealTimers();
  const stored = JSON.parse(disk.get(KEY) ?? '');
  expect([Object.keys(stored.weldlog).length, 's0' in stored.weldlog, stored.welders]).toEqual([
    40,
    false,
    { x: { fields: {} } },
  ]);
  // Unknown values fall back one by one: 'all' becomes 'merge' and 'yes' becomes false, while the
  // good field beside them is kept.
  const options = { duplicates: 'all', emptyClears: 'yes', parse: { dateOrder: 'x' } };
  disk.set(
    KEY,
    JSON.stringify({ weldlog: { s: { fields: { line: 'hatno', date: null }, options }, t: { fields: 3 } } }),
  );
  expect(loadSavedMapping('weldlog', 's')).toMatchObject({
    fields: { line: 'hatno' },
    options: { duplicates: 'merge', emptyClears: false },
  });
  // Without a record of fields nothing can be mapped, so the entry is refused as a whole and not
  // filled with defaults.
  expect(loadSavedMapping('weldlog', 't')).toBeUndefined();
  // Not even JSON: loading must answer undefined and not throw.
  disk.set(KEY, '{');
  expect(loadSavedMapping('weldlog', 's')).toBeUndefined();
});
