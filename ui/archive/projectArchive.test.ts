import { expect, test, vi } from 'vitest';
import { emptyQualification } from '#model/qualification/certificate.ts';
import { emptyWelder } from '#model/qualification/welder.ts';
import { newRequest } from '#model/weldlog/record/ndtRequest.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { useQuestions } from '#ui/kit/surfaces/confirm.ts';
import { useLongWork } from '#ui/print/longWork.ts';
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
const cert = (ref: string) =>
  emptyQualification({ id: ref, attachment: { ref, name: `${ref}.pdf`, size: 1, addedAt: '' } });
const welders = [emptyWelder({ id: 'w', stamp: 'K1', qualifications: [cert('cloud'), cert('here')] })];
const stored = JSON.stringify({ version: 1, welders });
vi.stubGlobal('localStorage', { getItem: (key: string) => (key === 'vnl.welders' ? stored : null), setItem() {} });
vi.stubGlobal('bridge', {
  request: async (channel: string, asked?: { ref?: string }) => {
    if (channel === 'archive:zipProject') written.push('zip');
    if (channel !== 'archive:copyAttachment') return null;
    if (asked?.ref === 'cloud') throw new Error('Ulaşılamıyor');
    return written.push(asked?.ref ?? '');
  },
  on: () => () => {},
});

const requests = Array.from({ length: 12 }, (_, at) => newRequest({ date: `2026-03-${10 + at}` }));
const project = newProject('A', { id: 'a', requests });
useWeldLog.setState({ loaded: true, projects: [project] });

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

test('a certificate that can’t be read keeps neither the others from the archive nor the project from its zip', async () => {
  const one = newProject('B', { id: 'b', welds: [newWeld({ id: 'x', welders: 'K1' })] });
  useWeldLog.setState({ projects: [one] });
  written = [];
  const downloaded = downloadProject(one);
  await expect.poll(() => useQuestions.getState().length).toBe(1);
  expect(useQuestions.getState()[0]?.title).toBe('Arşiv güncellenemedi: Ulaşılamıyor (cloud.pdf)');
  useQuestions.getState()[0]?.answer(true);
  await downloaded;
  expect(written).toEqual(['log', 'here', 'zip']);
});
