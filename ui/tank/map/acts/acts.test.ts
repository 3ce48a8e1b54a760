/*
 * Tests what the acts of the map do to the record of a tank, through the stores and without
 * rendering a component. Before each test a project with two tanks is loaded and T-02 made active.
 * The acts are then called directly, `answering` replies to their questions, and the record, the
 * map state and the toasts are read. One table holds acts that a single undo must take back,
 * another those that must change nothing; the tests between and after them follow longer courses,
 * such as clicks, a late number, missing rights and results that move between films.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { changed } from '#model/change.ts';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { addUserMark } from '#model/tank/marks/storedMarks.ts';
import { junctions, type SeamJunction } from '#model/tank/numbering/junctions.ts';
import { seamEntry } from '#model/tank/record/entries.ts';
import { normalizeOpening, type TankOpening } from '#model/tank/record/opening.ts';
import { coursesFromDiameter } from '#model/tank/record/sizing.ts';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { currentAsk, settleAsk } from '#ui/feedback/askQueue.ts';
import { showToastsBy } from '#ui/feedback/toast.ts';
import { useQuestions } from '#ui/kit/surfaces/confirm.ts';
import { testStatus } from '#ui/records/access/lanStatus.fixture.ts';
import { useLan } from '#ui/records/access/lanStore.ts';
import { allocateNumbersBy } from '#ui/records/store/lanNumbers.ts';
import { activeProject, useWeldLog } from '#ui/records/weldLogStore.ts';
import { forgetMap, useTankMap } from '../state/mapState.ts';
import { shownTank } from '../state/shownTank.ts';
import { commitEdit, setOrigin, setRules } from './editActs.ts';
import { doAddCourse, doRemoveCourse, doStep, noteUnit, setUnit } from './erectionActs.ts';
import { forgetClick, markH, openingH, openSeam, seamH } from './handlers.ts';
import {
  addJunction,
  addManualMark,
  addRuleMark,
  askPosition,
  bindInOrder,
  bindResult,
  dismiss,
  restoreMark,
} from './markActs.ts';
import { addRoof, removeUnit, renameUnit } from './unitActs.ts';
import { addToLog, addToRequest, unlinkWeld } from './weldActs.ts';

// The storage finds nothing and keeps nothing, so no test sees what another has saved. Imports are
// evaluated before this line, so it serves only what reads the storage later.
vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} });

/**
 * A height of 7200 with courses of 2400 gives three courses, `C:0` to `C:2`. The table counts on
 * that: 4 after one is added, 2 after one is removed.
 */
const SIZE = { diameter: 10_000, height: 7200, courseHeight: 2400, plateLength: 8000 };
const UP = { state: 'erected' } as const;
/**
 * The manhole is placed by its distance from a seam and not by an angle, so that dragging it has a
 * position to convert. At 900 it lies in the lowest course, the one that must refuse to go.
 */
const PLACE = { pos: { mode: 'seam', seamKey: 'V:0:1', distance: 900 }, elevation: 900 };
/**
 * The units stand at different stages on purpose: `C:1` is in fit-up, so `doStep('finish')` has
 * something to finish, and `C:2` has no entry, so it can be begun or removed.
 */
const tankOf = (id: string) =>
  defaultTank({
    ...{ id, tag: id, diameter: SIZE.diameter, courses: coursesFromDiameter(SIZE) },
    erection: { annular: UP, bottom: UP, 'C:0': UP, 'C:1': { state: 'fitup' } },
    openings: [normalizeOpening({ ...PLACE, id: 'm1', tag: 'M1', type: 'manhole', size: 600 }, 0) as TankOpening],
  });

const OF_TANK = { tankId: 'T-02', date: '2026-03-02', weldType: 'BW' } as const;
/** The last one lies on no seam. */
const welds = ['V1-01', 'V1-02', 'Braket'].map((weldNo) => newWeld({ ...OF_TANK, id: weldNo, weldNo }));

/**
 * These read the store anew at each call. An act replaces records instead of changing them, so a
 * tank held from before it would show the old state.
 */
const store = () => useWeldLog.getState();
const view = () => activeProject(store()) as WeldLogProject;
const tank = () => view().tank as TankDefinition;
const weldOn = (key: string) => seamEntry(tank(), key).weldId;
/**
 * Cuts each mark down to its kind, position and segment. A mark with a junction is called
 * `junction` whatever its source, and a full-length film keeps an undefined position.
 */
