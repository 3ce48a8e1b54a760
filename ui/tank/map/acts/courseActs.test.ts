/*
 * Puts courses on and takes them off a tank in the store, from the map and from the wizard, and
 * checks that welds stay with their seams while the keys of these seams shift. Before each case a
 * project with one tank and two welds is imported anew. A case starts its act, answers the
 * question that comes up, then compares courses, seams, weld numbers and toasts. One undo must
 * then bring back the projects as they were before the act.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { removeCourse } from '#model/tank/courses/courseEdits.ts';
import { seamEntry } from '#model/tank/record/entries.ts';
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

/**
 * 7200 / 2400 gives three courses, so the cases expect 4 after an addition and 2 after a removal.
 */
const SIZE = { diameter: 10_000, height: 7200, courseHeight: 2400, plateLength: 8000 };
const store = () => useWeldLog.getState();
const view = () => activeProject(store()) as WeldLogProject;
const tank = () => view().tank as TankDefinition;
/** The seams with the numbers of their welds. */
const placed = () => {
  const numbers = new Map(view().welds.map(({ id, weldNo }) => [id, weldNo]));
  // Seam keys count courses from 0 and weld numbers from 1: V1-01 lies on V:0:1. A seam entry
  // without a weld would show up as "undefined" and fail the comparison.
  return Object.keys(tank().seamData).map((key) => `${key} ${numbers.get(seamEntry(tank(), key).weldId ?? '')}`);
};
const told = vi.fn();

/** Answers its question, if it has one. */
async function answering(act: Promise<unknown>, answer: string | undefined): Promise<void> {
  if (answer) {
    // The act is already running and waits for its answer, so awaiting it first would hang. The
    // question may stand in either of two places: choices in the ask queue, confirmations in
    // useQuestions.
    await vi.waitFor(() => expect(currentAsk() ?? useQuestions.getState()[0]).toBeTruthy());
    const asked = currentAsk();
    if (asked) settleAsk(asked.id, answer);
    else useQuestions.getState()[0]?.answer(true);
  }
  await act;
}

/** The wizard, in which the second course was taken out. */
function saved(): Promise<boolean> {
  const [opened, at] = [tank(), '2026-03-14'];
  // The index belongs to the courses as they were before the removal, so that list goes along with
  // it.
  const removals = [{ courses: opened.courses, index: 1, at }];
  return saveTank(view().id, { opened, removals, tank: removeCourse(opened, 1, at) });
}

beforeEach(async () => {
  // Months count from 0, so this is noon on 14 March, the day that saved() writes. Timers such as
  // setTimeout are not faked.
  vi.useFakeTimers({ now: new Date(2026, 2, 14, 12), toFake: ['Date', 'performance'] });
  await store().load();
  const welds = ['V1-01', 'V3-02'].map((weldNo) => newWeld({ weldNo, date: '2026-03-02' }));
  const courses = coursesFromDiameter(SIZE);
  const stored = defaultTank({ diameter: SIZE.diameter, courses, build: 'jacking', erection: {} });
  await store().importProject({ ...withTanks(newProject('Saha', { welds }), [stored]) }, () => true);
  showToastsBy(told);
  // The mock is shared by all cases; clearing it after the import leaves only the toasts of the
  // act.
  told.mockReset();
  // Without this second the act could join the import in one step, and undo would go back too far.
  vi.advanceTimersByTime(1000); // changes that come faster are one undo step
});

// biome-ignore format: one line is one case
test.each<[string, () => Promise<unknown>, string | undefined, number, string[], string[]]>([
  ['added below',           doAddCourse,             'bottom',  4, ['V:1:1 V1-01', 'V:3:2 V3-02'], ['Alta kuşak eklendi']],
  ['added on top',          doAddCourse,             'top',     4, ['V:0:1 V1-01', 'V:2:2 V3-02'], ['Tasarımın üstüne kuşak eklendi']],
  ['removed from the map',  () => doRemoveCourse(1), 'yes',     2, ['V:0:1 V1-01', 'V:1:2 V3-02'], []],
  ['removed in the wizard', saved,                   undefined, 2, ['V:0:1 V1-01', 'V:1:2 V3-02'], ['Tank tanımı güncellendi.']],
])('welds keep their seams and numbers when a course is %s', async (_, act, answer, courses, welds, toasts) => {
  const before = store().projects;
  await answering(act(), answer);
  expect([tank().courses.length, placed()]).toEqual([courses, welds]);
  // The lists must match in length too, so an empty one means that no toast may appear.
  expect(told.mock.calls.map(([text]) => text)).toEqual(toasts.map((text) => expect.stringContaining(text)));
  await store().undo();
  expect(store().projects).toEqual(before);
});
