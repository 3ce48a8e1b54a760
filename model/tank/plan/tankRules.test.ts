/*
 * Checks which welds the rules of a tank hold back, which films they ask for and how the marks
 * stand, starting from small projects with short weld histories. weld() turns a string of steps
 * into a weld, projectOf() puts welds and tanks into a project, and rulesOf(), filmsOf() and
 * reasonsOf() read the plan and the gates back. Tests that follow films through several states
 * derive a later project from the result of syncFilmIds, because the tank carries the stored
 * numbers and places of films from one state to the next. A state built afresh would have lost
 * them.
 */
import { expect, test } from 'vitest';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { type NdtResult, newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { derivedRequirements, statusGates, weldStatusIn } from '#model/weldlog/status/tankGates.ts';
import { projectView, withTanks } from '#model/weldlog/tankViews.ts';
import { syncTankLinks } from '../links/syncTankLinks.ts';
import { dismissMark, linkMarkResult, moveMark } from '../marks/markState.ts';
import { addMark, addUserMark } from '../marks/storedMarks.ts';
import { defaultTank, normalizeTank, type TankDefinition } from '../record/tank.ts';
import { trialCourse } from '../rules/trialRun.fixture.ts';
import { syncFilmIds } from './filmIds.ts';
import { registerTankRules } from './registerTankRules.ts';
import { tankRuleModelFor } from './tankRuleModel.ts';
import { tankRulesOf } from './tankRules.ts';

// Runs while the module loads. Vitest calls the bodies of the tests after that, so they find the
// rules registered whatever their order.
registerTankRules();

/** Two courses with eight plates each; nothing is in fit-up. */
const smallTank = (over: Partial<TankDefinition> = {}) =>
  defaultTank({
    courses: [trialCourse({ thickness: 10 }), trialCourse({ thickness: 10, startOffset: 5000 })],
    ...over,
  });

/** "VT+ RT- MT?": the results of a weld as it was first welded; after "R" those after its repair. */
function weld(weldNo: string, steps = '', over: Partial<WeldRecord> = {}): WeldRecord {
  // The number of repairs so far is the cycle of the results that follow. For V1-01, "VT+ RT- R
  // VT+" gives the results "V1-01 0" and "V1-01 1" in cycle 0, the repair r0 with cycle 1, and
  // "V1-01 2" in cycle 1. An "R" uses up no number of a result, so tests can name results by their
  // place among the examinations.
  const [ndt, repairs]: [NdtResult[], WeldRecord['repairs'][number][]] = [[], []];
  // Splitting an empty string gives one empty step. The filter drops it, so a weld without steps
  // has no results.
  for (const step of steps.split(' ').filter(Boolean)) {
    // For the step "R" this lookup finds nothing, which does no harm: that branch pushes a repair
    // and does not read the result.
    const result = ({ '+': 'accept', '-': 'reject', '?': 'pending' } as const)[step.at(-1) as '+'];
    if (step === 'R') repairs.push({ id: `r${repairs.length}`, cycle: repairs.length + 1 });
    else ndt.push({ id: `${weldNo} ${ndt.length}`, method: step.slice(0, -1) as 'RT', cycle: repairs.length, result });
  }
  // The lists come after the overrides, so "over" can change the id, date, welders or tank of a
  // weld but not its results or repairs. A test that needs results with dates of their own has to
  // spread the finished weld and replace ndt there.
  return newWeld({ id: weldNo, weldNo, date: '2025-03-01', welders: 'A', ...over, ndt, repairs });
}

const projectOf = (tanks: TankDefinition | readonly TankDefinition[], ...welds: WeldRecord[]): WeldLogProject =>
  withTanks(newProject('P', { id: 'p', welds }), [tanks].flat());

const rulesOf = (project: WeldLogProject) => tankRulesOf(project, project.tank as TankDefinition);
/**
 * Undefined means that the weld has no gate at all, and the tests rely on this to tell a released
 * weld from one that is held back.
 */
const reasonsOf = (project: WeldLogProject, id: string) =>
  statusGates(project)
    .get(id)
    ?.reasons.map(({ tr }) => tr);

test('a weld waits for the examinations of its seam, whatever is said of its course', () => {
  // The tank has no course in fit-up, and the weld is accepted by its own results. The gate keeps
  // that as the base and lowers the status to ndtPending because of the missing film.
  const project = projectOf(smallTank(), weld('V1-01', 'VT+'));
  expect(statusGates(project).get('V1-01')).toEqual({
    status: 'ndtPending',
    base: 'accepted',
    reasons: [
      { tr: 'API 650 8.1.2.2 a RT spotu çekilmedi — V1-01/1', en: 'API 650 8.1.2.2 a RT spot not taken — V1-01/1' },
    ],
  });
});

/**
 * The number, place and status go into one string, so a film that keeps its number but moves along
 * the seam fails the comparison too.
 */
const filmsOf = (project: WeldLogProject, on: string) =>
  rulesOf(project).plan.marks.flatMap(({ seam, filmId, pos, status }) =>
    seam === on && filmId ? [`${filmId} @${pos} ${status}`] : [],
  );
/**
 * Meant to be spread over a tank, where it replaces the whole erection record. A later state must
 * therefore name the courses of the earlier one again, as in fitup('C:0', 'C:1').
 */
const fitup = (...units: string[]) => ({
  erection: Object.fromEntries(units.map((unit) => [unit, { state: 'fitup' as const }])),
});

test('a film stays where it was taken when the next course makes a junction of the end of its seam', () => {
  const first = syncFilmIds(projectOf(smallTank(fitup('C:0')), weld('V1-01', 'VT+ RT+')));
  expect(filmsOf(first, 'V:0:1')).toEqual(['V1-01/1 @1200 accept']);
  const tank = { ...(first.tank as TankDefinition), ...fitup('C:0', 'C:1') };
  const both = ['V1-01/1 @1200 accept', 'V1-01/2 @2400 due'];
  expect(filmsOf(syncFilmIds(withTanks(first, [tank])), 'V:0:1')).toEqual(both);
  // Also when somebody chooses the result that it has got.
  const chosen = linkMarkResult(tank, 'auto:V:0:1:RT:first3m', 'V1-01 1');
  // "V1-01 1" is the RT result, since the VT before it took number 0. Linking it by hand to the
  // mark that now asks for the junction must not pull the film from 1200 up to 2400.
  expect(filmsOf(syncFilmIds(withTanks(first, [chosen])), 'V:0:1')).toEqual(both);
  const deleted = withTanks({ ...first, welds: [weld('V1-01', 'VT+')] }, [tank]);
  // The place of a taken film counts as long as its result is on the weld. With the RT gone, the
  // film at 1200 disappears, and the junction film at 2400 takes number 1 instead of 2.
  expect(filmsOf(syncFilmIds(deleted), 'V:0:1')).toEqual(['V1-01/1 @2400 due']);
});

test('the junction films that a tank needs at least stay on their seams when a thinner course begins', () => {
  const courses = [trialCourse({ thickness: 10 }), trialCourse({ thickness: 8, startOffset: 5000 })];
  const lower = smallTank({ courses, ...fitup('C:0', 'C:1') });
  const welds = [weld('V1-01', 'VT+ RT+'), weld('V1-02', 'VT+ RT+ RT+')];
  const first = syncFilmIds(projectOf(lower, ...welds));
  const films = filmsOf(first, 'V:0:2');
  expect(films).toEqual(['V1-02/1 @1689 accept', 'V1-02/2 @2400 accept']);
  // The stored films come along with the tank of the first state; the new weld on the course above
  // is what could shift them.
  const next = { ...first, welds: [...welds, weld('V2-01', 'VT+', { date: '2025-04-01' })] };
  expect(filmsOf(syncFilmIds(next), 'V:0:2')).toEqual(films);
});

test('a film that was moved along its seam and taken there is no junction film: another one is asked for at once', () => {
  const numbers = ['V1-01', 'V1-02'];
  // Both states are built with the same weld numbers and welders, A for the first and B for the
  // second, so they differ in nothing but the added RT result.
  const films = (done: string) => numbers.map((no, at) => weld(no, done, { welders: 'AB'[at] }));
  const moved = moveMark(smallTank(fitup('C:0', 'C:1')), 'auto:V:0:1:RT:first3m', 'V:0:1', 900);
  const first = syncFilmIds(projectOf(moved, ...films('VT+')));
  const taken = syncFilmIds({ ...first, welds: films('VT+ RT+') });
  expect(filmsOf(taken, 'V:0:1')).toEqual(['V1-01/1 @900 accept', 'V1-01/2 @2400 due']);
});

test('two junction films that were taken are enough for the tank', () => {
  const courses = [trialCourse({ thickness: 10 }), trialCourse({ thickness: 8, startOffset: 5000 })];
  const numbers = ['V1-01', 'V1-02'];
  // The first films lie along their seams: there was no junction yet.
  const along = numbers.map((no) => weld(no, 'VT+ RT+'));
  // With the first course alone in fit-up, the one RT of each weld is stored as a film along its
  // seam. The second RT, added once the next course stands, is then free for the junction at 2400.
  const first = syncFilmIds(projectOf(smallTank({ courses, ...fitup('C:0') }), ...along));
  const tank = { ...(first.tank as TankDefinition), ...fitup('C:0', 'C:1') };
  const welds = numbers.map((no) => weld(no, 'VT+ RT+ RT+'));
  const second = syncFilmIds(withTanks({ ...first, welds }, [tank]));
  expect(filmsOf(second, 'V:0:2').at(-1)).toBe('V1-02/2 @2400 accept');
  const above = ['V2-01', 'V2-02'].map((no) => weld(no, 'VT+', { date: '2025-04-01' }));
  // The thinner course still gets one film, at the lower end of V:1:1. The empty list for V:1:2 is
  // what shows that the two junction films below were counted.
  const next = syncFilmIds({ ...second, welds: [...welds, ...above] });
  expect(['V:1:1', 'V:1:2'].map((seam) => filmsOf(next, seam))).toEqual([['V2-01/1 @0 due'], []]);
});

// biome-ignore format: one line is one weld
test.each([
  ['VT+',                 'ndtPending',       'accepted',         ['RT spotu çekilmedi — V1-01/1']],
  ['',                    'ndtPending',       'ndtPending',       ['RT spotu çekilmedi — V1-01/1', 'VT %100 yapılmadı — V1-01']],
  ['VT+ RT?',             'ndtPending',       'accepted',         ['RT spotu değerlendirme bekliyor — V1-01/1']],
  ['VT+ RT+',             'accepted',         undefined,          undefined],
  ['VT- RT+',             'repairRequired',   undefined,          undefined],
  // Beside the reject two more films are to be taken.
  ['VT+ RT- R',           'repairRequired',   'repairNdtPending', ['RT spotu çekilmedi — V1-01/1', 'RT spotu red — V1-01/2-R1', 'RT spotu çekilmedi — V1-01/3']],
  ['VT+ RT- R VT+ RT+',   'repairNdtPending', 'repairOk',         ['RT spotu çekilmedi — V1-01/1', 'RT spotu çekilmedi — V1-01/3']],
  ['VT+ RT- RT+ RT+ R VT+ RT+', 'repairOk',   undefined,          undefined],
  // They can be taken after the repair too, besides the one that looks at it again.
  ['VT+ RT- R VT+ RT+ RT+', 'repairNdtPending', 'repairOk',         ['RT spotu çekilmedi — V1-01/3']],
  ['VT+ RT- R VT+ RT+ RT+ RT+', 'repairOk',   undefined,          undefined],
  ['VT+ RT- R VT+ RT- RT+ RT+', 'repairNdtPending', 'repairOk',     ['RT spotu çekilmedi — V1-01/1', 'RT spotu çekilmedi — V1-01/3']],
])('a weld with %j', (steps, status, base, reasons) => {
  // A row without base and reasons expects no gate, even where the weld itself needs a repair. The
  // rows with a reject build on each other: after "RT- R VT+ RT+" the repaired film 2 is settled
  // and films 1 and 3 are still to be taken. One more RT+ settles film 1, and a second one film 3.
  const one = weld('V1-01', steps);
  const project = projectOf(smallTank(), one);
  expect([weldStatusIn(project, one), statusGates(project).get(one.id)?.base]).toEqual([status, base]);
  expect(reasonsOf(project, one.id)?.map((reason) => reason.replace(/^API 650 \S+( a| \/ \S+)? /, ''))).toEqual(reasons);
});

const SEGMENTS = [1, 2, 3, 4, 5, 6, 7, 8].map((n) => `SB-0${n}`);
const markOf = (project: WeldLogProject, key: string) => rulesOf(project).plan.marks.find((mark) => mark.key === key);

// biome-ignore format: one line is one seam
test.each<[string, Record<string, string>, string, string[]]>([
  ['nothing is welded',                 {},                                                             'planned',  []],
  ['one segment is done',               { 'SB-01': 'VT+ MT+' },                                         'due',      []],
  ['one is done, another lacks MT',     { 'SB-01': 'VT+ MT+', 'SB-02': 'VT+' },                         'due',      ['SB-02']],
  ['one is examined after a repair',    { 'SB-01': 'VT- R VT+ MT+' },                                   'due',      []],
  ['one is examined twice after it',      { 'SB-01': 'VT- R VT+ MT- MT+', 'SB-02': 'VT+ MT+' },            'due',      []],
  ['one is rejected',                   { 'SB-01': 'VT+ MT+', 'SB-02': 'VT+ MT- R' },                   'reject',   ['SB-02']],
  ['all are done',                      Object.fromEntries(SEGMENTS.map((no) => [no, 'VT+ MT+'])),      'accept',   []],
  ['all are done, one after a repair',  Object.fromEntries(SEGMENTS.map((no, at) => [no, at ? 'VT+ MT+' : 'VT+ MT- R VT+ MT+'])), 'repaired', []],
])('a long seam that is welded plate by plate: %s', (_, welded, status, held) => {
  const project = projectOf(smallTank(), ...Object.entries(welded).map(([no, steps]) => weld(no, steps)));
  // One mark stands for the whole seam: it stays due until all eight segments are done, a reject
  // on one of them makes it a reject, and one repair among them turns accept into repaired.
  if (status !== 'planned') expect(markOf(project, 'auto:SB:MT:sb')?.status).toBe(status);
  expect([...statusGates(project).keys()]).toEqual(held);
  // The log may also list the seam as a whole, which nobody welds.
  const listed = { ...project, welds: [...project.welds, weld('SB', '', { date: '' })] };
  // The weld of the seam as a whole may have a gate of its own. It is left out here, because the
  // point is that listing it changes nothing for the segments.
  expect([...statusGates(listed).keys()].filter((id) => id !== 'SB')).toEqual(held);
  if (held.length > 0) expect(reasonsOf(project, 'SB-02')).toHaveLength(1);
});

test('a spot on a segment with a weld of its own does not hold back the weld of the whole seam', () => {
  const tank = addUserMark(smallTank(), 'H:0', { extent: 'spot', pos: 20_000 });
  const [seam, segment] = [weld('H1', 'VT+'), weld('H1-02', 'VT+')];
  // Hides the outer filmsOf within this test. It gives the codes of the missing films for each
  // weld, in the order in which the welds are passed.
  const filmsOf = (...welds: WeldRecord[]) => {
    const project = projectOf(tank, ...welds);
    return welds.map(({ id }) => reasonsOf(project, id)?.map((reason) => reason.split(' — ')[1]));
  };
  // Three films are missing in both cases. Alone, H1 waits for all of them; once H1-02 is entered,
  // that weld takes over two and H1 keeps one.
  expect(filmsOf(seam)).toEqual([['H1-08/1', 'H1-02/1', 'H1-03/1']]);
  expect(filmsOf(seam, segment)).toEqual([['H1-03/1'], ['H1-02/1', 'H1-02/2']]);
});

// The film of the junction bears the code of the vertical seam; the horizontal one has another of its own.
// biome-ignore format: one line is one way to record them
test.each<[string, string, object]>([
  ['VT+',     'VT+ RT+ RT+', {}],
  ['VT+',     'VT+ RT+',     { 'H1-01': ['spotu çekilmedi — H1-01/1'] }],
  ['VT+ RT+', 'VT+',         { 'V1-01': ['kesişim filmi çekilmedi — V1-01/1'], 'H1-01': ['spotu çekilmedi — H1-01/1', 'kesişim filmi çekilmedi — V1-01/1'] }],
])('the film of a junction is recorded with its horizontal weld: %j, %j', (vertical, horizontal, held) => {
  // The horizontal weld needs two films, and its first RT goes to the junction: with one, its own
  // spot is still missing. An RT on the vertical weld does not stand in for the junction film, and
  // without that film both welds are held back.
  const project = projectOf(smallTank(), weld('V1-01', vertical), weld('H1-01', horizontal));
  const reasons = ['V1-01', 'H1-01'].map((id) => [id, reasonsOf(project, id)?.map((reason) => reason.split('RT ')[1])]);
  expect(Object.fromEntries(reasons.filter(([, found]) => found))).toEqual(held);
});

test('a film keeps its result, whatever is entered for an earlier day', () => {
  const film = (id: string, date: string) => ({ id, method: 'RT', cycle: 0, result: 'accept', date }) as const;
  const before = syncFilmIds(projectOf(smallTank(), { ...weld('H1-01', 'VT+'), ndt: [film('b', '2026-03-05')] }));
  const [known] = before.welds;
  const filmed = before.tank && tankRulesOf(before, before.tank).plan.marks.find(({ resultId }) => resultId === 'b');
  if (!known || !filmed) throw new Error('The film has no mark.');
  // The result "a" is earlier by date and also comes first in the list. Matching results to marks
  // afresh by either order would give it the place of "b"; the stored link prevents that.
  const project = syncFilmIds({ ...before, welds: [{ ...known, ndt: [film('a', '2026-03-01'), ...known.ndt] }] });
  expect(markOf(project, filmed.key)).toMatchObject({ resultId: 'b', filmId: filmed.filmId });
});

test('a rejected film of a junction stays one when the plate above it gets a weld of its own', () => {
  const erection = { 'C:0': { state: 'erected' }, 'C:1': { state: 'erected' } } as const;
  const before = syncFilmIds(projectOf(smallTank({ erection }), weld('V1-01', 'VT+ RT-')));
  // The new horizontal weld brings an accepted RT of its own. The junction mark must keep the
  // rejected result of V1-01 all the same, or the reject would vanish from the plan.
  const project = syncFilmIds({ ...before, welds: [...before.welds, weld('H1-01', 'VT+ RT+')] });
  const film = { junction: true, seg: 'HS:0:1', status: 'reject', resultId: 'V1-01 1' };
  expect(markOf(before, 'auto:V:0:1:RT:first3m')).toMatchObject(film);
  expect(markOf(project, 'auto:V:0:1:RT:first3m')).toMatchObject(film);
});

test('a spot that is no film is judged by what the weld says of its method', () => {
  const tank = addUserMark(smallTank(), 'V:0:1', { method: 'PT', extent: 'spot', pos: 500 });
  // The reason names the weld without a film number, since numbers belong to films. The RT+
  // settles the film of the seam but says nothing about the PT.
  expect(reasonsOf(projectOf(tank, weld('V1-01', 'VT+ RT+')), 'V1-01')).toEqual(['PT spotu çekilmedi — V1-01']);
  expect(statusGates(projectOf(tank, weld('V1-01', 'VT+ RT+ PT+'))).size).toBe(0);
});

test('damaged entries take nothing else with them', () => {
  const seamData = {
    'V:0:1': null,
    'V:0:2': { code: 7, marks: [null, { key: 'manual:V:0:2:RT:1', pos: 'x' }] },
    SB: 7,
  };
  const project = projectOf(smallTank({ seamData, markState: { 'auto:V:0:1:RT:first3m': 7 } }), weld('V1-01'));
  // The mark with the unreadable position is kept, not dropped: it gets a usable place and film
  // and is numbered like others.
  expect(markOf(project, 'manual:V:0:2:RT:1')).toMatchObject({ pos: 1200, film: 150, filmId: 'V1-02/1' });
  expect(syncFilmIds(project).tank?.markState).toMatchObject({ 'auto:V:0:1:RT:first3m': { film: 1 } });
});

test('the requirement of a weld follows from its marks', () => {
  let tank = smallTank({ ndtRules: { shellBottom: 'PT' } });
  for (const pos of [300, 900]) tank = addUserMark(tank, 'V:0:1', { extent: 'spot', pos, at: '' });
  const request = { key: 'request:V:0:1:UT:1', method: 'UT', extent: 'spot', auto: false } as const;
  tank = addMark(tank, 'V:0:1', { ...request, source: { kind: 'request', requestNo: 'NDT-1' } });
  tank = addMark(tank, 'V:0:2', { ...request, source: { kind: 'import' } });
  tank = addUserMark(tank, 'V:0:3', { extent: 'full', at: '' });
  // With both of its rule marks dismissed, V:0:2 has no percentage and its text says that there
  // are no marks, yet the imported UT still counts as a method.
  for (const key of ['RT:lowRand', 'VT:vt']) tank = dismissMark(tank, `auto:V:0:2:${key}`, 'double');
  const requirements = derivedRequirements(
    projectOf(tank, ...['V1-01', 'V1-02', 'V1-03', 'SB-01'].map((no) => weld(no))),
  );
  const [spot, look] = ['RT spot (API 650 8.1.2.2 a)', '(API 650 7.3.2.1 / 8.5.2)'];
  // VT appears in the text but not among the methods. The 19 percent agree with three RT spots of
  // 150 on a seam of 2400: 450 / 2400 is 18.75 percent.
  expect([...requirements.values()]).toEqual([
    {
      ...{ methods: ['RT', 'UT'], percent: 19, seam: 'V:0:1' },
      text: {
        tr: `RT spot ×2 (elle) · ${spot} · VT %100 ${look} · UT (talep NDT-1)`,
        en: `RT spot ×2 (manual) · ${spot} · VT 100% ${look} · UT (talep NDT-1)`,
      },
    },
    {
      ...{ methods: ['UT'], percent: null, seam: 'V:0:2' },
      text: { tr: 'işaret yok · UT (içe aktarma)', en: 'no marks · UT (içe aktarma)' },
    },
    expect.objectContaining({ methods: ['RT'], percent: 100 }),
    expect.objectContaining({ methods: ['PT'], percent: null, seam: 'SBS:1' }),
  ]);
});

const note = (project: WeldLogProject, text: string): WeldLogProject => ({
  ...project,
  welds: project.welds.map((one) => ({ ...one, note: text })),
});

test('while nothing in them changes, gates and requirements stay the very same', () => {
  const one = projectOf([smallTank()], weld('V1-01', 'VT+'), weld('V1-02', 'VT+'));
  const two = withTanks(one, [smallTank(), smallTank({ id: 'tank-2', tag: 'T-02' })]);
  for (const project of [one, two]) {
    const [gates, requirements] = [statusGates(project), derivedRequirements(project)];
    // note() replaces every weld object, so the same gates can come back only if the rules are
    // found again by what matters in the welds, not by the identity of the project.
    const edited = syncFilmIds(syncTankLinks(note(project, 'x')));
    for (const next of [edited, projectView(edited, 'tank-2')]) {
      expect(statusGates(next)).toBe(gates);
      expect(derivedRequirements(next)).toBe(requirements);
    }
    // The counterpart: a new result must not be answered from what was kept, and V1-01 is
    // released.
    const examined = { ...project, welds: [weld('V1-01', 'VT+ RT+'), weld('V1-02', 'VT+')] };
    expect([...statusGates(examined).keys()]).toEqual(['V1-02']);
  }
});

test('each of several tanks has its own welds', () => {
  const tanks = [smallTank(), smallTank({ id: 'tank-2', tag: 'T-02' })];
  // Both welds bear the number V1-01; the id and the tank tell them apart.
  const other = weld('V1-01', '', { id: 'b', tankId: 'tank-2' });
  const project = projectOf(tanks, weld('V1-01'), other);
  expect([...statusGates(project).keys()]).toEqual(['V1-01', 'b']);
  expect(tankRuleModelFor(project, tanks[1] as TankDefinition).links.bySeam.get('V:0:1')).toBe(other);
});

test('films keep their numbers, and storing these changes nothing else', () => {
  // The links are synced first, so that syncFilmIds has nothing but film numbers left to store.
  const before = syncTankLinks(projectOf(smallTank(), weld('V1-01', 'VT+ RT-'), weld('V1-02'), weld('H1-03')));
  const { plan } = rulesOf(before);
  const after = syncFilmIds(before);
  expect(syncFilmIds(after)).toBe(after);
  // The very same plan is expected, not an equal one: keepRules hands the rules on to the tank
  // that now holds the numbers.
  expect(rulesOf(after).plan).toBe(plan);
  // Worked out anew from the file it is the same.
  const file = JSON.parse(JSON.stringify(after)) as WeldLogProject;
  // Parsing makes new objects, for which no rules are kept, so the plan is really worked out again
  // and can only be equal.
  const tank = normalizeTank(file.tank) as TankDefinition;
  expect(rulesOf(withTanks(file, [tank])).plan).toEqual(plan);

  const added = withTanks(after, [addUserMark(after.tank as TankDefinition, 'V:0:2', { extent: 'spot', pos: 100 })]);
  const numbers = (project: WeldLogProject) =>
    Object.fromEntries(rulesOf(project).plan.marks.map(({ key, filmId }) => [key, filmId]));
  // The added spot lies near the start of its seam. It may appear as an extra key, but none of the
  // earlier films may be renumbered because of it.
  expect(numbers(syncFilmIds(added))).toMatchObject(numbers(after));
});

test('on an old horizontal seam only the changed segments are examined', () => {
  const seamData = { 'HS:0:1': { origin: 'repaired' }, 'HS:0:2': { origin: 'newNew' } };
  const tank = smallTank({ api653: { enabled: true }, seamData });
  // H1-03 has no RT and its segment no entry in seamData, yet it is not held back.
  const project = projectOf(tank, weld('H1-01', 'VT+ RT+'), weld('H1-02', 'VT+ RT+'), weld('H1-03', 'VT+'));
  expect([...statusGates(project).keys()]).toEqual([]);
  expect(markOf(project, 'auto:653:H:0:hsfull')).toMatchObject({ status: 'accept', also: ['HS:0:1'] });
  expect(markOf(project, 'auto:653:H:0:hsVT')?.status).toBe('accept');
});
