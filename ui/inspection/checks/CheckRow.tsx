/*
 * Draws one check as a card and turns what the user enters into changes of that check's entry in
 * the record. The verdict is no state of the card: effectiveOf works it out on each drawing from
 * check, entry and context, and it sets the tone, the dot and the parts that appear. Edits pass
 * through edit into the inspection store, while what is shown comes from the entry prop. Only the
 * opening of help, figures and note is local state. A check with multi leaves its inputs to
 * MultiRows.
 */
import { Images, Info, StickyNote } from 'lucide-react';
import { memo, type SyntheticEvent, useState } from 'react';
import { citeText } from '#model/inspection/check/cite.ts';
import { applies } from '#model/inspection/check/outcome.ts';
import type { CheckDef, StandardDef, Values } from '#model/inspection/check/standardDef.ts';
import { type EntryChange, withEntry } from '#model/inspection/record/checkEntry.ts';
import type { CheckEntry } from '#model/inspection/record/inspection.ts';
import { LONGEST } from '#model/inspection/record/longest.ts';
import { effectiveOf } from '#model/inspection/record/verdicts.ts';
import { VERDICT_TEXT } from '#model/inspection/record/verdictText.ts';
import { codeOf } from '#model/inspection/registry.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Options } from '#ui/kit/entry/Options.tsx';
import { ToneCard } from '#ui/kit/states/ToneCard.tsx';
import { FieldEntry } from '#ui/records/fields/FieldEntry.tsx';
import { FieldPlace } from '#ui/records/fields/FieldPlace.tsx';
import { RecordFields } from '#ui/records/fields/RecordFields.tsx';
import type { RecordField } from '#ui/records/fields/recordField.ts';
import { useInspection } from '#ui/records/inspectionStore.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { Figures } from '../figures/Figures.tsx';
import { knownFigures } from '../figures/figures.ts';
import { VERDICT_TONE, VerdictDot } from '../verdict/Verdict.tsx';
import styles from './CheckRow.module.css';
import { inputFields } from './inputField.ts';
import { Limit } from './Limit.tsx';
import { MultiRows } from './MultiRows.tsx';
import { CHECK_TEXTS } from './texts.ts';

/**
 * The verdicts that can be set by hand, in the order of the buttons. Each one is looked up in
 * VERDICT_TEXT, so a mark added here needs a text there.
 */
const MARKS = ['ok', 'nok', 'na'] as const;

const NOTE: RecordField<{ note?: string | undefined }> = {
  member: 'note',
  kind: 'notes',
  optional: true,
  longest: LONGEST.checkNote,
  label: CHECK_TEXTS.note,
  placeholder: CHECK_TEXTS.noteHint,
};

/**
 * CheckRow is wrapped in memo, which compares these props by identity. An object or function made
 * anew by the parent on each drawing would redraw the row each time.
 */
interface CheckRowProps {
  /** The id of the inspection. */
  record: string;
  standard: StandardDef;
  check: CheckDef;
  /**
   * May be undefined: the values then count as {}, the hand mark as '' and the note as absent.
   */
  entry: CheckEntry | undefined;
  context: Values;
  /** The user presses something in the row, or the keyboard comes into it. */
  onWork(check: string, event: SyntheticEvent): void;
}

