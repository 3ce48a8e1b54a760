import { expect, test } from 'vitest';
import { editWelds } from '../edits/projectEdits.ts';
import type { NdtRequestItem } from '../record/ndtRequest.ts';
import type { WeldLogProject } from '../record/project.ts';
import { type NdtMethod, type NdtResult, newWeld, type WeldRecord } from '../record/weld.ts';
import { setBasicRepairState } from '../status/basicLog.ts';
import { answeredRows, openRowsOf } from '../status/openRows.ts';
import { weldStatusIn } from '../status/tankGates.ts';
import { addRepair, addResult, setResult } from '../status/weldResults.ts';
import { askedAnew, isRowInDoubt, itemProblems } from './answers.ts';
import { carryOver, carryOverSuggestions } from './carryOver.ts';
import { changeRequest, followResults, withRowsCorrected } from './followResults.ts';
import { pasteAnswers } from './pasteAnswers.ts';
import { removeLastRepair, removeRequestItem } from './removal.ts';
import { createRequest } from './requestList.ts';
import { applyItemToWeld } from './rowResult.ts';
import {
  answer,
  ask,
  carried,
  corrected,
  FRIDAY,
  idOf,
  MONDAY,
  repaired,
  rowsOf,
  shown,
  site,
  TUESDAY,
  together,
  yes,
} from './testSite.ts';

test('a corrected row changes its result and nothing beside it', () => {
  const attachments = [{ ref: 'ndt-rapor/1/r.pdf', name: 'r.pdf', size: 1, addedAt: '' }];
  let project = answer(ask(site('w'), MONDAY, ['w']), MONDAY, yes('reject', { reportNo: 'R-1', defects: '2011' }));
  project = editWelds(project, ['w'], (weld) => setResult(weld, 'RT', 'reject', 0, { attachments, operator: 'Can' }));
  // Another film takes back no reject.
  const later = { id: 'n', method: 'RT', cycle: 0, result: 'accept' } as const;
  project = editWelds(project, ['w'], (weld) => ({ ...weld, ndt: [...weld.ndt, later] }));
  const corrected = answer(project, MONDAY, { reportNo: 'R-2', defects: '' }, 0, FRIDAY);
  expect(shown(corrected)).toBe('repairRequired RT0- RT0+');
  const result = corrected.welds[0]?.ndt[1];
  expect(result).toMatchObject({ reportNo: 'R-2', date: MONDAY, operator: 'Can', attachments, company: 'X-Ray' });
  expect(result).not.toHaveProperty('defects');
});

// biome-ignore format: a table is read by columns
test.each<[string, string, string]>([
  ['a wrong answer is put right',       '1+ 2- 1- 1+', 'repairRequired RT0+ RT0-'],
  ['an answer is taken back and given', '1+ 2- 1? 1+', 'repairRequired RT0+ RT0-'],
  ['the older film is accepted late',   '2- 1+',       'repairRequired RT0+ RT0-'],
  ['the older film is rejected late',   '2+ 1-',       'repairRequired RT0- RT0+'],
  ['the later film accepts',            '1- 2+',       'repairRequired RT0- RT0+'],
])('two requests for the same film: %s', (_, answers, status) => {
  const asked = ask(ask(site('w'), MONDAY, ['w']), TUESDAY, ['w'], 'RT');
  const answered = answers.split(' ').reduce((project, said) => {
    const verdict = said[1] === '?' ? ({ done: '' } as const) : yes(said[1] === '+' ? 'accept' : 'reject');
    return answer(project, said[0] === '1' ? MONDAY : TUESDAY, verdict);
  }, asked);
  expect(shown(answered)).toBe(status);
});

test('two people who answer the same row make one film', () => {
  const asked = ask(site('w'), MONDAY, ['w']);
  const said = (result: 'accept' | 'reject') => answer(asked, MONDAY, yes(result));
  expect(shown(together(asked, said('reject'), said('accept')))).toBe('repairRequired RT0-');
  expect(shown(together(asked, said('accept'), said('reject')))).toBe('accepted RT0+');
});

