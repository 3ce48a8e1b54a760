import { expect, test } from 'vitest';
import { daySummary } from '../daySummary/daySummary.ts';
import { editWelds } from '../edits/projectEdits.ts';
import type { WeldLogProject } from '../record/project.ts';
import { newWeld } from '../record/weld.ts';
import { answeredRows, openRowsOf } from '../status/openRows.ts';
import { addRepair, setResult } from '../status/weldResults.ts';
import { carryOver, carryOverSuggestions } from './carryOver.ts';
import { pasteAnswers } from './pasteAnswers.ts';
import { removeRequest, removeRequestItem } from './removal.ts';
import { createRequest } from './requestList.ts';
import {
  answer,
  ask,
  carried,
  carriedTo,
  corrected,
  FRIDAY,
  idOf,
  MONDAY,
  rowsOf,
  shown,
  site,
  TUESDAY,
  yes,
} from './testSite.ts';

test('what was not done is offered once, until it is examined', () => {
  let project = ask(site('a', 'b', 'c', 'd'), MONDAY, ['a', 'b', 'c', 'd']);
  project = answer(project, MONDAY, { done: 'no', reason: 'access', note: 'iskele' });
  project = answer(project, MONDAY, yes('accept'), 2);
  project = editWelds(project, ['d'], (weld) => addRepair(weld, { cutOut: true }));
  const offered = carryOverSuggestions(project, TUESDAY);
  expect(offered.map(({ weld, kind }) => `${weld.id} ${kind}`)).toEqual(['a notDone', 'b noResult']);
  expect(carryOverSuggestions(project, MONDAY)).toEqual([]);
  const examined = editWelds(project, ['a'], (weld) => setResult(weld, 'RT', 'accept'));
  expect(carryOverSuggestions(examined, TUESDAY).map(({ weld }) => weld.id)).toEqual(['b']);

  project = createRequest(project, TUESDAY, { id: TUESDAY }).project;
  const carried = carryOver(project, TUESDAY, [...offered, ...offered]);
  expect(rowsOf(carried, TUESDAY)).toMatchObject([
    { weldId: 'a', method: 'RT', cycle: 0, done: '', note: 'iskele', carriedFrom: idOf(project, MONDAY) },
    { weldId: 'b', carriedFrom: idOf(project, MONDAY, 1) },
  ]);
  expect(carryOverSuggestions(carried, TUESDAY)).toEqual([]);
  expect(carryOver(carried, TUESDAY, offered)).toBe(carried);
});

/** Both had the row of Monday open. */
function merged(): WeldLogProject {
  const asked = ask(site('w'), MONDAY, ['w']);
  const requests = ['mine', 'theirs'].flatMap((id) =>
    carried(asked, TUESDAY, id).requests.filter((one) => one.id === id),
  );
  return { ...asked, requests: [...asked.requests, ...requests] };
}
const twice = carried(carried(ask(site('w'), MONDAY, ['w']), TUESDAY), FRIDAY);

test.each<[string, WeldLogProject, string]>([
  ['the request between is deleted', removeRequest(twice, TUESDAY), FRIDAY],
  ['the row between is deleted', removeRequestItem(twice, TUESDAY, idOf(twice, TUESDAY)), FRIDAY],
  ['two requests had asked for it', carried(ask(ask(site('w'), MONDAY, ['w']), TUESDAY, ['w']), FRIDAY), FRIDAY],
  ['the request asks for it itself', carriedTo(ask(ask(site('w'), MONDAY, ['w']), FRIDAY, ['w']), FRIDAY), FRIDAY],
  ['two people carry it over', merged(), 'mine'],
])('a film that was carried over is asked for once, and done with one answer: %s', (_, project, day) => {
  const [weld = newWeld()] = project.welds;
  expect([openRowsOf(project, weld).length, rowsOf(project, day).length]).toEqual([1, 1]);
  const done = answer(project, day, yes('accept'));
  expect(openRowsOf(done, done.welds[0] ?? weld)).toEqual([]);
});

test.each([
  [MONDAY, TUESDAY],
  [TUESDAY, MONDAY],
])('a film that was carried over is the same in both rows: answered on %s, then on %s', (first, second) => {
  const asked = carried(ask(site('w'), MONDAY, ['w']), TUESDAY);
  const film = { done: 'yes', result: 'reject', reportNo: '5' } as const;
  const shownOn = (project: WeldLogProject) => project.requests.flatMap((one) => answeredRows(project, one));
  const once = answer(asked, first, film);
  expect(shownOn(once)).toMatchObject([film, film]);
  const typed = [{ done: 'yes' }, { result: 'reject' }, { reportNo: '5' }] as const;
  expect(typed.reduce((project, cell) => answer(project, second, cell), once)).toBe(once);
  const block = { lines: [['Red', '5', '401']], ids: [idOf(once, second)], columns: ['result', 'reportNo', 'defects'] };
  const more = answer(pasteAnswers(once, second, block, FRIDAY).project, second, { reportNo: '5a' });
  expect(shownOn(more)).toMatchObject(Array(2).fill({ ...film, reportNo: '5a', defects: '401' }));
  expect(shown(more)).toBe('repairRequired RT0-');
  const logged = answer(corrected(asked, 'reject', { reportNo: '5' }), second, { reportNo: '5a' });
  expect([shown(logged), ...shownOn(logged)]).toMatchObject([
    'repairRequired RT0-',
    ...Array(2).fill({ reportNo: '5a' }),
  ]);
  // It was not done on that day.
  expect(shown(answer(more, second, { done: 'no' }))).toBe('repairRequired RT0-');
  const days = [MONDAY, TUESDAY];
  expect(days.filter((day) => daySummary(once, day).done > 0)).toEqual([first]);
});

test('a film that the log has after "not done" is shown where it was first asked for', () => {
  const asked = answer(carried(ask(site('w'), MONDAY, ['w']), TUESDAY), TUESDAY, { done: 'no', reason: 'weather' });
  const logged = editWelds(asked, ['w'], (weld) => setResult(weld, 'RT', 'accept'));
  const rows = logged.requests.flatMap((request) => answeredRows(logged, request));
  expect(rows).toMatchObject([yes('accept'), { done: 'no', result: '' }]);
});
