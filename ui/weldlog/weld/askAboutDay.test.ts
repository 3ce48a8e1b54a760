import { expect, test, vi } from 'vitest';
import { newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { addRepair, addResult, editResult } from '#model/weldlog/status/weldResults.ts';
import { useQuestions } from '#ui/kit/surfaces/confirm.ts';
import { activeProject, useWeldLog } from '#ui/records/weldLogStore.ts';
import { askAboutDay } from './askAboutDay.ts';

vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} });

test.each([
  ['accept', '2026-03-18', true, 1],
  ['reject', '2026-03-18', true, 1],
  ['reject', '2026-03-18', false, 0],
  ['reject', '2026-03-13', undefined, 0],
] as const)('an %s from before a repair that gets the day %s (asked: %s)', async (result, date, answer, cycle) => {
  const film = addResult(newWeld({ id: 'w' }), 'RT', { result, date: '2026-03-14' });
  const weld = addRepair(film, { date: '2026-03-15' });
  useWeldLog.getState().addProject('A', 'Borulama');
  useWeldLog.getState().mutate((project) => ({ ...project, welds: [weld] }));
  const edit = (one: WeldRecord) => editResult(one, one.ndt[0]?.id ?? '', { date });
  useWeldLog.getState().updateWeld('w', edit);
  const done = askAboutDay(weld);
  expect(useQuestions.getState()).toHaveLength(answer === undefined ? 0 : 1);
  useQuestions.getState()[0]?.answer(answer);
  await done;
  expect(activeProject(useWeldLog.getState())?.welds[0]?.ndt).toMatchObject([{ date, cycle }]);
});
