import { expect, test, vi } from 'vitest';
import { newRequest } from '#model/weldlog/record/ndtRequest.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { useQuestions } from '#ui/kit/surfaces/confirm.ts';
import { useLongWork } from '#ui/print/longWork.ts';
import { useWelders } from '#ui/records/weldersStore.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { flushScheduled, schedule } from './archiveQueue.ts';
import { makeDocumentsBy } from './documents.ts';
import { refreshProjectArchive } from './projectArchive.ts';
import { downloadProject } from './projectZip.ts';

let written: string[] = [];
let onDay = (_date: string) => {};
makeDocumentsBy(async () => ({
  archiveWeldLogSnapshot: async () => void written.push('log'),
  archiveRequestDay: async (_, date) => {
    written.push(date);
    onDay(date);
    return 5;
  },
  archiveNdtReports: async () => 0,
  archiveWelderList: async () => {},
}));
vi.stubGlobal('bridge', {
  request: async (channel: string) => {
    if (channel === 'archive:zipProject') written.push('zip');
    return null;
  },
  on: () => () => {},
});

const requests = Array.from({ length: 12 }, (_, at) => newRequest({ date: `2026-03-${10 + at}` }));
const project = newProject('A', { id: 'a', requests });
useWeldLog.setState({ loaded: true, projects: [project] });
useWelders.setState({ loaded: true });

test('an archive of many days tells how far it is, and can be ended; a zip then takes what is there, when one wants it', async () => {
  const seen: (number | undefined)[] = [];
  onDay = () => seen.push(useLongWork.getState().works[0]?.done);
  expect(await refreshProjectArchive(project, { quiet: true })).toBe(60);
  expect([seen.length, seen[0], Math.max(...seen.map((done) => done ?? 99)) > 6]).toEqual([12, 0, true]);
  expect(useLongWork.getState().works).toEqual([]);

  onDay = () => {
    if (written.length === 3) useLongWork.getState().works[0]?.end();
  };
  const first = ['2026-03-10', '2026-03-11', '2026-03-12'];
  for (const [agreed, more] of [
    [false, []],
    [true, ['log', 'zip']],
  ] as const) {
    written = [];
    const downloaded = downloadProject(project);
    await expect.poll(() => useQuestions.getState().length).toBe(1);
    useQuestions.getState()[0]?.answer(agreed);
    await downloaded;
    expect(written).toEqual([...first, ...more]);
  }
});

test('what waited to be written is written all the same, unless an update has done it', async () => {
  onDay = () => {
    if (written.length === 3) useLongWork.getState().works[0]?.end();
  };
  for (const [withDays, isEnded] of [
    [true, true],
    [false, false],
    [true, false],
  ]) {
    written = isEnded ? [] : ['', '', ''];
    schedule('wl:a:day:2026-03-21', 100_000, () => written.push('changed'));
    expect((await refreshProjectArchive(project, { quiet: true, withDays })) === null).toBe(isEnded);
    await flushScheduled();
    expect(written.includes('changed')).toBe(isEnded || !withDays);
  }
});
