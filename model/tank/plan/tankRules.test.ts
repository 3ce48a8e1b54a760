import { expect, test } from 'vitest';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtMethod, NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { requestWarnings, suggestedMethods, waitsForNdt } from '#model/weldlog/requests/addWelds.ts';
import { weldLogStats } from '#model/weldlog/statistics/weldLogStats.ts';
import {
  derivedRequirements,
  examinationsOf,
  leftOfRepair,
  openExaminations,
  statusGates,
  weldStatusIn,
} from '#model/weldlog/status/tankGates.ts';
import { projectView, withTanks } from '#model/weldlog/tankViews.ts';
import { filmRows } from '../dashboard/filmRows.ts';
import { syncFilmIds } from '../films/filmIds.ts';
import { syncTankLinks } from '../links/syncTankLinks.ts';
import { addRequestMarks } from '../marks/addedMarks.ts';
import { dismissMark } from '../marks/markState.ts';
import { addMark, addUserMark } from '../marks/storedMarks.ts';
import type { TankDefinition } from '../record/tank.ts';
import { marksOn } from './gates.ts';
import { registerTankRules } from './registerTankRules.ts';
import { tankRuleModelFor } from './tankRuleModel.ts';
import { on, projectOf, rulesOf, smallTank, thickTank, weld, withWeld } from './trialWelds.ts';

registerTankRules();

const reasonsOf = (project: WeldLogProject, id: string) =>
  statusGates(project)
    .get(id)
    ?.reasons.map(({ tr }) => tr);

test('a weld waits for the examinations of its seam, whatever is said of its course', () => {
  const project = projectOf(smallTank(), weld('V1-01', 'VT+'));
  expect(statusGates(project).get('V1-01')).toEqual({
    status: 'ndtPending',
    base: 'accepted',
    reasons: [
      { tr: 'API 650 8.1.2.2 a RT spotu çekilmedi — V1-01/1', en: 'API 650 8.1.2.2 a RT spot not taken — V1-01/1' },
    ],
  });
});

// biome-ignore format: one line is one weld
test.each([
  ['VT+',                 'ndtPending',       'accepted',         ['RT spotu çekilmedi — V1-01/1']],
  ['',                    'ndtPending',       'ndtPending',       ['RT spotu çekilmedi — V1-01/1', 'VT %100 yapılmadı — V1-01']],
  ['VT+ RT?',             'ndtPending',       'ndtPending',       ['RT spotu değerlendirme bekliyor — V1-01/1']],
  ['VT+ RT+',             'accepted',         undefined,          undefined],
  ['VT- RT+',             'repairRequired',   undefined,          undefined],
  // Beside the reject two more films are to be taken.
  ['VT+ RT- R',           'repairNdtPending', 'repairNdtPending', ['RT spotu çekilmedi — V1-01/1', 'RT spotu red — V1-01/2-R1', 'RT spotu çekilmedi — V1-01/3', 'VT %100 yapılmadı — V1-01']],
  ['VT+ RT- R VT+ RT+',   'repairNdtPending', 'repairOk',         ['RT spotu çekilmedi — V1-01/1', 'RT spotu çekilmedi — V1-01/3']],
  ['VT+ RT- RT+ RT+ R VT+ RT+', 'repairOk',   undefined,          undefined],
  // They can be taken after the repair too, besides the one that looks at it again.
  ['VT+ RT- R VT+ RT+ RT+', 'repairNdtPending', 'repairOk',         ['RT spotu çekilmedi — V1-01/3']],
  ['VT+ RT- R VT+ RT+ RT+ RT+', 'repairOk',   undefined,          undefined],
  // Rejected again, its place is repaired again, whatever the others show.
  ['VT+ RT- R VT+ RT- RT+ RT+', 'repairRequired', undefined,        undefined],
  ['VT+ RT- R VT+ RT- RT+ RT+ R VT+ RT+', 'repairOk', undefined,    undefined],
  // Nobody had asked for the second one.
  ['VT+ RT+ RT-',         'repairRequired',   undefined,          undefined],
  ['VT+ RT+ RT- RT?',     'repairRequired',   undefined,          undefined],
  // The second film was there before.
  ['VT+ RT+ RT+ RT- R VT+ RT+', 'repairNdtPending', 'repairOk',   ['RT spotu çekilmedi — V1-01/1', 'RT spotu çekilmedi — V1-01/3']],
  ['VT+ RT+ RT?',         'ndtPending',       'ndtPending',       ['RT spotu değerlendirme bekliyor — V1-01']],
])('a weld with %j', (steps, status, base, reasons) => {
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
  ['one is rejected',                   { 'SB-01': 'VT+ MT+', 'SB-02': 'VT+ MT- R VT+' },               'reject',   ['SB-02']],
  ['all are done',                      Object.fromEntries(SEGMENTS.map((no) => [no, 'VT+ MT+'])),      'accept',   []],
  ['all are done, one after a repair',  Object.fromEntries(SEGMENTS.map((no, at) => [no, at ? 'VT+ MT+' : 'VT+ MT- R VT+ MT+'])), 'repaired', []],
])('a long seam that is welded plate by plate: %s', (_, welded, status, held) => {
  const project = projectOf(smallTank(), ...Object.entries(welded).map(([no, steps]) => weld(no, steps)));
  if (status !== 'planned') expect(markOf(project, 'auto:SB:MT:sb')?.status).toBe(status);
  expect([...statusGates(project).keys()]).toEqual(held);
  // The log may also list the seam as a whole, which nobody welds.
  const listed = { ...project, welds: [...project.welds, weld('SB', '', { date: '' })] };
  expect([...statusGates(listed).keys()].filter((id) => id !== 'SB')).toEqual(held);
  if (held.length > 0) expect(reasonsOf(project, 'SB-02')).toHaveLength(1);
});

