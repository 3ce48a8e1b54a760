/*
 * Pins down the sample tank: which codes are listed for it under three schemes, and how its
 * courses are divided.
 */
import { expect, test } from 'vitest';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { SEQUENTIAL_DEFAULT } from '#model/tank/record/scheme.ts';
import { examplesOf, previewTank } from './previewTank.ts';

test('the sample shows a few codes of each kind', () => {
  const examples = [undefined, SEQUENTIAL_DEFAULT, { ...SEQUENTIAL_DEFAULT, junctionCodes: false }].map((scheme) =>
    examplesOf(layoutOf(previewTank(scheme))).join(' · '),
  );
  // Both sequential cases share this text, as junction codes only add a group at the end.
  const sequential =
    'S1, S1A, S2 … · S-VW-1, S-VW-2, S-VW-3 … · S-HW-1, S-HW-2, S-HW-3 … · S-HAW-1, S-HAW-2, S-HAW-3 … · S-RBW-1, S-RBW-2, S-RBW-3 …';
  expect(examples).toEqual([
    'T1-01, T1-02, T1-03 … · V1-01, V1-02, V1-03 … · H1-01, H1-02, H1-03 … · SB-01, SB-02, SB-03 … · RS-01, RS-02, RS-03 …',
    `${sequential} · S-T-1, S-T-2, S-T-3 …`,
    sequential,
  ]);
});

test('the sample has a closure plate in each course, and as many segments as plates', () => {
  const { courses } = previewTank();
  // π × (6000 + 10) is about 18881; less three plates of 4800, that leaves 4481. With thickness 8
  // it leaves 4475.
  expect(courses.map(({ closureLength, startOffset }) => [closureLength, startOffset])).toEqual([
    [4481, 0],
    [4475, 1600],
  ]);
  expect(layoutOf(previewTank()).segments).toHaveLength(12);
});