test('a film has an id that no other film of its row has had: repairs and tanks know it by that', () => {
  const rejected = answer(ask(site('w'), MONDAY, ['w']), MONDAY, yes('reject'));
  const withRepair = editWelds(rejected, ['w'], (weld) => addRepair(weld));
  const deleted = editWelds(rejected, ['w'], (weld) => setResult(weld, 'RT', ''));
  const open = [
    answer(rejected, MONDAY, { done: '' }),
    answer(rejected, MONDAY, { done: 'no', reason: 'weather' }),
    followResults(deleted, rejected),
    ...rowsOf(withRepair, MONDAY).map((item) => askedAnew(withRepair, item)),
  ];
  const filmOf = ({ welds }: WeldLogProject) => welds[0]?.ndt.at(-1)?.id;
  for (const project of open) expect(filmOf(answer(project, MONDAY, yes('reject')))).not.toBe(filmOf(rejected));
});

test('an answer takes the place of a pending result, and withdraws its own', () => {
  const asked = editWelds(ask(site('w'), MONDAY, ['w']), ['w'], (weld) => setResult(weld, 'RT', 'pending'));
  const rejected = answer(asked, MONDAY, yes('reject', { reportNo: 'R-1', defects: '2011', location: '0–50' }));
  expect(shown(rejected)).toBe('repairRequired RT0-');
  const undone = answer(rejected, MONDAY, { done: 'no', reason: 'weather' });
  expect(shown(undone)).toBe('ndtPending');
  const row = rowsOf(undone, MONDAY)[0];
  expect(row).toMatchObject({ done: 'no', result: '', reportNo: 'R-1', reason: 'weather' });
  expect(row).not.toHaveProperty('defects');
  expect(rowsOf(answer(undone, MONDAY, { done: 'yes' }), MONDAY)[0]).not.toHaveProperty('reason');
});

test('a result that is corrected in the log is corrected in its row, and stays what it is', () => {
  const accepted = answer(ask(site('w'), MONDAY, ['w']), MONDAY, yes('accept', { resultNote: 'x' }));
  const rejected = editWelds(accepted, ['w'], (weld) => setResult(weld, 'RT', 'reject', 0, { defects: '2011' }));
  const followed = followResults(rejected, accepted);
  expect(rowsOf(followed, MONDAY)).toMatchObject([{ done: 'yes', result: 'reject', defects: '2011', resultNote: 'x' }]);
  // Older files hold rows that still say what was corrected, until they are read.
  expect([withRowsCorrected(rejected), withRowsCorrected(followed)]).toEqual([followed, followed]);
  for (const project of [followed, rejected]) {
    const reported = answer(project, MONDAY, { reportNo: 'R-1' });
    expect(reported.welds[0]?.ndt[1]).toMatchObject({ result: 'reject', defects: '2011', note: 'x', reportNo: 'R-1' });
    expect(rowsOf(reported, MONDAY)).toMatchObject([{ result: 'reject', defects: '2011', reportNo: 'R-1' }]);
  }
  const deleted = editWelds(accepted, ['w'], (weld) => setResult(weld, 'RT', ''));
  for (const project of [followResults(deleted, accepted), deleted])
    expect(shown(answer(project, MONDAY, { resultNote: 'y' }))).toBe('ndtPending');
  const open = followResults(deleted, accepted);
  expect([open, withRowsCorrected(deleted)].map((project) => rowsOf(project, MONDAY)[0])).toMatchObject([
    { done: '', result: '' },
    { done: 'yes', result: '' },
  ]);
  expect(carryOverSuggestions(open, TUESDAY)).toHaveLength(1);
  expect(rowsOf(withRowsCorrected(deleted), MONDAY)[0]?.resultNote).toContain('Kabul / Accept'); // nobody was told
});