test('a spot on a segment with a weld of its own does not hold back the weld of the whole seam', () => {
  const tank = addUserMark(smallTank(), 'H:0', { extent: 'spot', pos: 20_000 });
  const [seam, segment] = [weld('H1', 'VT+'), weld('H1-02', 'VT+')];
  const filmsOf = (...welds: WeldRecord[]) => {
    const project = projectOf(tank, ...welds);
    return welds.map(({ id }) => reasonsOf(project, id)?.map((reason) => reason.split(' — ')[1]));
  };
  expect(filmsOf(seam)).toEqual([['H1-08/1', 'H1-02/1', 'H1-03/1']]);
  expect(filmsOf(seam, segment)).toEqual([['H1-03/1'], ['H1-02/1', 'H1-02/2']]);
});

// The film of the junction bears the code of the vertical seam; the horizontal one has another of its own.
// biome-ignore format: one line is one pair of welds
test.each<[string, string, Record<string, string[]>]>([
  ['VT+ RT+', 'VT+ RT+',     {}],
  ['VT+ RT+', 'VT+',         { 'H1-01': ['spotu çekilmedi — H1-01/1'] }],
  ['VT+',     'VT+ RT+ RT+', {}],
  ['VT+',     'VT+ RT+',     { 'V1-01': ['kesişim filmi çekilmedi — V1-01/1'], 'H1-01': ['kesişim filmi çekilmedi — V1-01/1'] }],
  ['VT+',     'VT+',         { 'V1-01': ['kesişim filmi çekilmedi — V1-01/1'], 'H1-01': ['spotu çekilmedi — H1-01/1', 'kesişim filmi çekilmedi — V1-01/1'] }],
  ['VT+ RT- R VT+ RT+', 'VT+ RT+', { 'V1-01': ['spotu çekilmedi — V1-01/1'], 'H1-01': ['spotu çekilmedi — H1-01/2', 'spotu çekilmedi — H1-01/3'] }],
])('the film of a junction is recorded with either of its welds: %j, %j', (vertical, horizontal, held) => {
  const project = projectOf(smallTank(), weld('V1-01', vertical), weld('H1-01', horizontal));
  const reasons = ['V1-01', 'H1-01'].map((id) => [id, reasonsOf(project, id)?.map((reason) => reason.split('RT ')[1])]);
  expect(Object.fromEntries(reasons.filter(([, found]) => found))).toEqual(held);
});

