/*
 * Puts marks on the seams of a default tank, then dismisses, moves and removes them, and reads
 * back what is stored. Each edit returns a tank, so the result of one step is the input of the
 * next, and toBe on a tank proves that an edit without effect returned the very same object. The
 * last tests check how the source of a mark is told in both languages.
 */
import { expect, test } from 'vitest';
import { layoutOf } from '../layout/layoutOf.ts';
import { junctions, type SeamJunction } from '../numbering/junctions.ts';
import { seamEntry } from '../record/entries.ts';
import type { MarkSource } from '../record/ndtMark.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { dismissMark, moveMark } from './markState.ts';
import { markLine, sourceLine } from './markText.ts';
import { addJunctionMark, addMark, addUserMark, markKey, removeMark } from './storedMarks.ts';

/**
 * At this hour it is 14 March from UTC−9 to UTC+14, so the expected days hold in nearly every time
 * zone.
 */
const AT = '2025-03-14T09:30:00.000Z';
const SEAM = 'V:1:3';
const marksOn = (tank: TankDefinition, seam = SEAM) => seamEntry(tank, seam).marks ?? [];
const keysOn = (tank: TankDefinition, seam = SEAM) => marksOn(tank, seam).map(({ key }) => key);

test('a mark takes the first free number of its kind and method', () => {
  let tank = defaultTank();
  // The half millimetre shows the rounding: 12.5 is stored as 13. The second mark has no position
  // and takes number 2.
  for (const pos of [12.5, undefined]) tank = addUserMark(tank, SEAM, { extent: 'spot', pos, by: 'AY', at: AT });
  tank = addUserMark(tank, SEAM, { method: 'UT', extent: 'full', at: AT });
  expect(keysOn(tank)).toEqual(['manual:V:1:3:RT:1', 'manual:V:1:3:RT:2', 'manual:V:1:3:UT:1']);
  expect(marksOn(tank)[0]).toMatchObject({ pos: 13, auto: false, source: { kind: 'manual', by: 'AY', at: AT } });
  expect(marksOn(tank)[2]?.source.note).toBe('dikişin tamamı RT');
  // The kind is part of the key, so a request starts at 1 although a manual RT mark already has
  // that number.
  expect(markKey(SEAM, 'RT', 'request', marksOn(tank))).toBe('request:V:1:3:RT:1');

  const [first] = marksOn(tank);
  // A mark with a known key replaces the old one and goes to the end of the list, so position 13
  // is gone and 40 comes last.
  const again = first && addMark(tank, SEAM, { ...first, pos: 40 });
  expect(again && marksOn(again).map(({ pos }) => pos)).toEqual([undefined, undefined, 40]);
});

test('what was decided about a deleted mark says nothing of the next one with its key', () => {
  let tank = addUserMark(defaultTank(), SEAM, { extent: 'spot', pos: 100 });
  const [key = ''] = keysOn(tank);
  // The key of mark number 10, which begins with the whole key of number 1. Forgetting by a bare
  // prefix would lose its state too.
  const other = `${key}0`;
  // The keys with ":xL" and ":xR" hang on the deleted mark and are forgotten with it. The one with
  // ":T" is the key of a junction mark and has to stay.
  for (const one of [key, `${key}:xL`, `${key}:xL:xR`, `${key}:T`, other]) tank = dismissMark(tank, one, 'double');
  // Moving first stores a place for the mark, which must not pass to the next mark that gets this
  // key.
  tank = removeMark(moveMark(tank, key, SEAM, 300), SEAM, key);
  expect(marksOn(tank)).toEqual([]);
  expect(Object.keys(tank.markState ?? {})).toEqual([`${key}:T`, other]);
  expect(removeMark(tank, SEAM, key)).toBe(tank);
});

