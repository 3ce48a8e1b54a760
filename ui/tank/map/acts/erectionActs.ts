// How the tank goes up, unit by unit and course by course.
import type { Change } from '#model/change.ts';
import { dayStamp } from '#model/days.ts';
import { addCourse, removeCourse } from '#model/tank/courses/courseEdits.ts';
import { courseBlockText, courseRemoveBlocks } from '#model/tank/courses/courseRemoveBlocks.ts';
import { advanceErection, type ErectionStep, setErection } from '#model/tank/erection/erectionSteps.ts';
import { ERECTION_LABEL, unitLabel } from '#model/tank/erection/erectionUnits.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { courseLabel } from '#model/tank/record/courseNumbers.ts';
import type { ErectionEntry, ErectionState } from '#model/tank/record/seamEntry.ts';
import { formatDate } from '#model/weldlog/formatDate.ts';
import { askChoice } from '#ui/feedback/askQueue.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { allows } from '#ui/records/access/rights.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { setTank, shownTank } from '../state/shownTank.ts';
import { TEXTS } from './texts.ts';

/** From today on. */
export function setUnit(unit: string, state: ErectionState): void {
  const now = shownTank();
  // The edit works on the tank and the erection state that setTank hands in, not on those read
  // above; `now` only tells which place is meant.
  if (now) setTank(now.place, (tank, { er }) => setErection(tank, er, unit, { state }, dayStamp()));
}

/** What is written of the unit beside its state. */
export function noteUnit(unit: string, patch: Change<Omit<ErectionEntry, 'state'>>): void {
  const now = shownTank();
  // Unlike setUnit this passes no day, and the type of the patch keeps the state out.
  if (now) setTank(now.place, (tank, { er }) => setErection(tank, er, unit, patch));
}

/** Finishes the unit that is in fit-up, or starts the next one. */
export function doStep(kind: 'finish' | 'start'): void {
  const now = shownTank();
  if (!now) return;
  // Read once, so that the day in the record and the day in the toast agree even around midnight.
  const today = dayStamp();
  // setTank returns only whether the edit was stored, so the step is carried out of the callback
  // through this variable.
  let step: ErectionStep | undefined;
  const isDone = setTank(now.place, (tank, { er }) => {
    const next = advanceErection(tank, er, today, kind);
    step = next.step;
    return next.tank;
  });
  // Silent if nothing was stored or there was no unit to finish or start.
  if (!isDone || !step) return;
  const language = currentLanguage();
  showToast(
    textsNow(TEXTS).unitStep({
      unit: unitLabel(now.model.t, step.unit, language),
      state: ERECTION_LABEL[step.to][language],
      day: formatDate(today, language),
    }),
  );
}

/** A shell that is jacked up may also grow from below: then it asks. */
export async function doAddCourse(): Promise<void> {
  // The right to edit is checked before the question, so nobody answers in vain.
  const now = allows('tank', 'edit') ? shownTank() : undefined;
  if (!now) return;
  const text = textsNow(TEXTS);
  // Any other build grows only at the top and needs no question. A cancelled question gives null,
  // which ends the act below without a change.
  const where = now.model.t.build === 'jacking' ? await askWhere() : 'top';
  if (where && setTank(now.place, (tank) => addCourse(tank, where)))
    showToast(where === 'top' ? text.courseOnTop : text.courseBelow);
}

async function askWhere(): Promise<'top' | 'bottom' | null> {
  // Title and label belong to the question; the rest are the texts of its two options.
  const { title, label, ...text } = textsNow(TEXTS).addCourse;
  const answer = await askChoice({
    title,
    label,
    lang: currentLanguage(),
    options: [
      { value: 'bottom', label: text.bottom, hint: text.bottomHint },
      { value: 'top', label: text.top, hint: text.topHint },
    ],
    defaultValue: 'bottom',
  });
  // The cast holds because the options offer just these two values; null means cancelled.
  return answer as 'top' | 'bottom' | null;
}

/** Asks before, and tells what speaks against it. The index counts from the bottom. */
export async function doRemoveCourse(index: number): Promise<void> {
  const now = allows('tank', 'edit') ? shownTank() : undefined;
  // Covers a missing tank as well as an index beyond the courses.
  if (!now?.model.t.courses[index]) return;
  const text = textsNow(TEXTS);
  const language = currentLanguage();
  const course = courseLabel(now.model.t, index, language);
  // A function, because the check runs twice: now for the question, and again on the tank as it is
  // when the answer comes.
  const checkOf = ({ t, layout, er, links }: TankRuleModel) => courseRemoveBlocks(t, layout, er, index, links);
  const check = checkOf(now.model);
  const { blocks, forceable, welds } = check;
  const lines = blocks.map((block) => `• ${courseBlockText(block, check)[language]}`).join('\n');
  // Nothing the user could agree to would help here, so the dialog only gives the reasons and has
  // no cancel button.
  if (!forceable) {
    await confirm({ title: text.blockedCourse({ course }), text: lines, cancel: false });
    return;
  }
  // The title is a function that still needs the course, so it is taken out of the texts that are
  // passed on as they are.
  const { title, ...question } = blocks.length > 0 ? text.forceCourse : text.removeCourse;
  // Without blocks `lines` is empty and is dropped, so the text doesn't start with blank lines.
  const about = [lines, question.text].filter(Boolean).join('\n\n');
  // After a yes the blocks are checked again. Those that have gone meanwhile don't matter, but one
  // that wasn't in the question leaves the tank as it is.
  if (!(await confirm({ ...question, title: title({ course }), text: about, danger: true }))) return;

  // What has come to the course while the question stood would go unasked.
  const isDone = setTank(now.place, (tank, model) =>
    checkOf(model).blocks.every((block) => blocks.includes(block)) ? removeCourse(tank, index) : tank,
  );
  // Only a forced removal is told, with the welds that lost their place; a plain one passes
  // without a toast.
  if (isDone && blocks.length > 0) showToast(text.courseRemoved({ course, welds }));
}
