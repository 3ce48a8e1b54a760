import { expect, test } from 'vitest';
import { normalizeBranch } from '#model/joints/branch/branchParams.ts';
import { type Paper, textAt } from './sheet.ts';
import { templateLayout } from './templateLayout.ts';
import { primOps, templatePdf } from './templatePdf.ts';

const OBLIQUE = { d: 114.3, D: 168.3, theta: 45, e: 20 };
const pdfOf = (raw: object, page: Paper, hole = true) => {
  const sheet = templateLayout(normalizeBranch(raw).p, { page, lang: 'tr', hole });
  return { sheet, file: Array.from(templatePdf(sheet), (byte) => String.fromCharCode(byte)).join('') };
};

test.each<[string, object, Paper, boolean, number, string]>([
  ['one page', { d: 21.3 }, 'A4', false, 1, '841.89 595.28'],
  ['several', OBLIQUE, 'A4', true, 5, '595.28 841.89'],
  ['large paper', {}, 'A3', true, 1, '841.89 1190.55'],
])('the objects of a file with %s stand where its table says', (_, raw, page, hole, pages, size) => {
  const { file } = pdfOf(raw, page, hole);
  const start = Number(/startxref\n(\d+)\n%%EOF\n$/.exec(file)?.[1]);
  const [head = '', ...entries] = file.slice(start).split(/(?<= [fn] \n)/);
  expect(head).toBe(`xref\n0 ${6 + 2 * pages}\n0000000000 65535 f \n`);
  const objects = entries.filter((entry) => entry.endsWith(' n \n'));
  expect(objects).toHaveLength(5 + 2 * pages);
  for (const [i, entry] of objects.entries()) {
    expect(entry).toHaveLength(20);
    expect(file.slice(Number(entry.slice(0, 10)))).toMatch(new RegExp(`^${i + 1} 0 obj\n`));
  }
  expect(file.split(`/MediaBox [0 0 ${size}]`)).toHaveLength(pages + 1);
  for (const [, length, content = ''] of file.matchAll(/\/Length (\d+) >>\nstream\n(.*?)endstream/gs))
    expect(content).toHaveLength(Number(length));
  // Only the four bytes that mark the file as binary lie beyond ASCII.
  expect(file.match(/[^\n -~]/g)).toEqual([...'\xe2\xe3\xcf\xd3']);
});

test('each page shows its part of the sheet and says which', () => {
  const { file, sheet } = pdfOf(OBLIQUE, 'A4');
  const pages = file.split('stream\nq ').slice(1);
  const shifts = pages.map((page) => /re W n\n1 0 0 1 (\S+) (\S+) cm/.exec(page)?.slice(1).map(Number));
  expect(shifts).toEqual(sheet.tiles.map(({ x, y }) => [10 - x, 14 - y]));
  expect(pages[3]).toContain(String.raw`Sayfa 4/5 \227 sat\204r 2, s\374tun 1`);
});

const strings = (text: string, bold = false) =>
  [...primOps(textAt(0, 0, 1, text, { bold })).matchAll(/\/(F\d) 1 Tf (\(.*\)) Tj/g)].map(([, font, codes]) => [
    font,
    codes,
  ]);

// biome-ignore format: a table is read by columns
test.each([
  ['REFERANS ÇİZGİSİ', [['F1', String.raw`(REFERANS \307\205ZG\205S\205)`]]],
  ['ğĞşŞı',            [['F1', String.raw`(\200\201\202\203\204)`]]],
  ['e (merkezli) \\',  [['F1', String.raw`(e \(merkezli\) \\)`]]],
  ['1 1/2″ 3′',        [['F1', '(1 1/2)'], ['F3', String.raw`(\262)`], ['F1', '( 3)'], ['F3', String.raw`(\242)`]]],
  ['90° … 120°',       [['F1', String.raw`(90\260 )`], ['F3', String.raw`(\274)`], ['F1', String.raw`( 120\260)`]]],
  ['ñ 中 𝛼',           [['F1', '(? ? ?)']]],
])('%s is written as %j', (text, runs) => {
  expect(strings(text)).toEqual(runs);
});

test('what is drawn, as operators', () => {
  expect(strings('TOPUK Ψ=45°', true)).toEqual([
    ['F2', '(TOPUK )'],
    ['F3', '(Y)'],
    ['F2', String.raw`(=45\260)`],
  ]);
  expect(primOps(textAt(50, 10, 2, '100', { anchor: 'end', color: '#c8102e' }))).toBe(
    'BT 0.784 0.063 0.180 rg 2 0 0 -2 46.664 10 Tm\n/F1 1 Tf (100) Tj\nET\n',
  );
  expect(primOps({ k: 'line', a: [0, 1], b: [2, 3], w: 0.15, dash: [4, 1], color: '#555' })).toBe(
    '0.15 w 0.333 0.333 0.333 RG [4 1] 0 d\n0 1 m 2 3 l S\n',
  );
  const rect = { k: 'rect', x: 1, y: 2, wd: 3, ht: 4 } as const;
  expect(primOps({ ...rect, w: 0, fill: '#fff' })).toBe('1.000 1.000 1.000 rg 1 2 3 4 re f\n');
  expect(primOps({ ...rect, w: 1, fill: '#fff' })).toBe(
    '1.000 1.000 1.000 rg 1 w 0.000 0.000 0.000 RG [] 0 d\n1 2 3 4 re B\n',
  );
  expect(
    primOps({
      k: 'poly',
      pts: [
        [0, 0],
        [1, 0],
        [1, 1],
      ],
      w: 1,
      closed: true,
    }),
  ).toMatch(/\n0 0 m 1 0 l 1 1 l h S\n$/);
  expect(primOps({ k: 'poly', pts: [[0, 0]], w: 1, closed: true })).toBe('');
});
