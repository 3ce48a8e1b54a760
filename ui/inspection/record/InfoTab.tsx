/*
 * Draws the form that says what is inspected: item type and standard, the inputs that the standard
 * asks for, the item itself, where its heat is used, and the details of the inspection. The edits
 * go out through the functions of editRecord.ts with the record's id, and the new record comes
 * back as a prop. The one thing kept locally is the code family chosen in the picker, which
 * decides which standards are offered. The button at the end leads on to the checks.
 */
import { useMemo, useState } from 'react';
import type { ItemFamily, Regime, StandardDef } from '#model/inspection/check/standardDef.ts';
import { FAMILIES, familyLabel } from '#model/inspection/families.ts';
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import { codeOf, standardsFor } from '#model/inspection/registry.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { ChoiceBoxes } from '#ui/kit/entry/ChoiceBoxes.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { RecordFields } from '#ui/records/fields/RecordFields.tsx';
import { RecordSection } from '#ui/records/page/RecordSection.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { EditionNote } from '../checks/EditionNote.tsx';
import { inputFields } from '../checks/inputField.ts';
import { HeatUsage } from '../heats/HeatUsage.tsx';
import { StatusBadge } from '../verdict/StatusBadge.tsx';
import { changeFamily, changeItem, changeRecord, changeStandard } from './editRecord.ts';
import { familyIcon } from './familyIcon.ts';
import styles from './InfoTab.module.css';
import { INSPECTION_FIELDS, ITEM_FIELDS } from './itemFields.ts';
import { INFO_TEXTS } from './texts.ts';

/**
 * "as const" keeps the exact values for the options, while "satisfies" has the compiler reject a
 * value that is not a Regime.
 */
const REGIMES = [
  { value: 'ASME', label: 'ASME · ASTM · API · MSS' },
  { value: 'EN', label: 'EN · ISO' },
] as const satisfies { value: Regime; label: string }[];

interface InfoTabProps {
  record: InspectionRecord;
  /**
   * Undefined when the record names a standard that the registry does not find. The edition note
   * and the context section are then left out, and the picker still lets one be chosen.
   */
  standard: StandardDef | undefined;
  /** The first field takes the keyboard. */
  enter: boolean;
  /**
   * Called by the button at the end of the form; RecordEditor answers by showing the checks tab.
   */
  onChecks(): void;
}

/** What is inspected, and by which standard. */
export function InfoTab({ record, standard, enter, onChecks }: InfoTabProps) {
  // The context holds the values of the standard's own inputs. A change that brings no values
  // writes the present context back, so nothing is lost.
  const { id, item, context } = record;
  const text = useTexts(INFO_TEXTS);
  // The item has no part in the record's id, so the id is added for RecordFields. The memo keeps
  // the same object until the item or the id changes.
  const shownItem = useMemo(() => ({ ...item, id }), [item, id]);
  return (
    <div className={styles.tab}>
      <RecordSection title={text.family}>
        <StandardPicker record={record} standard={standard} />
        {standard && <EditionNote standardId={standard.id} />}
        {standard?.status === 'pending' && <Note tone="wait">{text.pending}</Note>}
      </RecordSection>
      {standard && standard.context.length > 0 && (
        <RecordSection title={text.context}>
          <RecordFields
            key={standard.id}
            record={{ id, values: context }}
            fields={inputFields(standard.context)}
            enter={enter}
            onChange={({ values }) => changeRecord(id, { context: values ?? context })}
          />
        </RecordSection>
      )}
      <RecordSection title={text.item}>
        <RecordFields record={shownItem} fields={ITEM_FIELDS} onChange={(change) => changeItem(id, change)} />
      </RecordSection>
      <HeatUsage record={record} />
      <RecordSection title={text.inspection}>
        <RecordFields record={record} fields={INSPECTION_FIELDS} onChange={(change) => changeRecord(id, change)} />
      </RecordSection>
      <Button className={styles.next} onClick={onChecks}>
        {text.toChecks}
      </Button>
    </div>
  );
}

/**
 * Chooses item type, code family and standard, in that order, as each choice narrows the next: the
 * standards offered are those of standardsFor(family, regime).
 */
function StandardPicker({ record, standard }: Pick<InfoTabProps, 'record' | 'standard'>) {
  const { id, family, standardId } = record;
  const text = useTexts(INFO_TEXTS);
  const language = useLanguage();
  // The standard sets this only when the picker is mounted; later it is chooseRegime that moves
  // it. With an unknown standard it begins at ASME.
  const [regime, setRegime] = useState<Regime>(standard?.regime ?? 'ASME');
  // A record may carry an item type that the list does not have. It is added at the end, so that
  // the present choice still has a box to be shown in.
  const families = (FAMILIES as readonly string[]).includes(family) ? FAMILIES : [...FAMILIES, family];

  /** A standard of the other code family gives way to the first one of this. */
  function chooseRegime(next: Regime) {
    // The local state switches the list of standards, and changeFamily gets the unchanged family
    // with the new regime so that the record follows. With the state alone, the record would keep
    // a standard that the list no longer offers.
    setRegime(next);
    changeFamily(id, family, next);
  }
  return (
    <>
      <ChoiceBoxes<ItemFamily>
        aria-label={text.family}
        value={family}
        options={families.map((value) => ({ value, label: familyLabel(value)[language], icon: familyIcon(value) }))}
        onChange={(next) => changeFamily(id, next, regime)}
      />
      <Segmented
        size={28}
        aria-label={text.regime}
        className={styles.regime}
        value={regime}
        options={REGIMES}
        onChange={(next) => chooseRegime(next as Regime)}
      />
      <ChoiceBoxes
        column
        aria-label={text.standard}
        value={standardId}
        options={standardsFor(family, regime).map(({ id, title, status }) => ({
          value: id,
          label: (
            <>
              <b className={styles.code}>{codeOf(id, language)}</b>
              <span className={styles.title} title={title[language]}>
                {title[language]}
              </span>
              <StatusBadge status={status} />
            </>
          ),
        }))}
        onChange={(next) => changeStandard(id, next)}
      />
    </>
  );
}