test('a row shows the film that was entered in the log in its place, and corrects that very film', () => {
  const asked = ask(site('w'), MONDAY, ['w']);
  const film = { date: TUESDAY, reportNo: 'R-1' };
  const log = editWelds(asked, ['w'], (weld) => setResult(weld, 'RT', 'accept', 0, film));
  const second = editWelds(log, ['w'], (weld) => addResult(weld, 'RT', { ...film, result: 'reject' }));
  const rowIn = (project: WeldLogProject) => project.requests.flatMap((one) => answeredRows(project, one));
  expect([rowIn(asked), rowIn(log), rowIn(second)]).toMatchObject([
    [{ done: '', result: '' }],
    [{ done: 'yes', result: 'accept', reportNo: 'R-1' }],
    [{ done: 'yes', result: 'reject', reportNo: 'R-1' }], // of several films a reject counts
  ]);
  const typed = answer(log, MONDAY, { result: 'reject' });
  const block = { lines: [['Red', 'R-1']], ids: [idOf(log, MONDAY)], columns: ['result', 'reportNo'] };
  for (const corrected of [typed, pasteAnswers(log, MONDAY, block, FRIDAY).project]) {
    expect(shown(corrected)).toBe('repairRequired RT0-');
    expect(rowsOf(corrected, MONDAY)).toMatchObject([{ done: 'yes', result: 'reject', reportNo: 'R-1' }]);
    expect(corrected.welds[0]?.ndt[1]).toMatchObject(film);
  }
});

test('a row that is emptied is open, whatever was entered in the log after its answer', () => {
  const accepted = answer(ask(site('w'), MONDAY, ['w']), MONDAY, yes('accept', { reportNo: 'R-1' }));
  const film = { date: TUESDAY, reportNo: 'R-2', result: 'accept' } as const;
  const both = editWelds(accepted, ['w'], (weld) => addResult(weld, 'RT', film));
  for (const empty of [{ result: '' }, { done: '' }] as const) {
    const open = answer(both, MONDAY, empty);
    expect(open.requests.flatMap((one) => answeredRows(open, one))).toMatchObject([{ result: '' }]);
    expect(open.welds.map((weld) => [openRowsOf(open, weld).length, weld.ndt.at(-1)])).toMatchObject([[1, film]]);
  }
});

const rejected = yes('reject', { reportNo: 'R-1', defects: '2011', location: '0–50' });

// biome-ignore format: a table is read by columns
test.each<[string, Partial<NdtRequestItem>[], 'accept' | 'reject', string, string]>([
  ['a verdict taken back',         [rejected, { result: '' }],                                 'reject', 'reject R-1 2011 0–50', 'reject'],
  ['one that was wrong',           [rejected, { result: '' }],                                 'accept', 'accept R-1',           'accept'],
  ['an answer taken back',         [rejected, { done: '' }],                                   'accept', 'accept R-1',           'accept'],
  ['"no" by mistake',              [rejected, { done: 'no' }, { done: 'yes' }],                'reject', 'reject R-1',           'reject'],
  ['a number taken back',          [{ done: 'yes', reportNo: 'R-5' }, { done: '' }],           'accept', 'accept R-5',           'accept'],
  ['a number and a note',          [{ done: 'yes', reportNo: 'R-5' }, { resultNote: 'x' }],    'reject', 'reject R-5 x',         'reject R-5 x'],
  ['another number since',         [rejected, { result: '' }, { reportNo: 'R-5' }],            'accept', 'accept R-5',           'accept R-5'],
])('after %s a verdict takes what stands in its row; in the log only what is no rest of an answer', (_, before, verdict, inRow, inLog) => {
  const open = before.reduce((now, patch) => answer(now, MONDAY, patch), ask(site('w'), MONDAY, ['w']));
  const saidOf = (project: WeldLogProject) => {
    const [row] = project.requests.flatMap((request) => answeredRows(project, request));
    const film = project.welds[0]?.ndt[1];
    return [{ ...row, note: row?.resultNote }, film].map((one) =>
      [one?.result, one?.reportNo, one?.defects, one?.location, one?.note].filter(Boolean).join(' '),
    );
  };
  expect([answer(open, MONDAY, yes(verdict)), corrected(open, verdict)].map(saidOf)).toEqual([
    [inRow, inRow],
    [inLog, inLog],
  ]);
});

