import { expect, test } from 'vitest';
import { type Orientation, PAPER_SIZES, type Paper, pageLayout, scaleLabel } from './paper.ts';

const layOut = (paper: Paper, orientation: Orientation, drawW: number, drawH: number, scale: number | 'fit' = 'fit') =>
  pageLayout({ paper, orientation, drawW, drawH, scale });

test('the title block stands in the corner, the drawing in the middle of what is left', () => {
  const sheets = PAPER_SIZES.map((paper) => layOut(paper, 'portrait', 100, 100, 1));
  const places = sheets.map(({ title, area, ox, oy }) => [title.x, title.y, area.w, area.h, ox, oy]);
  // biome-ignore format: a table is read by columns
  expect(places.flat().map((mm) => Number(mm.toFixed(2)))).toEqual([
     20,  255,   182,   237,    55,    82.5,
    107,  378,   269,   360,    98.5, 144,
     25.9, 237.4, 187.9, 219.4, 57.95, 73.7,
     89.4, 389.8, 251.4, 371.8, 89.7, 149.9,
  ]);
});

// biome-ignore format: a table is read by columns
test.each([
  [   20,   10, 'fit', '10:1', true],
  [  180,  100, 'fit', '1:1',  true],
  [  269,  150, 'fit', '1:1',  true], // to the last millimetre
  [  300,  120, 'fit', '1:2',  true],
  [20000,  100, 'fit', '1:50', false],
  [  300,  120, 1,     '1:1',  false],
] as const)('a drawing of %d × %d mm on A4, %s', (w, h, wanted, label, fits) => {
  const layout = layOut('A4', 'landscape', w, h, wanted);
  expect([scaleLabel(layout.scale), layout.fits]).toEqual([label, fits]);
});