const marksOn = (key: string) =>
  seamEntry(tank(), key).marks?.map(({ source, junction, pos, seg }) => [
    junction ? 'junction' : source.kind,
    pos,
    seg,
  ]);
/**
 * The keys are dropped, so the tables look with `arrayContaining` for a state that fits, wherever
 * it stands.
 */
const markStates = () => Object.values(tank().markState ?? {}).map((state) => ({ ...(state as object), film: 0 }));
/** A film that the rules ask for, on the second vertical seam unless another is given. */
const ruleFilm = (seam = 'V:0:2') =>
  shownTank()
    ?.model.plan.bySeam.get(seam)
    ?.find((mark) => mark.method === 'RT' && !mark.junction)?.key ?? '';
/**
 * The upper end of a vertical seam; for one in the lowest course this lies at 2400, where the
 * table expects the junction film.
 */
const topOf = (v: string) =>
  junctions(layoutOf(tank())).find((one) => one.v === v && one.end === 'top') as SeamJunction;

/**
 * Stands in for the toasts on screen. A call holds the text and then whether it is an error, which
 * the test of missing rights reads.
 */
const told = vi.fn();
const toasts = () => told.mock.calls.map(([text]) => text);
const withFilm = (of: TankDefinition | undefined, pos: number) =>
  of && addUserMark(of, 'V:0:1', { extent: 'spot', pos, at: '' });
/** Changes that come faster are one undo step. */
const later = () => vi.advanceTimersByTime(1000);

beforeEach(async () => {
  // Sets the clock to noon on 14 March 2026, as months count from 0; request numbers and fit-up
  // dates below bear this day. Timeouts are not faked here and still run in real time.
  vi.useFakeTimers({ now: new Date(2026, 2, 14, 12), toFake: ['Date', 'performance'] });
  useLan.setState({ status: null });
  // Hands out no number, and a request still has to get one: the table expects the day's first,
  // ending in 01.
  allocateNumbersBy(() => undefined);
  forgetMap();
  await store().load();
  const project = withTanks(newProject('Saha', { welds }), [tankOf('T-01'), tankOf('T-02')]);
  await store().importProject({ ...project }, () => true);
  // The second tank is the active one, so an act that wrote to the first by mistake would be
  // noticed.
  store().setActiveTank(view().id, 'T-02');
  showToastsBy(told);
  told.mockReset();
  // Separates the set-up from the act, or the `undo` of the table could take back both.
  later();
});

/** Answers in turn what the act asks. */
async function answering(act: unknown, ...answers: (string | boolean | null)[]): Promise<void> {
  // Texts are asked through the queue and yes or no through `useQuestions`, so both are watched,
  // the queue first. The act is already running when it is passed in. It may be awaited only after
  // the last answer, as it cannot end while a question is open.
  for (const answer of answers) {
    await vi.waitFor(() => expect(currentAsk() ?? useQuestions.getState()[0]).toBeTruthy());
    const asked = currentAsk();
    if (asked) settleAsk(asked.id, answer as string | null);
    else useQuestions.getState()[0]?.answer(answer as boolean);
  }
  await act;
  // Lets work that hangs on the act's promise run before the test looks.
  await Promise.resolve();
}

