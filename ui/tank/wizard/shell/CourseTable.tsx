/*
 * Shows the courses of the shell as an editable table and turns what is typed into changes of one
 * course. The entries read their text by a measure, then hand a partial course to the shared
 * change helper, which passes it through setCourse to the edit function of the caller.
 * Circumference and closure are shown as figures without a box. Nothing is kept here: the table is
 * drawn from the tank it is given, and removing a course is left to the caller.
 */
import { Trash2 } from 'lucide-react';
import type { ReactNode } from 'react';
import type { Change } from '#model/change.ts';
import { wholeText } from '#model/rounding.ts';
import type { ShellCourse } from '#model/tank/record/course.ts';
import { courseLabel } from '#model/tank/record/courseNumbers.ts';
import { midCircumference, missingLength, platesFor } from '#model/tank/record/sizing.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { type FormColumn, FormTable } from '#ui/kit/forms/FormTable.tsx';
import { CommitInput } from '#ui/records/fields/CommitInput.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { setCourse } from '../definition/shellEdits.ts';
import { Num } from '../parts/Num.tsx';
import type { StepProps } from '../parts/stepProps.ts';
import { listRefusal, listText, readList } from '../parts/typedNumbers.ts';
import { useCatalog } from '../parts/useCatalog.ts';
import styles from './CourseTable.module.css';
import { TEXTS } from './texts.ts';

/** Lower ones need the purchaser's consent. In mm. */
const MIN_COURSE_HEIGHT = 1800;

/**
 * The rows are shown in reverse, so each carries its index in tank.courses. Names, edits and
 * removal go by that index, not by the place in the table.
 */
interface Row {
  course: ShellCourse;
  /** From the bottom. */
  index: number;
}

interface CourseTableProps extends Pick<StepProps, 'tank' | 'edit'> {
  onRemove(index: number): void;
}

