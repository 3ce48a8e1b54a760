/*
 * Lets the user edit the defects of a check as a table and shows the outcome of each beside its
 * values. Values and outcomes are two lists matched by place, joined anew on each drawing.
 * Changing, adding and removing all go through editRows, which builds a new list and hands it to
 * edit as items. Since a row's id is its place, removing one shifts the ids of those after it.
 */
import { Plus, X } from 'lucide-react';
import type { CheckDef, CheckOutcome, InputDef, Values } from '#model/inspection/check/standardDef.ts';
import { defectsOf, type EntryChange, isAsked } from '#model/inspection/record/checkEntry.ts';
import type { CheckEntry } from '#model/inspection/record/inspection.ts';
import { LONGEST } from '#model/inspection/record/longest.ts';
import { kind } from '#model/inspection/record/reportText.ts';
import { multiOutcomes } from '#model/inspection/record/verdicts.ts';
import { type Bilingual, inBoth, inLanguage } from '#model/language.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { RecordRows } from '#ui/records/fields/RecordRows.tsx';
import type { RecordField } from '#ui/records/fields/recordField.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { VerdictDot } from '../verdict/Verdict.tsx';
import { type Entered, inputFields } from './inputField.ts';
import { Limit } from './Limit.tsx';
import styles from './MultiRows.module.css';
import { CHECK_TEXTS } from './texts.ts';

/** One defect. Its id is its place, from 0. */
interface Defect extends Entered {
  outcome: CheckOutcome;
}

/** The widths of the columns, in px. */
const WIDTHS = { num: 66, select: 140, text: 106 };

/**
 * Depends on the inputs alone: the heads carry both languages and shown takes the defect as an
 * argument, so one result can serve every drawing.
 */
const columns = oncePerVersion((inputs: readonly InputDef[]): readonly RecordField<Defect>[] =>
  inputs.map((input) => {
    const { unit, ...rest } = input; // stands in the head of the column
    const [field] = inputFields([rest]);
    // A label Depth with the unit mm becomes the head Depth (mm). Without a unit head is falsy,
    // and spreading it adds nothing.
    const head = unit && { head: inBoth((lang) => `${inLanguage(input.label, lang)} (${unit})`) };
    const shown = ({ values }: Defect) => isAsked(input, values);
    return { ...field, ...head, width: WIDTHS[input.kind], shown } as RecordField<Defect>;
  }),
);

interface MultiRowsProps {
  check: CheckDef;
  /** What one row is. */
  item: Bilingual;
  entry: CheckEntry | undefined;
  context: Values;
  edit(change: EntryChange): boolean;
  className?: string | undefined;
}

/** The defects of a check, each judged by itself. */
export function MultiRows({ check, item, entry, context, edit, className }: MultiRowsProps) {
  const text = useTexts(CHECK_TEXTS);
  const language = useLanguage();
  const { rows: outcomes } = multiOutcomes(check, entry, context);
  // The third defect has the id '2', is numbered 3 and is removed with toSpliced(2, 1). A place
  // without an outcome counts as incomplete.
  const defects = defectsOf(entry).map(
    (values, place): Defect => ({ id: `${place}`, values, outcome: outcomes[place] ?? { verdict: 'incomplete' } }),
  );
  const noun = item[language];
  // Works on the defects in the entry at the time of the edit, not on those drawn. Changes must
  // return a new array, as with, toSpliced and spreading do; with throws for a place outside the
  // list.
  const editRows = (change: (rows: readonly Values[]) => readonly Values[]) =>
    edit((now) => ({ items: change(defectsOf(now)) }));

  // A column stays as long as at least one defect is asked for it, so with two defects of which
  // one needs an input, both rows have the column. Fields without a shown test always stay.
  const fields: RecordField<Defect>[] = [
    {
      kind: 'own',
      label: { tr: '#', en: '#' },
      width: 62,
      names: true,
      control: ({ id, outcome }) => (
        <span className={styles.place}>
          {Number(id) + 1}
          <VerdictDot verdict={kind(outcome.verdict)} />
        </span>
      ),
    },
    ...columns(check.inputs).filter(({ shown = () => true }) => defects.some(shown)),
    {
      kind: 'own',
      label: CHECK_TEXTS.limit,
      width: 180,
      control: ({ outcome }) => <Limit cell outcome={outcome} verdict={kind(outcome.verdict)} />,
    },
  ];
  // The add button carries data-next only when the last defect holds some value. Enter in
  // ChecksTab then stops at it, while after a blank row it passes by and no second blank one is
  // added. Turkish puts the noun first, so its first letter is raised by Turkish rules, i to İ.
  return (
    <div className={className}>
      <RecordRows
        light
        ordered
        label={check.label[language]}
        maxHeight={HIGHEST}
        records={defects}
        fields={fields}
        onChange={({ id }, { values = {} }) => editRows((rows) => rows.with(Number(id), values))}
        tools={({ id }) =>
          defects.length > 1 && (
            <Btn
              icon={X}
              label={text.remove({ item: noun })}
              size={24}
              onClick={() => editRows((rows) => rows.toSpliced(Number(id), 1))}
            />
          )
        }
        add={
          <Button
            icon={Plus}
            size={24}
            data-next={Object.values(defects.at(-1)?.values ?? {}).some(Boolean) || undefined}
            reason={defects.length < LONGEST.rows ? undefined : text.full({ count: LONGEST.rows })}
            onClick={() => editRows((rows) => [...rows, {}])}
          >
            {text.add({ item: language === 'tr' ? noun.charAt(0).toLocaleUpperCase('tr') + noun.slice(1) : noun })}
          </Button>
        }
      />
    </div>
  );
}

/** A longer table scrolls by itself, in px. */
const HIGHEST = 400;
