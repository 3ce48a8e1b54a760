/*
 * Takes in one measurement and shows its limit while it is being typed. The fields write into one
 * state; each render derives from it a course that fits the kind and the layout, and the record
 * `measured`. That same record goes to evalTolerance for the limit and, on submit, to
 * addTolerance. What is shown and what is saved thus rest on the same values.
 */
import { Plus } from 'lucide-react';
import { type FormEvent, useRef, useState } from 'react';
import { dayStamp } from '#model/days.ts';
import { exactText } from '#model/rounding.ts';
import { evalTolerance, TOL_LABEL } from '#model/tank/checks/tolerances.ts';
import { citeLine } from '#model/tank/marks/clauses.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { courseLabel } from '#model/tank/record/courseNumbers.ts';
import type { ToleranceKind } from '#model/tank/record/seamEntry.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { DayInput } from '#ui/records/fields/DayInput.tsx';
import { toWrongEntry } from '#ui/records/fields/wrongEntry.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { LiveNumber } from '../../wizard/parts/LiveNumber.tsx';
import styles from './TolerancePanel.module.css';
import { TEXTS } from './texts.ts';
import { addTolerance } from './toleranceActs.ts';

const KINDS = Object.keys(TOL_LABEL) as ToleranceKind[];
/** They are measured at one course; the first one also over the whole shell. */
const OF_COURSE: readonly ToleranceKind[] = ['plumb', 'peak', 'band'];
/**
 * Stands among the options beside the course numbers, and is no number itself, so it cannot be
 * taken for one of them.
 */
const WHOLE = 'whole';

/** A new measurement. The next one begins with its values, but for the deviation: nobody has measured that yet. */
export function ToleranceForm({ model }: { model: TankRuleModel }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const access = useAccess('tank').props('edit');
  // These values count on mounting only, so the date stays that day until it is changed. The
  // course is a text because the options of the select are texts.
  const [entry, setEntry] = useState({
    kind: 'peak' as ToleranceKind,
    course: '0',
    angle: 0,
    value: undefined as number | undefined,
    date: dayStamp(),
  });
  // Builds on the entry of this render: a second call in the same event would undo the first.
  const change = (next: Partial<typeof entry>) => setEntry({ ...entry, ...next });

  const place = useRef<HTMLInputElement>(null);
  const deviation = useRef<HTMLInputElement>(null);

  const { t, layout } = model;
  const { kind, angle, value, date } = entry;
  const courses = [
    ...(kind === 'plumb' ? [{ value: WHOLE, label: text.whole }] : []),
    ...layout.courses.map(({ phys }) => ({ value: `${phys}`, label: courseLabel(t, phys, language) })),
  ];
  // The course may be gone, and only plumbness is measured over the whole shell.
  const course = courses.some((one) => one.value === entry.course) ? entry.course : '0';
  // What was chosen stays in the state when the kind changes. "whole" picked for plumbness counts
  // as "0" under "peak", and is back once the kind is "plumb" again.
  const hasCourse = OF_COURSE.includes(kind);
  // An empty deviation becomes NaN, so that the limit can be looked up before anything is typed;
  // add() returns before such a record is saved. The course is left out for the whole shell and
  // for kinds that have none: "plumb" with "2" gives course 2, with "whole" no course at all.
  const measured = {
    ...{ kind, angle, value: value ?? Number.NaN },
    ...(hasCourse && course !== WHOLE && { course: Number(course) }),
    ...(date && { date }),
  };
  // Both ends count, 0 and 360. NaN fails both comparisons, so it is no place either.
  const isPlace = angle >= 0 && angle <= 360;
  const found = evalTolerance(t, layout, measured);
  const { limit, how } = found;

  function add(event: FormEvent<HTMLFormElement>) {
    // Without this the browser would send the form itself and load the page anew.
    event.preventDefault();
    if (toWrongEntry(event.currentTarget)) return;
    if (value === undefined) return deviation.current?.focus();
    addTolerance(measured);
    // Only the deviation is emptied, so submitting again at once adds no second record. The angle
    // is then focused and selected: typing replaces it.
    change({ value: undefined });
    place.current?.focus();
    place.current?.select();
  }
  return (
    <form className={styles.form} onSubmit={add}>
      <Select<ToleranceKind>
        size={28}
        aria-label={text.kind}
        value={kind}
        options={KINDS.map((one) => ({ value: one, label: TOL_LABEL[one][language] }))}
        onChange={(next) => change({ kind: next })}
      />
      <div className={styles.row}>
        {hasCourse && (
          <Field label={text.course}>
            <Select size={28} value={course} options={courses} onChange={(next) => change({ course: next })} />
          </Field>
        )}
        <Field label={text.angle}>
          <LiveNumber
            size={28}
            required
            ref={place}
            value={angle}
            invalid={!isPlace}
            onChange={(next) => change({ angle: next })}
          />
        </Field>
        <Field label={text.value}>
          <LiveNumber
            size={28}
            required
            ref={deviation}
            value={value}
            invalid={Number.isNaN(value)}
            onChange={(next) => change({ value: next })}
          />
        </Field>
      </div>
      <div className={styles.row}>
        <Field label={text.date}>
          <DayInput size={28} value={date} onCommit={(next) => change({ date: next })} />
        </Field>
        <Button type="submit" kind="primary" size={28} icon={Plus} {...access}>
          {text.add}
        </Button>
      </div>
      <p className={styles.limit}>
        {text.limit}: {limit === undefined ? text.noLimit : `±${exactText(limit, language)} mm`} — {how?.[language]} ·{' '}
        {citeLine(found, language)}
      </p>
    </form>
  );
}