// "*": it is only listed, not welded.
// biome-ignore format: one line is one pair of welds
test.each<[string, string, string[]]>([
  ['SB VT+ MT+',             'SB-02 VT+',           ['accepted', 'ndtPending']],
  ['SB VT-',                 'SB-02 *',             ['repairRequired', 'ndtPending']],
  ['SB *',                   'SB-02 VT-',           ['ndtPending', 'repairRequired']],
  ['V1-01 VT+ RT+ RT+ RT-',  'H1-01 *',             ['repairRequired', 'ndtPending']],
  // The film of a junction may be reported with a ring that was welded at once.
  ['V1-01 VT+ RT+ RT+',      'H1 VT+ RT+ RT+ RT+',  ['accepted', 'ndtPending']],
])('each weld is judged by its own examinations: %s, %s', (...row) => {
  const welds = row.slice(0, 2).map((text) => {
    const [no = '', ...steps] = `${text}`.split(' ');
    return steps[0] === '*' ? weld(no, '', { date: '' }) : weld(no, steps.join(' '));
  });
  const project = projectOf(thickTank(), ...welds);
  expect(welds.map((one) => weldStatusIn(project, one))).toEqual(row[2]);
});

test('a spot that is no film is judged by what the weld says of its method', () => {
  const tank = addUserMark(smallTank(), 'V:0:1', { method: 'PT', extent: 'spot', pos: 500 });
  expect(reasonsOf(projectOf(tank, weld('V1-01', 'VT+ RT+')), 'V1-01')).toEqual(['PT spotu çekilmedi — V1-01']);
  expect(statusGates(projectOf(tank, weld('V1-01', 'VT+ RT+ PT+'))).size).toBe(0);
});

// biome-ignore format: one line is one weld of the annular ring
test.each<[string, WeldRecord['ndtRequired'], string]>([
  ['VT+ RT+ LT+', ['VB'],       'accepted'],
  ['VT+ RT+',     ['VB'],       'ndtPending'],
  ['VT+ RT+ LT+', ['VB', 'PT'], 'ndtPending'],
])('a leak test that the tank has replaced by another holds nobody back: %s, own %j', (steps, ndtRequired, status) => {
  const one = { ...weld('A-01', steps), ndtRequired };
  const project = projectOf(smallTank({ ndtRules: { bottomTest: 'LT' } }), one);
  expect(weldStatusIn(project, one)).toBe(status);
  expect(examinationsOf(project, one)).not.toContain('VB');
});

test('once a repair is in order, the tests of the tank are due again', () => {
  const [repaired, sound] = [weld('SB-01', 'VT- R'), weld('SB-01', 'VT- R VT+')];
  expect(examinationsOf(projectOf(smallTank(), repaired), repaired)).toEqual(['VT', 'MT']);
  const project = projectOf(smallTank(), sound);
  expect([examinationsOf(project, sound), suggestedMethods(sound, project)]).toEqual([['VT', 'MT'], ['MT']]);
});

// biome-ignore format: one line is one state of the weld
test.each<[string, string[]]>([
  ['VT+ RT- R',         []],
  ['VT+ RT- R RT+',     ['VT']],
  ['VT+ RT- R RT+ VT+', []],
  ['VT+ RT- R VT+ RT-', []],
])('a repair that one examination has accepted tells which it still waits for: %s', (steps, left) => {
  const one = weld('V1-01', steps);
  expect(leftOfRepair(projectOf(smallTank(), one), one)).toEqual(left);
});

// biome-ignore format: one line is one state of the weld
test.each<[string, string, string, NdtMethod[]]>([
  ['V1-01', 'VT+ RT- R',           'VT due',      ['VT', 'RT']],
  ['V1-01', 'VT+ RT- R VT?',       'VT taken',    ['VT', 'RT']],
  ['V1-01', 'VT+ RT- R VT+',       'VT accept',   ['RT']],
  ['V1-01', 'VT+ RT- R VT- R',     'VT reject',   ['VT', 'RT']],
  ['V1-01', 'VT- R VT+ RT- R',     'VT due',      ['VT', 'RT']],
  ['V1-01', 'VT- R VT+ RT- R VT+', 'VT repaired', ['RT']],
  ['SB-01', 'VT- MT+ R',           'MT accept',   ['VT']],
])('after a repair the plan asks for what the log asks for: %s %s', (no, steps, standing, open) => {
  const one = weld(no, steps);
  const project = projectOf(smallTank(), one);
  const { plan, links } = rulesOf(project);
  expect(marksOn(plan, links.seamOfWeld.get(no) ?? '').map(({ method, status }) => `${method} ${status}`)).toContain(standing);
  expect(openExaminations(project, one)).toEqual(open);
});

