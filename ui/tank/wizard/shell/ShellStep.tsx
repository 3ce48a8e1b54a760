/*
 * Puts together the step for the shell: sizes, courses, stagger, drawing, issues and catalog. It
 * holds no state. Changes of the tank go up through edit as functions of the current tank, while
 * the figures for computing the courses travel apart from it, through onInputs, until onCompute is
 * called. The parts below are then drawn from the new props.
 */
import { RefreshCw } from 'lucide-react';
import { changed } from '#model/change.ts';
import type { PlateCatalog } from '#model/tank/record/catalog.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { type ShellInputs, stagger } from '../definition/shellEdits.ts';
import { IssueList } from '../parts/IssueList.tsx';
import { Num } from '../parts/Num.tsx';
import { Preview } from '../parts/Preview.tsx';
import styles from '../parts/Step.module.css';
import type { StepProps } from '../parts/stepProps.ts';
import { CourseTable } from './CourseTable.tsx';
import { PlateCatalogEditor } from './PlateCatalogEditor.tsx';
import { SizeFields } from './SizeFields.tsx';
import { TEXTS } from './texts.ts';

/**
 * Kept outside the component, so IssueList gets the same array at each render.
 */
const KINDS = ['stagger', 'minCourseHeight', 'overflow', 'customSize'];
/** What site specifications ask for, in mm. */
const USUAL_STAGGER = 300;

/**
 * The inputs are no part of the tank: typing in them calls onInputs and leaves the courses alone.
 */
export interface ShellStepProps extends StepProps {
  inputs: ShellInputs;
  onInputs(change: Partial<ShellInputs>): void;
  /**
   * Gets the catalog that SizeFields offers, so the sizes suggested and those computed with come
   * from one list.
   */
  onCompute(catalog: PlateCatalog): void;
  /** Asked to take a course out. */
  onRemove(index: number): void;
}

/** The courses of the shell, and the plates of which they are made. */
export function ShellStep(props: ShellStepProps) {
  const { tank, edit, onRemove } = props;
  const text = useTexts(TEXTS);
  const { minStagger } = tank;
  // Undefined means that no least stagger is asked for. Ticking the box sets 300. Typing 0 or
  // emptying the number gives undefined again, which unticks the box and takes the number away.
  const setMinStagger = (length: number | undefined) => edit((now) => changed(now, { minStagger: length }));
  return (
    <>
      <SizeFields {...props} />
      <CourseTable {...{ tank, edit, onRemove }} />
      <div className={styles.group}>
        <div className={styles.line}>
          <Button size={28} icon={RefreshCw} onClick={() => edit(stagger)}>
            {text.stagger}
          </Button>
          <Check checked={minStagger !== undefined} onChange={(on) => setMinStagger(on ? USUAL_STAGGER : undefined)}>
            {text.minStagger}
          </Check>
          {minStagger !== undefined && (
            <Num
              measure="plate"
              aria-label={text.minStagger}
              size={28}
              unit="mm"
              className={styles.short}
              value={minStagger}
              onChange={(length) => setMinStagger(length > 0 ? length : undefined)}
            />
          )}
        </div>
        <p className={styles.note}>{text.staggerNote}</p>
      </div>
      <Preview tank={tank} view="shell" />
      <IssueList tank={tank} kinds={KINDS} />
      <PlateCatalogEditor {...{ tank, edit }} />
    </>
  );
}
