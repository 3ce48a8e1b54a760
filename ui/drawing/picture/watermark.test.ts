import { expect, test } from 'vitest';
import { logoBox, stripHeight } from './watermark.ts';

// biome-ignore format: a table is read by columns
test.each([
  ['a narrow picture',         1,  295,  60,  30,  46],
  ['a wide one',               1, 1181, 165,  83,  99],
  ['at 300 dpi',               2, 2362, 331, 166, 198],
  ['a very wide one',          2, 4724, 360, 180, 212],
  ['at 600 dpi',               4, 4724, 661, 331, 395],
  ['hardly more than a point', 1,  100,  22,  11,  27],
])('%s', (_, k, width, w, h, strip) => {
  const box = logoBox({ naturalWidth: 800, naturalHeight: 400 }, width, k);
  expect([box.w, box.h, stripHeight(box)]).toEqual([w, h, strip]);
});