test('a weld does not wait for a film that lies across a seam that isn’t welded', () => {
  const one = weld('V1-01', 'VT+ RT+');
  const erection = { 'C:0': { state: 'erected' }, 'C:1': { state: 'fitup' } } as const;
  const taken = { result: 'V1-01 1', cycle: 0, seam: 'V:0:1', pos: 1200 };
  const markState = { 'auto:V:0:1:RT:first3m': { taken } };
  const waits = (...others: WeldRecord[]) => {
    const project = projectOf(smallTank({ erection, markState }), one, ...others);
    return [weldStatusIn(project, one), waitsForNdt(one, project)];
  };
  expect([waits(), waits(weld('H1-01'), weld('H1-02'))]).toEqual([
    ['ndtPending', false],
    ['ndtPending', true],
  ]);
});

test('a weld waits for its next film after the first one was accepted', () => {
  const waits = (tank: TankDefinition, steps: string) => {
    const one = weld('V1-01', steps);
    return waitsForNdt(one, projectOf(tank, one));
  };
  const spot = { method: 'RT', extent: 'spot' } as const;
  const tank = addUserMark(addUserMark(smallTank(), 'V:0:1', { ...spot, pos: 500 }), 'V:0:1', { ...spot, pos: 1500 });
  expect(['RT+', 'VT+ RT+', 'VT+ RT+ RT+ RT+ RT+'].map((steps) => waits(tank, steps))).toEqual([true, true, false]);
});

test('a rejected junction film is repaired on the weld that has reported it, and the other one waits for that', () => {
  const seen = (steps: string) => {
    const [one, along] = [weld('V1-01', steps), weld('H1', 'VT+')];
    const project = projectOf(thickTank(), one, along);
    const warnings = requestWarnings(project, one, 'RT').map(({ kind }) => kind);
    return [weldStatusIn(project, along), waitsForNdt(one, project), warnings];
  };
  expect(seen('VT+ RT+ RT+ RT-')).toEqual(['ndtPending', true, ['repairPending']]);
  expect(seen('VT+ RT+ RT+ RT- R')).toEqual(['ndtPending', true, []]);
  expect(seen('VT+ RT+ RT+ RT- R RT- R')).toEqual(['ndtPending', true, []]);
  expect(seen('VT+ RT+ RT+ RT- R RT+')).toEqual(['ndtPending', true, []]); // its VT is open, too
});

test('a rejected film counts in the reject rate, though others of the weld were accepted after it', () => {
  const rate = (tank: TankDefinition | readonly []) =>
    weldLogStats(projectOf(tank, weld('V1-01', 'VT+ RT- RT+'))).rejectRate;
  expect([rate(thickTank()), rate([])]).toEqual([100, 100]);
  // Cut out, it has left its seam to another weld.
  const cut = { ...weld('V1-01', 'VT+ RT- RT+'), repairs: [{ id: 'r', cycle: 1, cutOut: true }] };
  const tank = thickTank({ seamData: { 'V:0:1': { weldId: 'V1-01A' } } });
  expect(weldLogStats(projectOf(tank, cut, weld('V1-01A'))).rejectRate).toBe(100);
});

test('damaged entries take nothing else with them', () => {
  const seamData = {
    'V:0:1': null,
    'V:0:2': { code: 7, marks: [null, { key: 'manual:V:0:2:RT:1', pos: 'x' }] },
    SB: 7,
  };
  const project = projectOf(smallTank({ seamData, markState: { 'auto:V:0:1:RT:first3m': 7 } }), weld('V1-01'));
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
  for (const key of ['RT:lowRand', 'VT:vt']) tank = dismissMark(tank, `auto:V:0:2:${key}`, 'double');
  const requirements = derivedRequirements(
    projectOf(tank, ...['V1-01', 'V1-02', 'V1-03', 'SB-01'].map((no) => weld(no))),
  );
  const [spot, look] = ['RT spot (API 650 8.1.2.2 a)', '(API 650 7.3.2.1 / 8.5.2)'];
  expect([...requirements.values()]).toEqual([
    {
      ...{ methods: ['RT', 'UT'], due: ['RT', 'UT'], percent: 19, seam: 'V:0:1' },
      text: {
        tr: `RT spot ×2 (elle) · ${spot} · VT %100 ${look} · UT (talep NDT-1)`,
        en: `RT spot ×2 (manual) · ${spot} · VT 100% ${look} · UT (request NDT-1)`,
      },
    },
    {
      ...{ methods: ['UT'], due: ['UT'], percent: null, seam: 'V:0:2' },
      text: { tr: 'işaret yok · UT (içe aktarma)', en: 'no marks · UT (import)' },
    },
    expect.objectContaining({ methods: ['RT'], percent: 100 }),
    expect.objectContaining({ methods: ['PT'], percent: null, seam: 'SBS:1' }),
  ]);
});

