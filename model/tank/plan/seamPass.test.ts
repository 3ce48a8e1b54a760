import { expect, test } from 'vitest';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { cites } from '../marks/clauses.ts';
import type { DraftMark, PlannedMark } from '../marks/plannedMark.ts';
import { trialCourse, trialRun } from '../rules/trialRun.fixture.ts';
import { settleMarks } from './seamPass.ts';

const SOURCE = cites.api650('8.1.2.2 a', 179, '');
/**
 * The seam key has its course and place in it: "V:0:1" is the first vertical seam of the lower
 * course, "H:0" the horizontal seam above that course.
 */
type Spot = readonly [seam: string, key: string, pos: number, extra?: Partial<DraftMark>];

interface Trial {
  tank?: object;
  /**
   * By the number of the weld, such as "V1-01" or "H1", and not by the key of its seam.
   */
  welds?: Readonly<Record<string, Partial<WeldRecord>>>;
  spots: readonly Spot[];
}

/** A shell of two courses with eight vertical seams each: those of the lower one lie at 10, 20 … 80 m. */
const COURSES = [trialCourse({}), trialCourse({ startOffset: 5000 })];

/**
 * A spot on a seam that the layout does not have is passed over in silence, so a misspelt key
 * shows up as a missing mark. The list of pending notes is taken out before settleMarks runs, yet
 * holds what that adds, because it is the same array.
 */
function settle({ tank = {}, welds = {}, spots }: Trial) {
  const { context, links, drafts, pending } = trialRun(
    ({ add, byKey }) => {
      for (const [on, key, pos, extra] of spots) {
        const seam = byKey.get(on);
        if (seam) add(seam, key, 'RT', 'spot', 'first3m', SOURCE, pos, extra);
      }
    },
    { courses: COURSES, ...tank },
    welds,
  );
  return { marks: settleMarks(context, links, drafts), pending };
}

const placesOf = (marks: readonly PlannedMark[]) => Object.fromEntries(marks.map(({ key, pos }) => [key, pos]));
/**
 * For example "b 1500 reject V1-01/3": key, position, standing and number of the film.
 */
const told = ({ key, pos, status, filmId }: PlannedMark) => `${key} ${pos} ${status} ${filmId}`;

/** "05-02 reject": the films of a weld, each with the day on which it was taken. */
const films = (...taken: string[]): Partial<WeldRecord> => ({
  ndt: taken.map((one, at): NdtResult => {
    // Method and cycle may be left out and are then RT and 0: "06-02 accept UT 1" is a UT film
    // after the first repair. Ids follow the order of the arguments, not the dates, so the first
    // one is r0 even if it is the youngest.
    const [day, result, method = 'RT', cycle = '0'] = one.split(' ');
    return { id: `r${at}`, method, cycle: Number(cycle), result, date: `2024-${day}` } as NdtResult;
  }),
});

// biome-ignore format: one line is one seam
test.each<[string, number[], Partial<DraftMark>, object, number[]]>([
  ['too close: each moves on from the one before', [1000, 1100, 1250], {},                 {},                                  [1000, 1200, 1400]],
  ['just far enough',                              [1000, 1160],       {},                 {},                                  [1000, 1160]],
  ['not past the end of the seam',                 [2300, 2310],       {},                 {},                                  [2300, 2325]],
  ['a junction film stays',                        [0, 20],            { junction: true }, {},                                  [0, 20]],
  ['so does what a user has moved',                [1000, 1100],       {},                 { s1: { pos: 1050 } },               [1000, 1050]],
  ['it was moved on another seam',                 [1000, 1500],       {},                 { s1: { pos: 1050, seam: 'V:0:2' } }, [1000, 1500]],
  ['no further than its seam',                     [1000],             {},                 { s0: { pos: 9000 } },               [2400]],
  ['a damaged entry says nothing',                 [1000],             {},                 { s0: null },                        [1000]],
])('spots: %s', (_, at, extra, markState, places) => {
  // The keys s0, s1 … are what the stored states in the table refer to. Each spot is measured from
  // the settled place of the one before: 1250 is far from 1000, but only 50 from the moved 1200,
  // and so goes to 1400. A film placed by rule stops at 2325, half its length before the end,
  // while one that a user has moved may lie at 2400 itself.
  const spots = at.map((pos, n): Spot => ['V:0:1', `s${n}`, pos, extra]);
  const { marks } = settle({ tank: { markState }, spots });
  expect(marks.map(({ pos }) => pos)).toEqual(places);
});

