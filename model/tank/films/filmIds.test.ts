/*
 * Follows films through the life of a tank project and checks that each keeps its number, place
 * and result, or loses them, as the edits require. Most tests build a trial project, pass it with
 * a list of edits to one helper that syncs links, request marks and film numbers after each edit,
 * and compare the planned marks as short strings of number, position and status. The sync is given
 * the state before the edit too, so the same final data can lead to other films by another
 * history. Edits are small factories that return a function from project to project, and many
 * tests share them. Tables are evaluated while the module loads, test bodies later, so a const may
 * be used in a body above its declaration but not directly in a table there.
 */
import { expect, test } from 'vitest';
import { changed } from '#model/change.ts';
import { editWelds } from '#model/weldlog/edits/projectEdits.ts';
import { replaceWeld } from '#model/weldlog/edits/weldList.ts';
import type { NdtRequestItem } from '#model/weldlog/record/ndtRequest.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { addWeldsToRequest } from '#model/weldlog/requests/addWelds.ts';
import { askedAnew, isRowInDoubt, updateRequestItem } from '#model/weldlog/requests/answers.ts';
import { carryOver, carryOverSuggestions } from '#model/weldlog/requests/carryOver.ts';
import { followResults } from '#model/weldlog/requests/followResults.ts';
import { removeRequest } from '#model/weldlog/requests/removal.ts';
import { createRequest } from '#model/weldlog/requests/requestList.ts';
import { answeredRows, filmsAsked, openRowsOf } from '#model/weldlog/status/openRows.ts';
import { openExaminations, statusGates, weldStatusIn } from '#model/weldlog/status/tankGates.ts';
import { addResult, editResult } from '#model/weldlog/status/weldResults.ts';
import { tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { addCourse, removeCourse } from '../courses/courseEdits.ts';
import { linkSeam } from '../links/seamEdits.ts';
import { syncTankLinks } from '../links/syncTankLinks.ts';
import { dismissMark, linkRetest, moveMark, resetMarkPos } from '../marks/markState.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { addJunctionMark, addUserMark, removeMark } from '../marks/storedMarks.ts';
import { junctions, type SeamJunction } from '../numbering/junctions.ts';
import { keepAsked } from '../plan/lostSeams.ts';
import { registerTankRules } from '../plan/registerTankRules.ts';
import { retestsOf } from '../plan/retests.ts';
import { tankRulesOf } from '../plan/tankRules.ts';
import { on, projectOf, rulesOf, smallTank, thickTank, weld, withWeld } from '../plan/trialWelds.ts';
import type { ShellCourse } from '../record/course.ts';
import { seamEntry } from '../record/entries.ts';
import { normalizeOpening, type TankOpening } from '../record/opening.ts';
import { SEQUENTIAL_DEFAULT } from '../record/scheme.ts';
import { normalizeTank, type TankDefinition } from '../record/tank.ts';
import { trialCourse } from '../rules/trialRun.ts';
import { withChosenFilm } from './chosenFilm.ts';
import { syncFilmIds } from './filmIds.ts';
import { syncRequestMarks } from './requestMarks.ts';

// Runs as a side effect of loading the module, hence before the tables below build their tanks and
// welds and before any test body. Keep it at the top level: put into one test, it would make the
// others depend on the order in which they run.
registerTankRules();

/**
 * Gives undefined when the gates have no entry for the weld, which the tests read as nothing
 * holding it up, while an empty list means something else. The Turkish texts are compared, partly
 * by fragments such as "çekilmedi" (not taken) and "kesişim" (junction), so rewording a reason
 * means changing the expectations here.
 */
const reasonsOf = (project: WeldLogProject, id: string) =>
  statusGates(project)
    .get(id)
    ?.reasons.map(({ tr }) => tr);

test('a film that was taken becomes none of a junction when the next course is put up', () => {
  // Looks the mark up by its rule key and not by film number, so it also finds a mark whose number
  // has changed. When no mark has that key, the empty object yields two undefined values, and the
  // comparison fails instead of throwing.
  const place = (project: WeldLogProject) => {
    const { pos, status } = rulesOf(project).plan.marks.find(({ key }) => key === 'auto:V:0:1:RT:first3m') ?? {};
    return [pos, status];
  };
  // The first sync records where the film was taken while the course above is not up. The edit
  // then starts from this synced tank, because the record in it is what keeps the film at 1200,
  // half of the course height of 2400, once the junction at the upper end comes into play.
  const before = syncFilmIds(projectOf(smallTank(), weld('V1-01', 'VT+ RT+'), weld('V1-02')));
  const tank = smallTank({ ...before.tank, erection: { 'C:0': { state: 'erected' }, 'C:1': { state: 'fitup' } } });
  expect([place(before), place(syncFilmIds(withTanks(before, [tank])))]).toEqual([
    [1200, 'accept'],
    [1200, 'accept'],
  ]);
});

/**
 * The first course stands and the second is being fitted. The const assertion keeps the states as
 * literal types, without which they would widen to string and the object would no longer fit the
 * erection field of a tank.
 */
const COURSE_2 = { 'C:0': { state: 'erected' }, 'C:1': { state: 'fitup' } } as const;
test.each<[string, (project: WeldLogProject) => WeldLogProject]>([
  [
    'the next course is put up',
    (project) => withTanks(project, [{ ...(project.tank as TankDefinition), erection: COURSE_2 }]),
  ],
  [
    'the welder has welded another seam that day',
    (project) => ({ ...project, welds: [...project.welds, weld('V1-01')] }),
  ],
  ['a stamp is corrected', (project) => withWeld(project, 'V1-03', { welders: 'B' })],
  ['a date is corrected', (project) => withWeld(project, 'V2-02', { date: '2025-02-01' })],
])('what was examined keeps its place, number and result when %s', (_, edit) => {
  // Takes the worked out rules and not the project, and puts result id, film number, position and
  // status into one string, so that a change in any of the four shows up. Marks without a result
  // are left out, as the edits may well ask for other films.
  const examined = ({ plan }: ReturnType<typeof rulesOf>) =>
    plan.marks.flatMap(({ resultId, method, filmId, pos, status }) =>
      resultId && method === 'RT' ? [`${resultId}: ${filmId} at ${pos} ${status}`] : [],
    );
  const welds = [
    weld('V1-03', 'VT+ RT- RT+ RT+'),
    weld('V2-02', 'VT+ RT+', { welders: 'C' }),
    weld('V2-04', 'VT+', { welders: 'C' }),
  ];
  const before = syncFilmIds(projectOf(smallTank(), ...welds));
  // V1-03 has three radiographs and V2-02 has one, V2-04 none, which makes four. The count guards
  // the next comparison, since two empty lists would be equal as well.
  expect(examined(rulesOf(before))).toHaveLength(4);
  expect(examined(rulesOf(syncFilmIds(edit(before))))).toEqual(examined(rulesOf(before)));
});

/**
 * Finds the result in whichever weld has it. A trial result is identified by the weld and its
 * place in the step list, counted from 0, and a repair step R takes no place: in "VT+ RT- R VT+
 * RT+" the reject is "V1-01 1" and the last film "V1-01 4" would not exist, as that film is "V1-01
 * 3". An unknown id changes nothing and raises no error, so check ids by counting.
 */
const corrected = (project: WeldLogProject, id: string, change: Partial<NdtResult>) => ({
  ...project,
  welds: project.welds.map((one) => ({
    ...one,
    ndt: one.ndt.map((result) => (result.id === id ? { ...result, ...change } : result)),
  })),
});
/**
 * Hands over a list with just the edited tank, so it suits projects with one tank. The test with
 * two tanks changes the weld instead and does not go through here.
 */
const edited = (project: WeldLogProject, edit: (tank: TankDefinition) => TankDefinition) =>
  withTanks(project, [edit(project.tank as TankDefinition)]);
/**
 * Pulls the courses out of the tank to map them and puts them back last. A film at the upper
 * junction has to follow the new height, from 2400 to 2500 in the case below, although its stored
 * position was the old one.
 */
const withHeight = ({ courses, ...tank }: TankDefinition, height: number) => ({
  ...tank,
  courses: courses.map((course) => ({ ...course, height })),
});

/**
 * Key of the mark that the rules put on the lower vertical seam V:0:1. Marks beside a film have
 * the key of that film with a suffix, so a later test reaches all three places by adding nothing,
 * ":xL" and ":xR" to this constant.
 */
const FIRST = 'auto:V:0:1:RT:first3m';
/**
 * Names no rejects, so it does not say which film the repair was for. Tests that need a repair
 * tied to one reject write out the rejects list themselves.
 */
const REPAIR = { repairs: [{ id: 'r', cycle: 1 }] };

// biome-ignore format: one line is one edit
test.each<[string, WeldRecord[], (project: WeldLogProject) => WeldLogProject, string[]]>([
  ['its reject is corrected: those beside it stay', [weld('V1-01', 'VT+ RT- RT+ RT+')], (project) => corrected(project, 'V1-01 1', { result: 'accept' }),
    ['V1-01/1 1050 accept', 'V1-01/2 1200 accept', 'V1-01/3 1350 accept']],
  ['that is deleted, though another one is left',    [weld('V1-01', 'VT+ RT- RT+ RT+ RT-')], (project) => without('V1-01 1')(project),
    ['V1-01/1 650 due', 'V1-01/2 800 reject', 'V1-01/3 950 due', 'V1-01/4 1050 accept', 'V1-01/5 1250 due', 'V1-01/6 1350 accept']],
  ['its report was about another method',           [weld('V1-01', 'VT+ RT+')],         (project) => corrected(project, 'V1-01 1', { method: 'PT' }),
    ['V1-01/1 1200 due']],
  ['its report was about the repair of another',    [weld('V1-01', 'VT+ RT- RT+')],     (project) => withWeld(corrected(project, 'V1-01 2', { cycle: 1 }), 'V1-01', REPAIR),
    ['V1-01/1 1050 due', 'V1-01/2-R1 1200 repaired', 'V1-01/3 1350 due']],
  ['it was moved and is put back',                  [weld('V1-01', 'VT+ RT+')],         (project) => edited(syncFilmIds(edited(project, (tank) => moveMark(tank, FIRST, 'V:0:1', 500))), (tank) => resetMarkPos(tank, FIRST)),
    ['V1-01/1 1200 accept']],
  ['it lies across a junction and the height of its course is corrected', [weld('V1-01', 'VT+ RT+'), weld('H1-01', 'VT+')], (project) => edited(project, (tank) => withHeight(tank, 2500)),
    ['V1-01/1 2500 accept']],
  ['it lies across a junction and the course above is removed', [weld('V1-01', 'VT+ RT+'), weld('H1-01', 'VT+')], (project) => edited(project, (tank) => removeCourse(tank, 1)),
    ['V1-01/1 2400 accept']],
  ['it lies across a junction that has got a code of its own since, and the course above is removed', [weld('V1-01', 'VT+ RT-'), weld('H1-01', 'VT+')], (project) => edited(syncFilmIds(edited(syncTankLinks(project), (tank) => ({ ...tank, scheme: SEQUENTIAL_DEFAULT }))), (tank) => removeCourse(tank, 1)),
    ['S-VW-2/1 2250 due', 'V1-01/2 2400 reject']],
])('a film that was taken: %s', (_, welds, edit, films) => {
  // Synced on both sides of the edit: the inner run stores numbers and places, the outer one has
  // to reconcile them with the changed project. In the first case the reject sits at 1200 with a
  // film 150 to either side, at 1050 and 1350, and all three stay there with numbers 1 to 3 once
  // the reject becomes an accept, though an accepted film alone would need none beside it.
  const project = syncFilmIds(edit(syncFilmIds(projectOf(smallTank(), ...welds))));
  // Unlike most other tests this one lists marks that are still due as well, so the expectations
  // also show which places open up again when a film is deleted or turns out to be of another
  // method.
  const found = rulesOf(project).plan.bySeam.get('V:0:1')?.filter(({ method }) => method === 'RT') ?? [];
  expect(found.map(({ filmId, pos, status }) => `${filmId} ${pos} ${status}`)).toEqual(films);
});

/** A list has a film of V1-01 by that number. */
const named =
  (location: string, result: NdtResult['result'] = 'accept') =>
  (project: WeldLogProject) =>
    editWelds(project, ['V1-01'], (one) => addResult(one, 'RT', { result, date: '2025-03-03', location }));

/** The films that were taken, after each edit in turn. */
function lived(project: WeldLogProject, ...edits: ((before: WeldLogProject) => WeldLogProject)[]) {
  // The starting project gets links and film numbers without an earlier state to compare with. Its
  // requests are not synced here, which is why tests add requests as an edit and do not build them
  // into the project.
  let last = syncFilmIds(syncTankLinks(project));
  // Reads the variable and not a copy, so each call describes the state current at that moment.
  // Only radiographs with a result are listed, in the order of the plan; a mark that is merely due
  // has to be looked for in the returned last project.
  const listed = () =>
    rulesOf(last).plan.marks.flatMap(({ filmId, pos, resultId, method, status }) =>
      resultId && method === 'RT' ? [`${filmId} ${pos} ${status}`] : [],
    );
  // Index 0 is the state before any edit and index n the one after the nth edit. With three edits
  // there are four entries, and the tests rely on this when they pick films[2] or slice from the
  // end.
  const films = [listed()];
  for (const edit of edits) {
    const next = edit(last);
    // Links come first, since marks and films depend on which weld lies on which seam, then the
    // marks of requests, then the film numbers. Two of the steps also get the old state; it is
    // still the old one here because the assignment happens after the whole right side has been
    // worked out.
    last = syncFilmIds(syncRequestMarks(syncTankLinks(next, last), last), last);
    // A second sync must return the very same object and not merely an equal one. If it made a new
    // one each time, code that reacts to a changed project would never come to rest, and so this
    // is checked after every edit of every history.
    expect(syncFilmIds(last)).toBe(last);
    films.push(listed());
  }
  return { films, last };
}
/**
 * First marks the weld as cut out, then puts a new one in its place, with both steps in one edit
 * so that no sync sees the state between. The id of the new weld is not handed on; tests find it
 * by its place in the list, as the last one when the replaced weld was last, or at index 1 when
 * that was the first.
 */
const replaced = (id: string) => (project: WeldLogProject) => {
  const cut = withWeld(project, id, { repairs: [{ id: 'r', cycle: 1, cutOut: true }] });
  return replaceWeld(cut, id, '').project;
};

test('a film across a junction says nothing of the weld that is made there in place of another', () => {
  // V1-01 has three films, the last of them across the junction with H1 at 2400. Replacing H1 and
  // then clearing the date of the new weld leaves the three as they are listed, but the junction
  // needs another film.
  const project = projectOf(thickTank(), weld('V1-01', 'VT+ RT+ RT+ RT+'), weld('H1', 'VT+'));
  const { films, last } = lived(project, replaced('H1'), (one) =>
    withWeld(one, one.welds.at(-1)?.id ?? '', { date: '' }),
  );
  const taken = ['V1-01/1 75 accept', 'V1-01/2 1200 accept', 'V1-01/3 2400 accept'];
  expect(films).toEqual([taken, taken, taken]);
  // The new mark gets number 4, as 3 stays with the film taken across the weld that was cut out.
  // Since the replacement has no date, the reason is that the film waits for the weld.
  expect(reasonsOf(last, 'V1-01')).toEqual(['API 650 8.1.2.2 b RT kesişim filmi kaynak bekliyor — V1-01/4']);

  // The mark is looked up by its number to get its key, then pushed down to 2000. Moving it must
  // not let one of the older films slip in as its proof, so the same three films stay and the
  // reason still names number 4.
  const { key = '' } = rulesOf(last).plan.marks.find(({ filmId }) => filmId === 'V1-01/4') ?? {};
  const moved = lived(last, (one) => edited(one, (tank) => moveMark(tank, key, 'V:0:1', 2000)));
  expect(moved.films[1]).toEqual(taken);
  expect(reasonsOf(moved.last, 'V1-01')).toEqual([expect.stringContaining('V1-01/4')]);
});

test('a film is that of its junction again at once when the weld made there later proves to lie elsewhere', () => {
  // The film is of 2 January, a day after both welds. H1-01 is then logged as made on 3 January,
  // so the film seems too old for the junction, and film "b" of 4 January is taken. When H1-01
  // turns out to be V2-02, the junction is again that with H1.
  const project = projectOf(smallTank(), made('V1-01', 'VT+ RT+'), made('H1', 'VT+'));
  const { last } = lived(
    project,
    (one) => ({ ...one, welds: [...one.welds, weld('H1-01', 'VT+', { date: '2025-01-03' })] }),
    (one) => editWelds(one, ['V1-01'], (v) => addResult(v, 'RT', { id: 'b', result: 'accept', date: '2025-01-04' })),
    numbered('H1-01', 'V2-02'),
  );
  // Only one film may lie across a junction in the end, the first one under its old number. If "b"
  // had kept the place it took in between, the list would name "b" or have two entries.
  const across = rulesOf(last).plan.marks.filter(({ junction, result }) => junction && result);
  expect(across.map(({ filmId, resultId }) => `${filmId} ${resultId}`)).toEqual(['V1-01/1 V1-01 1']);
});

/**
 * Applies the same change to each course, which is enough for the tests that correct a thickness
 * or a height. Cases where the courses differ write out their own list.
 */
const withCourse = (change: Partial<ShellCourse>) => (project: WeldLogProject) =>
  edited(project, (tank) => ({ ...tank, courses: tank.courses.map((course) => ({ ...course, ...change })) }));
const dated = (id: string, date: string) => (project: WeldLogProject) => withWeld(project, id, { date });
const numbered = (id: string, weldNo: string) => (project: WeldLogProject) => withWeld(project, id, { weldNo });
const filmDated = (date: string) => (project: WeldLogProject) => corrected(project, 'V1-01 1', { date });
/**
 * Without an id the seam is left with no weld, which is how tests take a weld off its seam. With
 * an id the weld is put there by hand, whatever its number says.
 */
const onto = (key: string, id?: string) => (project: WeldLogProject) =>
  edited(project, (tank) => linkSeam(tank, key, id));
const countedBy = (hSegRef: TankDefinition['hSegRef']) => (project: WeldLogProject) =>
  edited(project, (tank) => ({ ...tank, hSegRef }));

/** Welded on one day and examined on the next. */
function made(id: string, steps: string): WeldRecord {
  // The day between weld and film makes their order certain, so a film can be judged older or
  // newer than another weld that is logged later. Tests about the order of events use this helper
  // and not the plain trial weld.
  const one = weld(id, steps, { date: '2025-01-01' });
  return { ...one, ndt: one.ndt.map(on('2025-01-02')) };
}

type Edit = (project: WeldLogProject) => WeldLogProject;
// biome-ignore format: one line is one edit
test.each<[string, Edit, Edit]>([
  ['the date of the weld across a junction', dated('H1-01', '2030-01-01'),       dated('H1-01', '2025-01-01')],
  ['the date of its film',                   filmDated('2020-01-01'),            filmDated('2025-01-02')],
  ['the number of a weld',                   numbered('V1-01', 'V1-02'),         numbered('V1-01', 'V1-01')],
  ['the seam of a weld',                     onto('HS:0:1'),                     onto('HS:0:1', 'H1-01')],
  ['the number of a segment over 0°',        numbered('H1-04', 'H1-02'),         numbered('H1-04', 'H1-04')],
  ['the course that counts the segments',    countedBy('lower'),                 countedBy('upper')],
  ['the height of the courses',              withCourse({ height: 1000 }),       withCourse({ height: 2400 })],
])('what was mistyped and is corrected leaves every film as it was: %s', (_, mistype, correct) => {
  // The film across V1-01 and H1-01 is reported with either of them.
  for (const [along, across] of [['VT+ RT+', 'VT+ RT+'], ['VT+', 'VT+ RT+ RT+']] as const) {
    // In the first round the film at 2400 is reported with V1-01. In the second V1-01 has none,
    // and H1-01 has two, one for its own place at 10000 and one for the junction. Both rounds must
    // list the same two films, as the junction film is numbered by the vertical weld either way.
    const welds = [made('V1-01', along), made('H1-01', across), made('H1-04', 'VT+ RT+')];
    const { films } = lived(projectOf(smallTank(), ...welds), mistype, correct);
    expect(films[0]).toEqual(['H1-01/1 10000 accept', 'V1-01/1 2400 accept']);
    // The corrected state may have more films, but the first ones must be there unchanged. The
    // state with the typing mistake, films[1], is left unchecked, since a film may well show up
    // elsewhere as long as the mistake stands.
    expect(films[2]).toEqual(expect.arrayContaining(films[0] ?? []));
  }
});

test.each([
  ['the vertical seam', 'VT+ RT+', 'VT+ RT+'],
  ['the horizontal one', 'VT+', 'VT+ RT+ RT+'],
])('a junction film reported with %s stays, wherever the plates above begin', (_, along, across) => {
  const project = projectOf(smallTank(), made('V1-01', along), made('H1-01', across));
  // Shifts the start of the plates by 500 in each course. The film has to stay at the junction of
  // V1-01 at 2400 in both rounds, whichever weld it was reported with.
  const moved = (one: WeldLogProject) =>
    edited(one, (tank) => ({ ...tank, courses: tank.courses.map((course) => ({ ...course, startOffset: 500 })) }));
  const { films, last } = lived(project, moved);
  expect(films[0]).toContain('V1-01/1 2400 accept');
  expect(films[1]).toContain('V1-01/1 2400 accept');
  // The reasons are compared with those of the same project without the shift, so the shift may
  // not make the weld wait for anything more than it did before.
  expect(reasonsOf(last, 'V1-01')).toEqual(reasonsOf(lived(project).last, 'V1-01'));
});

test('a film finds its junction once it is known that the other weld was there before', () => {
  const project = projectOf(thickTank(), made('V1-01', 'VT+ RT+ RT+ RT+'));
  // Logs H1 without a date and so differs from the function of the same name at file level, which
  // takes an id and a date. The film is of 2 January: with no date, or with 3 January, it cannot
  // be shown to include H1, while 1 December of the year before puts the weld first and clears all
  // reasons.
  const logged = (one: WeldLogProject) => ({ ...one, welds: [...one.welds, weld('H1', 'VT+', { date: '' })] });
  const gates = (...edits: Edit[]) => reasonsOf(lived(project, logged, ...edits).last, 'V1-01');
  expect(gates()).toEqual([expect.stringContaining('çekilmedi')]);
  expect(gates(dated('H1', '2025-01-03'))).toEqual([expect.stringContaining('çekilmedi')]);
  expect(gates(dated('H1', '2024-12-01'))).toBeUndefined();
});

// biome-ignore format: one line is one edit
test.each<[string, TankDefinition['standard'], number, Edit, string, string[]]>([
  ['thickness', 'API650', 12, withCourse({ thickness: 8 }),                                  'VT+ RT+', ['V1-01']],
  ['thickness', 'API620', 12, withCourse({ thickness: 8 }),                                  'VT+ RT+', ['V1-01', 'V1-02', 'V1-04', 'V2-01']],
  ['standard',  'API650', 30, (one) => edited(one, (tank) => ({ ...tank, standard: 'EN14015' })), 'VT+ RT-', ['V1-01', 'V1-02', 'V1-03', 'V1-04']],
])('once the %s is corrected back, the same films are asked for: %s, %s mm', (_, standard, thickness, mistype, steps, filmed) => {
  const courses = [thickness, 8].map((one) => trialCourse({ thickness: one }));
  // Gives V1-01 to V1-04 and V2-01 to V2-04. Welds named in the table get the film steps and the
  // others only the visual test; V1-02 and V2-01 belong to welder B, so rules that count by welder
  // find two of them.
  const ids = [1, 2].flatMap((course) => [1, 2, 3, 4].map((at) => `V${course}-0${at}`));
  const welds = ids.map((id) => ({
    ...made(id, filmed.includes(id) ? steps : 'VT+'),
    welders: id === 'V1-02' || id === 'V2-01' ? 'B' : 'A',
  }));
  // Puts back both thicknesses and standard, whichever of them the case has got wrong, so one undo
  // serves the whole table. The expected list comes from the same welds without any edit and not
  // from written numbers.
  const correct: Edit = (project) => edited(project, (tank) => ({ ...tank, courses, standard }));
  const filmsAfter = (...edits: Edit[]) =>
    rulesOf(lived(projectOf(smallTank({ standard, courses }), ...welds), ...edits).last).plan.marks.flatMap(
      ({ method, role, seam, pos, status }) => (method === 'RT' && role ? [`${role} ${seam} ${pos} ${status}`] : []),
    );
  expect(filmsAfter(mistype, correct)).toEqual(filmsAfter());
});

test('a film that is older than the weld above its seam shows the lower end, where it was due then', () => {
  const courses = [0, 5000, 0].map((startOffset) => trialCourse({ thickness: 8, startOffset }));
  const below = [made('V1-01', 'VT+ RT+'), made('H1', 'VT+')];
  const project = projectOf(smallTank({ courses }), ...below, { ...made('V2-01', 'VT+'), welders: 'B' });
  // H2 is the weld above V2-01 and is dated 3 January. A film of the 2nd is older than that and
  // counts for the lower end at 0, one of the 4th for the upper end at 2400.
  const above = (one: WeldLogProject) => ({ ...one, welds: [...one.welds, weld('H2', 'VT+', { date: '2025-01-03' })] });
  const filmed = (date: string) => (one: WeldLogProject) =>
    withWeld(one, 'V2-01', { ndt: weld('V2-01', 'VT+ RT+').ndt.map(on(date)) });
  const [early, late] = [filmed('2025-01-02'), filmed('2025-01-04')];
  // Drops the first entry, which is the film of V1-01, and leaves what V2-01 has. The expectations
  // below change the date back and forth to show that the place follows the last date given and
  // not the way to it.
  const filmsAfter = (...edits: Edit[]) => {
    const { films } = lived(project, above, ...edits);
    return films.at(-1)?.slice(1);
  };
  expect(filmsAfter(early)).toEqual(['V2-01/1 0 accept']);
  expect(filmsAfter(late)).toEqual(['V2-01/1 2400 accept']);
  expect(filmsAfter(late, early)).toEqual(['V2-01/1 0 accept']);
  expect(filmsAfter(late, early, late)).toEqual(['V2-01/1 2400 accept']);
  expect(filmsAfter(early, late)).toEqual(['V2-01/1 2400 accept']);

  // The next course is up, and the seam between them not welded yet.
  const next = (one: WeldLogProject) =>
    edited(one, (tank) => ({ ...tank, erection: { 'C:1': { state: 'erected' }, 'C:2': { state: 'fitup' } } }));
  const rejected = (one: WeldLogProject) => withWeld(one, 'V2-01', { ndt: weld('V2-01', 'VT+ RT-').ndt });
  // Entry 2 is the state after the reject and entry 3 the one after H2 was logged. The reject was
  // due at the lower end when it was taken, so it stays at 0 when the weld above appears.
  const { films } = lived(project, next, rejected, above);
  expect(films.slice(2).map((taken) => taken.slice(1))).toEqual([['V2-01/1 0 reject'], ['V2-01/1 0 reject']]);
});

test('the film of a junction that was reported with the horizontal weld stays there, wherever its mark is pushed', () => {
  const project = projectOf(smallTank(), made('V1-01', 'VT+'), made('H1-01', 'VT+ RT+ RT+'));
  // Pushes the mark that the rules had put on the seam to 2380, only 20 below the junction at
  // 2400. The film there was reported with H1-01 and must not be taken for the pushed mark,
  // neither at once nor after V1-01 has been renumbered and the mark pushed again.
  const pushed: Edit = (one) => edited(one, (tank) => moveMark(tank, FIRST, 'V:0:1', 2380));
  const { films } = lived(project, pushed, numbered('V1-01', 'V1-05'), pushed);
  expect(films[0]).toContain('V1-01/1 2400 accept');
  expect(films[1]).toEqual(films[0]);
  expect(films[3]).toContain('V1-01/1 2400 accept');
});

test('a film that was a share of the vertical seams is none on a seam of another kind', () => {
  const tank = smallTank({ standard: 'EN14015' });
  const project = projectOf(tank, weld('V2-01', 'VT+ RT+'), weld('SB-01'));
  // The first argument is the id of a weld, which stays the same, so the two calls exchange the
  // numbers although both welds are called SB-01 in between. Doing it in one edit keeps that
  // doubled number away from the sync.
  const swapped: Edit = (one) => numbered('SB-01', 'V2-01')(numbered('V2-01', 'SB-01')(one));
  const { marks } = rulesOf(lived(project, swapped).last).plan;
  const shares = marks.filter(({ role }) => role === 'enPct').map(({ seam, status }) => `${seam} ${status}`);
  // V2-01 now names a weld without a film, so the share of V:1:1 is due again, and the film has
  // not become a share on the seam to which its weld has gone.
  expect(shares).toEqual(['V:1:1 due']);
});

test('a film that has lain on a seam of another kind comes back to its place', () => {
  const project = projectOf(thickTank(), weld('V1-01', 'VT+ RT+'));
  // On the horizontal seam the film is shown at 20000, and once the number is right again it is
  // back at 75. The number V1-01/1 stays on it all the way, though the weld was called H1-02 in
  // between.
  expect(lived(project, numbered('V1-01', 'H1-02'), numbered('V1-01', 'V1-01')).films).toEqual([
    ['V1-01/1 75 accept'],
    ['V1-01/1 20000 accept'],
    ['V1-01/1 75 accept'],
  ]);
});

test.each<[string, Partial<NdtResult>, Partial<NdtResult>]>([
  ['date', { date: '2020-01-01' }, { date: '2025-01-02' }],
  ['method', { method: 'MT' }, { method: 'RT' }],
])(
  'while the rejected film of a junction has a wrong %s, no other film of its weld takes its place',
  (_, wrong, right) => {
    // V1-01 has a reject and four accepted films, enough to fill the place of the reject while its
    // date or method is wrong. All gates of the project are compared after the correction, so one
    // film in the wrong place would show as a reason on some weld.
    const project = projectOf(smallTank(), made('V1-01', 'VT+ RT- RT+ RT+ RT+ RT+'), made('H1-01', 'VT+ RT+'));
    const typed = (change: Partial<NdtResult>) => (one: WeldLogProject) => corrected(one, 'V1-01 1', change);
    const { last } = lived(project, typed(wrong), typed(right));
    expect(statusGates(last)).toEqual(statusGates(lived(project).last));
  },
);

test('what was dismissed for one weld is asked of the next, until the first one is back', () => {
  const key = 'auto:V:0:1:RT:jTop';
  const tank = dismissMark(thickTank(), key, 'no room');
  const project = projectOf(tank, weld('V1-01', 'VT+'), weld('H1', 'VT+'), weld('X', 'VT+'), weld('Y', 'VT+'));
  // Off the seam and back again leaves H1 dismissed, as no other weld has been there. With X the
  // mark is due; after X and Y the return of H1 restores it. dismissalsMoved in filmDecisions.ts
  // works this way: it stores a dismissal aside with the ids of its welds and puts it back when
  // the welds there have these ids again.
  const after = (...edits: Edit[]) =>
    rulesOf(lived(project, ...edits).last).plan.marks.find((mark) => mark.key === key)?.status;
  expect(after(onto('H:0'), onto('H:0', 'H1'))).toBe('dismissed');
  expect(after(onto('H:0', 'X'))).toBe('due');
  expect(after(onto('H:0', 'X'), onto('H:0', 'Y'), onto('H:0', 'H1'))).toBe('dismissed');
});

const requested =
  (...ids: string[]) =>
  (project: WeldLogProject) => {
    // Each call makes a new request for all the ids given, so calling it twice leaves two requests
    // that want the same films. It is dated 2 March, a day before the answers that the helpers
    // below give.
    const { project: next, request } = createRequest(project, '2025-03-02');
    return addWeldsToRequest(next, request.id, ids, { method: 'RT' });
  };
/**
 * Replaces all results of the weld by a visual test and one accepted film, so the film always has
 * the id of the weld followed by 1. An earlier test has a local function of this name that reads
 * films and does not enter them.
 */
const examined = (id: string) => (project: WeldLogProject) => withWeld(project, id, { ndt: weld(id, 'VT+ RT+').ndt });

// biome-ignore format: one line is one way
test.each<[string, TankDefinition['standard'], Edit]>([
  ['is asked for', 'API650', requested('V1-01', 'V1-02')],
  ['was taken',    'API650', examined('V1-01')],
  ['is asked for', 'API620', requested('V1-01', 'V1-02')],
  ['was taken',    'API620', examined('V1-01')],
])('the film of a welder that %s stays when another weld of that day gets the first number: %s', (_, standard, edit) => {
  const project = projectOf(smallTank({ standard }), weld('V1-01', 'VT+'), weld('V1-02', 'VT+'));
  // The number 101 sorts before V1-01, so V1-02 would now be the first weld of the day. A film
  // already asked for or taken keeps the choice on V1-01, and just one mark may carry welders.
  const { last } = lived(project, edit, numbered('V1-02', '101'));
  const films = rulesOf(last).plan.marks.flatMap(({ welders, filmId }) => (welders ? [filmId] : []));
  expect(films).toEqual(['V1-01/1']);
});

const resultsOf = (project: WeldLogProject) =>
  rulesOf(project).plan.marks.flatMap(({ filmId, resultId }) => (filmId && resultId ? [`${filmId}: ${resultId}`] : []));

/**
 * Finds the mark by film number and the film by result id among all welds, so a test can also try
 * to give a mark the film of another weld. When either is not found the tank comes back as it was,
 * so a mistyped number looks like a choice that was turned down.
 */
const chosen = (number: string, resultId: string) => (project: WeldLogProject) => {
  const rules = rulesOf(project);
  const mark = rules.plan.marks.find(({ filmId }) => filmId === number);
  const film = project.welds.flatMap(({ ndt }) => ndt).find(({ id }) => id === resultId);
  return edited(project, (tank) => (mark && film ? withChosenFilm(tank, rules, mark, film) : tank));
};

test('films come back to their places when the mixed up numbers of three welds are put right', () => {
  const ids = ['V2-02', 'V1-01', 'H1'];
  const project = projectOf(smallTank(), ...ids.map((id) => made(id, id === 'H1' ? 'VT+ RT+ RT+' : 'VT+ RT+')));
  // Renames all three within one edit. With the first list the numbers go round: V2-02 becomes
  // V1-01, V1-01 becomes H1 and H1 becomes V2-02. The second list gives each weld its own id as
  // number again, and the films must be those of the start.
  const named = (numbers: readonly string[]) => (one: WeldLogProject) =>
    ids.reduce((next, id, at) => numbered(id, numbers[at] ?? '')(next), one);
  const { films } = lived(project, named(['V1-01', 'H1', 'V2-02']), named(ids));
  expect(films[2]).toEqual(films[0]);
});

test('a film goes with its weld, and what is written on it is written on no other', () => {
  // Id and number differ on purpose: this weld is B but is numbered V1-01 like the other one, so
  // film numbers made from it could clash with a film that already has one.
  const next = { ...weld('B', 'VT+ RT+'), weldNo: 'V1-01' };
  const { films } = lived(
    projectOf(smallTank(), weld('V1-01', 'VT+ RT+')),
    onto('V:0:2', 'V1-01'),
    (project) => onto('V:0:1', next.id)({ ...project, welds: [...project.welds, next] }),
    onto('V:0:2'),
    onto('V:0:1', 'V1-01'),
  );
  // The first film keeps V1-01/1 on V:0:2, so the film of B becomes V1-01/2. When V:0:2 is emptied
  // only that of B is left, and when the first weld is back on V:0:1 its film returns under number
  // 1, which B was never given.
  expect(films).toEqual([
    ['V1-01/1 1200 accept'],
    ['V1-01/1 1200 accept'],
    ['V1-01/2 1160 accept', 'V1-01/1 1200 accept'],
    ['V1-01/2 1160 accept'],
    ['V1-01/1 1200 accept'],
  ]);
});

test('films come back with their welds when a course was removed by mistake', () => {
  const erection = { 'C:0': { state: 'erected' }, 'C:1': { state: 'fitup' } } as const;
  const welds = [weld('V1-02', 'VT+ RT+ RT+ RT+'), weld('V2-02', 'VT+ RT- RT+'), weld('H1-02', 'VT+')];
  // Removing the upper course takes V2-02 and H1-02 off their seams; the new course on top has
  // none of the links, so both are put back by hand. Only then are the films compared with those
  // of the start, since the steps between may show fewer.
  const { films, last } = lived(
    projectOf(thickTank(), ...welds),
    (project) => edited(project, (tank) => removeCourse(tank, 1)),
    (project) => edited(project, (tank) => ({ ...addCourse(tank, 'top'), erection })),
    onto('V:1:2', 'V2-02'),
    onto('HS:0:2', 'H1-02'),
  );
  // Three films of V1-02 and two of V2-02 make five, and without the upper course the three are
  // left. This proves that the films really were gone before the last check finds them again.
  expect([films[0]?.length, films[1]?.length]).toEqual([5, 3]);
  expect(films.at(-1)).toEqual(films[0]);
  // Matching against a list also checks its length, so V:0:2 must have exactly one junction mark.
  // A second one left over from before the removal would fail here.
  expect(rulesOf(last).plan.marks.filter(({ junction, seam }) => junction && seam === 'V:0:2')).toMatchObject([
    { hSeam: 'H:0', status: 'accept' },
  ]);
});

test('a film that somebody has chosen for a mark keeps its number when its weld gets another seam', () => {
  const dismissed = (project: WeldLogProject) =>
    edited(project, (tank) => dismissMark(tank, 'auto:V:0:2:RT:first3m', 'no room'));
  const rejected = projectOf(smallTank(), weld('V1-01', 'VT+ RT-'));
  // The reject is chosen for V1-01/2, the middle one of the places that it opens, and then moves
  // with its weld to V:0:2. The dismissal there comes last and changes the status only: the mark
  // still has its result, so it is listed, under the same number.
  const along = lived(rejected, chosen('V1-01/2', 'V1-01 1'), onto('V:0:2', 'V1-01'), dismissed);
  expect(along.films.at(-1)).toEqual(['V1-01/2 1200 dismissed']);

  const asked = addUserMark(smallTank(), 'H:0', { extent: 'spot', pos: 39_000, at: '2025-03-01T08:00:00.000Z' });
  // The mark that a user asked for at 39000 lies on the ring and not on one segment. The weld that
  // reported the film becomes H1-02, but the chosen film stays at 39000 and goes on being called
  // H1-04/1.
  const ring = projectOf(asked, weld('H1-04', 'VT+ RT+'));
  const { films } = lived(ring, chosen('H1-04/1', 'H1-04 1'), numbered('H1-04', 'H1-02'));
  expect(films.at(-1)).toEqual(['H1-04/1 39000 accept']);

  const moved = projectOf(smallTank(), weld('V1-01', 'VT+ RT+ RT+'));
  const meant = lived(moved, onto('V:0:2', 'V1-01'), chosen('V1-01/1', 'V1-01 2')).last;
  expect(resultsOf(meant)).toEqual(['V1-01/1: V1-01 2']);
});

test('what is asked for only now is shown by no film that was there before', () => {
  const spare = projectOf(smallTank(), weld('V1-01', 'VT+ RT+ RT+'));
  const thicker = (project: WeldLogProject) =>
    edited(project, (tank) => ({ ...tank, courses: tank.courses.map((course) => ({ ...course, thickness: 12 })) }));
  // Raising the thickness to 12 asks for more films, and the two that exist are not spent on the
  // new places. The list runs by position, so number 3 at 1000 comes before number 1 at 1200:
  // numbers are not given out again by place.
  expect(lived(spare, thicker).films[1]).toEqual(['V1-01/3 1000 accept', 'V1-01/1 1200 accept']);

  // With the first plate of the seam above one is asked for across that, which is logged late.
  const early = withWeld(spare, 'V1-01', { ndt: weld('V1-01', 'VT+ RT+ RT+').ndt.map(on('2025-03-03')) });
  // The films are of 3 March. H1-05 is of the 4th and cannot be on them; H1 is of the 1st and
  // could be, but it is logged only afterwards, so the spare film still does not count for that
  // junction.
  const { films } = lived(early, logged('H1-05', '2025-03-04'), logged('H1', '2025-03-01'));
  expect(films.at(-1)).toEqual(['V1-01/2 1000 accept', 'V1-01/1 1200 accept']);

  // It was due at the upper end when it was taken, and H1 is logged late.
  const courses = [0, 5000, 0].map((startOffset) => trialCourse({ startOffset }));
  const upper = projectOf(smallTank({ standard: 'API620', courses }), weld('V2-01'), weld('H2-04'));
  const filmed = (project: WeldLogProject) =>
    withWeld(project, 'V2-01', { ndt: weld('V2-01', 'RT+').ndt.map(on('2025-03-03')) });
  expect(lived(upper, filmed, logged('H1-02', '2025-03-01')).films.at(-1)).toEqual([]);

  // Under the right standard films are due at junctions, and all of the seam is.
  const thick = smallTank({ standard: 'API620', courses: [30, 30].map((thickness) => trialCourse({ thickness })) });
  // The index gives the dates: V1-03 is of 1 February, V1-01 of the 2nd and V1-04 of the 3rd.
  // V1-01, the one that gets a film, is thus neither the first nor the last weld of the course.
  const welds = ['V1-03', 'V1-01', 'V1-04'].map((id, at) => weld(id, '', { date: `2025-02-0${at + 1}` }));
  const spare620 = withWeld(projectOf(thick, ...welds), 'V1-01', {
    ndt: weld('V1-01', 'RT+').ndt.map(on('2025-03-03')),
  });
  const to650 = (project: WeldLogProject) => edited(project, (tank) => ({ ...tank, standard: 'API650' }));
  expect(lived(spare620, to650, logged('H1', '2025-03-01')).films.at(-1)).toEqual(['V1-01/1 1200 accept']);

  // The film at the junction waits for its verdict, while one is taken on the other weld.
  const one = weld('V1-01', 'VT+ RT+ RT+ RT?');
  // The question mark is a film without a verdict, "V1-01 3", dated 2 March. H1 gets its three
  // films on the 3rd, and only then is the waiting one rejected, which asks for two more on H:0.
  // Both stay due although the films of H1 are a day newer, since they were there before these
  // were asked for.
  const waiting = projectOf(thickTank(), { ...one, ndt: one.ndt.map(on('2025-03-02')) }, weld('H1', 'VT+'));
  const along = weld('H1', 'VT+ RT+ RT+ RT+').ndt.map(on('2025-03-03'));
  const { last } = lived(
    waiting,
    (project) => withWeld(project, 'H1', { ndt: along }),
    (project) => corrected(project, 'V1-01 3', { result: 'reject' }),
  );
  const beside = rulesOf(last).plan.marks.filter(({ parent, seam }) => parent && seam === 'H:0');
  expect(beside.map(({ status }) => status)).toEqual(['due', 'due']);
});

const answered =
  (result: 'accept' | 'reject', ...rows: number[]) =>
  (project: WeldLogProject) =>
    rows.reduce((next, at) => {
      // Works on the first request and on rows counted from 0. The rows are answered one after
      // another within a single edit, so several rows in one call are seen by the sync together,
      // while several calls are seen one by one.
      const { id = '', items = [] } = next.requests[0] ?? {};
      return updateRequestItem(next, id, items[at]?.id ?? '', { done: 'yes', result }, '2025-03-03');
    }, project);
/** The film is entered in the log, in place of the answer. */
const typed =
  (result: 'accept' | 'reject', ...ids: string[]) =>
  (project: WeldLogProject) =>
    ids.reduce((next, id) => {
      // The id is the weld id followed by "film", by which later helpers find it again. All other
      // results of the weld are replaced by a visual test, so a weld that had films loses them
      // here.
      const film = { id: `${id} film`, method: 'RT', cycle: 0, result, date: '2025-03-03', reportNo: '7' } as const;
      return withWeld(next, id, { ndt: [...weld(id, 'VT+').ndt, film] });
    }, project);

/**
 * The fixed id lets the next helper change the date of this reject later. An empty date stands for
 * a film whose day is not told yet.
 */
const red =
  (date: string): Edit =>
  (project) =>
    editWelds(project, ['V1-01'], (one) => addResult(one, 'RT', { id: 'red', result: 'reject', date }));
const redOn =
  (date: string): Edit =>
  (project) =>
    editWelds(project, ['V1-01'], (one) => editResult(one, 'red', { date }));

// biome-ignore format: one line is one history
test.each<[string, Edit[], string[], Edit?]>([
  ['a reject of a later day',  [red('2025-03-05')],
    ['1050 due', '1200 reject', '1350 due']],
  ['a reject whose day is told last', [red('')],
    ['1050 due', '1200 reject', '1350 due'], redOn('2025-03-05')],
  ['a reject of the same day', [red('2025-03-05')],
    ['1050 accept', '1200 reject', '1350 due'], redOn('2025-03-01')],
  ['another request',          [typed('accept', 'V1-01'), requested('V1-01')],
    ['1200 accept', 'undefined due']],
])('a film that gets its right day only later stands where it would, had that come with it: %s', (_, edits, films, last = (project) => project) => {
  // Entered with no verdict, which comes as an edit of its own. The three orders below end with
  // the same data: right date from the start, date corrected before the verdict, and date
  // corrected after it.
  const entered = (date: string): Edit => (project) =>
    editWelds(project, ['V1-01'], (one) => addResult(one, 'RT', { id: 'late', reportNo: '9', date }));
  const told = (change: Partial<NdtResult>): Edit => (project) =>
    editWelds(project, ['V1-01'], (one) => editResult(one, 'late', change));
  const [accepted, dated] = [told({ result: 'accept' }), told({ date: '2025-03-01' })];
  for (const late of [[entered('2025-03-01'), accepted], [entered('2025-03-09'), dated, accepted], [entered('2025-03-09'), accepted, dated]]) {
    const { plan } = rulesOf(lived(projectOf(smallTank(), weld('V1-01', 'VT+')), ...edits, ...late, last).last);
    // Marks with a place and those that are merely asked for are joined, so a request without a
    // place shows as "undefined due". With the reject on 5 March the late film of the 1st is older
    // and proves nothing at 1050; once the reject is of the 1st as well, the film counts there.
    const found = [...plan.marks, ...plan.asked].filter(({ seam, method }) => seam === 'V:0:1' && method === 'RT');
    expect(found.map(({ pos, status }) => `${pos} ${status}`)).toEqual(films);
  }
});

test('a film that proves to be older than a reject is none of those beside it, though it has answered a request there', () => {
  const film =
    (id: string, seam: string, told: Partial<NdtResult>): Edit =>
    (project) =>
      editWelds(project, [seam], (one) => addResult(one, 'RT', { id, ...told }));
  // The reject of H1 on 5 March asks for films beside it, and one of these is on V1-01. The late
  // film answers the second request with no date at first, then turns out to be of the 4th, a day
  // before the reject.
  const { films } = lived(
    projectOf(
      smallTank({ courses: [30, 30].map((thickness) => trialCourse({ thickness })) }),
      weld('V1-01', 'VT+'),
      weld('H1', 'VT+ RT+ RT+'),
    ),
    requested('H1', 'V1-01'),
    film('red', 'H1', { result: 'reject', date: '2025-03-05' }),
    requested('V1-01'),
    film('late', 'V1-01', { result: 'accept' }),
    (project) => editWelds(project, ['V1-01'], (one) => editResult(one, 'late', { date: '2025-03-04' })),
  );
  // Compares the last two states: without a date the film is accepted at 2250 beside the reject,
  // and with 4 March it no longer is.
  expect(films.slice(-2).map((taken) => taken.includes('V1-01/2 2250 accept'))).toEqual([true, false]);
});

test.each(['accept', 'reject'] as const)(
  'the number that the list gives to a request leads to the film that was meant: %s',
  (result) => {
    const project = projectOf(smallTank(), weld('V1-01', 'VT+'));
    // The list gives the requested film number 2, while the plan keeps it as V1-01/1 at 1200. The
    // location typed in the log uses the number of the list and must still lead to that one mark.
    const { films } = lived(project, requested('V1-01'), named('V1-01/2', result));
    expect(films.at(-1)).toEqual([`V1-01/1 1200 ${result}`]);
  },
);

test.each(['accept', 'reject'] as const)(
  'the film of a junction is one, though a request has asked for both welds and both are answered: %s',
  (result) => {
    // H1-02 has a film across each of the other two, H1-01 one of its own.
    const welds = ['H1-01', 'H1-02', 'V1-02', 'V2-01'].map((no) => weld(no, 'VT+'));
    const project = projectOf(thickTank(), ...welds);
    const one = (at: number) => answered(result, at);
    const [along, across] = ['V2-01', 'H1-02'].map((id) => typed(result, id)) as [Edit, Edit];
    // Both welds report the one film at their junction in different ways: both rows at once, row
    // by row in either order, both in the log at once, one after the other, and one in the log
    // with one in the row. Each way has to end with a single film at 0 and no request left over.
    for (const answers of [
      [answered(result, 0, 1)],
      [one(0), one(1)],
      [one(1), one(0)],
      [typed(result, 'V2-01', 'H1-02')],
      [along, across],
      [across, one(1)],
    ]) {
      const { films, last } = lived(project, requested('H1-02', 'V2-01'), ...answers);
      expect(films.at(-1)).toEqual([`V2-01/1 0 ${result}`]);
      expect(rulesOf(last).plan.asked).toEqual([]);
    }
  },
);

test('the film of a junction answers the requests of both welds, with whichever of them it is reported', () => {
  const project = projectOf(thickTank(), ...['H1-01', 'H1-02', 'V1-02', 'V2-01'].map((no) => weld(no, 'VT+ RT+ RT+')));
  const ids = ['V2-01', 'H1-02'];
  // Takes the films off the two welds of the junction but leaves those of H1-01 and V1-02. What is
  // still open afterwards is thus mainly due to the film that the two share.
  const bare = ids.reduce((next, id) => withWeld(next, id, { ndt: weld(id, 'VT+').ndt }), project);
  // Packs three facts into one string: the welds with open rows, the result in each row with a
  // dash for none, and the number of requests that no film covers. " | accept accept | 0"
  // therefore reads as nothing open, both rows answered and nothing uncovered.
  const stateOf = (...edits: Edit[]) => {
    const { last } = lived(bare, requested(...ids), ...edits);
    const open = ids.filter((id) => last.welds.some((one) => one.id === id && openRowsOf(last, one).length > 0));
    const rows = last.requests.flatMap((one) => answeredRows(last, one).map(({ result }) => result || '-'));
    const films = rulesOf(last).plan.asked.filter(({ covered }) => !covered);
    return [open.join(' '), rows.join(' '), films.length].join(' | ');
  };
  const refused: Edit = (one) => {
    const { id = '', items = [] } = one.requests[0] ?? {};
    return updateRequestItem(one, id, items[0]?.id ?? '', { done: 'no' });
  };
  const deleted: Edit = (one) => withWeld(one, 'V2-01', { ndt: weld('V2-01', 'VT+').ndt });
  // Corrects the second row after the first has been answered for both. The rows then differ,
  // "accept reject", so the film that they share does not force the one report onto the other.
  const corrects: Edit = (one) => {
    const { id = '', items = [] } = one.requests[0] ?? {};
    return updateRequestItem(one, id, items[1]?.id ?? '', { result: 'reject' }, '2025-03-03');
  };
  for (const answer of [
    answered('accept', 0),
    answered('accept', 1),
    typed('accept', 'V2-01'),
    typed('accept', 'H1-02'),
  ])
    expect(stateOf(answer)).toBe(' | accept accept | 0');
  expect(stateOf(answered('reject', 0))).toBe(' | reject reject | 0');
  expect(stateOf(answered('accept', 0), corrects)).toBe(' | accept reject | 0');
  expect(stateOf(refused)).toBe('V2-01 H1-02 | - - | 0');
  // Only the answer says that it was not done; the film is there.
  expect(stateOf(refused, answered('accept', 1))).toBe(' | - accept | 0');
  // The same two edits in the other order give the same text: the row that was refused shows no
  // result, yet its weld is not open, because the film was reported with the other weld.
  expect(stateOf(answered('accept', 1), refused)).toBe(' | - accept | 0');
  expect(stateOf(typed('accept', 'V2-01'), deleted)).toBe('V2-01 H1-02 | - - | 0');

  // One is asked for, and the film is reported with the other.
  const alone = withWeld(bare, 'V1-02', { ndt: weld('V1-02', 'VT+ RT+ RT+ RT+').ndt });
  for (const [asked = '', other = ''] of [ids, ids.toReversed()])
    for (const result of ['accept', 'reject'] as const) {
      const { films, last } = lived(alone, requested(asked), typed(result, other));
      expect(films.at(-1)).toContain(`V2-01/1 0 ${result}`);
      expect(last.welds.flatMap((one) => openRowsOf(last, one))).toEqual([]);
    }
});

test.each<[string, Edit]>([
  ['in the log', typed('accept', 'V1-01')],
  ['in the row', answered('accept', 0)],
])('a row that was answered %s stays with its film, and is open again without it', (_, answer) => {
  const entered = (one: WeldLogProject) =>
    editWelds(one, ['V1-01'], (known) => addResult(known, 'RT', { result: 'reject', reportNo: 'later' }));
  const shown = (one: WeldLogProject) => one.requests.flatMap((request) => answeredRows(one, request)[0]?.result);
  const asked = lived(projectOf(thickTank(), weld('V1-01', 'VT+')), requested('V1-01'), answer, entered).last;
  // Index 0 is the visual test and index 1 the film that answered the row, so the later reject is
  // what remains. That film must not take over the row, which has to be empty and open again.
  const deleted = editWelds(asked, ['V1-01'], (known) => ({ ...known, ndt: known.ndt.toSpliced(1, 1) }));
  // The edit ignores its argument because the deletion starts from the same synced project that is
  // handed in. followResults is given the state after and before the deletion, from which it can
  // tell that the film of the row is gone.
  const open = lived(asked, () => followResults(deleted, asked)).last;
  expect([asked, open].map(shown)).toEqual([['accept'], ['']]);
  expect(open.welds.flatMap((one) => openRowsOf(open, one))).toHaveLength(1);
});

test('what is reported with the other weld of a junction is another film once that is taken, and answers another request', () => {
  const courses = [0, 5000, 0].map((startOffset) => trialCourse({ thickness: 12, startOffset }));
  const erection = { 'C:0': { state: 'erected' }, 'C:1': { state: 'erected' }, 'C:2': { state: 'fitup' } } as const;
  const welds = ['V2-01', 'V2-02', 'H1-03', 'H2-03'].map((no) => weld(no, 'VT+'));
  /** In the drawer a film is there before its verdict. */
  const entered = (id: string, result: 'accept' | 'reject', date: string): Edit[] => {
    // Id and report number both contain the date, so a row shows which film answered it by the
    // date it names. The film is entered as pending and gets its verdict in a second edit, so the
    // sync sees it once without a result.
    const film = { id: `${id} ${date}`, method: 'RT', cycle: 0, result: 'pending', date, reportNo: date } as const;
    return [
      (one) => editWelds(one, [id], (known) => ({ ...known, ndt: [...known.ndt, film] })),
      (one) => corrected(one, film.id, { result }),
    ];
  };
  const stateOf = (...edits: Edit[]) => {
    const { films, last } = lived(projectOf(smallTank({ courses, erection }), ...welds), ...edits);
    const rows = last.requests.flatMap((one) => answeredRows(last, one).map(({ reportNo }) => reportNo));
    return [...(films.at(-1) ?? []), ...rows];
  };

  const ofBoth = requested('V2-02', 'H2-03');
  const [first, second] = [entered('V2-02', 'accept', '2025-03-03'), entered('H2-03', 'accept', '2025-03-04')];
  const films = ['V2-02/1 0 accept', 'V2-02/2 2400 accept'];
  // Two requests for both welds make four rows. The film of 4 March lies across the junction and
  // answers two of them, that of the 3rd one, and the last row has no report yet.
  expect(stateOf(ofBoth, ofBoth, ...first, ...second)).toEqual([
    ...films,
    '2025-03-04',
    '2025-03-04',
    '2025-03-03',
    undefined,
  ]);

  // V2-02 has both films before H2-03 reports anything, so the row of H2-03 is answered by the
  // weld across. The reject of 9 March on H2-03 is then another film: what stood before must all
  // still be there beside it.
  const own = [...first, ...entered('V2-02', 'accept', '2025-03-04')];
  const later = entered('H2-03', 'reject', '2025-03-09');
  const [before, after] = [own, [...own, ...later]].map((edits) => stateOf(requested('H2-03'), ...edits));
  expect(before).toEqual([...films, expect.stringMatching(/^2025/)]);
  expect(after).toEqual(expect.arrayContaining(before ?? []));
});

test('a film that both welds of a junction have reported is one, also when one of them turns out to be newer', () => {
  const tank = dismissMark(thickTank(), 'auto:V:1:1:RT:first3m', 'no room');
  const project = projectOf(tank, weld('H1', 'VT+ RT+ RT+'), weld('V2-01', 'VT+'));
  const newer = logged('H1-02', '2025-03-09');
  const { films } = lived(project, requested('H1', 'V2-01'), answered('accept', 0, 1), newer, without('H1 2'));
  // The three states are those after both answers, after H1-02 is logged as welded on 9 March and
  // after the second film of H1 is deleted. The film at the junction stays single throughout, and
  // the deletion removes only the film at 30000.
  expect(films.slice(-3)).toEqual([
    ['H1-08/1 2500 accept', 'H1-03/1 30000 accept', 'V2-01/1 0 accept'],
    ['H1-08/1 2500 accept', 'H1-03/1 30000 accept', 'V2-01/1 0 accept'],
    ['H1-08/1 2500 accept', 'V2-01/1 0 accept'],
  ]);
});

test('such a film stays one, also when its vertical weld proves to be that of another seam', () => {
  const tank = dismissMark(thickTank(), 'auto:V:1:1:RT:first3m', 'no room');
  const project = projectOf(tank, weld('H1', 'VT+ RT+ RT+'), weld('V2-01', 'VT+'));
  const { last } = lived(project, requested('H1', 'V2-01'), answered('accept', 0, 1));
  // A film reported twice has one report as its result and the other as its twin. Sorting hides
  // which is which, so the test asks only that both reports belong to the same mark, before and
  // after the weld is moved to V:1:3.
  const reportsOf = (one: WeldLogProject) => {
    const film = rulesOf(one).plan.marks.find(({ filmId }) => filmId === 'V2-01/1');
    return [film?.resultId, film?.twin].sort();
  };
  const reports = last.welds.map(({ ndt }) => ndt.at(-1)?.id).sort();
  expect([last, lived(last, onto('V:1:3', 'V2-01')).last].map(reportsOf)).toEqual([reports, reports]);
});

test('such a film keeps its number when its second report comes after the course above was removed', () => {
  const tank = dismissMark(thickTank({ numbering: 'top' }), 'auto:V:0:1:RT:first3m', 'no room');
  const project = projectOf(tank, weld('H1', 'VT+ RT+ RT+'), weld('V2-01', 'VT+ RT+'));
  // Courses are numbered from the top here, so V2-01 is a weld of the lower course and survives
  // when the upper one goes. The second report arrives with the junction already gone, and must
  // join the film at 2400 and not make a new one.
  const removed: Edit = (one) => edited(one, (known) => removeCourse(known, 1));
  const { films } = lived(project, requested('H1', 'V2-01'), answered('accept', 0), removed, answered('accept', 1));
  expect(films.at(-1)).toEqual(['V2-01/1 75 accept', 'V2-01/3 2400 accept']);
});

test('a report that somebody has given to another film says nothing of the junction any more', () => {
  const project = projectOf(thickTank(), weld('V1-02', 'VT+ RT+ RT+'), weld('H1-02', 'VT+ RT+'));
  const { last } = lived(project, requested('V1-02', 'H1-02'), answered('reject', 0, 1));
  // The last result of each weld is the answer from the request, in the order of the welds: first
  // that of V1-02, then that of H1-02. Both are reports of the same rejected film at this point.
  const [across = '', along = ''] = last.welds.map(({ ndt }) => ndt.at(-1)?.id);
  // The report of H1-02 is given to the mark H1-02/2 and stays a reject there. Only the one of
  // V1-02 is left at the junction, so correcting that to accept is enough to accept V1-02/3, which
  // would stay rejected if the other still counted.
  const { films } = lived(last, chosen('H1-02/2', along), (one) => corrected(one, across, { result: 'accept' }));
  expect(films.at(-1)).toEqual(expect.arrayContaining(['H1-02/2 19875 reject', 'V1-02/3 2400 accept']));
});

test('two welds that change places are both still asked for', () => {
  const project = projectOf(smallTank(), weld('V1-01', 'VT+'), weld('V1-02', 'VT+'));
  const swapped: Edit = (one) => numbered('V1-02', 'V1-01')(numbered('V1-01', 'V1-02')(one));
  // Counts what is stored on the seams and not what the plan shows. A swap done one weld at a time
  // could leave both requests on one seam, giving 2 and none in place of 1 and 1.
  const marksOf = (...edits: Edit[]) => {
    const { tank } = lived(project, requested('V1-01', 'V1-02'), ...edits).last;
    return ['V:0:1', 'V:0:2'].map((key) => seamEntry(tank as TankDefinition, key).marks?.length);
  };
  expect(marksOf(swapped)).toEqual([1, 1]);
});

/**
 * Adds the weld at the end of the list whatever its date, as when somebody enters an older weld
 * late. It has only a visual test and so brings no film of its own.
 */
const logged = (id: string, date: string) => (project: WeldLogProject) => ({
  ...project,
  welds: [...project.welds, weld(id, 'VT+', { date })],
});

// biome-ignore format: one line is one edit
test.each<[string, Edit]>([
  ['another weld is logged late',     logged('H1-03', '2025-02-01')],
  ['the date of another is corrected', dated('H1-02', '2025-02-01')],
  ['the welds are renamed',            (project) => numbered('H1-02', '001')(numbered('H1-01', '999')(project))],
  ['the thickness is corrected',       withCourse({ thickness: 9 })],
])('a film that a request asks for stays at its place, and so does its answer, when %s', (_, edit) => {
  // H1-01 is asked for while H1-02 is an equal candidate. The edit comes between request and
  // answer and could make the rules prefer the other weld, but the film has to end at 10000 under
  // H1-01, whether it is answered in the row or typed in the log.
  const project = projectOf(smallTank(), weld('H1-01', 'VT+'), weld('H1-02', 'VT+'), weld('V1-01', 'VT+'));
  for (const answer of [answered('accept', 0), typed('accept', 'H1-01')])
    expect(lived(project, requested('H1-01'), edit, answer).films.at(-1)).toEqual(['H1-01/1 10000 accept']);
});

test.each([
  ['V2-01', 'H1-02'],
  ['H1-02', 'V2-01'],
])('the film of %s is that of the junction with %s, which is logged only after it', (filmed, late) => {
  // All other films were taken.
  const others = [weld('V1-02', 'VT+ RT+ RT+ RT+'), weld('H1-01', 'VT+ RT+')];
  const project = projectOf(thickTank(), weld(filmed, 'VT+'), ...others);
  // Cuts off the film number and keeps the space, so "V2-01/1 0 accept" becomes " 0 accept". The
  // number may depend on which weld was filmed first, while place and verdict must be the same
  // both ways round.
  const withoutNumber = (film = '') => film.slice(film.indexOf(' '));
  for (const result of ['accept', 'reject'] as const)
    for (const edits of [[requested(filmed), answered(result, 0)], [typed(result, filmed)]]) {
      const { films } = lived(project, ...edits, logged(late, '2025-03-01'));
      expect(films.at(-1)?.map(withoutNumber)).toContain(` 0 ${result}`);
    }
});

/**
 * Dated 1 March, before the film of the 3rd that the log helper enters. By the dates alone the
 * film could thus lie across this junction, which is what the cases below must rule out.
 */
const across = logged('H1-02', '2025-03-01');
/** Thick enough for a film at every junction. */
const thicker = withCourse({ thickness: 14 });
/** The two films beside the reject are taken. */
const withBeside = (project: WeldLogProject) => {
  // Copies the last film of V2-01 twice under new ids and accepts both, so they have the date of
  // the reject. That is why the next helper can make them older by moving only the reject to 5
  // March.
  const { ndt } = project.welds.find(({ id }) => id === 'V2-01') as WeldRecord;
  const more = ['a', 'b'].map((id) => ({ ...(ndt.at(-1) as NdtResult), id, result: 'accept' as const }));
  return withWeld(project, 'V2-01', { ndt: [...ndt, ...more] });
};
const redLater: Edit = (project) =>
  editWelds(project, ['V2-01'], (one) => editResult(one, 'V2-01 film', { date: '2025-03-05' }));
/**
 * Finds the mark by the film that lies on it and moves it along its own seam. This stands for a
 * user who says where the film was taken before the other weld is known.
 */
const putAt = (pos: number) => (project: WeldLogProject) => {
  const { key = '', seam = '' } = rulesOf(project).plan.marks.find(({ result }) => result?.id === 'V2-01 film') ?? {};
  return edited(project, (tank) => moveMark(tank, key, seam, pos));
};
// biome-ignore format: one line is one history
test.each<[string, TankDefinition, Edit[]]>([
  ['it was answered, then the thickness is corrected',   smallTank(), [across, requested('V2-01'), answered('accept', 0), thicker]],
  ['it was typed, then the thickness is corrected',      smallTank(), [across, typed('accept', 'V2-01'), thicker]],
  ['so, and the other weld is logged only then',         smallTank(), [typed('accept', 'V2-01'), thicker, across]],
  ['the other weld is logged after the films beside it', thickTank(), [typed('reject', 'V2-01'), withBeside, across]],
  ['a user has said where it lies before that is logged', thickTank(), [typed('reject', 'V2-01'), putAt(1200), across]],
  ['those beside a reject prove to be older than that',  smallTank(), [across, typed('reject', 'V2-01'), withBeside, thicker, redLater]],
])('a film of which at first only the weld is known is none of a junction that it has not shown: %s', (_, tank, edits) => {
  // These have the films that a thin tank needs.
  const others = ['V1-02', 'V1-03', 'V1-04'].map((no) => weld(no, 'VT+ RT+ RT+ RT+', { date: '2025-02-01' }));
  const { films, last } = lived(projectOf(tank, ...others, weld('V2-01', 'VT+')), ...edits);
  expect(films.at(-1)).toContainEqual(expect.stringMatching(/^V2-01.* 1200 /));
  // The film has to stay at 1200, and the mark with a horizontal seam that belongs to V2-01 must
  // still be open. Checking the place alone would miss a film that is counted at both.
  const junction = rulesOf(last).plan.marks.find(({ hSeam, filmId }) => hSeam && filmId?.startsWith('V2-01'));
  expect(junction?.status).toBe('due');
});

/** A row of the second request is answered. */
const answeredNext = (at: number) => (project: WeldLogProject) => {
  // Answers in the second request and a day later than the helper for the first one, so a test can
  // tell the two requests apart by order and by date.
  const { id = '', items = [] } = project.requests[1] ?? {};
  return updateRequestItem(project, id, items[at]?.id ?? '', { done: 'yes', result: 'accept' }, '2025-03-04');
};

test('a request stays with the junction that it has asked for when another film of its weld is rejected', () => {
  // V1-02 has all its films: its row waits for one that is still to come.
  const project = projectOf(thickTank(), weld('H1-02', 'VT+'), weld('V1-02', 'VT+ RT+ RT+ RT+'));
  const asked = [requested('H1-02'), requested('H1-02', 'V1-02'), logged('V2-01', '2025-03-01')];
  // The log entry replaces the results of H1-02 by a visual test and a reject, which asks for
  // films beside it. The row in the second request still means the junction with V2-01 and must
  // not be used up by one of those new places.
  const { films } = lived(project, ...asked, typed('reject', 'H1-02'), answeredNext(0));
  expect(films.at(-1)).toContain('V2-01/1 0 accept');
});

test('a request stays with the junction that it has asked for when somebody asks for a film at another one', () => {
  const welds = [weld('H1-02', 'VT+ RT+'), weld('V1-02', 'VT+ RT+ RT+ RT+'), weld('V2-01', 'VT+')];
  // Puts a mark of its own at the junction of V:0:2, a place that H1-02 crosses as well. The
  // layout is taken from the current project inside the edit, so the junction belongs to the state
  // that is being changed.
  const another: Edit = (project) => {
    const { layout } = rulesOf(project);
    const junction = junctions(layout).find(({ v }) => v === 'V:0:2') as SeamJunction;
    return edited(project, (tank) => addJunctionMark(tank, layout, junction, 'AY', '2025-03-03T08:00:00.000Z'));
  };
  const both = requested('H1-02', 'V1-02');
  const { films } = lived(projectOf(thickTank(), ...welds), both, another, answered('accept', 0));
  expect(films.at(-1)).toContain('V2-01/1 0 accept');
});

test('of two films that requests ask for each gets its own, though one was said not to be done', () => {
  const refused: Edit = (project) => {
    const { id = '', items = [] } = project.requests[0] ?? {};
    return updateRequestItem(project, id, items[0]?.id ?? '', { done: 'no' });
  };
  const taken: Edit = (project) => withWeld(project, 'V1-01', { ndt: weld('V1-01', 'VT+ RT- RT+').ndt });
  const both = [requested('V1-01'), requested('V1-01')];
  const { last } = lived(projectOf(thickTank(), weld('V1-01', 'VT+')), ...both, refused, taken);
  const rows = last.requests.flatMap(({ items }) => items.map(({ id }) => id));
  // The first row was refused, so the first film goes to the second row, which was still waiting,
  // and the next film to the first. Given out by order alone, the two would be the other way
  // round.
  expect(rows.map((id) => filmsAsked(last.tank as TankDefinition).get(id)?.result)).toEqual(['V1-01 2', 'V1-01 1']);
});

test('a film that was taken for a request proves what a corrected thickness asks for, at once', () => {
  const both = requested('H1-02', 'V2-01');
  const project = projectOf(smallTank(), weld('H1-02', 'VT+ RT+'), weld('V2-01', 'VT+'));
  // The answer goes to the second of two equal requests before the thickness is raised to 14. The
  // film then serves as the one now asked for at 1200, and the junction at 0 is due, since nothing
  // says that the film has shown it.
  const { last } = lived(project, both, both, answeredNext(1), thicker);
  const films =
    rulesOf(last)
      .plan.bySeam.get('V:1:1')
      ?.filter(({ method }) => method === 'RT') ?? [];
  expect(films.map(({ pos, status }) => `${pos} ${status}`)).toEqual(['0 due', '1200 accept']);
});

test('who answers a request from before a repair says when its film was taken: it is the one that was asked for', () => {
  const { ndt, repairs } = weld('V1-01', 'VT- R VT+');
  const project = projectOf(smallTank(), weld('V1-01'));
  const repaired = (one: WeldLogProject) => withWeld(one, 'V1-01', { ndt, repairs });
  const { last } = lived(project, requested('V1-01'), repaired);
  const row = last.requests[0]?.items[0] as NdtRequestItem;
  expect(isRowInDoubt(last, row, { result: 'accept' })).toBe(true);
  // Runs once with the row as it is and once after it has been asked anew. Either way the film
  // ends as V1-01/1 at 1200, without a repair suffix, so it is the film that was asked for and not
  // one of the repair.
  for (const asked of [last, askedAnew(last, row)])
    expect(lived(asked, answered('accept', 0)).films.at(-1)).toEqual(['V1-01/1 1200 accept']);
});

test.each([
  ['answered', 'deleted'],
  ['answered', 'not done'],
  ['entered in the log', 'deleted'],
  ['entered in the log', 'not done'],
])('a weld that two requests ask for needs one film, %s before or after the older one is %s', (answer, end) => {
  // The request gets a fixed id, so its row can be found whatever the order of the list and also
  // once the other request has been deleted.
  const asked = (id: string) => (project: WeldLogProject) =>
    addWeldsToRequest(createRequest(project, '2025-03-02', { id }).project, id, ['V1-01'], { method: 'RT' });
  const told = (id: string, patch: Partial<NdtRequestItem>) => (project: WeldLogProject) => {
    const row = project.requests.find((one) => one.id === id)?.items[0]?.id ?? '';
    return updateRequestItem(project, id, row, patch, '2025-03-03');
  };
  const film = answer === 'answered' ? told('newer', { done: 'yes', result: 'accept' }) : examined('V1-01');
  const ended: Edit = end === 'deleted' ? (one) => removeRequest(one, 'older') : told('older', { done: 'no' });
  // Both orders are run because they leave different states between: either the film is there
  // while two requests want it, or only one request is left when it comes. Both must end with one
  // film and no reason on the weld.
  for (const edits of [
    [film, ended],
    [ended, film],
  ]) {
    const { films, last } = lived(
      projectOf(smallTank(), weld('V1-01', 'VT+')),
      asked('older'),
      asked('newer'),
      ...edits,
    );
    expect(films.at(-1)).toHaveLength(1);
    expect(reasonsOf(last, 'V1-01')).toBeUndefined();
  }
});

test('a request that was carried over is done when its first row is answered', () => {
  const carried = (project: WeldLogProject) => {
    const { project: next, request } = createRequest(project, '2025-03-03');
    return carryOver(next, request.id, carryOverSuggestions(next, '2025-03-03'));
  };
  const project = projectOf(smallTank(), weld('V1-01', 'VT+'));
  const { last } = lived(project, requested('V1-01'), carried, answered('accept', 0));
  expect(reasonsOf(last, 'V1-01')).toBeUndefined();

  // Both welds of a junction are answered, each in another request.
  const welds = [weld('H1-02', 'VT+ RT+'), weld('V1-02', 'VT+ RT+ RT+')];
  // The carried request is answered in its first row and the older one in its second, so the two
  // reports of one junction come through different requests. The sync afterwards must find nothing
  // to change and return the same object.
  const both = [requested('H1-02', 'V1-02'), carried, answeredNext(0), answered('accept', 1)];
  const done = lived(projectOf(thickTank(), ...welds), ...both);
  expect(syncRequestMarks(done.last)).toBe(done.last);
});

test.each(['RT+', 'RT-'])('a weld with %s over its whole length needs no spots when it is thinner', (step) => {
  const thick = withCourse({ thickness: 30 });
  const project = thick(projectOf(smallTank(), weld('V1-01', `VT+ ${step}`)));
  const marks = (...edits: Edit[]) => {
    const { plan } = rulesOf(lived(project, ...edits).last);
    return plan.marks.flatMap(({ method, extent, status }) => (method === 'RT' ? [`${extent} ${status}`] : []));
  };
  const thin = withCourse({ thickness: 16 });
  expect(marks()).toEqual([step === 'RT+' ? 'full accept' : 'full reject']);
  // At a thickness of 16 the film over the whole length still stands alone, accepted or rejected,
  // and no spot marks join it. Going back to 30 gives the same list, so the thin state leaves
  // nothing behind.
  expect([marks(thin), marks(thin, thick)]).toEqual([marks(), marks()]);
});

test('once all films are taken, a corrected thickness asks for none beside them', () => {
  const open = (project: WeldLogProject) =>
    rulesOf(project).plan.marks.flatMap(({ method, status, filmId }) =>
      method === 'RT' && status === 'due' ? [filmId] : [],
    );
  const welds = [weld('V1-01', 'VT+ RT+'), weld('H1-03', 'VT+ RT+')];
  const { last } = lived(projectOf(smallTank(), ...welds));
  expect(open(last)).toEqual([]);
  expect(open(lived(last, withCourse({ thickness: 9 })).last)).toEqual([]);

  // Somebody has moved it a little when it was asked for by the right thickness.
  const share = projectOf(smallTank({ standard: 'EN14015' }), weld('V1-02', 'VT+'));
  // Pushes the mark by 60 from where the rules put it, so its stored place no longer equals any
  // place worked out later. Thickness then goes to 14, the request is made, and it goes to 8
  // before the answer; the film must still cover what is due.
  const pushed: Edit = (one) => {
    const { key = '', pos = 0 } = rulesOf(one).plan.marks.find(({ role }) => role === 'enPct') ?? {};
    return edited(one, (tank) => moveMark(tank, key, 'V:0:2', pos + 60));
  };
  const thin = withCourse({ thickness: 8 });
  const taken = lived(share, pushed, thicker, requested('V1-02'), thin, answered('accept', 0));
  expect(open(taken.last)).toEqual([]);
});

test.each<[TankDefinition['standard'], number[], number[]]>([
  ['API650', [12, 8, 8], [12, 12, 8]],
  ['API650', [8, 8, 8], [10, 10, 8]],
  ['API620', [8, 8, 8], [12, 12, 8]],
  ['EN14015', [8, 8, 8], [14, 14, 8]],
])(
  '%s: corrected from %j to %j mm, a tank asks for the films of each joint as if it had always been so',
  (standard, from, to) => {
    // Every second course is shifted by 5000. A diameter of 12732 gives a circumference of about
    // 39999, hence some 10000 for each of the 4 plates, so the shift is half a plate and the
    // vertical seams of neighbouring courses do not meet.
    const coursesOf = (all: number[]) =>
      all.map((thickness, at) => trialCourse({ thickness, plateCount: 4, startOffset: at % 2 ? 5000 : 0 }));
    const tankOf = (all: number[]) => smallTank({ standard, diameter: 12_732, courses: coursesOf(all) });
    const joints = [weld('H1', 'VT+'), weld('H2', 'VT+')];
    const films = ({ last }: { last: WeldLogProject }) =>
      rulesOf(last).plan.marks.filter(({ seam, method, role }) => /^H:/.test(seam) && method === 'RT' && role);
    const seams = (marks: ReturnType<typeof films>) => marks.map(({ seam }) => seam);
    const corrected = (project: WeldLogProject) => edited(project, (tank) => ({ ...tank, courses: coursesOf(to) }));

    const before = films(lived(projectOf(tankOf(from), ...joints)));
    // Each joint gets as many films as the tank asked for before the correction: H1 for the marks
    // on H:0, H2 for those on H:1. Two marks on H:0 thus give "VT+ RT+ RT+", so nothing was open
    // when the thickness changed.
    const filmed = joints.map(({ id }, at) =>
      weld(id, `VT+${' RT+'.repeat(seams(before).filter((seam) => seam === `H:${at}`).length)}`),
    );
    const after = films(lived(projectOf(tankOf(from), ...filmed), corrected));
    const asNew = films(lived(projectOf(tankOf(to), ...joints)));
    // Compares how many marks each joint has and their order, not their places, since films
    // already taken lie where the old thickness had put them.
    expect(seams(after)).toEqual(seams(asNew));

    // What was dismissed stays so if it is still asked for at that place, and nothing else is.
    const first = before[0] as PlannedMark;
    const { last } = lived(
      projectOf(tankOf(from), ...joints),
      (one) => edited(one, (tank) => dismissMark(tank, first.key, 'x')),
      corrected,
    );
    const dismissed = films({ last }).filter(({ status }) => status === 'dismissed');
    // If a tank built with the new thickness asks for a film at the same seam and position, the
    // dismissal must be under the key that it has there; if not, the list is empty and no
    // dismissal may be left. sharesDismissed in filmDecisions.ts does this move, matching by seam,
    // role and position.
    const same = asNew.filter(({ seam, pos }) => seam === first.seam && pos === first.pos);
    expect(dismissed.map(({ key }) => key)).toEqual(same.map(({ key }) => key));
  },
);

test('a weld that loses its seam is still to be examined as that had asked for', () => {
  const project = projectOf(thickTank(), weld('V1-01', 'VT+ RT+'));
  const before = lived(project).last;
  // Leaves out the film sync that the usual helper runs and keeps what the seam had asked for by
  // itself. The old state is needed in both calls, because the new one no longer says where the
  // weld lay.
  const lost = (one: WeldLogProject, last: WeldLogProject) => keepAsked(syncTankLinks(one, last), last);
  const statusOf = (one: WeldLogProject) => weldStatusIn(one, one.welds[0] as WeldRecord);
  const off = lost(onto('V:0:1')(before), before);
  expect(statusOf(off)).toBe('ndtPending');
  expect(openExaminations(off, off.welds[0] as WeldRecord)).toEqual(['RT']);
  // Two more films do, or somebody enters by which methods it is to be examined.
  const { ndt } = weld('V1-01', 'VT+ RT+ RT+ RT+');
  // The seam had asked for three films and one was there. With two the weld is still pending, with
  // all three it is accepted, and an explicit list of methods replaces the count, so one film is
  // then enough.
  expect(statusOf(lost(withWeld(off, 'V1-01', { ndt: ndt.slice(0, -1) }), off))).toBe('ndtPending');
  expect(statusOf(lost(withWeld(off, 'V1-01', { ndt }), off))).toBe('accepted');
  expect(statusOf(lost(withWeld(off, 'V1-01', { ndtRequired: ['RT'] }), off))).toBe('accepted');
});

test('while a film has a wrong method, another one may prove its place, but gets another number', () => {
  const by = (method: NdtResult['method']) => (project: WeldLogProject) => corrected(project, 'V1-01 1', { method });
  const project = projectOf(smallTank(), weld('V1-01', 'VT+ RT+ RT+'));
  expect(resultsOf(lived(project).last)).toEqual(['V1-01/1: V1-01 1']);
  expect(resultsOf(lived(project, by('MT')).last)).toEqual(['V1-01/2: V1-01 2']);
  // Sorted because the plan lists by place and not by number. The second film keeps number 2,
  // which it got while the first was entered as another method, and the first gets its old number
  // 1 back.
  expect(resultsOf(lived(project, by('MT'), by('RT')).last).sort()).toEqual(['V1-01/1: V1-01 1', 'V1-01/2: V1-01 2']);
  // What had no result yet was never a film.
  const entered = projectOf(smallTank(), weld('V1-01', 'VT+ RT?'));
  const { ndt } = weld('V1-01', 'VT+ MT+ RT+');
  // The pending film becomes a magnetic test, and a new radiograph is added as result 2. Number 1
  // is still free for it, unlike above, where a film with a verdict had used it.
  expect(resultsOf(lived(entered, by('MT'), (last) => withWeld(last, 'V1-01', { ndt })).last)).toEqual([
    'V1-01/1: V1-01 2',
  ]);
});

test('films that were mixed up change places, whether or not somebody has asked for them', () => {
  const thicker = withCourse({ thickness: 12 });
  const { last } = lived(projectOf(smallTank(), weld('V1-01', 'VT+ RT+ RT+ RT+')), thicker);
  expect(resultsOf(last)).toEqual(['V1-01/3: V1-01 2', 'V1-01/1: V1-01 1', 'V1-01/4: V1-01 3']);
  const after = (resultId: string) => resultsOf(lived(last, chosen('V1-01/3', resultId)).last);
  // Choosing film 1 for the place of film 2 exchanges the two and leaves the third alone. A film
  // lies on one mark only, so the one pushed out takes the place that has become free.
  expect(after('V1-01 1')).toEqual(['V1-01/3: V1-01 1', 'V1-01/1: V1-01 2', 'V1-01/4: V1-01 3']);
  expect(after('V1-01 3')).toEqual(['V1-01/3: V1-01 3', 'V1-01/1: V1-01 1', 'V1-01/4: V1-01 2']);
  const rejected = projectOf(thickTank(), weld('V1-01', 'VT+ RT+ RT-'));
  for (const act of [chosen('V1-01/1', 'V1-01 2'), chosen('V1-01/3', 'V1-01 1')])
    expect(resultsOf(lived(rejected, act).last)).toEqual(['V1-01/1: V1-01 2', 'V1-01/3: V1-01 1']);
  const bottom = projectOf(smallTank(), weld('SB-01', 'VT+'));
  const twice: Edit = (one) => withWeld(one, 'SB-01', { ndt: weld('SB-01', 'VT+ RT+ RT+').ndt });
  // The bottom weld has two films but only one place, the one that the request made. The film that
  // is pushed out has nowhere to go, and so just the chosen one is listed.
  const asked = lived(bottom, requested('SB-01'), twice, chosen('SB-01/1', 'SB-01 2'));
  expect(resultsOf(asked.last)).toEqual(['SB-01/1: SB-01 2']);
});

test('after a repair somebody chooses which film shows that and which the place beside it', () => {
  const project = projectOf(smallTank(), weld('V1-01', 'VT+ RT- R VT+ RT+ RT+ RT+'));
  // Lists with each mark the result it shows first and then the films that were taken of it again.
  // "V1-01 1, V1-01 3" is the reject followed by the film after its repair.
  const shown = (...edits: Edit[]) =>
    rulesOf(lived(project, ...edits).last).plan.marks.flatMap(({ filmId, resultId, again, status }) =>
      resultId && filmId ? [`${filmId}: ${[resultId, ...(again ?? [])].join(', ')} ${status}`] : [],
    );
  const beside = 'V1-01/3: V1-01 5 accept';
  expect(shown()).toEqual(['V1-01/1: V1-01 4 accept', 'V1-01/2-R1: V1-01 1, V1-01 3 repaired', beside]);
  const exchanged = ['V1-01/1: V1-01 3 accept', 'V1-01/2-R1: V1-01 1, V1-01 4 repaired', beside];
  expect(shown(chosen('V1-01/1', 'V1-01 3'))).toEqual(exchanged);
  // The first choice already exchanges films 3 and 4, so the second asks for what is there. It
  // must not swap them back.
  expect(shown(chosen('V1-01/2-R1', 'V1-01 4'), chosen('V1-01/1', 'V1-01 3'))).toEqual(exchanged);
});

test('the film of another weld drives no reject from a junction that is repaired', () => {
  const project = projectOf(thickTank(), weld('V1-01', 'VT+ RT+ RT+ RT- R VT+'), weld('H1', 'VT+'));
  const { ndt } = weld('H1', 'VT+ RT+');
  // H1 1 is a film of the other weld at this junction. Choosing it for the rejected mark must
  // leave the list as it was, since the reject on V1-01 still needs a film of its own repair.
  const { films } = lived(project, (one) => withWeld(one, 'H1', { ndt }), chosen('V1-01/4-R1', 'H1 1'));
  expect(films[1]).toContain('V1-01/4-R1 2400 reject');
  expect(films[2]).toEqual(films[1]);
});

test('nobody can choose a film for a junction that was welded later', () => {
  const project = projectOf(thickTank(), made('V1-01', 'VT+ RT+'), weld('H1', 'VT+'));
  // Mark 3 is the junction and is refused, so the film stays at 75. Mark 2 lies along the seam and
  // is accepted, after which the film is called V1-01/2, as it takes the number of the place it
  // was chosen for.
  const { films } = lived(project, chosen('V1-01/3', 'V1-01 1'), chosen('V1-01/2', 'V1-01 1'));
  expect(films).toEqual([['V1-01/1 75 accept'], ['V1-01/1 75 accept'], ['V1-01/2 1200 accept']]);
});

test('a film that was chosen for a junction says nothing of a weld that is made there later', () => {
  const project = projectOf(thickTank(), made('V1-01', 'VT+ RT+'), made('H1', 'VT+'));
  const later = weld('H1-01', 'VT+', { date: '2025-02-01' });
  const added = (one: WeldLogProject) => ({ ...one, welds: [...one.welds, later] });
  const junction = (...edits: Edit[]) =>
    reasonsOf(lived(project, chosen('V1-01/3', 'V1-01 1'), ...edits).last, 'V1-01')?.filter((reason) =>
      reason.includes('kesişim'),
    );
  // An empty list and not undefined: the weld still has other reasons, but none about a junction.
  // With H1-01 of 1 February, a month after the film, one such reason appears.
  expect(junction()).toEqual([]);
  expect(junction(added)).toEqual([expect.stringContaining('çekilmedi')]);
});

test('a request is open for all to see when the film of the repair is dismissed that would have answered it', () => {
  const project = projectOf(smallTank(), weld('V1-01', 'VT+ RT- R VT+'));
  // Dismisses the rejected place and both places beside it before the request is made. No planned
  // film can then answer the request, and it has to show as a reason of its own, naming the weld
  // without a film number.
  const dismissed = (one: WeldLogProject) =>
    edited(one, (tank) => ['', ':xL', ':xR'].reduce((next, end) => dismissMark(next, FIRST + end, 'x'), tank));
  const { last } = lived(project, dismissed, requested('V1-01'));
  expect(reasonsOf(last, 'V1-01')).toContain('RT spotu çekilmedi — V1-01');
});

test('of several rejected films somebody chooses which one a film after the repair shows', () => {
  const steps = weld('V1-01', 'VT+ RT- RT- R VT+ RT+');
  // Gives results 1 and 2, the rejects, the locations 0-50 and 80-120, and result 4, the film
  // after the repair, the one passed in. An empty string becomes undefined, so a result without a
  // location has none at all.
  const told = (location?: string) =>
    steps.ndt.map((one, at) =>
      changed(one, { location: at === 4 ? location : ['', '0-50', '80-120'][at] || undefined }),
    );
  const states = ({ last }: ReturnType<typeof lived>) =>
    [1, 2].map((at) => rulesOf(last).plan.marks.find(({ resultId }) => resultId === `V1-01 ${at}`)?.status);
  const second = (project: WeldLogProject) => {
    const [{ film, marks = [] } = {}] = retestsOf(rulesOf(project).plan, project.welds[0] as WeldRecord);
    const { key = '' } = marks.find(({ resultId }) => resultId === 'V1-01 2') ?? {};
    return edited(project, (tank) => linkRetest(tank, key, film?.id ?? ''));
  };
  const project = projectOf(smallTank(), { ...steps, ndt: told() });
  expect(states(lived(project))).toEqual(['repaired', 'reject']);
  // This repair names the first reject only. Linking the new film to the second one then has no
  // effect, whereas it does when the repair names none.
  const repairs = steps.repairs.map((one) => ({ ...one, rejects: ['RT V1-01 1'] }));
  expect(states(lived(withWeld(project, 'V1-01', { repairs }), second))).toEqual(['repaired', 'reject']); // not repaired
  expect(states(lived(project, second))).toEqual(['reject', 'repaired']);
  // The location alone leads to the second reject, although it is typed with spaces and a long
  // dash and the reject has "80-120".
  expect(states(lived(project, (one) => withWeld(one, 'V1-01', { ndt: told('80 – 120') })))).toEqual([
    'reject',
    'repaired',
  ]);
});

test('a film that is rejected after the repair of another has its own number, and others beside it', () => {
  const { ndt, repairs } = weld('V1-01', 'VT+ RT- R VT+ RT+ RT+ RT+ RT-');
  const project = projectOf(smallTank(), weld('V1-01', 'VT+ RT-'));
  // The last film is entered in a second edit, when the other three after the repair have already
  // got their places. It gets number 5 and a place of its own at 800, and not that of an accepted
  // film.
  const { films, last } = lived(
    project,
    (one) => withWeld(one, 'V1-01', { ndt: ndt.slice(0, -1), repairs }),
    (one) => withWeld(one, 'V1-01', { ndt }),
  );
  expect(films.at(-1)).toEqual([
    'V1-01/5-R1 800 reject',
    'V1-01/1 1050 accept',
    'V1-01/2-R1 1200 repaired',
    'V1-01/3 1350 accept',
  ]);
  const beside = rulesOf(last).plan.marks.filter(({ parent, status }) => parent && status === 'due');
  expect(beside).toHaveLength(2);
});

test('a film after a repair that is rejected late stays rejected, though another one has accepted its place', () => {
  const { ndt, repairs } = weld('V1-01', 'VT+ RT- R VT+ RT- RT+');
  // Index 3 is the reject after the repair. Leaving it out first and adding it later lets the
  // accepted film show the repair in the meantime; afterwards the place is rejected, whichever of
  // the two was entered first.
  const without = ndt.filter((_, at) => at !== 3);
  const { films } = lived(projectOf(smallTank(), { ...weld('V1-01'), ndt: without, repairs }), (one) =>
    withWeld(one, 'V1-01', { ndt }),
  );
  expect(films).toEqual([['V1-01/2-R1 1200 repaired'], ['V1-01/2-R1 1200 reject']]);
});

/**
 * Used in a table far above, where it is called from inside an arrow function. Named there
 * directly it would be read while the module loads, before this line has run, and throw.
 */
const without = (id: string) => (project: WeldLogProject) => ({
  ...project,
  welds: project.welds.map((one) => ({ ...one, ndt: one.ndt.filter((result) => result.id !== id) })),
});
const withCycle = (id: string, cycle: number) => (project: WeldLogProject) => corrected(project, id, { cycle });

/**
 * Collects the results of all welds into V1-01, so it is meant for projects with that weld alone.
 * The new reject is last in the list but has cycle 0, and so counts as taken before the repair.
 */
const again = (project: WeldLogProject) => {
  const ndt = project.welds.flatMap((one) => one.ndt);
  return withWeld(project, 'V1-01', { ndt: [...ndt, { id: 'a', method: 'RT', cycle: 0, result: 'reject' }] });
};
const forAnother = (project: WeldLogProject) =>
  withWeld(project, 'V1-01', { repairs: [{ id: 'r', cycle: 1, rejects: ['PT x'] }] });

// biome-ignore format: one line is one history
test.each<[string, string, Edit[], string[]]>([
  ['it was taken before that',             'RT- R VT+ RT+', [withCycle('V1-01 2', 0)],          ['V1-01/1-R1 75 reject V1-01 0', 'V1-01/3 1200 accept V1-01 2']],
  ['that was for another reject',          'RT- R VT+ RT+', [forAnother],                       ['V1-01/1-R1 75 reject V1-01 0', 'V1-01/3 1200 accept V1-01 2']],
  ['the reject was a mistake',             'RT- R VT+ RT+', [without('V1-01 0')],               ['V1-01/1 75 accept V1-01 2']],
  ['that is deleted and entered again',    'RT- R VT+ RT+', [without('V1-01 0'), again],         ['V1-01/1-R1 75 repaired a']],
])('what a film after a repair shows: %s', (_, steps, edits, expected) => {
  // Without a visual test at the start the reject is result 0 and the film after the repair result
  // 2. Setting the cycle of that to 0 makes it a film from before the repair: the reject at 75
  // stays open and the film moves on to 1200.
  const { last } = lived(projectOf(thickTank(), weld('V1-01', steps)), ...edits);
  const films = rulesOf(last).plan.marks.filter(({ resultId, filmId }) => resultId && filmId);
  expect(films.map(({ filmId, pos, status, resultId }) => `${filmId} ${pos} ${status} ${resultId}`)).toEqual(expected);
});

test.each([
  ['H1-01', 'due'],
  ['H1', 'accept'],
])('a film of which only the weld is known stands for no film of another weld: %s', (rejected, status) => {
  const others = ['H1-02', 'H1-03', 'H1-04', 'H1-05', 'H1-06', 'H1-07', 'H1-08'].map((no) => weld(no, 'VT+'));
  const project = projectOf(smallTank(), weld(rejected, 'VT+ RT- R VT+ RT+'), ...(rejected === 'H1' ? [] : others));
  // Result 3 is the film after the repair, and cycle 0 turns it into one from before it, with no
  // known place. As a film of segment H1-01 it cannot prove the mark on H1-03, but if the whole
  // ring is one weld H1, it can.
  const { last } = lived(project, withCycle(`${rejected} 3`, 0));
  const further = rulesOf(last).plan.marks.filter(({ role }) => role === 'h60m');
  expect(further.map((mark) => `${mark.filmId} ${mark.status}`)).toEqual([`H1-03/1 ${status}`]);
});

test('a repair is still to be radiographed when its reject turns out to be an accepted film', () => {
  const courses = [30, 30].map((thickness) => trialCourse({ thickness }));
  const one = { ...weld('V1-01', 'VT+ RT+ RT-'), ndtRequired: ['RT' as const], ...REPAIR };
  // The steps have no R, and the repair is added as a field without saying what it was for. When
  // its reject becomes an accept, no mark needs a repair any more, yet the weld was repaired and
  // requires RT, so one film must still be asked for.
  const { last } = lived(projectOf(smallTank({ courses }), one), (project) =>
    corrected(project, 'V1-01 2', { result: 'accept' }),
  );
  expect(rulesOf(last).plan.asked.map(({ method, status }) => `${method} ${status}`)).toEqual(['RT due']);
});

test('a film that is told of a junction whose other weld was deleted lies across none', () => {
  const project = projectOf(thickTank(), made('V1-01', 'VT+ RT+ RT+ RT+'), made('H1', 'VT+'));
  const { last } = lived(
    project,
    (before) => ({ ...before, welds: before.welds.filter(({ id }) => id !== 'H1') }),
    (before) =>
      editWelds(before, ['V1-01'], (one) =>
        addResult(one, 'RT', { id: 'told', result: 'accept', date: '2025-01-04', location: 'V1-01/3' }),
      ),
  );
  // The location still names V1-01/3, the number of the junction film, but H1 is gone. The film
  // has to be kept and must not claim a weld that no longer exists.
  expect(rulesOf(last).plan.marks.find(({ resultId }) => resultId === 'told')).toMatchObject({ junction: false });
});

test('a rejected film stays where it is when its cycle is corrected', () => {
  const project = projectOf(smallTank(), weld('V1-01', 'VT- R VT+ RT-'));
  const late: NdtResult = { id: 'a', method: 'RT', cycle: 0, result: 'reject' };
  // The second reject is entered late with cycle 0 and lands beside the one at 1200. Correcting
  // the cycle of the other one to 0 makes both films of the same cycle, and neither may move or
  // change its number for that.
  const { films } = lived(
    project,
    (one) => withWeld(one, 'V1-01', { ndt: [...(one.welds[0]?.ndt ?? []), late] }),
    withCycle('V1-01 2', 0),
  );
  expect(films[2]).toEqual(['V1-01/1-R1 1050 reject', 'V1-01/2-R1 1200 reject']);
});

test('a request follows its weld to another tank', () => {
  const tanks = [smallTank(), smallTank({ id: 'tank-2', tag: 'T-02' })];
  const project = projectOf(tanks, weld('V1-01', 'VT+', { tankId: 'tank-1' }));
  const ask = (one: WeldLogProject) => {
    const { project: next, request } = createRequest(one, '2025-03-02');
    return addWeldsToRequest(next, request.id, ['V1-01'], { method: 'UT' });
  };
  const { last } = lived(project, ask, (one) => withWeld(one, 'V1-01', { tankId: 'tank-2' }));
  // Works out the rules for each tank separately, as the mark of the request has to vanish from
  // the first tank and turn up in the second, not just be found somewhere.
  const asked = tanksOf(last).map((tank) =>
    tankRulesOf(last, tank).plan.asked.map(({ method, status }) => `${method} ${status}`),
  );
  expect(asked).toEqual([[], ['UT due']]);
});

test('a weld in place of one that was cut out has neither its films nor what was decided about them', () => {
  const dismissed = dismissMark(thickTank(), 'auto:V:0:1:RT:first3m', 'no room');
  // Only results and date are taken from this trial weld; its other name gives the results ids of
  // their own, so they cannot be mistaken for those of the weld that was cut out.
  const { ndt, date } = weld('V1-01A', 'VT+ RT+');
  const { films, last } = lived(projectOf(dismissed, weld('V1-01', 'VT- RT+')), replaced('V1-01'), (project) =>
    withWeld(project, project.welds.at(-1)?.id ?? '', { ndt, date, welders: 'A' }),
  );
  // The replaced weld takes its film along, and the new one starts with number 2 at the same
  // place, as number 1 has been used. The dismissal does not pass on either: the first3m mark is
  // due below, not dismissed.
  expect(films).toEqual([['V1-01/1 75 accept'], [], ['V1-01/2 75 accept']]);
  const open = rulesOf(last)
    .plan.bySeam.get('V:0:1')
    ?.filter(({ method, result }) => method === 'RT' && !result);
  expect(open?.map(({ key, status }) => `${key} ${status}`)).toEqual([
    'auto:V:0:1:RT:first3m due',
    'auto:V:0:1:RT:jTop planned',
  ]);
});

// The rules ask for one film of each welder.
test.each([
  ['A', 'V2-02', 'weld'],
  ['B', 'V2-01', 'rule'],
])(
  'a weld in place of a rejected one needs one film, also where the rules ask for none: %s, whose first weld is %s',
  (welders, _, asking) => {
    // Index 1 is the new weld, straight after the one it replaces. Each call sets all its results
    // again, so the second call does not add to the first but gives the same weld a film.
    const made = (steps: string) => (project: WeldLogProject) =>
      withWeld(project, project.welds[1]?.id ?? '', { ndt: weld('V2-01A', steps).ndt, date: '2025-03-05', welders });
    const project = projectOf(smallTank(), weld('V2-01', 'VT+ RT-'), weld('V2-02', 'VT+'));
    const filmsAfter = (...edits: Edit[]) => {
      const { plan } = rulesOf(lived(project, replaced('V2-01'), ...edits).last);
      const there = [...plan.marks, ...plan.asked].filter(({ seam, method }) => seam === 'V:1:1' && method === 'RT');
      return there.map(({ filmNo, status, source }) => `${filmNo} ${status}, by ${source.kind}`);
    };
    // Exactly one film on the seam, also where a rule and the replacement both have a reason to
    // ask. For welder A the rules already have V2-02 and the weld itself asks; welder B has no
    // other weld, so the rule does.
    expect(filmsAfter(made('VT+'))).toEqual([`1 due, by ${asking}`]);
    expect(filmsAfter(made('VT+'), made('VT+ RT+'))).toEqual([`1 accept, by ${asking}`]);
  },
);

test('a film stays what it is when the mark is deleted for which it was taken', () => {
  const at = '2025-03-01T08:00:00.000Z';
  const asked = addUserMark(smallTank(), 'V:0:1', { extent: 'spot', pos: 669, at });
  // The key of a mark added by a user is made when it is added, so it is read back from the stored
  // entry to delete that mark later.
  const { marks: [mark] = [] } = seamEntry(asked, 'V:0:1');
  const { films } = lived(projectOf(asked, weld('V1-01', 'VT+ RT+')), (project) =>
    edited(project, (tank) => removeMark(tank, 'V:0:1', mark?.key ?? '')),
  );
  expect(films).toEqual([['V1-01/1 669 accept'], ['V1-01/1 669 accept']]);
});

test('a film that was taken once more proves its place when the first one is deleted', () => {
  // The location of the second film names V1-01/1, so it is a repeat of the film at 75 and not one
  // for the next place. When the first is deleted, this one has to step in and keep the mark
  // accepted.
  const { last } = lived(projectOf(thickTank(), weld('V1-01', 'VT+ RT+')), named('V1-01/1'), without('V1-01 1'));
  const lowest = rulesOf(last).plan.marks.filter(({ seam, pos }) => seam === 'V:0:1' && pos === 75);
  expect(lowest.map(({ role, status }) => `${role} ${status}`)).toEqual(['lowestBottom accept']);
});

test('in an older file a film that has left its junction keeps what is written on it, and so do others', () => {
  // Writes the stored form directly: the film number, and what was taken with its seam, position
  // and whether it lay across a junction. It lets the test start from data that today's sync has
  // not written.
  const film = (result: string, seam: string, pos: number, junction: boolean) => ({
    film: 1,
    taken: { result, cycle: 0, seam, pos, junction },
  });
  const markState = {
    'auto:vj:min:0': film('H1-04 0', 'V:0:4', 2400, true),
    'auto:H:0:RT:hg': film('H1-04 1', 'H:0', 36_000, false),
  };
  const one = weld('H1-04', 'RT+ RT+', { date: '2025-03-01' });
  // V1-04 is dated 3 March and the films the 2nd, so the film stored at its junction cannot have
  // shown it. It moves to H:0 but keeps V1-04/1, since that is what is written on it.
  const welds = [{ ...one, ndt: one.ndt.map(on('2025-03-02')) }, weld('V1-04', '', { date: '2025-03-03' })];
  const project = syncFilmIds(syncTankLinks(projectOf(smallTank({ markState }), ...welds)));
  const films = rulesOf(project).plan.marks.filter(({ resultId }) => resultId);
  expect(films.map(({ filmId, resultId, seam }) => [filmId, resultId, seam])).toEqual([
    ['H1-04/1', 'H1-04 1', 'H:0'],
    ['V1-04/1', 'H1-04 0', 'H:0'],
  ]);
});

/**
 * Replaces the list of openings by this one, so calling it again with the same id moves or
 * enlarges the opening, and another id exchanges it for a new one.
 */
const withOpening = (id: string, elevation: number, size: number): Edit => {
  const on = { id, tag: 'N1', zone: 'shell', type: 'nozzle', onSeamAccepted: true, pos: { mode: 'angle', angle: 45 } };
  const opening = normalizeOpening({ ...on, elevation, size }, 0) as TankOpening;
  return (project) => edited(project, (tank) => ({ ...tank, openings: [opening] }));
};
const noOpening: Edit = (project) => edited(project, (tank) => ({ ...tank, openings: [] }));
const filmed =
  (steps: string): Edit =>
  (project) =>
    withWeld(project, 'V1-01', weld('V1-01', steps));

// biome-ignore format: one line is one seam
test.each<[string, Edit[], string[]]>([
  ['beside one that was taken',       [filmed('VT+ RT+'), withOpening('o1', 1300, 200)],
    ['1200 150 accept', '1300 600 due']],
  ['beside one that is asked for',    [withOpening('o1', 1300, 200)],
    ['1300 600 due', '1500 150 due']],
  ['repaired, and the opening gone',  [withOpening('o1', 1000, 400), filmed('VT+ RT-'), filmed('VT+ RT- R VT+ RT+ RT+ RT+'), noOpening],
    ['1000 1200 repaired', '1200 150 accept', '1800 1200 accept']],
  ['taken for another opening',       [withOpening('o1', 600, 200), filmed('VT+ RT+ RT+'), noOpening, withOpening('o2', 1500, 200)],
    ['600 600 accept', '1200 150 accept', '1500 600 due']],
  ['the opening moved and enlarged within it', [withOpening('o1', 600, 200), filmed('VT+ RT+ RT+'), withOpening('o1', 700, 300)],
    ['600 600 accept', '1200 150 accept']],
  ['the opening moved away',          [withOpening('o1', 600, 200), filmed('VT+ RT+ RT+'), withOpening('o1', 1300, 200)],
    ['600 600 accept', '1200 150 accept', '1300 600 due']],
  ['moved while a request asks for it', [withOpening('o1', 600, 200), requested('V1-01'), withOpening('o1', 1300, 200), answered('accept', 0)],
    ['1300 600 accept', '1500 150 due']],
  ['back while another is due',       [withOpening('o1', 600, 200), filmed('VT+ RT+'), withOpening('o1', 1700, 200), withOpening('o1', 600, 200)],
    ['600 600 accept', '1200 150 due']],
  ['the opening moved away and back', [withOpening('o1', 600, 200), filmed('VT+ RT+ RT+'), withOpening('o1', 1700, 200), withOpening('o1', 700, 200)],
    ['600 600 accept', '1200 150 accept']],
  ['the opening enlarged beyond it',  [withOpening('o1', 600, 200), filmed('VT+ RT+ RT+'), withOpening('o1', 600, 700)],
    ['600 2100 due', '600 600 accept', '1200 150 accept']],
])('the film for an opening on a seam: %s', (_, edits, films) => {
  // The second number is the length of the film, three times the size of the opening: 200 gives
  // 600 and 400 gives 1200. A film of 600 at 600 reaches from 300 to 900. An opening of 300 at 700
  // covers 550 to 850 and needs no other, while one of 700 at 600 covers 250 to 950 and asks for a
  // new film of 2100.
  const { last } = lived(projectOf(smallTank(), weld('V1-01', 'VT+')), ...edits);
  const found = rulesOf(last).plan.bySeam.get('V:0:1')?.filter(({ method }) => method === 'RT') ?? [];
  expect(found.map(({ pos, film, status }) => `${pos} ${film} ${status}`)).toEqual(films);
});

test('films keep their numbers, and storing these changes nothing else', () => {
  const before = syncTankLinks(projectOf(smallTank(), weld('V1-01', 'VT+ RT-'), weld('V1-02'), weld('H1-03')));
  const { plan } = rulesOf(before);
  const after = syncFilmIds(before);
  expect(syncFilmIds(after)).toBe(after);
  // The plan must be the same before and after the numbers are stored, so the numbers shown to a
  // user do not jump when the project is first synced.
  expect(rulesOf(after).plan).toEqual(plan);
  // Worked out anew from the file it is the same.
  const file = JSON.parse(JSON.stringify(after)) as WeldLogProject;
  const tank = normalizeTank(file.tank) as TankDefinition;
  expect(rulesOf(withTanks(file, [tank])).plan).toEqual(plan);

  const added = withTanks(after, [addUserMark(after.tank as TankDefinition, 'V:0:2', { extent: 'spot', pos: 100 })]);
  const numbers = (project: WeldLogProject) =>
    Object.fromEntries(rulesOf(project).plan.marks.map(({ key, filmId }) => [key, filmId]));
  // Every earlier key must keep its number, while further keys may appear, such as the mark just
  // added at 100, which lies lower on its seam than a film in the middle.
  expect(numbers(syncFilmIds(added))).toMatchObject(numbers(after));
});
