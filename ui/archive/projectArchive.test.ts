import { expect, test, vi } from 'vitest';
import { newRequest } from '../../model/weldlog/record/ndtRequest.ts';
import { newProject } from '../../model/weldlog/record/project.ts';
import { useLongWork } from '../print/longWork.ts';
import { useWelders } from '../records/weldersStore.ts';
import { useWeldLog } from '../records/weldLogStore.ts';
import { makeDocumentsBy } from './documents.ts';
import { refreshProjectArchive } from './projectArchive.ts';

let onDay = (_date: string) => {};
makeDocumentsBy(async () => ({
  archiveWeldLogSnapshot: async () => {},
  archiveRequestDay: async (_, date) => {
    onDay(date);
    return 5;
  },
  archiveNdtReports: async () => 0,
  archiveWelderList: async () => {},
}));
vi.stubGlobal('bridge', { request: async () => null, on: () => () => {} });

test('an archive of many days tells how far it is, and can be ended', async () => {
  const requests = Array.from({ length: 12 }, (_, at) => newRequest({ date: `2026-03-${10 + at}` }));
  useWeldLog.setState({ loaded: true, projects: [newProject('A', { id: 'a', requests })] });
  useWelders.setState({ loaded: true });
  const seen: (number | undefined)[] = [];
  onDay = () => seen.push(useLongWork.getState().works[0]?.done);
  expect(await refreshProjectArchive({ id: 'a' }, true)).toBe(60);
  expect(seen).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11]);

  const days: string[] = [];
  onDay = (date) => {
    if (days.push(date) === 3) useLongWork.getState().works[0]?.end();
  };
  expect(await refreshProjectArchive({ id: 'a' }, true)).toBeNull();
  expect([days.length, useLongWork.getState().works]).toEqual([3, []]);
});
