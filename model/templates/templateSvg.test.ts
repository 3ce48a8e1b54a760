import { expect, test } from 'vitest';
import { normalizeBranch } from '#model/joints/branch/branchParams.ts';
import { paginate } from './pages.ts';
import { type SheetPrimitive, textAt } from './sheet.ts';
import { templateFileName, templateSvg } from './templateSvg.ts';

test('a sheet is a picture in true size', () => {
  const prims: SheetPrimitive[] = [
    { k: 'line', a: [0, 1 / 3], b: [15, -0.0001], w: 0.12, dash: [1.5, 1.5] },
    { k: 'rect', x: 1, y: 2, wd: 3, ht: 4, w: 0, fill: '#e8eef6' },
    { k: 'poly', pts: [[0, 0], [1, 2.5]], w: 0.6, color: '#000', closed: false }, // biome-ignore format: one line each
    textAt(5, 6, 2.6, 'A & B <1> "x"', { bold: true, anchor: 'end' }),
  ];
  const lines = templateSvg(paginate(prims, 180.25, 100, { page: 'A4', lang: 'en' })).split('\n');
  expect(lines[0]).toMatch(/^<svg xmlns="[^"]+" width="180.25mm" height="100mm" viewBox="0 0 180.25 100" font-family=/);
  expect(lines.slice(1)).toEqual([
    '<rect x="0" y="0" width="180.25" height="100" fill="#ffffff"/>',
    '<line x1="0" y1="0.333" x2="15" y2="0" stroke="#000" stroke-width="0.12" stroke-dasharray="1.5 1.5"/>',
    '<rect x="1" y="2" width="3" height="4" fill="#e8eef6" stroke="none"/>',
    '<polyline points="0,0 1,2.5" fill="none" stroke="#000" stroke-width="0.6" stroke-linejoin="round"/>',
    '<text x="5" y="6" font-size="2.6" font-weight="bold" text-anchor="end" fill="#000">A &amp; B &lt;1&gt; &quot;x&quot;</text>',
    '</svg>',
  ]);
});

test('the file is named after the connection', () => {
  expect(templateFileName(normalizeBranch({}).p)).toBe('kurt-agzi-60,3x4-D114,3-90');
  expect(templateFileName(normalizeBranch({ theta: 52.5 }).p)).toBe('kurt-agzi-60,3x4-D114,3-52.5');
  const limited = normalizeBranch({ D: 60.3, T: 3.91, gap: 0, d: 60.3, fit: 'setIn' }).p; // d is 52.379999999999995
  expect(templateFileName(limited)).toBe('kurt-agzi-52,38x4-D60,3-90');
});