test('films go to the spots in their order, and a reject asks for more beside it', () => {
  const spots: Spot[] = [
    ['V:0:1', 'a', 500],
    ['V:0:1', 'b', 1500],
  ];
  // The films are listed out of order on purpose. By date the accept of 05-01 goes to a, the
  // reject of 05-02 to b, and the accept of 05-03 to the first spot beside b. The numbers follow
  // the place on the seam instead: b:xL at 1350 is film 2, and b is film 3.
  const welds = { 'V1-01': films('05-02 reject', '05-03 accept', '05-01 accept') };
  expect(settle({ spots, welds }).marks.map(told)).toEqual([
    'a 500 accept V1-01/1',
    'b 1500 reject V1-01/3',
    'b:xL 1350 accept V1-01/2',
    'b:xR 1650 due V1-01/4',
  ]);
});

/** The marks that were added beside others, as texts. */
const extras = (marks: readonly PlannedMark[]) =>
  marks.filter(({ parent }) => parent).map(({ key, seam, pos }) => `${key} ${seam} ${pos}`);

// biome-ignore format: one line is one reject
test.each<[string, Spot, string, string[]]>([
  ['near the lower end',        ['V:0:1', 'a', 100],                          'V1-01', ['a:xR V:0:1 250']],
  ['near the upper end',        ['V:0:1', 'a', 2250],                         'V1-01', ['a:xL V:0:1 2100', 'a:xR V:0:1 2325']],
  ['at a junction above',       ['V:0:1', 'a', 2400, { junction: true }],     'V1-01', ['a:jxV V:0:1 2250', 'a:jxL H:0 9875', 'a:jxR H:0 10125']],
  ['at a junction below',       ['V:1:1', 'a', 0, { junction: true }],        'V2-01', ['a:jxV V:1:1 150', 'a:jxL H:0 14875', 'a:jxR H:0 15125']],
  ['at the junction at 0°',     ['V:0:8', 'a', 2400, { junction: true }],     'V1-08', ['a:jxV V:0:8 2250', 'a:jxR H:0 125']],
  ['beside 0°',                 ['H:0', 'a', 100],                            'H1',    ['a:xR H:0 250']],
])('beside a reject %s', (_, spot, weldNo, added) => {
  // Only the first spot is given a film, so its neighbours have none and bring no others. At 0°
  // the left neighbour would lie at −125 and is not carried over to the far end of the horizontal
  // seam. The film on the vertical seam is expected first, although besideJunction adds it last.
  expect(extras(settle({ spots: [spot], welds: { [weldNo]: films('05-02 reject') } }).marks)).toEqual(added);
});

test('as long as extra films are rejected, more follow away from the first, up to the eighth', () => {
  // Forty films are more than the spots can use up, so it is the limit that ends the row and not a
  // lack of results. The dates only have to sort as text; "05-49" is no real day.
  const rejects = Array.from({ length: 40 }, (_, at) => `05-${10 + at} reject`);
  const { marks } = settle({ spots: [['H:0', 'a', 40_000]], welds: { H1: films(...rejects) } });
  expect(marks).toHaveLength(17);
  // Three steps of 150 to the left lead from 40000 to 39550, eight to the right to 41200.
  expect(placesOf(marks)).toMatchObject({ 'a:xL:xL:xL': 39_550, [`a${':xR'.repeat(8)}`]: 41_200 });

  const standard = { standard: 'EN14015' };
  const daily = settle({ tank: standard, spots: [['H:0', 'a', 40_000]], welds: { H1: films(...rejects) } });
  // Films are 400 long here, hence the wider steps. Both neighbours are rejected as well, and each
  // leaves a note in place of a further spot.
  expect(placesOf(daily.marks)).toEqual({ a: 40_000, 'a:xL': 39_600, 'a:xR': 40_400 });
  expect(daily.pending.map(({ key }) => key)).toEqual(['pend:a:xL:day', 'pend:a:xR:day']);
});

/**
 * The lower course is 2400 high, so this film lies right at the upper end of its seam.
 */
const ON_TOP: Spot = ['V:0:1', 'j', 2400, { junction: true }];
/**
 * With codes for junctions their films are counted apart from those of the seam: S-T-3/1 beside
 * S-VW-2/3.
 */
const SCHEME = { scheme: { preset: 'sequential', junctionCodes: true } };