test('a request holds its weld until it is done, by a film of the plan where one is due', () => {
  const request = { requestNo: 'NDT-2025-03-02-01', date: '2025-03-03' };
  const ask = (tank: TankDefinition, key: string) => addRequestMarks(tank, key, ['RT'], request.requestNo);
  const old = ['V:0:1', 'V:0:2'].reduce(ask, smallTank({ api653: { enabled: true } }));
  const tank = addUserMark(old, 'V:0:1', { extent: 'spot', pos: 900, at: request.date });
  const state = (id: string, steps: string) => {
    const one = weld(id, steps);
    const examined = { ...one, ndt: one.ndt.with(-1, { ...(one.ndt.at(-1) as NdtResult), ...request }) };
    const project = projectOf(tank, examined);
    const films = filmRows(tankRuleModelFor(project, tank)).filter(({ code }) => code === id);
    return [weldStatusIn(project, examined), ...films.map(({ filmId, mark }) => `${filmId} ${mark.status}`)];
  };
  expect(state('V1-02', 'VT+')).toEqual(['ndtPending', 'V1-02/1 due']);
  expect(state('V1-02', 'VT+ RT+')).toEqual(['accepted', 'V1-02/1 accept']);
  expect(state('V1-02', 'VT+ RT- R VT+ RT+')).toEqual([
    'repairNdtPending',
    ...['V1-02/1 due', 'V1-02/2-R1 repaired', 'V1-02/3 due'],
  ]);
  expect(state('V1-01', 'VT+')).toEqual(['ndtPending', 'V1-01/2 due', 'V1-01/1 due']);
  expect(state('V1-01', 'VT+ RT+')).toEqual(['accepted', 'V1-01/1 accept']);
});

test('what a request has rejected is over once its repair is accepted, though nobody has asked for that', () => {
  const tank = addRequestMarks(smallTank(), 'V:0:1', ['PT'], 'NDT-1');
  const states = ['VT+ RT+ PT-', 'VT+ RT+ PT- R VT+', 'VT+ RT+ PT- R VT+ PT+', 'VT+ RT+ PT- R VT+ PT-'].map((steps) => {
    const one = weld('V1-01', steps);
    const asked = { ...(one.ndt[2] as NdtResult), requestNo: 'NDT-1' };
    const examined = { ...one, ndt: one.ndt.with(2, asked) };
    return weldStatusIn(projectOf(tank, examined), examined);
  });
  expect(states).toEqual(['repairRequired', 'repairNdtPending', 'repairOk', 'repairRequired']);
});

test('the film of a request has its number and place for good', () => {
  const tank = addRequestMarks(smallTank(), 'V:0:3', ['RT'], 'NDT-1', '2025-03-03');
  const daily = (no: string, steps: string) => {
    const one = weld(no, steps);
    return { ...one, ndt: one.ndt.map((result, at) => ({ ...result, date: `2025-03-0${at + 1}` })) };
  };
  const listed = (project: WeldLogProject) =>
    filmRows(tankRuleModelFor(project, project.tank as TankDefinition)).flatMap(({ filmId, pos = '', mark }) =>
      filmId.startsWith('V1-03/') ? [`${filmId} ${pos} ${mark.status}`] : [],
    );
  const first = syncFilmIds(projectOf(tank, daily('V1-03', 'VT+ RT+')));
  const taken = syncFilmIds(withWeld(first, 'V1-03', daily('V1-03', 'VT+ RT+ RT+')));
  const later = weld('H1-03', 'VT+', { date: '2025-03-04' });
  const more = syncFilmIds(syncTankLinks({ ...taken, welds: [...taken.welds, later] }, taken));
  // Nobody has said where it was taken.
  const examined = ['V1-03/2  accept', 'V1-03/1 1200 accept'];
  expect([first, taken, more].map(listed)).toEqual([
    ['V1-03/2  due', 'V1-03/1 1200 accept'],
    examined,
    [...examined, 'V1-03/3 2400 due'],
  ]);
});