/** Every course in a row, the top one first. */
export function CourseTable({ tank, edit, onRemove }: CourseTableProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // These are suggestions, not limits: Num also takes a size that the catalog doesn't have.
  const { widths, lengths, thicknesses } = useCatalog(tank);
  const { diameter, courses } = tank;
  // The change is applied to the tank that edit hands in, not to the one of this render, so an
  // edit made in between isn't overwritten by an old copy. Height and start pass false for
  // recompute; the other columns leave it to the default of setCourse.
  const change = (index: number, changes: Change<ShellCourse>, recompute?: boolean) =>
    edit((now) => setCourse(now, index, changes, recompute));
  const nameOf = (index: number) => courseLabel(tank, index, language);
  const { columns: heads } = text;

  /** What the entries of a column share: each is named by its column and its course. */
  const entry = (index: number, head: string) => ({ 'aria-label': `${head} ${nameOf(index)}` });
  // Builds the two columns that differ just in name, width and sizes. The measure must fit the
  // column: 9.525 is 9.525 as a thickness, but would be 9525 as a plate length. With positive set,
  // 0 and an empty box are refused.
  const size = (name: 'thickness' | 'plateLength', width: number, sizes: readonly number[]): FormColumn<Row> => ({
    ...{ key: name, label: heads[name], width },
    cell: ({ course, index }) => (
      <Num
        measure={name === 'plateLength' ? 'plate' : 'fine'}
        positive
        {...entry(index, heads[name])}
        value={course[name]}
        sizes={sizes}
        onChange={(typed) => change(index, { [name]: typed })}
      />
    ),
  });
  // These values are worked out again from the course at each render, so they have no entry and no
  // onChange.
  const figure = (name: 'around' | 'closure', of: (course: ShellCourse) => ReactNode): FormColumn<Row> => ({
    ...{ key: name, label: heads[name], width: 80, computed: true },
    cell: ({ course }) => <span className={styles.figure}>{of(course)}</span>,
  });

  const columns: FormColumn<Row>[] = [
    {
      ...{ key: 'course', label: heads.course, width: 88, names: true },
      cell: ({ index }) => (
        <>
          {nameOf(index)}
          {index === 0 && <span className={styles.lowest}> {text.lowest}</span>}
        </>
      ),
    },
    {
      ...{ key: 'height', label: heads.height, width: 104 },
      // A height below the minimum is marked but still stored: 1500 shows the hint and goes to
      // setCourse as typed. Num refuses just what is unreadable or not above 0.
      cell: ({ course: { height }, index }) => (
        <Num
          measure="plate"
          positive
          {...entry(index, heads.height)}
          warn={height < MIN_COURSE_HEIGHT}
          value={height}
          sizes={widths}
          onChange={(typed) => change(index, { height: typed }, false)}
        >
          {height < MIN_COURSE_HEIGHT && <span className={styles.low}> &lt;{MIN_COURSE_HEIGHT}</span>}
        </Num>
      ),
    },
    size('thickness', 72, thicknesses),
    size('plateLength', 92, lengths),
    {
      ...{ key: 'count', label: heads.count, width: 104 },
      // Without positive, an empty box counts as 0. The reader lets fractions and signs through,
      // so they are settled here: 12,5 becomes 13 and -3 becomes 0.
      cell: ({ course, index }) => (
        <Num
          measure="count"
          {...entry(index, heads.count)}
          value={course.plateCount}
          onChange={(typed) => change(index, { plateCount: Math.max(0, Math.round(typed)) })}
        >
          <button
            type="button"
            title={text.fitting}
            className={styles.fitting}
            onClick={() => {
              const { count } = platesFor(diameter, course.thickness, course.plateLength);
              // Unlike a typed count, the fitting one also clears the list of single lengths,
              // which was entered for the plates as they were before.
              change(index, { plateCount: count, plateLengths: undefined });
            }}
          >
            ⌊C/L⌋
          </button>
        </Num>
      ),
    },
    figure('around', ({ thickness }) => wholeText(midCircumference(diameter, thickness), language)),
    figure('closure', (course) => {
      // Below 0 the plates are longer than the way around. The sign is turned for wholeText and a
      // minus is written in front, so -120 shows as −120 in the style for too much. Otherwise the
      // closure length stored in the course is shown.
      const missing = missingLength(diameter, course);
      return missing < 0 ? (
        <b className={styles.over}>−{wholeText(-missing, language)}</b>
      ) : (
        wholeText(course.closureLength, language)
      );
    }),
    {
      ...{ key: 'start', label: heads.start, width: 104 },
      // Negative lengths are readable in this measure, so -1.200 arrives as -1200 and is stored as
      // 0.
      cell: ({ course: { startOffset }, index }) => (
        <Num
          measure="length"
          {...entry(index, heads.start)}
          value={startOffset}
          onChange={(typed) => change(index, { startOffset: Math.max(0, typed) }, false)}
        />
      ),
    },
    {
      ...{ key: 'lengths', label: heads.lengths, width: 148 },
      // A course without a list of its own shows an empty box, since listText of an empty array is
      // an empty text.
      cell: ({ course: { plateLengths = [] }, index }) => (
        <CommitInput
          waits
          {...entry(index, heads.lengths)}
          placeholder={text.lengthsExample}
          value={listText(plateLengths)}
          validate={(typed) => readList(typed, 'plate') !== undefined}
          invalidTitle={listRefusal()}
          onRefused={() => showToast(listRefusal(), true)}
          onCommit={(typed) => {
            const next = readList(typed, 'plate') ?? [];
            // readList makes a new array each time, so the texts are compared instead. With 9000
            // stored, typing 0 9000 drops the 0 and changes nothing. An emptied box is stored as
            // undefined, the same as a course that never had a list.
            if (listText(next) !== listText(plateLengths))
              change(index, { plateLengths: next.length > 0 ? next : undefined });
          }}
        />
      ),
    },
  ];
  // toReversed makes a copy, so the courses of the tank keep their order. Keys count from the
  // bottom: a course added on top leaves the keys of the others as they are. The last remaining
  // course can't be removed.
  return (
    <FormTable
      light
      label={text.courses}
      columns={columns}
      rows={courses.map((course, index) => ({ course, index })).toReversed()}
      rowKey={({ index }) => String(index)}
      tools={({ index }) => (
        <Btn
          icon={Trash2}
          size={24}
          disabled={courses.length < 2}
          label={text.remove({ course: nameOf(index) })}
          data-tip={text.removeTip}
          onClick={() => onRemove(index)}
        />
      )}
    />
  );
}
