import { expect, test } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import { drawingName, givenName } from './drawingName.ts';

// biome-ignore format: a table is read by columns
test.each([
  ['Köprü 2', 'C:\\Çizimler\\Flange-01.velkor', 'Köprü 2',     'Köprü 2'],
  ['',        'C:\\Çizimler\\Flange-01.velkor', 'Flange-01',   'Flange-01'],
  ['',        '/home/ali/Flange 1.2.VNL',       'Flange 1.2',  'Flange 1.2'],
  ['',        null,                             'Adsız çizim', ''],
])('a drawing with the title "%s" in %s is called "%s"', (title, filePath, name, given) => {
  const drawing = { doc: createDocument('ISO2553', title), filePath };
  expect([drawingName(drawing), givenName(drawing)]).toEqual([name, given]);
});