// A row without a toast demands that none is shown. `shown` is a function so that it reads after
// the act, and `act` may return a promise or not, as awaiting suits both. Some rows also pin how
// input is read: 700.4 becomes 700, "812,6" with a decimal comma becomes 813, " S-3 " loses its
// blanks, and "t-02" confirms the removal of T-02 despite its small letter.
test.each<[string, act: () => unknown, shown: () => unknown, wanted: unknown, toast?: string]>([
  [
    'a seam gets its weld',
    () => addToLog('V:0:3'),
    () => [view().welds.at(-1)?.weldNo, weldOn('V:0:3') === useTankMap.getState().drawer],
    ['V1-03', true],
    'V1-03 Weld Log’a eklendi.',
  ],
  [
    'a weld is dropped on a seam that has one',
    () => answering(seamH.onDropWeld('V:0:2', 'V1-01'), true),
    () => ['V:0:1', 'V:0:2'].map(weldOn),
    ['', 'V1-01'],
    'V1-01 → V1-02 bağlandı.',
  ],
  ['a weld leaves its seam', () => unlinkWeld('V:0:1'), () => weldOn('V:0:1'), ''],
  [
    'a weld joins the request of the day',
    () => addToRequest('V:0:1'),
    () => [view().requests.map(({ no, items }) => [no, items.length]), marksOn('V:0:1')],
    [[['NDT-2026-03-14-01', 1]], [['request', undefined, undefined]]],
    'V1-01 → NDT-2026-03-14-01 talebine eklendi.',
  ],
  [
    'a film by a clause',
    () => addRuleMark('V:0:2', 'v10', { x: 0, y: 700.4 }),
    () => marksOn('V:0:2'),
    [['rule', 700, undefined]],
  ],
  [
    'a film on a segment',
    () => answering(addManualMark('HS:0:1', 'full'), ' AY '),
    () => marksOn('H:0'),
    [['manual', undefined, 'HS:0:1']],
  ],
  [
    'a film across a junction',
    () => answering(addJunction(topOf('V:0:2')), ''),
    () => marksOn('V:0:2'),
    [['junction', 2400, undefined]],
  ],
  [
    'a film is dragged',
    () => markH.onMove(ruleFilm(), 'V:0:2', 900),
    markStates,
    expect.arrayContaining([expect.objectContaining({ pos: 900, seam: 'V:0:2' })]),
    'Spot taşındı: 900 mm.',
  ],
  [
    'a film gets its place by a number',
    () => answering(askPosition(ruleFilm()), '812,6', 'AY'),
    markStates,
    expect.arrayContaining([expect.objectContaining({ pos: 813, movedBy: 'AY' })]),
  ],
  [
    'a film is dismissed by somebody without a name',
    () => answering(dismiss(ruleFilm()), ' Çift film ', null),
    markStates,
    expect.arrayContaining([
      expect.objectContaining({ dismissed: { reason: 'Çift film', at: expect.stringMatching(/^2026-03-14T/) } }),
    ]),
  ],
  [
    'the unit in fit-up stands',
    () => doStep('finish'),
    () => tank().erection?.['C:1'],
    { state: 'erected', fitupDate: '2026-03-14', erectedDate: '2026-03-14' },
    'K2 → Kuruldu (14.03.2026). Geri al: Ctrl+Z.',
  ],
  ['a unit is begun', () => setUnit('C:2', 'fitup'), () => tank().erection?.['C:2']?.fitupDate, '2026-03-14'],
  ['who has erected a unit', () => noteUnit('C:0', { by: 'AY' }), () => tank().erection?.['C:0']?.by, 'AY'],
  [
    'a course on top',
    doAddCourse,
    () => tank().courses.length,
    4,
    'Tasarımın üstüne kuşak eklendi (planlı). Mevcut plakalar ve veriler değişmedi.',
  ],
  ['a planned course goes', () => answering(doRemoveCourse(2), true), () => tank().courses.length, 2],
  [
    'an opening is dragged',
    () => openingH.onMove('m1', { angle: 12.5, elevation: 950 }),
    () => tank().openings.map(({ pos, elevation }) => [pos, elevation]),
    [[{ mode: 'angle', angle: 12.5 }, 950]],
    'M1 taşındı: 12,5° · kot 950 mm (dikişe göre konum → açıya çevrildi) — aralık kontrolleri güncellendi (geri al: Ctrl+Z).',
  ],
  [
    'a code',
    () => commitEdit({ kind: 'seam', key: 'V:0:3', x: 0, y: 0, value: 'V1-03' }, ' S-3 '),
    () => seamEntry(tank(), 'V:0:3').code,
    'S-3',
  ],
  ['an origin', () => setOrigin('V:0:3', 'repaired'), () => seamEntry(tank(), 'V:0:3').origin, 'repaired'],
  ['an option of the standard', () => setRules({ bottomTest: 'LT' }), () => tank().ndtRules?.bottomTest, 'LT'],
  ['the roof', addRoof, () => tank().roof?.type, 'cone'],
  ['another tag', () => answering(renameUnit(), ' TK-2 '), () => view().tanks?.map(({ tag }) => tag), ['T-01', 'TK-2']],
  ['the tank goes', () => answering(removeUnit(), 't-02'), () => view().tanks?.map(({ tag }) => tag), ['T-01']],
])('%s, and one step takes it back', async (_, act, shown, wanted, toast) => {
  // Holding the reference is enough, as the projects are replaced and not changed in place. After
  // the undo they are compared by content; an act that made two undo steps would leave one behind
  // and fail.
  const before = store().projects;
  await act();
  expect(shown()).toEqual(wanted);
  expect(toasts()).toEqual(toast ? [toast] : []);
  await store().undo();
  expect(store().projects).toEqual(before);
});