test.each<[string, Partial<NdtRequestItem>[], string]>([
  ['what is left of an answer', [rejected, { done: '' }, { done: 'yes' }], 'R-7'],
  ['what was typed for it', [{ done: 'yes', reportNo: 'R-5' }], 'R-5'],
])('a film waits in the log under its number, and the row has another: %s', (_, before, reportNo) => {
  const open = before.reduce((now, patch) => answer(now, MONDAY, patch), ask(site('w'), MONDAY, ['w']));
  const waiting = editWelds(open, ['w'], (weld) => setResult(weld, 'RT', 'pending', 0, { reportNo: 'R-7' }));
  const accepted = answer(waiting, MONDAY, { result: 'accept' });
  expect([accepted.welds[0]?.ndt.length, accepted.welds[0]?.ndt[1]?.reportNo]).toEqual([2, reportNo]);
  expect(rowsOf(accepted, MONDAY)[0]?.reportNo).toBe(reportNo);
});

test('a film whose verdict is open again in the log keeps its number for itself', () => {
  const accepted = answer(ask(site('w'), MONDAY, ['w']), MONDAY, yes('accept', { reportNo: 'R-1' }));
  const edited = (before: WeldLogProject, edit: (weld: WeldRecord) => WeldRecord) =>
    followResults(editWelds(before, ['w'], edit), before);
  const open = edited(accepted, (weld) => setResult(weld, 'RT', 'pending'));
  const other = edited(open, (weld) => addResult(weld, 'RT', { result: 'accept' }));
  expect(other.welds[0]?.ndt.slice(1).map(({ reportNo }) => reportNo)).toEqual(['R-1', undefined]);
  // The row corrects the other film, and takes only that one back.
  const emptied = answer(answer(other, MONDAY, { result: 'reject' }), MONDAY, { result: '' });
  expect(emptied.welds[0]?.ndt).toContainEqual(expect.objectContaining({ reportNo: 'R-1', result: 'pending' }));
});

const enter = (result: 'accept' | 'reject', reportNo?: string) => (weld: WeldRecord) =>
  addResult(weld, 'RT', { result, ...(reportNo && { reportNo }) });
const withoutFilms = (weld: WeldRecord) => ({ ...weld, ndt: weld.ndt.filter(({ method }) => method !== 'RT') });
const withoutFirst = (weld: WeldRecord) => ({ ...weld, ndt: weld.ndt.toSpliced(1, 1) });
const repairedForVt = (weld: WeldRecord) => addRepair(setResult(weld, 'VT', 'reject'));

// biome-ignore format: a table is read by columns
test.each<[string, (((weld: WeldRecord) => WeldRecord) | 'asked again')[], string[], string]>([
  ['another film comes',          [enter('accept'), enter('reject')],                        ['accept R-5', 'reject'], 'reject'],
  ['it is deleted',               [enter('accept'), withoutFilms, enter('reject')],          ['reject'],               'reject'],
  ['the wrong one of two is deleted', [enter('accept'), enter('accept', 'R-6'), withoutFirst], ['accept R-6'],         'accept R-6'],
  ['it is deleted, and the next request has its own', [enter('reject'), (weld) => addRepair(weld), 'asked again', enter('accept', 'R-6'), withoutFirst], ['accept R-6'], ' | accept R-6'],
  ['two come at once',            [(weld) => enter('reject')(enter('accept')(weld))],        ['accept', 'reject'],     'reject R-5'],
  ['one of two has it',           [(weld) => enter('reject')(enter('accept', 'R-5')(weld))], ['accept R-5', 'reject'], 'reject'],
  ['the film is of after a repair',  [repairedForVt, enter('reject')],                       ['reject'],               'reject R-5'],
  ['the film is of before a repair', [repairedForVt, (weld) => setResult(weld, 'RT', 'reject', 0)], ['reject R-5'],    'reject R-5'],
])('a number that its row had before the verdict is that of one film, and stays in the row without one: %s', (_, edits, films, shownThere) => {
  const open = answer(ask(site('w'), MONDAY, ['w']), MONDAY, { done: 'yes', reportNo: 'R-5' });
  const project = edits.reduce(
    (before, edit) =>
      edit === 'asked again' ? ask(before, TUESDAY, ['w']) : followResults(editWelds(before, ['w'], edit), before),
    open,
  );
  const said = (one: Pick<NdtResult | NdtRequestItem, 'result' | 'reportNo'>) => [one.result, one.reportNo].filter(Boolean).join(' ');
  expect(project.welds[0]?.ndt.filter(({ method }) => method === 'RT').map(said)).toEqual(films);
  expect(project.requests.flatMap((request) => answeredRows(project, request)).map(said).join(' | ')).toBe(shownThere);
});

