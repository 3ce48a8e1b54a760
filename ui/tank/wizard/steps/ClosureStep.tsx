/*
 * Lets the user settle, course by course, the plate that closes each ring: its length, and whether
 * it fills the gap on site. The missing length is computed from the diameter and the course; a
 * course that needs no closure plate gets a card to read, the others a length field and a yes/no
 * answer. Typing a new length clears the answer, so the question is open again for that value.
 * Edits are functions of the current tank, addressed by course index.
 */
import { CheckCheck } from 'lucide-react';
import { changed, edited } from '#model/change.ts';
import { wholeText } from '#model/rounding.ts';
import type { ShellCourse } from '#model/tank/record/course.ts';
import { courseLabel } from '#model/tank/record/courseNumbers.ts';
import { midCircumference, missingLength } from '#model/tank/record/sizing.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { ToneCard } from '#ui/kit/states/ToneCard.tsx';
import type { Tone } from '#ui/kit/tone.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { closureNeeded, setCourse, unanswered } from '../definition/shellEdits.ts';
import { Num } from '../parts/Num.tsx';
import shared from '../parts/Step.module.css';
import type { StepProps } from '../parts/stepProps.ts';
import styles from './ClosureStep.module.css';
import { CLOSURE } from './texts.ts';

/** In mm. */
const SHORT = 1000;

/**
 * A course with closure length 0 has nothing to confirm and comes back as the same object. With a
 * length above 0, an earlier 'gap' answer is overwritten too.
 */
const confirmed = (course: ShellCourse): ShellCourse =>
  course.closureLength > 0 ? changed(course, { closure: 'closed' }) : course;

/** The one plate of each course that closes its ring, and whether it does on site. */
export function ClosureStep({ tank, edit }: StepProps) {
  const text = useTexts(CLOSURE);
  const language = useLanguage();
  const { diameter, courses } = tank;
  const count = unanswered(tank);
  // Cards are mapped in stored order and reversed afterwards, so index still names the place in
  // tank.courses while the first course comes last in the list. Reversing first would send edits
  // to the wrong course.
  return (
    <>
      <p className={styles.intro}>
        {text.note} <b>{text.question}</b>
      </p>
      <div className={shared.line}>
        <Button
          icon={CheckCheck}
          onClick={() => edit((now) => changed(now, { courses: edited(now.courses, confirmed) }))}
        >
          {text.all}
        </Button>
        {count > 0 && <b className={shared.wait}>{text.waiting({ count })}</b>}
      </div>
      <div className={styles.courses}>
        {courses
          // biome-ignore lint/suspicious/noArrayIndexKey: a course is its place in the shell
          .map((course, index) => <Closure key={index} {...{ tank, course, index, edit }} />)
          .toReversed()}
      </div>
      <p className={shared.note}>
        π·(D+t₁) = {wholeText(midCircumference(diameter, courses[0]?.thickness ?? 0), language)} mm
      </p>
    </>
  );
}

interface ClosureProps extends Pick<StepProps, 'tank' | 'edit'> {
  course: ShellCourse;
  index: number;
}

/**
 * An unanswered course has no entry here and takes the tone 'off' below.
 */
const TONE = { closed: 'ok', gap: 'bad' } as const satisfies Record<string, Tone>;

function Closure({ tank, course, index, edit }: ClosureProps) {
  const text = useTexts(CLOSURE);
  const language = useLanguage();
  const { closure, closureLength, plateCount, plateLength } = course;
  const name = courseLabel(tank, index, language);
  // Below zero when the plates are longer than the ring. With D 10000 and t 10 the ring is about
  // 31447 mm: three plates of 10000 mm leave 1447, four of 8000 mm give −553, shown as an excess
  // of 553.
  const missing = missingLength(tank.diameter, course);
  // This early return has to stay below the hooks: a course can change between the two cases as
  // its plates change, and React needs the same hooks in each render.
  if (!closureNeeded(tank.diameter, course))
    return (
      <ToneCard tone={missing < 0 ? 'bad' : 'ok'} className={styles.course}>
        <b>{name}</b>
        <span>{missing < 0 ? text.exceeds({ length: wholeText(-missing, language) }) : text.exact}</span>
      </ToneCard>
    );
  const change = (changes: Partial<ShellCourse>) => edit((now) => setCourse(now, index, changes, false));
  const isGap = closure === 'gap';
  // With 1447 missing, an entry of 900 brings both the difference of −547 and the note on short
  // plates, as 900 is below SHORT. The answer 'gap' replaces both with the gap note.
  return (
    <ToneCard tone={closure ? TONE[closure] : 'off'} aria-label={name} className={styles.course}>
      <b>{name}</b>
      <span className={styles.plates}>
        {plateCount} × {wholeText(plateLength, language)} mm · {text.missing} <b>{wholeText(missing, language)}</b> mm
      </span>
      <Field label={text.length} className={styles.field}>
        <Num
          measure="plate"
          size={28}
          unit="mm"
          className={styles.length}
          value={closureLength}
          onChange={(length) =>
            edit((now) =>
              setCourse(now, index, { closureLength: Math.max(0, Math.round(length)), closure: undefined }, false),
            )
          }
        />
      </Field>
      <Field label={text.closes} className={styles.field}>
        <Segmented
          size={28}
          value={closure ?? ''}
          options={[
            { value: 'closed', label: text.yes },
            { value: 'gap', label: text.no },
          ]}
          onChange={(answer) => change({ closure: answer as ShellCourse['closure'] })}
        />
      </Field>
      <div className={styles.notes}>
        {isGap && <span className={shared.bad}>{text.gap({ length: wholeText(missing, language) })}</span>}
        {!isGap && closureLength > 0 && closureLength !== missing && (
          <span>{text.differs({ length: wholeText(closureLength - missing, language) })}</span>
        )}
        {!isGap && closureLength > 0 && closureLength < SHORT && <span>{text.short}</span>}
      </div>
    </ToneCard>
  );
}