// biome-ignore format: one line is one tank
test.each<[string, object, object, string[]]>([
  ['a new one takes the number between',         { a: { film: 1 }, c: { film: 3 } },  {},     ['V1-01/1', 'V1-01/2', 'V1-01/3', 'V1-01/4']],
  ['of two with one number the first keeps it',  { b: { film: 2 }, c: { film: 2 } },  {},     ['V1-01/1', 'V1-01/2', 'V1-01/3', 'V1-01/4']],
  ['a junction has its own',                     { j: { film: 7 } },                  SCHEME, ['S-VW-2/1', 'S-VW-2/2', 'S-VW-2/3', 'S-T-3/1']],
  ['also for its settled number',                { j: { jfilm: 7 } },                 SCHEME, ['S-VW-2/1', 'S-VW-2/2', 'S-VW-2/3', 'S-T-3/7']],
  ['a film that has left its junction',          { j: { pos: 2398 } },                SCHEME, ['S-VW-2/1', 'S-VW-2/2', 'S-VW-2/3', 'S-VW-2/4']],
  ['one that has hardly moved',                  { j: { pos: 2399 } },                SCHEME, ['S-VW-2/1', 'S-VW-2/2', 'S-VW-2/3', 'S-T-3/1']],
  ['what is no number',                          { a: { film: 0 }, b: { film: '9' } }, {},    ['V1-01/1', 'V1-01/2', 'V1-01/3', 'V1-01/4']],
])('numbers of films: %s', (_, markState, tank, ids) => {
  // The ids are expected in the order a, b, c, j. When b and c both claim 2, b keeps it and c
  // takes the free 3. A stored film number does not count for j while junctions are numbered
  // apart, but jfilm does. Moved by 1 it is still a junction film; moved by 2 it is counted with
  // those of the seam.
  const spots: Spot[] = [['V:0:1', 'a', 500], ['V:0:1', 'b', 1000], ['V:0:1', 'c', 1500], ON_TOP];
  expect(settle({ tank: { ...tank, markState }, spots }).marks.map(({ filmId }) => filmId)).toEqual(ids);
});

/**
 * Once a repair is recorded, the number of the film ends in -R1, whether or not a film has been
 * taken since.
 */
const REPAIR = { repairs: [{ id: 'r', cycle: 1 }] };
/**
 * A weld that was cut out counts as not welded: its rejected film is planned again and the number
 * has no -R1.
 */
const CUT_OUT = { repairs: [{ id: 'r', cycle: 1, cutOut: true }] };

// biome-ignore format: one line is one weld
test.each<[string, Partial<WeldRecord> | undefined, object, string]>([
  ['no weld',                            undefined,                                                     {},                          'planned V1-01/1'],
  ['not welded yet',                     { date: '' },                                                  {},                          'planned V1-01/1'],
  ['nothing taken',                      {},                                                            {},                          'due V1-01/1'],
  ['not evaluated',                      films('05-02 pending'),                                        {},                          'taken V1-01/1'],
  ['rejected',                           films('05-02 reject'),                                         {},                          'reject V1-01/1'],
  ['repaired, not examined',             { ...films('05-02 reject'), ...REPAIR },                       {},                          'reject V1-01/1-R1'],
  ['repaired and sound',                 { ...films('05-02 reject', '06-02 accept RT 1'), ...REPAIR },  {},                          'repaired V1-01/1-R1'],
  ['rejected and found sound by UT',     { ...films('05-02 reject UT', '06-02 accept UT 1'), ...REPAIR }, {},                        'repaired V1-01/1-R1'],
  ['rejected after the repair of another', { ...films('05-02 accept RT 1', '06-02 reject'), ...REPAIR },   {},                          'reject V1-01/1-R1'],
  ['cut out',                            { ...films('05-02 reject'), ...CUT_OUT },                      {},                          'planned V1-01/1'],
  ['dismissed: it takes no result',      films('05-02 accept'),                                         { dismissed: { reason: 'x' } }, 'dismissed V1-01/1'],
  ['the result that a user has chosen',  films('05-02 accept', '05-03 reject'),                         { resultId: 'r1' },          'reject V1-01/1'],
  ['a chosen result that is gone',       films('05-02 accept'),                                         { resultId: 'gone' },        'accept V1-01/1'],
])('a film: %s', (_, weld, entry, expected) => {
  // The stored number 1 holds the id steady, so that only the standing and the suffix vary. Where
  // the row has no weld, settle falls back to an empty set of welds.
  const { marks } = settle({ tank: { markState: { a: { film: 1, ...entry } } }, spots: [['V:0:1', 'a', 500]], welds: weld && { 'V1-01': weld } });
  // Rejected rows also bring spots beside a; those come after it and are not looked at here. In
  // the row about the repair of another film the accept stands before the reject in the list, and
  // only what stands after a reject can settle it.
  expect(`${marks[0]?.status} ${marks[0]?.filmId}`).toBe(expected);
});