test('a film whose method is corrected in the log answers the row of that method, and its own is open again', () => {
  const both = ask(ask(site('w'), MONDAY, ['w']), TUESDAY, ['w'], 'UT');
  const before = answer(both, MONDAY, yes('accept', { reportNo: 'U-1' }));
  const toUt = (one: NdtResult): NdtResult => (one.reportNo === 'U-1' ? { ...one, method: 'UT' } : one);
  const project = followResults(
    editWelds(before, ['w'], (weld) => ({ ...weld, ndt: weld.ndt.map(toUt) })),
    before,
  );
  const rows = project.requests.flatMap((request) => answeredRows(project, request));
  expect(rows.map(({ method, done, result, reportNo }) => [method, done, result, reportNo])).toEqual([
    ['RT', '', '', undefined],
    ['UT', 'yes', 'accept', 'U-1'],
  ]);
});

test('a row that two computers have answered at once says the reject, and deleting it takes neither film', () => {
  const accepted = answer(ask(site('w'), MONDAY, ['w']), MONDAY, yes('accept'));
  const other = (weld: WeldRecord) =>
    addResult(weld, 'RT', { result: 'reject', reportNo: 'R-1', requestItemId: idOf(accepted, MONDAY) });
  const merged = editWelds(accepted, ['w'], (weld) => ({ ...weld, ndt: [...other(weld).ndt.slice(-1), ...weld.ndt] }));
  const read = withRowsCorrected(merged);
  expect(rowsOf(read, MONDAY)).toMatchObject([{ result: 'reject', reportNo: 'R-1' }]);
  expect(withRowsCorrected(read)).toBe(read);
  expect(shown(removeRequestItem(read, MONDAY, idOf(read, MONDAY)))).toBe(shown(read));
});

test('the results of a request follow its head, apart from those that were corrected', () => {
  let project = answer(ask(site('a', 'b'), MONDAY, ['a', 'b']), MONDAY, yes('accept'));
  project = editWelds(answer(project, MONDAY, yes('accept'), 1), ['b'], (weld) =>
    setResult(weld, 'RT', 'accept', 0, { company: 'Y-Ray' }),
  );
  const next = changeRequest(project, MONDAY, (request) => ({ ...request, company: 'Z-Ray', date: TUESDAY }));
  expect(next.welds.map(({ ndt }) => [ndt[1]?.company, ndt[1]?.requestDate, ndt[1]?.date])).toEqual([
    ['Z-Ray', TUESDAY, MONDAY],
    ['Y-Ray', TUESDAY, MONDAY],
  ]);
});

test('a row that was open while its weld was repaired examines the repair, unless that was made for its own method', () => {
  const repairedFor = (method: NdtMethod) =>
    editWelds(ask(site('w'), MONDAY, ['w']), ['w'], (weld) => addRepair(setResult(weld, method, 'reject')));
  const answered = answer(repairedFor('PT'), MONDAY, yes('reject'));
  expect([shown(answered), rowsOf(answered, MONDAY)[0]?.cycle]).toEqual(['repairRequired PT0- RT1-', 1]);
  expect(shown(answer(repairedFor('RT'), MONDAY, yes('accept')))).toBe('repairNdtPending RT0- RT0+');
  // The answer that has led to the repair is withdrawn and given again.
  const again = answer(answer(repaired(), MONDAY, { done: '' }), MONDAY, yes('reject'));
  expect(shown(again)).toBe('repairNdtPending RT0-');

  const carried = createRequest(repairedFor('PT'), TUESDAY, { id: TUESDAY }).project;
  expect(rowsOf(carryOver(carried, TUESDAY, carryOverSuggestions(carried, TUESDAY)), TUESDAY)[0]?.cycle).toBe(1);
});

