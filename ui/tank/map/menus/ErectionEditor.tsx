/*
 * Shows the erection state of a unit as a chip and opens a popover in which the state, dates,
 * person and note can be changed. The entry is looked up in the model on each render, and the
 * fields write every change straight back through the erection acts, so there is no save button
 * and no draft of the whole entry.
 */
import { Popover as Base } from '@base-ui/react/popover';
import type { Language } from '#model/language.ts';
import { ERECTION_LABEL } from '#model/tank/erection/erectionUnits.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { unitCourse } from '#model/tank/record/keys.ts';
import type { ErectionEntry, ErectionState } from '#model/tank/record/seamEntry.ts';
import { formatDate } from '#model/weldlog/formatDate.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { Popover } from '#ui/kit/surfaces/Popover.tsx';
import { CommitInput } from '#ui/records/fields/CommitInput.tsx';
import { DayInput } from '#ui/records/fields/DayInput.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { ErectionChip } from '../../look/ErectionChip.tsx';
import { doRemoveCourse, noteUnit, setUnit } from '../acts/erectionActs.ts';
import { erRec } from '../state/lookups.ts';
import styles from './ErectionEditor.module.css';
import { TEXTS, type Texts } from './texts.ts';

/**
 * `unit` is the key under which the entry is looked up and later written.
 */
interface ErectionEditorProps {
  model: TankRuleModel;
  unit: string;
}

/** How far a unit has come. A press on it opens what is written of it. */
export function ErectionEditor({ model, unit }: ErectionEditorProps) {
  const text = useTexts(TEXTS).erection;
  const language = useLanguage();
  const entry = erRec(model, unit);
  return (
    <Popover
      label={text.edit}
      align="start"
      className={styles.editor}
      trigger={
        <button type="button" title={summary(entry, text, language)} className={styles.chip}>
          <ErectionChip state={entry.state} />
        </button>
      }
    >
      <Fields {...{ unit, entry }} />
    </Popover>
  );
}

/**
 * Becomes the chip's title. Missing parts drop out, so an entry with only a person and a note
 * reads "person · note". If nothing is filled in, the join gives an empty string and the label for
 * editing takes its place.
 */
const summary = ({ fitupDate, erectedDate, by, note }: ErectionEntry, text: Texts['erection'], language: Language) =>
  [
    fitupDate && text.fitupOn({ day: formatDate(fitupDate, language) }),
    erectedDate && text.erectedOn({ day: formatDate(erectedDate, language) }),
    by,
    note,
  ]
    .filter(Boolean)
    .join(' · ') || text.edit;

/**
 * The choices follow the order of the keys in the label table. The cast is needed because
 * `Object.keys` returns plain strings.
 */
const STATES = Object.keys(ERECTION_LABEL) as ErectionState[];

function Fields({ unit, entry }: { unit: string; entry: ErectionEntry }) {
  const text = useTexts(TEXTS).erection;
  const language = useLanguage();
  // Fields that are not set become empty strings for the inputs. On commit the way back is `||
  // undefined`, so clearing an input unsets the field and does not store an empty text.
  const { state, fitupDate = '', erectedDate = '', by = '', note = '' } = entry;
  // Undefined for a unit that is not a course; such a unit gets no button for removal.
  const course = unitCourse(unit);
  // The dates open up with the state: 'planned' locks both, 'erected' opens both, and a state in
  // between opens only the fit-up date. A locked date still shows its value. Removal is offered
  // only while the course is planned, and the button is rendered by the popover's close part, so
  // one press closes the popover and starts the removal.
  return (
    <>
      <Field label={text.state}>
        <Select
          size={28}
          value={state}
          options={STATES.map((one) => ({ value: one, label: ERECTION_LABEL[one][language] }))}
          onChange={(next) => setUnit(unit, next)}
        />
      </Field>
      <Field label={text.fitup}>
        <DayInput
          size={28}
          value={fitupDate}
          disabled={state === 'planned'}
          onCommit={(day) => noteUnit(unit, { fitupDate: day || undefined })}
        />
      </Field>
      <Field label={text.erected}>
        <DayInput
          size={28}
          value={erectedDate}
          disabled={state !== 'erected'}
          onCommit={(day) => noteUnit(unit, { erectedDate: day || undefined })}
        />
      </Field>
      <CommitInput
        size={28}
        placeholder={text.by}
        aria-label={text.by}
        value={by}
        onCommit={(typed) => noteUnit(unit, { by: typed || undefined })}
      />
      <CommitInput
        size={28}
        placeholder={text.note}
        aria-label={text.note}
        value={note}
        onCommit={(typed) => noteUnit(unit, { note: typed || undefined })}
      />
      {course !== undefined && state === 'planned' && (
        <Base.Close render={<Button size={28} kind="danger" onClick={() => void doRemoveCourse(course)} />}>
          {text.remove}
        </Base.Close>
      )}
    </>
  );
}
