import { expect, test } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import { makePass, makePlate, makeSection } from '#model/drawing/objects.ts';
import { type SpotExtent, withSpotPositions, writeExtent } from './weldExtents.ts';

const counted: SpotExtent = { kind: 'spot', n: 4, pitch: 15, start: 5, size: 6 };
const placed: SpotExtent = { kind: 'spot', points: [10], size: 6 };

test.each([
  ['positions take the place of the count', counted, '10; 35 60', { kind: 'spot', points: [10, 35, 60], size: 6 }],
  ['what is no place is left out', placed, '5, x, -3, 0,', { kind: 'spot', points: [5, 0], size: 6 }],
  ['without any, one spot is counted', placed, ' ', { kind: 'spot', n: 1, pitch: 0, start: 0, size: 6 }],
  ['a count stays', counted, 'x', counted],
])('%s', (_, extent, text, expected) => {
  expect(withSpotPositions(extent, text)).toStrictEqual(expected);
});

test('only welds have an extent, and a full one is not stored', () => {
  const doc = createDocument();
  doc.objects = [
    makePass({ id: 'pass', number: 1, pts: [] }),
    makeSection({ id: 'seam', seam: true }),
    makePlate({ id: 'plate' }),
  ];
  const stored = () => doc.objects.map((object) => 'extent' in object && object.extent);
  writeExtent(doc, ['pass', 'seam', 'plate', 'gone'], counted);
  expect(stored()).toEqual([counted, counted, false]);
  writeExtent(doc, ['pass'], { kind: 'full' });
  expect(stored()).toEqual([false, counted, false]);
});