test('a row outlives the repair that somebody takes back in the log, and examines the weld as it is then', () => {
  const before = answer(repaired(), TUESDAY, yes('accept'));
  const undone = editWelds(before, ['w'], (weld) => setBasicRepairState(weld, 'none'));
  const project = followResults(undone, before);
  for (const one of [project, withRowsCorrected(undone)]) {
    expect(rowsOf(one, TUESDAY)).toMatchObject([{ result: '', cycle: 0 }]);
    const answered = answer(one, TUESDAY, yes('reject'));
    expect([shown(answered), rowsOf(answered, TUESDAY)[0]?.result]).toEqual(['repairRequired RT0? RT0-', 'reject']);
  }
});

test('a row of a cycle that is gone writes no result', () => {
  const project = removeLastRepair(repaired(), 'w');
  expect([shown(project), rowsOf(project, TUESDAY), rowsOf(project, MONDAY).length]).toEqual([
    'repairRequired RT0-',
    [],
    1,
  ]);
  const weld = project.welds[0] ?? newWeld();
  const request = repaired().requests[1];
  const [item] = request?.items ?? [];
  if (!request || !item) throw new Error('The weld has no row.');
  expect(applyItemToWeld(weld, { ...item, ...yes('accept') }, request)).toBe(weld);
});

// biome-ignore format: a table is read by columns
test.each<[string, Partial<NdtResult>, Partial<NdtRequestItem>, string, true?]>([
  ['told by telephone',        {},                    { reportNo: 'F1' }, 'RT0-'],
  ['in the log by its number', { reportNo: 'F-1' },   { reportNo: 'F-1' }, 'RT0-'],
  ['another one',              { reportNo: 'F-1' },   { reportNo: 'F-2' }, 'RT0- RT0-'],
  ['at another place',         { location: '0–50' },  {},                 'RT0- RT0-'],
  ['older than the request',   { reportNo: 'F-1' },   { reportNo: 'F-1' }, 'RT0- RT1-', true],
])('the answer of a row is about the film that the log has already: %s', (_, known, told, films, isOlder) => {
  const enter = (project: WeldLogProject) =>
    editWelds(project, ['w'], (weld) => setResult(weld, 'RT', 'reject', 0, known));
  const asked = isOlder ? ask(enter(site('w')), MONDAY, ['w'], 'RT') : enter(ask(site('w'), MONDAY, ['w']));
  expect(shown(answer(asked, MONDAY, yes('reject', told)))).toBe(`repairRequired ${films}`);
});

test.each<[string, Partial<NdtRequestItem>[]]>([
  ['its number first', [{ reportNo: 'B' }, { result: 'accept' }]],
  ['its verdict first', [{ result: 'accept' }, { reportNo: 'B' }]],
])(
  'what is typed over a reject that was repaired since is asked about, once for the film of the repair: %s',
  (_, cells) => {
    const inRow = answer(ask(site('w'), MONDAY, ['w']), MONDAY, yes('reject', { reportNo: 'A' }));
    const inLog = corrected(ask(site('w'), MONDAY, ['w']), 'reject', { reportNo: 'A' });
    const carriedOver = carried(ask(site('w'), MONDAY, ['w']), TUESDAY);
    const inNewRow = answer(carriedOver, TUESDAY, yes('reject', { reportNo: 'A' }));
    const row = (project: WeldLogProject) => rowsOf(project, MONDAY)[0] as NdtRequestItem;
    const filmsOf = ({ welds }: WeldLogProject) =>
      welds[0]?.ndt
        .slice(1)
        .map(({ cycle, result, reportNo }) => `${cycle} ${result} ${reportNo}`)
        .sort();
    for (const rejected of [inRow, inLog, inNewRow]) {
      const since = editWelds(rejected, ['w'], (weld) => addRepair(weld));
      const isAsked = (project: WeldLogProject) => cells.map((cell) => isRowInDoubt(project, row(project), cell));
      const next = askedAnew(since, row(since));
      const isElsewhere = rejected !== inRow;
      expect([rejected, since, next].map(isAsked)).toEqual([
        [isElsewhere, isElsewhere],
        [true, true],
        [false, false],
      ]);
      const typed = (project: WeldLogProject) => cells.reduce((now, cell) => answer(now, MONDAY, cell), project);
      const before = typed(askedAnew(since, row(since), 0));
      expect([typed(next), before, typed(since)].map(filmsOf)).toEqual([
        ['0 reject A', '1 accept B'],
        ['0 accept B', '0 reject A'],
        ['0 accept B'], // corrected
      ]);
    }
  },
);

