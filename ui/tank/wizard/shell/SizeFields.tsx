/*
 * Offers the diameter and, beside it, one of two ways to the courses. For a tank defined
 * explicitly, the number of courses is edited directly. Otherwise a height or capacity, a course
 * height and a plate length are gathered through onInputs, and the courses are asked for with the
 * button. The diameter belongs to the tank in both cases and is stored as soon as its box is left.
 */
import { wholeText } from '#model/rounding.ts';
import { heightFromCapacity } from '#model/tank/record/sizing.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { setCount, setDiameter } from '../definition/shellEdits.ts';
import { Num } from '../parts/Num.tsx';
import { useCatalog } from '../parts/useCatalog.ts';
import type { ShellStepProps } from './ShellStep.tsx';
import styles from './SizeFields.module.css';
import { TEXTS } from './texts.ts';

/** The diameter, and what the courses follow from. */
export function SizeFields({ tank, opened, edit, inputs, onInputs, onCompute }: ShellStepProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // Used twice: its widths and lengths are suggested in the boxes, and the button hands the same
  // object to onCompute.
  const catalog = useCatalog(tank);
  // definedBy picks the branch below. In the explicit one the count is marked as filled, so that
  // an emptied box is refused instead of reaching setCount as 0.
  const { diameter, courses, definedBy } = tank;
  // Height and capacity are both kept in the inputs, and from tells which one is shown. Choosing
  // the other changes just from, so this component doesn't clear the value typed before.
  const { from, height, capacity, courseHeight, plateLength } = inputs;
  // The measure changes with the choice: 3.000 is 3000 m³ as a capacity, and 18,3 m is 18300 mm as
  // a height.
  const isByCapacity = from === 'capacity';
  // setDiameter is also told whether a stored tank is being changed or a new one made. The height
  // that follows from a capacity is left out of the label while the diameter is 0, as no height
  // can be had without one.
  return (
    <div className={styles.sizes}>
      <Field label={text.diameter} className={styles.medium}>
        <Num
          measure="length"
          positive
          value={diameter}
          onChange={(typed) => edit((now) => setDiameter(now, typed, opened !== undefined))}
        />
      </Field>
      {definedBy === 'explicit' ? (
        <Field label={text.count}>
          <Num
            measure="count"
            filled
            value={courses.length}
            onChange={(count) => edit((now) => setCount(now, count))}
          />
        </Field>
      ) : (
        <>
          <Field label={text.from} className={styles.medium}>
            <Select
              value={from}
              options={[
                { value: 'height', label: text.height },
                { value: 'capacity', label: text.capacity },
              ]}
              onChange={(chosen) => onInputs({ from: chosen })}
            />
          </Field>
          {isByCapacity ? (
            <Field
              className={styles.capacity}
              label={
                <>
                  {text.capacity}{' '}
                  {diameter > 0 && `→ H = ${wholeText(heightFromCapacity(diameter, capacity), language)} mm`}
                </>
              }
            >
              <Num measure="capacity" value={capacity} onChange={(typed) => onInputs({ capacity: typed })} />
            </Field>
          ) : (
            <Field label={text.heightMm} className={styles.medium}>
              <Num measure="length" value={height} onChange={(typed) => onInputs({ height: typed })} />
            </Field>
          )}
          <Field label={text.courseHeight} className={styles.wide}>
            <Num
              measure="plate"
              value={courseHeight}
              sizes={catalog.widths}
              onChange={(typed) => onInputs({ courseHeight: typed })}
            />
          </Field>
          <Field label={text.plateLength}>
            <Num
              measure="plate"
              value={plateLength}
              sizes={catalog.lengths}
              onChange={(typed) => onInputs({ plateLength: typed })}
            />
          </Field>
          <Button onClick={() => onCompute(catalog)}>{text.compute}</Button>
        </>
      )}
    </div>
  );
}