test('a result that a user has given to one film is no other film’s', () => {
  const spots: Spot[] = [
    ['V:0:1', 'a', 500],
    ['V:0:1', 'b', 1500],
  ];
  const statesWith = (markState: object) =>
    settle({ tank: { markState }, spots, welds: { 'V1-01': films('05-02 reject', '05-03 accept') } }).marks.map(
      ({ key, status }) => `${key} ${status}`,
    );
  // The choice for b is set aside before a is served, so a gets r1 although r0 is older. The slice
  // leaves out the spots beside the rejected b.
  expect(statesWith({ b: { resultId: 'r0' } }).slice(0, 2)).toEqual(['a accept', 'b reject']);
  // The film beside the rejected one, not the next spot.
  const rejected = { a: { result: 'r0' }, 'a:xR': { resultId: 'r1' } };
  // Nothing is left for b: r1 is held back for a:xR, a spot that exists only once a has turned out
  // to be rejected.
  expect(statesWith(rejected)).toEqual(['a reject', 'b due', 'a:xL due', 'a:xR accept']);
  // A state whose parent holds no result reserves nothing, so r1 is free for b.
  expect(statesWith({ 'gone:xR': { resultId: 'r1' } }).slice(0, 2)).toEqual(['a reject', 'b accept']);

  // Beside a rejected junction film they lie on another weld.
  const { marks } = settle({
    tank: { markState: { 'j:jxR': { resultId: 'h' } } },
    spots: [
      ['V:0:1', 'j', 2400, { junction: true }],
      ['H:0', 'a', 5000],
    ],
    welds: { 'V1-01': films('05-02 reject'), H1: { ndt: [{ id: 'h', method: 'RT', cycle: 0, result: 'accept' }] } },
  });
  // The only film of H1 would otherwise go to a, the first spot on that seam. It is kept for j:jxR
  // because its parent is rejected on V1-01: rejects are gathered over all welds of the tank, not
  // over the one at hand.
  const along = marks.filter(({ seam }) => seam === 'H:0').map(({ key, status }) => `${key} ${status}`);
  expect(along).toEqual(['a due', 'j:jxL due', 'j:jxR accept']);
});

// biome-ignore format: one line is one history
test.each<[string, object, string[], string[]]>([
  ['keeps what it has got, whatever is entered before it', { a: { result: 'r1' } },                                       ['05-02 accept', '05-03 accept'],    ['a r1', 'b r0']],
  ['beside a reject keeps it too',                         { a: { result: 'r0' }, 'a:xL': { result: 'r1' } },             ['05-02 reject', '05-03 accept'],    ['a r0', 'b -', 'a:xL r1', 'a:xR -']],
  ['leaves it to the next one when there is no reject',    { a: { result: 'r0' }, 'a:xL': { result: 'r1' } },             ['05-02 accept', '05-03 accept'],    ['a r0', 'b r1']],
  ['leaves it to the next one when nobody wants it',       { a: { result: 'r0', dismissed: { reason: 'x', at: '' } } },   ['05-02 accept'],                    ['a -', 'b r0']],
  ['takes another one when it was no film',                { a: { result: 'r0' } },                                       ['05-02 accept PT', '05-03 accept'], ['a r1', 'b -']],
])('a film %s', (_, markState, taken, results) => {
  // In the states, result is what a film got before and resultId what a user chose. An earlier
  // result is kept only while the mark is not dismissed and the result is one of a film: with PT
  // as its method, r0 is passed over and a takes r1. What was stored for a:xL holds only while a
  // is rejected; after an accept r1 goes to b.
  const spots: Spot[] = [['V:0:1', 'a', 500], ['V:0:1', 'b', 1500]];
  const { marks } = settle({ tank: { markState }, spots, welds: { 'V1-01': films(...taken) } });
  // A dash stands for a film without a result.
  expect(marks.map(({ key, resultId = '-' }) => `${key} ${resultId}`)).toEqual(results);
});