// biome-ignore format: a table is read by columns
test.each<[string, Partial<NdtResult>, Partial<NdtRequestItem>, boolean]>([
  ['another verdict',            { reportNo: 'A' }, { result: 'reject' },  true],
  ['another number',             { reportNo: 'A' }, { reportNo: 'B' },     true],
  ['the same number',            { reportNo: 'A' }, { reportNo: 'a ' },    false],
  ['the number that is missing', {},                { reportNo: 'B' },     false],
  ['a note',                     { reportNo: 'A' }, { resultNote: 'x' },   false],
])('what is typed over a film that a row only shows is asked about where it may be another film: %s', (_, film, cell, isAsked) => {
  const inLog = corrected(ask(site('w'), MONDAY, ['w']), 'accept', film);
  const refused = answer(ask(site('w'), MONDAY, ['w']), MONDAY, { done: 'no' });
  const inNewRow = answer(answer(carried(refused, TUESDAY), TUESDAY, yes('accept', film)), MONDAY, { done: 'yes' });
  for (const project of [inLog, inNewRow]) {
    const [row] = rowsOf(project, MONDAY) as [NdtRequestItem];
    expect(isRowInDoubt(project, row, cell)).toBe(isAsked);
    if (!isAsked) continue;
    const known = project.welds[0]?.ndt.at(-1);
    const own = { reportNo: 'B', result: 'reject' } as const;
    const both = [cell, own].reduce((now, entry) => answer(now, MONDAY, entry), askedAnew(project, row));
    expect(both.welds[0]?.ndt.slice(1)).toEqual(expect.arrayContaining([known, expect.objectContaining(own)]));
    expect(rowsOf(both, MONDAY)).toMatchObject([own]);
    expect(isRowInDoubt(both, rowsOf(both, MONDAY)[0] as NdtRequestItem, { result: 'accept' })).toBe(false);
  }
});

test('an open row is asked about, too, whatever its weld was repaired for', () => {
  const asked = ask(site('w'), MONDAY, ['w']);
  const since = editWelds(asked, ['w'], (weld) => addRepair(setResult(weld, 'PT', 'reject'), { date: TUESDAY }));
  const isAsked = (project: WeldLogProject) => {
    const [row] = rowsOf(project, MONDAY);
    return row && isRowInDoubt(project, row, { result: 'reject' });
  };
  const [row] = rowsOf(since, MONDAY);
  if (!row) throw new Error('The weld has no row.');
  const after = answer(askedAnew(since, row), MONDAY, yes('reject'), 0, FRIDAY);
  const before = answer(since, MONDAY, yes('reject', { cycle: 0 }), 0, FRIDAY);
  expect([after, before].map(({ welds }) => welds[0]?.ndt.at(-1)?.date)).toEqual([FRIDAY, undefined]);
  expect([asked, since, after, before].map(isAsked)).toEqual([false, true, false, false]);
  expect([after, before].map((one) => [shown(one), rowsOf(one, MONDAY)[0]?.cycle])).toEqual([
    ['repairRequired PT0- RT1-', 1],
    ['repairRequired PT0- RT0-', 0],
  ]);
});