test('a film that was dismissed is restored', async () => {
  // The key is taken before the dismissal and stays valid, because a dismissed film remains in the
  // plan. That is how `restoreMark` can find it.
  const key = ruleFilm();
  await answering(dismiss(key), 'Çift film', 'AY');
  expect(shownTank()?.model.plan.marks.find((mark) => mark.key === key)?.status).toBe('dismissed');
  restoreMark(key);
  expect(shownTank()?.model.plan.marks.find((mark) => mark.key === key)?.status).toBe('due');
});

test('a click opens the weld of a seam, or asks for one on the segment below the pointer', async () => {
  const { getState: map } = useTankMap;
  const [segment] = layoutOf(tank()).segments.filter(({ seam }) => seam === 'H:0');
  // The seam `H:0` consists of segments, so a click needs a point to tell which one is meant: this
  // lies 10 past the start of the first, at the top of the lowest course.
  const point = { x: (segment?.spans[0]?.x0 ?? 0) + 10, y: 2400 };
  seamH.onClick('V:0:1');
  expect(map()).toMatchObject({ drawer: 'V1-01', askAdd: null });
  seamH.onClick('H:0', point);
  expect(map().askAdd).toEqual({ key: segment?.key, code: segment?.code });
  // Once a weld lies there, the same click opens it instead of asking.
  await seamH.onDropWeld('H:0', 'Braket');
  seamH.onClick('H:0', point);
  expect(map().drawer).toBe('Braket');

  addToLog('V:0:3', true); // from now on nobody is asked
  seamH.onClick('V:0:4');
  expect(weldOn('V:0:4')).toBe(map().drawer);
  addToLog('V:0:3'); // a colleague was faster
  expect(map().drawer).toBe(weldOn('V:0:3'));
});

test('where nobody is asked, a click makes a weld, and a double one makes none', () => {
  // Timeouts are faked here too, since a click waits to see whether a second one follows.
  // `forgetClick` drops the waiting click, so running the timers makes nothing; without it the
  // same `openSeam` makes the weld.
  vi.useFakeTimers({ toFake: ['Date', 'performance', 'setTimeout', 'clearTimeout'] });
  addToLog('V:0:3', true);
  openSeam('V:0:4');
  forgetClick();
  vi.runAllTimers();
  expect([weldOn('V:0:4'), useTankMap.getState().drawer]).toEqual([undefined, null]);
  openSeam('V:0:4');
  vi.runAllTimers();
  expect(weldOn('V:0:4')).toBe(useTankMap.getState().drawer);
});

test('a request lands where it was asked for, whatever is opened while its number is fetched', async () => {
  const { id } = view();
  let give: (no: string) => void = () => {};
  // Keeps `resolve` in `give`, so that the test decides when the number arrives. The act has to
  // ask for it before it first waits, or `give` would still be the empty function.
  allocateNumbersBy(() => new Promise((resolve) => (give = resolve)));
  const adding = addToRequest('V:0:1');
  store().addProject('Başka');
  give('NDT-2026-03-14-07');
  await adding;
  // The view now shows the project added meanwhile, which must stay without requests; the first
  // one is found by the id kept at the start.
  expect(view().requests).toEqual([]);
  const asked = store().projects.find((project) => project.id === id);
  expect(asked?.requests.map(({ no, items }) => [no, items.map(({ weldId }) => weldId)])).toEqual([
    ['NDT-2026-03-14-07', ['V1-01']],
  ]);
  // Both tanks have a seam with this key, so the counts 0 and 1 prove that the mark went to T-02.
  expect(asked?.tanks?.map((one) => seamEntry(one, 'V:0:1').marks?.length ?? 0)).toEqual([0, 1]);
});

