/*
 * Lets a user add or change a plate in the tank shell while showing which course it sits in and
 * which clause covers its welds. The fields write to a draft held by useTankPart, and the tank
 * stays as it is until PartDialog calls save. On each render the course is looked up from the
 * project's tank and the draft's elevation; it then feeds the note, the error, the height button
 * and ruleOf.
 */
import { exactText } from '#model/rounding.ts';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { courseAt } from '#model/tank/plates/openingWelds.ts';
import { isFullHeight } from '#model/tank/plates/shellPatches.ts';
import type { LayoutCourse } from '#model/tank/plates/tankLayout.ts';
import type { ShellPatch } from '#model/tank/record/patches.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { TankView } from '#model/weldlog/tankViews.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { LiveNumber } from '../wizard/parts/LiveNumber.tsx';
import { optionsOf } from '../wizard/steps/optionsOf.ts';
import styles from './PartDialog.module.css';
import { PartDialog } from './PartDialog.tsx';
import { TagField } from './TagField.tsx';
import { PART, PATCH } from './texts.ts';
import { useTankPart } from './useTankPart.ts';

export interface PatchDialogProps {
  /**
   * The part is taken from here and from the id on the first render only. A later project still
   * moves the courses and the tags in use, but not the draft.
   */
  project: TankView;
  /** The id of the patch that is to be changed. Without one it is a new one. */
  id?: string | undefined;
  /**
   * Runs on cancel, and after a save or an agreed removal only if that returned true.
   */
  onClose(): void;
}

/** A plate that is let into the shell. */
export function PatchDialog({ project, id, onClose }: PatchDialogProps) {
  const text = useTexts(PATCH);
  const shared = useTexts(PART);
  const language = useLanguage();
  const { tank } = project;
  const opened = useTankPart(project, 'patches', id);
  const { part: plate, patch, isBad, number } = opened;
  // With a circle, w is the diameter; h stays in the draft though its field is hidden.
  const { tag, kind, shape } = plate;
  // Undefined when the elevation meets no course, which blocks saving. The height button needs it
  // too: with y0 2400 and height 2400 it sets h to 2400 and the centre to 3600, so the plate spans
  // the course from 2400 to 4800.
  const course = courseAt(layoutOf(tank).courses, plate.elevation);
  const isRound = shape === 'circle';
  return (
    <PartDialog opened={opened} text={text} problem={!course && shared.outside} onClose={onClose}>
      <div data-wide className={styles.fields}>
        <TagField opened={opened} />
        <Field label={text.kind}>
          <Select value={kind} options={optionsOf(text.kinds)} onChange={(next) => patch({ kind: next })} />
        </Field>
        <Field label={text.shape}>
          <Segmented
            full
            radio
            value={shape}
            options={optionsOf(text.shapes)}
            onChange={(next) => patch({ shape: next })}
          />
        </Field>
        <Field label={text.angle}>
          <LiveNumber {...number('angle')} />
        </Field>
        <Field
          label={text.elevation}
          note={
            course &&
            text.course({
              no: course.no,
              thickness: exactText(course.thickness, language),
              height: exactText(course.height, language),
            })
          }
          error={isBad('elevation') ? shared.noNumber : course ? '' : shared.outside}
        >
          <LiveNumber measure="length" {...number('elevation')} />
        </Field>
        <Field label={isRound ? text.diameter : text.width}>
          <LiveNumber measure="plate" {...number('w')} />
        </Field>
        {!isRound && (
          <div className={styles.withButton}>
            <Field label={text.height}>
              <LiveNumber measure="plate" {...number('h')} />
            </Field>
            {course && (
              <Button size={24} onClick={() => patch({ h: course.height, elevation: course.y0 + course.height / 2 })}>
                {text.courseHeight}
              </Button>
            )}
          </div>
        )}
        <Field label={text.thickness}>
          <LiveNumber {...number('thickness')} />
        </Field>
      </div>
      {kind === 'insert' && (
        <Check checked={plate.hasOpening ?? false} onChange={(on) => patch({ hasOpening: on || undefined })}>
          {text.hasOpening}
        </Check>
      )}
      <p className={styles.line}>
        {shared.seams}: <b>{isRound ? `${tag}-C` : `${tag}-A / -U / -L / -R`}</b>.{' '}
        {text.rules[ruleOf(tank, plate, course)]}
      </p>
    </PartDialog>
  );
}

/** The clause by which its welds are examined. */
function ruleOf({ api653 }: TankDefinition, plate: ShellPatch, course: LayoutCourse | undefined) {
  // Doors and replacements go by their shape, whose values are also keys in PATCH.rules.
  if (plate.kind !== 'insert') return plate.shape;
  // Comes before the height check, so under API 653 a full-height insert gets this clause too.
  if (api653?.enabled) return 'insert653';
  // Without a course there is no height to compare with, so the clause for a short insert is
  // shown.
  return course && isFullHeight(plate, course) ? 'insertFull' : 'insert';
}