test('an open row is asked about, too, once another film was rejected and repaired', () => {
  const asked = ask(ask(site('w'), MONDAY, ['w']), TUESDAY, ['w'], 'RT');
  const rejected = answer(asked, TUESDAY, yes('reject', { reportNo: 'A' }));
  const numbered = answer(
    editWelds(rejected, ['w'], (weld) => addRepair(weld)),
    MONDAY,
    { done: 'yes', reportNo: 'B' },
  );
  const row = (project: WeldLogProject) => rowsOf(project, MONDAY)[0] as NdtRequestItem;
  const next = askedAnew(numbered, row(numbered));
  const isAsked = (project: WeldLogProject) => isRowInDoubt(project, row(project), { result: 'accept' });
  expect([rejected, numbered, next].map(isAsked)).toEqual([false, true, false]);
  expect(answer(next, MONDAY, { result: 'accept' }).welds[0]?.ndt.at(-1)).toMatchObject({ cycle: 1, reportNo: 'B' });
});

test('what examines the repair of one film answers no row that had asked for another before the reject', () => {
  const asked = ask(ask(site('w'), MONDAY, ['w']), TUESDAY, ['w'], 'RT');
  const rejected = answer(asked, TUESDAY, yes('reject'));
  const film = (project: WeldLogProject) => editWelds(project, ['w'], enter('accept', 'R-6'));
  const fixed = editWelds(rejected, ['w'], (weld) => addRepair(weld));
  const openRows = (project: WeldLogProject) => openRowsOf(project, project.welds[0] as WeldRecord).length;
  expect([fixed, film(fixed), film(film(fixed))].map(openRows)).toEqual([1, 1, 0]);
  // Who asks after the reject means its repair.
  const since = editWelds(ask(rejected, FRIDAY, ['w'], 'RT'), ['w'], (weld) => addRepair(weld));
  expect(openRows(film(since))).toBe(1);
});

// biome-ignore format: a table is read by columns
test.each<[Partial<NdtRequestItem>, string[]]>([
  [{},                                              []],
  [{ done: 'no' },                                  ['reasonMissing']],
  [{ done: 'no', reason: 'other', reasonNote: ' ' }, ['reasonNoteMissing']],
  [{ done: 'no', reason: 'weather' },               []],
  [{ done: 'yes' },                                 ['resultMissing']],
  [yes('accept', { reportNo: ' ' }),                ['reportMissing']],
  [yes('accept', { reportNo: 'R-1' }),              []],
])('what is missing in %j', (row, problems) => {
  const project = ask(site('w'), MONDAY, ['w']);
  expect(itemProblems({ ...(rowsOf(project, MONDAY)[0] as NdtRequestItem), ...row })).toEqual(problems);
});

test('log and requests agree on what is still asked for', () => {
  const sound = editWelds(site('w'), ['w'], (weld) => setResult(weld, 'RT', 'accept'));
  const asked = ask(sound, MONDAY, ['w'], 'RT'); // one more film
  const carried = ask(asked, TUESDAY, []);
  const stands = (project: WeldLogProject) => {
    const [weld = newWeld()] = project.welds;
    return `${weldStatusIn(project, weld)} ${openRowsOf(project, weld).length}`;
  };
  const film = { id: 'n', method: 'RT', cycle: 0, result: 'accept' } as const;
  const older = { ...film, date: '2026-02-27' };
  expect(
    [
      asked,
      editWelds(asked, ['w'], (weld) => ({ ...weld, ndt: [...weld.ndt, older] })),
      editWelds(asked, ['w'], (weld) => ({ ...weld, ndt: [...weld.ndt, film] })),
      answer(carryOver(carried, TUESDAY, carryOverSuggestions(carried, TUESDAY)), MONDAY, yes('accept')),
      ask(asked, TUESDAY, ['w'], 'PT'),
      answer(ask(answer(asked, MONDAY, { done: 'no' }), TUESDAY, ['w'], 'RT'), TUESDAY, yes('accept')), // asked once more
    ].map(stands),
  ).toEqual(['ndtPending 1', 'ndtPending 1', 'accepted 0', 'accepted 0', 'ndtPending 2', 'accepted 0']);
});