/** One check: what is measured, the limit, and what comes of it. Drawn anew only when that changes. */
export const CheckRow = memo(({ record, standard, check, entry, context, onWork }: CheckRowProps) => {
  const { id, label, help, inputs, cite, verified, multi, evaluate } = check;
  const text = useTexts(CHECK_TEXTS);
  const language = useLanguage();
  // Only undefined means that there is no note. An empty string would still keep the field open.
  const hasNote = entry?.note !== undefined;
  const [opened, setOpened] = useState({ help: false, figures: false, note: hasNote }); // emptied, a note stays in sight
  // While a note exists, the note button changes nothing that can be seen, because the field shows
  // for hasNote or opened.note.
  const toggle = (part: keyof typeof opened) => setOpened({ ...opened, [part]: !opened[part] });

  const { eff, out } = effectiveOf(check, entry, context);
  // When false, the limit, inputs, hand marks and note give way to one sentence. Help and figures
  // can still be opened, and the entry is left as it is.
  const isApplied = applies(check, context);
  // Looks at out, not at eff. With 'incomplete' this is false and the hand marks are offered; with
  // 'ok' they go. A decided multi check also loses its limit line and the note button, though a
  // note already written stays visible.
  const isDecided = out.verdict === 'ok' || out.verdict === 'nok' || out.verdict === 'na';
  const cited = citeText(cite, language);
  // With no known figure the list is empty and the button is left out, since Figures would draw
  // nothing.
  const figures = knownFigures(check.figures);
  // Reads the store at the moment of the edit, without subscribing the row to it. The change is a
  // function of the entry found then, not of the one last drawn, and returns just the part it
  // sets, such as values, manual or note.
  const edit = (change: EntryChange) => useInspection.getState().update(record, (one) => withEntry(one, id, change));

  // React lets focus and pointer events bubble up to the card, so a press on any control inside
  // reports this check as the one worked in.
  const work = (event: SyntheticEvent) => onWork(id, event);
  return (
    <ToneCard
      tone={VERDICT_TONE[eff]}
      data-eff={eff}
      aria-label={label[language]}
      className={styles.row}
      onFocus={work}
      onPointerDown={work}
    >
      <VerdictDot verdict={eff} />
      <div className={styles.about}>
        <h4 className={styles.label}>
          {label[language]}{' '}
          <span className={styles.ref}>
            <small title={[`${codeOf(standard.id, language)} · ${cited}`, standard.pdf].filter(Boolean).join('\n')}>
              {cited}
            </small>
            {!verified && <small className={styles.doubt}>{text.notVerified}</small>}
            {help && (
              <Btn icon={Info} label={text.help} size={24} aria-expanded={opened.help} onClick={() => toggle('help')} />
            )}
            {figures.length > 0 && (
              <Btn
                icon={Images}
                label={text.figures}
                size={24}
                aria-expanded={opened.figures}
                onClick={() => toggle('figures')}
              />
            )}
          </span>
        </h4>
        {isApplied && (!multi || !isDecided) && (
          <Limit outcome={out} verdict={eff} className={evaluate && !multi && styles.roomy} />
        )}
      </div>
      {isApplied && !multi && inputs.length > 0 && (
        <RecordFields
          record={{ id: record, values: entry?.values ?? {} }}
          fields={inputFields(inputs)}
          onChange={({ values }) => edit(() => ({ values }))}
          className={styles.fields}
        />
      )}
      {isApplied && !(multi && isDecided) && (
        <div className={styles.acts}>
          {!isDecided && (
            <Options
              aria-label={text.byHand}
              value={entry?.manual ?? ''}
              options={MARKS.map((value) => ({ value, label: VERDICT_TEXT[value][language] }))}
              onChange={(mark) => edit(() => ({ manual: mark || undefined }))}
            />
          )}
          <Btn
            icon={StickyNote}
            label={text.note}
            size={24}
            aria-expanded={hasNote || opened.note}
            onClick={() => toggle('note')}
          />
        </div>
      )}
      {opened.help && help && <p className={styles.wide}>{help[language]}</p>}
      {opened.figures && (
        <div className={styles.wide}>
          <Figures ids={figures} />
        </div>
      )}
      {!isApplied && <p className={styles.wide}>{text.doesNotApply}</p>}
      {isApplied && multi && (
        <MultiRows {...{ check, entry, context, edit }} item={multi.item} className={styles.defects} />
      )}
      {isApplied && (hasNote || opened.note) && (
        <FieldPlace enter={opened.note && !hasNote} className={styles.wide}>
          <FieldEntry record={{ note: entry?.note }} field={NOTE} onChange={({ note }) => edit(() => ({ note }))} />
        </FieldPlace>
      )}
    </ToneCard>
  );
});
