import { expect, test } from 'vitest';
import { atOnce } from '#ui/page/unhurried.ts';
import { type PaperColumn, type TableRoom, tablePages } from './tablePages.ts';

const COLUMNS: readonly PaperColumn[] = [
  { head: 'Kaynak No' },
  { head: 'Hat' },
  { head: 'Not', wraps: true },
  { head: 'Çap (inç)', kind: 'number' },
];
const LINE = '10"-P-1001-A1A';
const NOTE = 'Kök pasoda argon korumasıyla kaynatıldı; köprü bölgesinde ek penetrant muayene istendi.';
const ROOM = { width: 100, height: 60, firstHeight: 45 };

const layOut = (rows: number, note = '', room: TableRoom = ROOM) =>
  atOnce(
    tablePages(
      COLUMNS,
      Array.from({ length: rows }, (_, at) => [`W-${at}`, LINE, note, '6']),
      room,
    ),
  );
const sum = (numbers: readonly number[]) => numbers.reduce((all, one) => all + one, 0);

test('only words part, and every row stands on one page that has room for it', () => {
  for (const width of [60, 100, 250]) {
    const { table, pages } = layOut(40, NOTE, { ...ROOM, width });
    expect(sum(table.widths)).toBeCloseTo(width);
    const rows = pages.flat();
    expect(rows.map(({ at }) => at)).toEqual([...Array(40).keys()]);
    expect(new Set(rows.map(({ texts }) => texts[1]))).toEqual(new Set([LINE]));
    expect(rows[0]?.texts[2]?.replaceAll('\n', ' ')).toBe(NOTE);
    for (const [at, page] of pages.entries())
      expect(sum(page.map(({ height }) => height))).toBeLessThan(at === 0 ? ROOM.firstHeight : ROOM.height);
  }
});

test('one long note does not squeeze the others, and type gets smaller only where there is no room', () => {
  expect(layOut(3).table.scale).toBe(1);
  const { table: narrow, pages } = layOut(3, '', { ...ROOM, width: 35 });
  expect(narrow.scale).toBeLessThan(0.9);
  // It stays readable: a code breaks instead.
  expect(narrow.scale).toBeGreaterThanOrEqual(0.79);
  expect(pages[0]?.[0]?.texts[1]).toMatch(/-\n/);
  const { table } = layOut(3, NOTE.repeat(20));
  expect(table.widths[2]).toBeGreaterThan(25);
});

test('a row that is higher than a page goes on on the next; a code as wide as the table breaks', () => {
  const { pages } = layOut(2, `${NOTE} `.repeat(40).trim());
  const ofFirst = pages.flat().filter(({ at }) => at === 0);
  expect(ofFirst.length).toBeGreaterThan(1);
  const words = ofFirst.flatMap(({ texts }) => texts[2]?.split(/\s/) ?? []);
  expect(words).toEqual(Array(40).fill(NOTE.split(' ')).flat());
  const code = 'X'.repeat(90);
  const [row] = layOut(1, code).pages.flat();
  expect(row?.texts[2]?.split('\n').length).toBeGreaterThan(1);
  expect(row?.texts[2]?.replaceAll('\n', '')).toBe(code);
  // Somebody has pasted a whole document into a cell.
  const pasted = layOut(1, 'X'.repeat(50_000)).pages.flat();
  expect(pasted.map(({ texts }) => texts[2]?.replaceAll('\n', '')).join('')).toHaveLength(50_000);
});

test('without rows there is the head', () => expect(layOut(0).pages).toEqual([[]]));

test('a remark takes the room that there is, also where it is not enough for a single line', () => {
  const remark = 'Kaynakçı sertifikası kontrol edilecek';
  const lines = (width: number) => layOut(3, remark, { ...ROOM, width }).pages[0]?.[0]?.texts[2]?.split('\n').length;
  expect([55, 70, 90].map(lines)).toEqual([4, 2, 1]);
});
