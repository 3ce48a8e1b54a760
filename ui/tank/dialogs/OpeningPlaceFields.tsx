/*
 * Edits where around the tank an opening lies, either by an angle or by the distance from a
 * vertical seam. It keeps no state: the mode of `pos` decides which fields appear, and each change
 * hands a whole new place to onChange. The seams on offer come from the layout of the tank and are
 * narrowed to the given course.
 */
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { seamByKey } from '#model/tank/plates/layoutIndex.ts';
import type { LayoutCourse } from '#model/tank/plates/tankLayout.ts';
import type { OpeningPlace, TankOpening } from '#model/tank/record/opening.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { LiveNumber } from '../wizard/parts/LiveNumber.tsx';
import { optionsOf } from '../wizard/steps/optionsOf.ts';
import styles from './PartDialog.module.css';
import { OPENING } from './texts.ts';

interface OpeningPlaceFieldsProps {
  tank: TankDefinition;
  opening: TankOpening;
  /** In which it lies; undefined outside the shell. */
  course: LayoutCourse | undefined;
  onChange(place: OpeningPlace): void;
}

/** Where around the tank the opening lies: at an angle, or beside a vertical seam. */
export function OpeningPlaceFields({ tank, opening: { zone, pos }, course, onChange }: OpeningPlaceFieldsProps) {
  const text = useTexts(OPENING);
  const layout = layoutOf(tank);
  const upright = layout.seams.filter(({ kind }) => kind === 'V');
  // Vertical seams differ from course to course, so with a course only its own are offered;
  // without one, all of them are.
  const near = course ? upright.filter((seam) => seam.course === course.phys) : upright;

  // Changes the way of measuring. The numbers of one mode say nothing in the other, so a new place
  // begins with set values: 850 from the first seam on offer, or an angle of 45. With no seam to
  // offer the result is the angle.
  function measureBy(mode: OpeningPlace['mode']) {
    const [first] = near;
    // Choosing the current mode again keeps what was typed.
    if (mode === pos.mode) return;
    onChange(mode === 'seam' && first ? { mode, seamKey: first.key, distance: 850 } : { mode: 'angle', angle: 45 });
  }
  // The stored seam is added to the options even if it lies in another course, so that the select
  // can still show it after the elevation was changed. The Set drops it when it is already among
  // them, and flatMap drops the undefined of a key that the layout does not have. NaN in a number
  // marks its field as invalid.
  return (
    <div className={styles.fields}>
      <Field label={text.position}>
        <Select value={pos.mode} disabled={zone !== 'shell'} options={optionsOf(text.positions)} onChange={measureBy} />
      </Field>
      {pos.mode === 'angle' ? (
        <Field label={text.angle}>
          <LiveNumber
            value={pos.angle}
            invalid={Number.isNaN(pos.angle)}
            onChange={(angle) => onChange({ mode: 'angle', angle })}
          />
        </Field>
      ) : (
        <>
          <Field label={text.seam}>
            <Select
              value={pos.seamKey}
              options={[...new Set([...near, seamByKey(layout).get(pos.seamKey)])].flatMap((seam) =>
                seam ? { value: seam.key, label: seam.code } : [],
              )}
              onChange={(seamKey) => onChange({ ...pos, seamKey })}
            />
          </Field>
          <Field label={text.distance}>
            <LiveNumber
              measure="length"
              value={pos.distance}
              invalid={Number.isNaN(pos.distance)}
              onChange={(distance) => onChange({ ...pos, distance })}
            />
          </Field>
        </>
      )}
    </div>
  );
}
