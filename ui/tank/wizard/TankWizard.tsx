/*
 * A dialog in six steps works on a draft of one tank, kept in a store that is made once, when the
 * wizard opens. The steps get the tank and `edit`, which puts a changed tank into the draft. What
 * is typed for the shell waits in `inputs` until it is computed into courses. Saving hands the
 * whole draft, with the tank as it was opened, to `saveTank`; the wizard closes when that succeeds
 * or when the user agrees to drop the changes.
 */
import { ArrowLeft, ArrowRight, Check } from 'lucide-react';
import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { createStore, useStore } from 'zustand';
import { deepEqual } from '#model/deepEqual.ts';
import { normKey } from '#model/search.ts';
import { removeCourse } from '#model/tank/courses/courseEdits.ts';
import { syncTankLinks } from '#model/tank/links/syncTankLinks.ts';
import type { PlateCatalog } from '#model/tank/record/catalog.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { tankById, tanksOf } from '#model/weldlog/tankViews.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Steps } from '#ui/kit/states/Steps.tsx';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { rkTank } from '#ui/records/access/lanRecordKeys.ts';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { SoftLockBadge } from '#ui/records/colleagues/SoftLockBadge.tsx';
import { toWrongEntry } from '#ui/records/fields/wrongEntry.ts';
import { useTexts } from '#ui/text/texts.ts';
import type { CourseRemoval } from './definition/carryOver.ts';
import { newTank } from './definition/newTank.ts';
import {
  computeCourses,
  isShell,
  overflows,
  type ShellInputs,
  shellInputsOf,
  unanswered,
} from './definition/shellEdits.ts';
import type { EditTank } from './parts/stepProps.ts';
import { saveTank } from './saveTank.ts';
import { askRemoval } from './shell/askRemoval.ts';
import { ShellStep } from './shell/ShellStep.tsx';
import { BottomStep } from './steps/BottomStep.tsx';
import { ClosureStep } from './steps/ClosureStep.tsx';
import { GeneralStep } from './steps/GeneralStep.tsx';
import { NumberingStep } from './steps/NumberingStep.tsx';
import { SummaryStep } from './steps/SummaryStep.tsx';
import styles from './TankWizard.module.css';
import { TEXTS } from './texts.ts';

/** What is being worked out. Nothing of it reaches the project before it is saved. */
interface Draft {
  tank: TankDefinition;
  /**
   * Typing here changes no course; `onCompute` does that.
   */
  inputs: ShellInputs;
  /** From which the courses were computed last. */
  computed: ShellInputs;
  /**
   * In the order in which they were made. Each index counts in the courses stored beside it, so an
   * entry cannot be moved or merged with another.
   */
  removals: readonly CourseRemoval[];
}

interface TankWizardProps {
  project: WeldLogProject;
  /** The tank that is to be changed. */
  stored?: TankDefinition | undefined;
  /** The one that a new tank is to be like. */
  like?: TankDefinition | undefined;
  onClose(): void;
}

/**
 * The names are also the keys of the texts and of `contents`, and the id of the heading.
 */
export const STEPS = ['general', 'shell', 'closure', 'bottom', 'numbering', 'summary'] as const;
/**
 * Places in `STEPS`: whoever reorders the steps must change these as well.
 */
const [GENERAL, SHELL, CLOSURE] = [0, 1, 2];
const LAST = STEPS.length - 1;

/**
 * The first tank of the project has a key without its id; the others are told apart by theirs.
 */
const lockOf = (project: WeldLogProject, { id }: TankDefinition): string =>
  rkTank(project.id, tanksOf(project)[0]?.id === id ? undefined : id);