test('a film that a user asks for is none that was there before', () => {
  const [old, at] = [projectOf(smallTank(), weld('V1-01', 'VT+ RT+ RT+')), '2025-03-05T08:00:00.000Z'];
  const before = { ...old, welds: old.welds.map((one) => ({ ...one, ndt: one.ndt.map(on('2025-03-04')) })) };
  const asked = withTanks(before, [addUserMark(smallTank(), 'V:0:1', { extent: 'spot', pos: 900, at })]);
  const [one] = asked.welds as [WeldRecord];
  const film = on('2025-03-05')({ ...(one.ndt.at(-1) as NdtResult), id: 'next' });
  const taken = { ...asked, welds: [{ ...one, ndt: [...one.ndt, film] }] };
  expect([before, asked, taken].map((project) => weldStatusIn(project, project.welds[0] as WeldRecord))).toEqual([
    'accepted',
    'ndtPending',
    'accepted',
  ]);
});

test('the shell-to-bottom weld is examined when all its segments are, and each is told its own result', () => {
  const rest = Array.from({ length: 6 }, (_, at) => weld(`SB-0${at + 3}`, 'VT+ MT+'));
  const state = (second: string, third: string) => {
    const { plan } = rulesOf(projectOf(smallTank(), weld('SB-01', second), weld('SB-02', third), ...rest));
    const { done, due, rejected } = plan.summary.find(({ id }) => id === 'SB') ?? {};
    const own = ['SBS:1', 'SBS:2'].map((key) => marksOn(plan, key).find(({ method }) => method === 'MT')?.status);
    return [done, due, rejected, ...own];
  };
  expect(state('VT+', 'VT+ MT-')).toEqual([0, 1, 1, 'due', 'reject']);
  expect(state('VT+ MT+', 'VT+ MT-')).toEqual([1, 0, 1, 'accept', 'reject']);
  expect(state('VT+ MT+', 'VT+ MT- R VT+ MT+')).toEqual([1, 0, 0, 'accept', 'repaired']);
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
    const edited = syncFilmIds(syncTankLinks(note(project, 'x')));
    for (const next of [edited, projectView(edited, 'tank-2')]) {
      expect(statusGates(next)).toBe(gates);
      expect(derivedRequirements(next)).toBe(requirements);
    }
    const examined = { ...project, welds: [weld('V1-01', 'VT+ RT+'), weld('V1-02', 'VT+')] };
    expect([...statusGates(examined).keys()]).toEqual(['V1-02']);
  }
});

test('each of several tanks has its own welds', () => {
  const tanks = [smallTank(), smallTank({ id: 'tank-2', tag: 'T-02' })];
  const other = weld('V1-01', '', { id: 'b', tankId: 'tank-2' });
  const project = projectOf(tanks, weld('V1-01'), other);
  expect([...statusGates(project).keys()]).toEqual(['V1-01', 'b']);
  expect(tankRuleModelFor(project, tanks[1] as TankDefinition).links.bySeam.get('V:0:1')).toBe(other);
});

test('on an old horizontal seam only the changed segments are examined', () => {
  const seamData = { 'HS:0:1': { origin: 'repaired' }, 'HS:0:2': { origin: 'newNew' } };
  const tank = smallTank({ api653: { enabled: true }, seamData });
  const project = projectOf(tank, weld('H1-01', 'VT+ RT+'), weld('H1-02', 'VT+ RT+'), weld('H1-03', 'VT+'));
  expect([...statusGates(project).keys()]).toEqual([]);
  expect(markOf(project, 'auto:653:H:0:hsfull')).toMatchObject({ status: 'accept', also: ['HS:0:1'] });
  expect(markOf(project, 'auto:653:H:0:hsVT')?.status).toBe('accept');
});
