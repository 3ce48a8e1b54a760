/*
 * Checks what becomes of weld numbers when a course is added or removed: they follow their seams
 * to the new course, or they stay as they were. Each case imports a fresh project, starts an act
 * and gives its answers in turn, where null stands for a cancelled question. It then compares the
 * count of courses, the weld numbers and the toast. A case without a toast must leave the projects
 * untouched; the others must be undone in one step.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { removeCourse } from '#model/tank/courses/courseEdits.ts';
import { coursesFromDiameter } from '#model/tank/record/sizing.ts';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { currentAsk, settleAsk } from '#ui/feedback/askQueue.ts';
import { showToastsBy } from '#ui/feedback/toast.ts';
import { useQuestions } from '#ui/kit/surfaces/confirm.ts';
import { activeProject, useWeldLog } from '#ui/records/weldLogStore.ts';
import { saveTank } from '../../wizard/saveTank.ts';
import { doAddCourse, doRemoveCourse } from './erectionActs.ts';

vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} });

const SIZE = { diameter: 10_000, height: 7200, courseHeight: 2400, plateLength: 8000 };
const store = () => useWeldLog.getState();
const view = () => activeProject(store()) as WeldLogProject;
const tank = () => view().tank as TankDefinition;
/**
 * In the order of the project's welds, so V1-01 comes first in every expected list.
 */
const numbers = () => view().welds.map(({ weldNo }) => weldNo);
const told = vi.fn();

/** Answers one question after the other, until the act is done. */
async function answering(act: Promise<unknown>, ...answers: (string | null)[]): Promise<void> {
  for (const answer of answers) {
    // Each round waits until a question stands, since the next one comes up only after the act has
    // gone on from the last answer.
    await vi.waitFor(() => expect(currentAsk() ?? useQuestions.getState()[0]).toBeTruthy());
    const asked = currentAsk();
    // A choice takes the answer itself, null included. A confirmation knows just yes and no, so
    // any text counts as yes there.
    if (asked) settleAsk(asked.id, answer);
    else useQuestions.getState()[0]?.answer(answer !== null);
  }
  await act;
}

/** The wizard, in which the second course was taken out. */
function saved(): Promise<boolean> {
  // The same day as the faked clock in beforeEach.
  const [opened, at] = [tank(), '2026-03-14'];
  const removals = [{ courses: opened.courses, index: 1, at }];
  return saveTank(view().id, { opened, removals, tank: removeCourse(opened, 1, at) });
}

beforeEach(async () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 14, 12), toFake: ['Date', 'performance'] });
  await store().load();
  const welds = ['V1-01', 'V3-02'].map((weldNo) => newWeld({ weldNo, date: '2026-03-02' }));
  const courses = coursesFromDiameter(SIZE);
  // The jacking build is what makes doAddCourse ask for the place; with another one the first
  // answer, bottom or top, would find no question.
  const stored = defaultTank({ diameter: SIZE.diameter, courses, build: 'jacking', erection: {} });
  await store().importProject({ ...withTanks(newProject('Saha', { welds }), [stored]) }, () => true);
  showToastsBy(told);
  // Drops what earlier cases and the import have told, so that the act's toast is the only one
  // counted.
  told.mockReset();
  // Keeps the act apart from the import, so that the single undo at the end stops at the imported
  // project.
  vi.advanceTimersByTime(1000); // changes that come faster are one undo step
});

// biome-ignore format: one line is one case
test.each<[string, () => Promise<unknown>, (string | null)[], number, string[], string | undefined]>([
  ['added below, they follow',    doAddCourse,             ['bottom', 'follow'], 4, ['V2-01', 'V4-02'], '2 kaynak no güncellendi.'],
  ['added below, they stay',      doAddCourse,             ['bottom', 'keep'],   4, ['V1-01', 'V3-02'], '2 kaynağın no’su dikiş kodundan farklı.'],
  ['not added after all',         doAddCourse,             ['bottom', null],     3, ['V1-01', 'V3-02'], undefined],
  ['added on top',                doAddCourse,             ['top'],              4, ['V1-01', 'V3-02'], 'Mevcut plakalar ve veriler değişmedi.'],
  ['removed from the map',        () => doRemoveCourse(1), ['yes', 'follow'],    2, ['V1-01', 'V2-02'], 'K2 kaldırıldı. 1 kaynak no güncellendi.'],
  ['removed in the wizard',       saved,                   ['follow'],           2, ['V1-01', 'V2-02'], '1 kaynak no güncellendi.'],
  ['not removed in the wizard',   saved,                   [null],               3, ['V1-01', 'V3-02'], undefined],
])('the numbers of welds when a course is %s', async (_, act, answers, courses, wanted, toast) => {
  // Kept as the very object, not a copy, because the cancelled cases compare by identity.
  const before = store().projects;
  await answering(act(), ...answers);
  // With a course added below, V1-01 and V3-02 become V2-01 and V4-02 if they follow. With the
  // second course removed only V3-02 moves, to V2-02, hence one changed number in the toast.
  expect([tank().courses.length, numbers()]).toEqual([courses, wanted]);
  expect(told.mock.calls.map(([text]) => text)).toEqual(toast ? [expect.stringContaining(toast)] : []);
  // Stricter than equal content: cancelling must not even replace the projects object, and there
  // is no step to undo.
  if (!toast) return expect(store().projects).toBe(before);
  // Course and numbers have to come back together, so both must have been stored as one step.
  await store().undo();
  expect(store().projects).toEqual(before);
});