test('a junction has one film, until somebody dismisses it', () => {
  const tank = defaultTank();
  const layout = layoutOf(tank);
  const at = (end: SeamJunction['end']) =>
    junctions(layout).find((one) => one.v === SEAM && one.end === end) as SeamJunction;
  const one = addJunctionMark(tank, layout, at('top'), 'AY', AT);
  const note =
    'T-kesişim filmi — API 650 8.1.2.2 b (s.179): film düşey kaynağın ≥ 75 mm’sini ve kesişimin iki yanında ≥ 50 mm yatay kaynağı göstermeli';
  // The top of the seam is at its full length, 2400 mm, and the cover repeats the 50 mm and 75 mm
  // of the note as numbers.
  expect(marksOn(one)).toEqual([
    {
      ...{ key: 'manual:V:1:3:RT:1:T', method: 'RT', extent: 'spot', auto: false, junction: true, role: 'junction' },
      ...{ pos: 2400, hSeam: 'H:1', cover: { h: 50, v: 75 }, source: { kind: 'manual', by: 'AY', at: AT, note } },
    },
  ]);
  expect(addJunctionMark(one, layout, at('top'))).toBe(one);
  // The bottom is a junction of its own, with another horizontal seam and position 0, so the film
  // at the top doesn't stand in its way.
  const both = addJunctionMark(one, layout, at('bot'));
  expect(marksOn(both)[1]).toMatchObject({ key: 'manual:V:1:3:RT:2:T', pos: 0, hSeam: 'H:0' });

  const dismissed = dismissMark(both, 'manual:V:1:3:RT:1:T', 'fogged');
  // The dismissed film stays on the seam beside the other two, so its key is not given out again.
  expect(keysOn(addJunctionMark(dismissed, layout, at('top')))).toHaveLength(3);
  // A junction whose vertical seam is not in the layout changes nothing.
  expect(addJunctionMark(tank, layout, { ...at('top'), v: 'V:9:9' })).toBe(tank);
  // Under EN 14015 the film lies along the horizontal seam and reaches 200 mm to each side, 400 mm
  // in all.
  const en = addJunctionMark({ ...tank, standard: 'EN14015' }, layout, at('top'));
  expect(marksOn(en)[0]).toMatchObject({ orient: 'h', cover: { h: 200, v: 0 } });
});

// biome-ignore format: one line is one case
test.each<[MarkSource, string, string]>([
  [{ kind: 'rule', standard: 'API 650', edition: '2025', clause: '8.1.2.2 b', page: 179, note: 'not' }, 'API 650 (2025) 8.1.2.2 b: not; s.179', 'API 650 (2025) 8.1.2.2 b: not; p.179'],
  [{ kind: 'rule', standard: 'API 650' },                              'API 650',                                   'API 650'],
  [{ kind: 'manual', by: 'AY', at: AT, note: 'not' },                  'Elle eklendi — AY 14.03.2025 — not',        'Added manually — AY 2025-03-14 — not'],
  [{ kind: 'manual' },                                                 'Elle eklendi',                              'Added manually'],
  [{ kind: 'request', requestNo: 'NDT-1', note: 'not', at: AT },       'Weld Log NDT talebi NDT-1 — not',           'Weld Log NDT request NDT-1 — not'],
  [{ kind: 'import', note: 'plan.xlsx', at: AT },                      'İçe aktarıldı — plan.xlsx — 14.03.2025',    'Imported — plan.xlsx — 2025-03-14'],
])('the source of a mark is told in one line: %j', (source, tr, en) => {
  expect([sourceLine(source, 'tr'), sourceLine(source, 'en')]).toEqual([tr, en]);
  expect(markLine({ method: 'RT', extent: 'full', source }, 'en')).toBe(`RT 100% required — ${en}`);
});

test('what the system has stored in Turkish is told in English, and what a user has written stays', () => {
  const tank = { ...defaultTank(), standard: 'EN14015' as const };
  const layout = layoutOf(tank);
  const [junction] = junctions(layout);
  // The first junction may lie on another seam than SEAM, so its marks are read from its own
  // vertical seam.
  const marks = [
    ...marksOn(addUserMark(tank, SEAM, { extent: 'full', at: AT })),
    ...marksOn(addJunctionMark(tank, layout, junction as SeamJunction, 'AY', AT), junction?.v),
  ];
  expect(marks.map(({ source }) => sourceLine(source, 'en'))).toEqual([
    'Added manually — 2025-03-14 — RT of the whole seam',
    'Added manually — AY 2025-03-14 — T-junction film — EN 14015 Table 30 note 3 / 19.9.1 (p.103): 400 mm film, 50% of the T-joint films horizontal / 50% vertical',
  ]);
  // Only a manual note that matches as a whole is translated. The first has a word too many, the
  // second is a user's own, and the third has the known text but comes from an import.
  for (const [kind, note] of [
    ['manual', 'boyuna dikişin tamamı RT'],
    ['manual', 'paslanmaz'],
    ['import', 'dikişin tamamı RT'],
  ] as const)
    expect(sourceLine({ kind, note }, 'en')).toContain(` — ${note}`);
});
