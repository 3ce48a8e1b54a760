/*
 * Pins how a summary citation becomes a worked one while the shared summary stays as it was, and
 * how a bare reference is headed in Turkish and English.
 */
import { expect, test } from 'vitest';
import { citationsOf, refHead, withDetail, workedCitation } from './citation.ts';

const summary = citationsOf('ISO9606-1')('Table 8', 'Tablo 8 · Kalınlık kapsamı.', 'Table 8 · Range of thickness.');

test('an applied clause keeps its lead-in and its anchor', () => {
  const anchored = withDetail(summary, summary.detail.tr, summary.detail.en, '(a)');
  const worked = workedCitation(
    anchored,
    { tr: '"t ≥ 3" satırı', en: 'row "t ≥ 3"' },
    { tr: 't = 5 mm için kapsam 3 mm ve üzeri', en: 'For t = 5 mm the range is 3 mm and over' },
  );
  expect(worked).toEqual({
    standard: 'ISO9606-1',
    ref: 'Table 8',
    anchor: '(a)',
    detail: {
      tr: 'Tablo 8 · "t ≥ 3" satırı. t = 5 mm için kapsam 3 mm ve üzeri.',
      en: 'Table 8 · row "t ≥ 3". For t = 5 mm the range is 3 mm and over.',
    },
  });
  // withDetail spreads an anchor in only when one is given, so the summary must lack the member
  // altogether; holding undefined would fail here too.
  expect(summary).not.toHaveProperty('anchor');
});

// The reference is trimmed before matching, "table" matches in any case, and an empty one stays
// empty.
test.each([
  ['table 6', 'Tablo 6', 'Table 6'],
  [' 9.3', 'Madde 9.3', 'Clause 9.3'],
  ['A.2', 'Ek A.2', 'Annex A.2'],
  ['QW-322.1', 'QW-322.1', 'QW-322.1'],
  ['', '', ''],
])('"%s" is headed "%s"', (ref, tr, en) => {
  expect([refHead(ref, 'tr'), refHead(ref, 'en')]).toEqual([tr, en]);
});
