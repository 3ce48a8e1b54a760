/*
 * Draws a table with one row for each entry of progressOf(model), in the order given. A row with
 * phys stands for a shell course, one without it for the bottom or the roof, and that difference
 * decides its label, its erection units and the seam to which its button leads. The figures arrive
 * ready in the row and are only written out here; the erection editors and the course menu get the
 * model along with the unit or course that they are about.
 */
import { Fragment } from 'react';
import { inPercent } from '#model/rounding.ts';
import { erectionSequence, unitLabel } from '#model/tank/erection/erectionUnits.ts';
import type { ProgressRow } from '#model/tank/links/courseProgress.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { LayoutSeam } from '#model/tank/plates/tankLayout.ts';
import { courseLabel } from '#model/tank/record/courseNumbers.ts';
import { courseUnit } from '#model/tank/record/keys.ts';
import { oneStop } from '#ui/kit/actions/oneStop.ts';
import { Progress } from '#ui/kit/states/Progress.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { CourseMenu } from '../menus/CourseMenu.tsx';
import { ErectionEditor } from '../menus/ErectionEditor.tsx';
import { goto } from '../state/mapState.ts';
import { nextCourse, progressOf } from '../state/tankFigures.ts';
import styles from './CourseProgress.module.css';

import { TEXTS } from './texts.ts';

/** How far each course, the bottom and the roof have come, in the order in which they are built. */
export function CourseProgress({ model }: { model: TankRuleModel }) {
  const text = useTexts(TEXTS).progress;
  return (
    <table className={styles.progress}>
      <thead>
        <tr>
          <th>{text.part}</th>
          <th>{text.erection}</th>
          <th>{text.seams}</th>
          <th>{text.welded}</th>
          <th>{text.ndt}</th>
          <th>{text.accepted}</th>
        </tr>
      </thead>
      <tbody ref={oneStop}>
        {progressOf(model).map((row) => (
          <Row key={row.id} {...{ model, row }} />
        ))}
      </tbody>
    </table>
  );
}

function Row({ model, row }: { model: TankRuleModel; row: ProgressRow }) {
  const text = useTexts(TEXTS).progress;
  const language = useLanguage();
  const { t, layout } = model;
  const { id, phys, seams, welded, ndt, accepted } = row;
  const units = unitsOf(model, row);
  // The first test keeps the bottom and the roof out: without it, an undefined nextCourse would
  // equal their undefined phys and mark them as next.
  const isNext = phys !== undefined && phys === nextCourse(model);
  // The first match in the order of the layout. Without one, as when a course has no V seam, the
  // label is plain text instead of a button.
  const seam = layout.seams.find((one) => isOf(one, row));
  const label = phys === undefined ? (id === 'roof' ? text.roof : text.bottom) : courseLabel(t, phys, language);
  // phys counts from 0, so of 8 courses the top one is 7. A single course is first and last at
  // once, and reads as the lowest because that is tested first.
  const place = phys === 0 ? text.lowest : phys === layout.courses.length - 1 ? text.top : '';
  return (
    <tr data-next={isNext || undefined}>
      <th scope="row" title={phys === undefined ? undefined : `t=${layout.courses[phys]?.thickness} mm`}>
        <div className={styles.part}>
          {seam ? (
            <button type="button" className={styles.label} onClick={() => goto(seam.key)}>
              {label}
              {place}
              {isNext && text.next}
            </button>
          ) : (
            <span>{label}</span>
          )}
          {phys !== undefined && <CourseMenu {...{ model, phys }} />}
        </div>
      </th>
      <td className={styles.units}>
        {units.map((unit) => (
          <Fragment key={unit}>
            {units.length > 1 && <small>{unitLabel(t, unit, language)}</small>}
            <ErectionEditor {...{ model, unit }} />
          </Fragment>
        ))}
      </td>
      <td>{seams}</td>
      <td>{inPercent(welded, language)}</td>
      <td>{inPercent(ndt, language)}</td>
      <td>
        {inPercent(accepted, language)}
        <Progress
          label={label}
          value={welded}
          value2={accepted}
          title={`${inPercent(welded, language)} / ${inPercent(accepted, language)}`}
          className={styles.bar}
        />
      </td>
    </tr>
  );
}

/** What is erected in it. */
function unitsOf({ t }: TankRuleModel, { id, phys }: ProgressRow): string[] {
  // A course is one unit, and so is the roof. The bottom row keeps annular and bottom as far as
  // the erection sequence has them, in its order; with both, Row names each one beside its editor.
  if (phys !== undefined) return [courseUnit(phys)];
  return id === 'roof' ? ['roof'] : erectionSequence(t).filter((unit) => unit === 'annular' || unit === 'bottom');
}

/** Whether the map may show the seam for the row. */
const isOf = ({ kind, course, view }: LayoutSeam, { id, phys }: ProgressRow): boolean =>
  phys === undefined ? view === id : kind === 'V' && course === phys;
