/*
 * Checks how planned marks and pending notes fold into summary rows: which rows appear, in what
 * order, and with which labels, clauses and counts. Marks are written as short texts, which a
 * helper turns into planned marks on the layout of a four-course tank. A seam key in such a text
 * has to exist in that layout, or its mark yields no row.
 */
import { expect, test } from 'vitest';
import { layoutOf } from '../layout/layoutOf.ts';
import { cites } from '../marks/clauses.ts';
import type { PendingNote, PlannedMark } from '../marks/plannedMark.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { trialCourse } from '../rules/trialRun.fixture.ts';
import { summarize } from './summarize.ts';

const source = cites.en14015('Tablo 30', 103, '');
const courses = [12, 10, 8, 8].map((thickness) => trialCourse({ thickness }));

/** "V:0:1 RT due first3m" */
function rows(over: Partial<TankDefinition>, marks: string, waiting = '') {
  const tank = defaultTank({ courses, openings: [], ...over });
  const planned = marks.split(', ').map((mark): PlannedMark => {
    const [seam, method, status, role] = mark.split(' ');
    // A text without a fourth word leaves the role undefined, so the seam and method alone decide
    // the row. The cast is needed because the split words are plain strings.
    return { key: mark, seam, method, status, role, extent: 'spot', auto: true, source } as PlannedMark;
  });
  const pending = [
    { key: 'pend', kind: 'welder', seam: waiting, text: { tr: '', en: '' }, source } satisfies PendingNote,
  ];
  return summarize(tank, layoutOf(tank), planned, pending);
}

test('one row for each kind of requirement, in the order of the tank', () => {
  const marks =
    'V:0:1 VT accept, H:1 RT due, H:0 RT due, V:1:1 RT due, SB MT due sbPass, AB VB due leak, AS:1 RT due, V:0:1 RT due';
  expect(
    rows({}, marks).map(({ id, label, source: { clause } }) => `${id} | ${label.tr} | ${label.en} | ${clause}`),
  ).toEqual([
    'V:0 | K1 düşey · t 12 mm (10–25) | C1 verticals · t 12 mm (10–25) | 8.1.2.2 b',
    'V:1 | K2 düşey · t 10 mm (≤ 10) | C2 verticals · t 10 mm (≤ 10) | 8.1.2.2 a',
    'H:t8 | Yatay · t 8 mm | Horizontal · t 8 mm | 8.1.2.3',
    'H:t10 | Yatay · t 10 mm | Horizontal · t 10 mm | 8.1.2.3',
    'A | Annular radyal RT | Annular radial RT | 8.1.2.9',
    'leak | Taban / annular sızdırmazlık | Bottom / annular leak test | 7.3.3.1',
    'SB | Gövde–taban ilk paso | Shell-to-bottom first pass | 7.2.4.1',
    'VT | VT %100 (tüm kaynaklar) | VT 100% (all welds) | 7.3.2.1 / 8.5.2',
  ]);
});

test('what counts as done, due and waiting', () => {
  const states = ['planned', 'due', 'taken', 'accept', 'repaired', 'reject', 'dismissed'];
  const marks = states.map((status) => `V:0:1 RT ${status}`).join(', ');
  // Six of the seven states are required, all but dismissed. Done is accept, repaired and reject;
  // due is due and taken. The note's seam lies in the same course as the marks, so it waits there.
  expect(rows({}, marks, 'V:0:3')).toMatchObject([
    { required: 6, done: 3, accepted: 2, rejected: 1, due: 2, planned: 1, dismissed: 1, waiting: 1 },
  ]);
  // A note alone opens no row: course 1 has no marks here, and the row of course 0 stays at zero.
  expect(rows({}, marks, 'V:1:3')).toMatchObject([{ waiting: 0 }]);
  expect(rows({}, 'gone RT due')).toEqual([]);
});

test('the lowest course as users and the standard call it', () => {
  const [lowest, next] = rows({ standard: 'EN14015', numbering: 'top' }, 'V:0:1 RT due, V:1:1 RT due');
  expect([lowest?.label.tr, next?.label.en]).toEqual(['K4 düşey · t 12 mm (V1)', 'C3 verticals · t 10 mm (Vr)']);
  // Identity is tested: under this standard the mark's own source passes through.
  expect(lowest?.source).toBe(source);
});