test.each<[string, act: () => unknown]>([
  ['a second film across a junction', async () => answering(addJunction(topOf('V:0:2')), '')],
  ['a dismissal without a reason', () => answering(dismiss(ruleFilm()), '  ')],
  ['a question that is cancelled', () => answering(addManualMark('V:0:2', 'full'), null)],
  ['a course with an opening', () => answering(doRemoveCourse(0), true)],
  ['a tag that was mistyped', () => answering(removeUnit(), 'T-01')],
  ['a mark that is none of the rules', () => markH.onMove('gone', 'V:0:2', 1)],
  ['a seam that is gone', () => addToLog('V:9:1')],
])('%s changes nothing', async (name, act) => {
  // The first row needs a junction film that is already there. It is recognised by its name, so
  // renaming the row means changing this line as well.
  if (name.startsWith('a second')) await answering(addJunction(topOf('V:0:2')), '');
  const before = store().projects;
  await act();
  // Asks for the very same object: even an equal copy, written without need, would fail.
  expect(store().projects).toBe(before);
});

test('what a user may not do is not told as done', async () => {
  useLan.setState({ status: testStatus({ me: {} }) });
  const before = store().projects;
  // No question is answered in this loop, so each act has to be refused before it asks; one that
  // waited for an answer would hold up the test.
  for (const act of [
    () => addToLog('V:0:3'),
    () => addToRequest('V:0:1'),
    () => doStep('finish'),
    doAddCourse,
    () => addJunction(topOf('V:0:2')),
    renameUnit,
  ])
    await act();
  expect(store().projects).toBe(before);
  // Wants at least one toast, and errors only: silence would leave the set empty, and a reported
  // success would add another value to it.
  expect(new Set(told.mock.calls.map(([, isError]) => isError))).toEqual(new Set([true]));
  expect(useTankMap.getState().drawer).toBeNull();
});

test('a result that was chosen by mistake goes back to its film', () => {
  // Two films set by hand, at 600 and 1800, give the results several films to move between.
  for (const pos of [600, 1800])
    store().changeTank(view().id, 'T-02', (now) => changed(now, { tank: withFilm(now.tank, pos) }));
  const film = (id: string, result: 'accept' | 'reject') => ({ id, method: 'RT' as const, cycle: 0, result, date: id });
  const ndt = [film('2026-03-02', 'reject'), film('2026-03-03', 'accept'), film('2026-03-04', 'accept')];
  store().updateWeld('V1-01', (weld) => ({ ...weld, ndt }));
  const films = () =>
    (shownTank()?.model.plan.bySeam.get('V:0:1') ?? []).flatMap(({ method, key, resultId }) =>
      method === 'RT' && resultId ? [[key, resultId]] : [],
    );
  // Before anything is bound by hand, this is how the plan itself deals the results to the films.
  const before = films();
  const accepted = before.find(([, result]) => result === '2026-03-03')?.[0] ?? '';
  // The film that held the accepted result of 3 March gets the rejected one of 2 March, which
  // changes the pairs. `bindInOrder` withdraws that choice, and the pairs have to be exactly those
  // from before.
  bindResult(accepted, '2026-03-02');
  expect(films()).not.toEqual(before);
  bindInOrder(accepted);
  expect(films()).toEqual(before);
});

test('a junction film keeps its result when another film gets its own back', async () => {
  const top = topOf('V:0:1');
  await answering(addJunction(top), '');
  const ndt = [2, 3].map((day) => {
    const date = `2026-03-0${day}`;
    return { id: date, method: 'RT' as const, cycle: 0, result: 'accept' as const, date };
  });
  store().updateWeld('V1-01', (weld) => ({ ...weld, ndt }));
  addToLog(top.seg ?? '');
  // Lists only the results in use: a film without one adds an empty array, which `flatMap` drops.
  // Both must still be there after the rule film was bound and released, so the junction film has
  // not lost its own.
  const films = () =>
    shownTank()
      ?.model.plan.bySeam.get('V:0:1')
      ?.flatMap(({ resultId }) => resultId ?? []);
  expect(films()).toEqual(['2026-03-02', '2026-03-03']);
  bindResult(ruleFilm('V:0:1'), '2026-03-02');
  bindInOrder(ruleFilm('V:0:1'));
  expect(films()).toEqual(['2026-03-02', '2026-03-03']);
});