/** Defines a tank in six steps. What becomes of the project meanwhile does not reach it. */
export function TankWizard({ onClose, ...given }: TankWizardProps) {
  const text = useTexts(TEXTS);
  const access = useAccess('tank');
  // The initializer takes the props once, and later ones are ignored. `first` stays as the measure
  // of whether anything was changed. A store lets handlers read the newest draft after an await,
  // where the rendered values may be old.
  const [{ project, opened, first, draft }] = useState(() => {
    const { project, stored, like } = given;
    // Links that were found by their codes are stored first: without its course a seam has another code.
    const opened = stored && (tankById(syncTankLinks(project), stored.id) ?? stored);
    // A stored tank wins over `like`. Without one, `opened` stays undefined, which marks the tank
    // as new for the title, the access check and the steps.
    const tank = opened ?? newTank(project, like);
    const inputs = shellInputsOf(tank);
    const first: Draft = { tank, inputs, computed: inputs, removals: [] };
    return { project, opened, first, draft: createStore(() => first) };
  });
  const { tank, inputs } = useStore(draft);
  const [step, setStep] = useState(GENERAL);
  const page = useRef<HTMLElement>(null);
  // A ref, as a second press must see it at once, before any new render. It holds off closing and
  // saving while a question or a save is under way.
  const isAsking = useRef(false);
  // The change gets the newest tank, so two edits in a row build on each other. The store merges
  // the result, and the inputs and removals stay.
  const edit: EditTank = (change) => draft.setState((now) => ({ tank: change(now.tank) }));

  const isAnswered = unanswered(tank) === 0;
  // Only the shell and closure steps hold the user back. From the first step one can jump straight
  // to the summary, which is why `cannotSave` checks both conditions again.
  const canNext = step === SHELL ? isShell(tank) : step !== CLOSURE || isAnswered;
  const why = (isClosure: boolean) => (isClosure ? text.unanswered : text.overflow);

  /** The keyboard goes on at the head of the step: an Enter that is held down must not go through all of them. */
  function go(next: number) {
    // Going back is possible with a wrong entry on the page, going on is not.
    if (next > step && toWrongEntry(page.current)) return;
    const now = draft.getState();
    // Compared by value: a size that was changed and then set back counts as computed. The toast
    // is a hint and does not stop the step.
    const isLeft = now.tank.definedBy !== 'explicit' && !deepEqual(now.inputs, now.computed);
    if (step === SHELL && next > step && isLeft) showToast(text.notComputed, true);
    // The new step has to be in the document before the next lines scroll and look for its
    // heading; otherwise they would find those of the old step.
    flushSync(() => setStep(next));
    page.current?.parentElement?.scrollTo({ top: 0 });
    page.current?.querySelector('h3')?.focus({ preventScroll: true });
  }

  async function close() {
    if (isAsking.current) return;
    // A press beside the dialog does not leave the box in which somebody types.
    const box = document.activeElement;
    // Leaving the box lets it hand on what was typed, so that the comparison below sees it. The
    // focus then returns for a user who decides to stay.
    if (box instanceof HTMLInputElement) {
      box.blur();
      box.focus();
    }
    const now = draft.getState();
    // The removals need no look of their own, since taking out a course changes the tank.
    if (!deepEqual([now.tank, now.inputs], [first.tank, first.inputs])) {
      isAsking.current = true;
      const { title, ok, stay } = text.discard;
      const isDropped = await confirm({ title, ok, cancel: stay, danger: true });
      isAsking.current = false;
      if (!isDropped) return;
    }
    onClose();
  }

  async function remove(index: number) {
    const now = draft.getState().tank;
    if (!(await askRemoval(now, index, opened && project))) return;
    // One time for both the orphans and the record of the removal: when `carryOver` repeats the
    // removal, it gets the same orphan and not a second one.
    const at = new Date().toISOString();
    draft.setState(({ removals }) => ({
      tank: removeCourse(now, index, at),
      removals: [...removals, { courses: now.courses, index, at }],
    }));
  }

  // When the save does not succeed, the wizard stays open with the draft as it was.
  async function save() {
    if (isAsking.current) return;
    isAsking.current = true;
    const isSaved = await saveTank(project.id, { ...draft.getState(), opened });
    isAsking.current = false;
    if (isSaved) onClose();
  }

  function firstField() {
    const field = page.current?.querySelector('input');
    field?.select(); // as Tab does: what is typed takes the place of the proposed tag
    return field ?? true;
  }

  const name = STEPS[step] ?? 'general';
  const shared = { tank, opened, edit };
  // The tank's own id is left out, or a stored tank would clash with itself. The others are those
  // of the project at the time of opening.
  const isTagTaken = tanksOf(project).some(({ id, tag }) => id !== tank.id && normKey(tag) === normKey(tank.tag));
  const onInputs = (change: Partial<ShellInputs>) =>
    draft.setState((now) => ({ inputs: { ...now.inputs, ...change } }));
  // `computed` becomes the very inputs that were used, so `go` finds nothing left to compute until
  // something else is typed.
  const onCompute = (catalog: PlateCatalog) =>
    draft.setState(({ tank, inputs }) => ({ tank: computeCourses(tank, inputs, catalog), computed: inputs }));
  // Functions, so that only the step on show is made.
  const contents = {
    general: () => <GeneralStep {...shared} isTagTaken={isTagTaken} />,
    shell: () => <ShellStep {...shared} {...{ inputs, onInputs, onCompute }} onRemove={remove} />,
    closure: () => <ClosureStep {...shared} />,
    bottom: () => <BottomStep {...shared} />,
    numbering: () => <NumberingStep {...shared} />,
    summary: () => <SummaryStep {...shared} />,
  };
  // Plates that are too long are named before open questions: with one overflowing course and
  // three unanswered ones, the reason is `text.overflow`. A shell without courses gets that
  // reason, too.
  const cannotSave = !isAnswered || !isShell(tank) ? why(!isAnswered && !overflows(tank)) : undefined;
  // The section is keyed by the step, so each step starts with fresh fields and `page` points to
  // the new element. The keys of the last button keep "next" from turning into "save" under a
  // press.
  return (
    <Dialog
      open
      tall
      flush
      width={1100}
      title={`${opened ? text.edit({ tag: tank.tag }) : text.title} · ${project.name}`}
      closeLabel={text.cancel}
      initialFocus={firstField}
      note={opened && <SoftLockBadge rk={lockOf(project, opened)} />}
      aside={
        <Steps
          aria-label={text.steps}
          steps={STEPS.map((one) => text[one])}
          current={step}
          onStep={(next) => (next <= step || canNext) && go(next)}
        />
      }
      status={`${text.step} ${step + 1}/${STEPS.length}`}
      footer={
        <>
          <Button onClick={close}>{text.cancel}</Button>
          {/* By the step, a double click goes only one. */}
          <Button data-step={name} icon={ArrowLeft} disabled={step === GENERAL} onClick={() => go(step - 1)}>
            {text.back}
          </Button>
          {step < LAST ? (
            <Button
              key="next"
              data-step={name}
              kind="primary"
              icon={ArrowRight}
              reason={canNext ? undefined : why(step === CLOSURE)}
              onClick={() => go(step + 1)}
            >
              {text.next}
            </Button>
          ) : (
            <Button
              key="save"
              kind="primary"
              icon={Check}
              reason={access.reason(opened ? 'edit' : 'add') ?? cannotSave}
              onClick={save}
            >
              {text.save}
            </Button>
          )}
        </>
      }
      onClose={close}
    >
      <section ref={page} key={name} aria-labelledby={name} className={styles.page}>
        <h3 id={name} tabIndex={-1}>
          {text.titles[name]}
        </h3>
        {contents[name]()}
      </section>
    </Dialog>
  );
}
