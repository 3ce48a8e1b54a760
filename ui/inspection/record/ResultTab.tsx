/*
 * Shows what the checks come to, lets the user overrule it, and gathers what goes with the result:
 * accepted quantity, note, non-conformance report, lot, photos and documents. Quantity, note and
 * attachments are written through the store's update, whose callback gets the record to change, so
 * these edits build on that one and not on the one last drawn. The report and lot panels appear
 * only when the record calls for them.
 */
import { FileDown } from 'lucide-react';
import { useMemo } from 'react';
import { changed } from '#model/change.ts';
import type { InspectedItem, InspectionRecord } from '#model/inspection/record/inspection.ts';
import { LONGEST } from '#model/inspection/record/longest.ts';
import { hasNcr } from '#model/inspection/record/ncr.ts';
import { summaryOf } from '#model/inspection/summary.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { RecordFields } from '#ui/records/fields/RecordFields.tsx';
import type { RecordField } from '#ui/records/fields/recordField.ts';
import { useInspection } from '#ui/records/inspectionStore.ts';
import { RecordSection } from '#ui/records/page/RecordSection.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { AttachList } from '../checks/AttachList.tsx';
import { saveReport } from '../report/saveReport.tsx';
import { Verdict } from '../verdict/Verdict.tsx';
import { changeRecord } from './editRecord.ts';
import { LotPanel } from './LotPanel.tsx';
import { NcrPanel } from './NcrPanel.tsx';
import styles from './ResultTab.module.css';
import { RESULT_TEXTS } from './texts.ts';

/**
 * The file extensions that the photo list offers for choosing. The document list is given no such
 * filter.
 */
const PICTURES = ['jpg', 'jpeg', 'png', 'webp', 'heic', 'bmp'];

/**
 * One flat object for the form, although the note lies on the record and the quantities on its
 * item. ResultTab takes them apart again when saving.
 */
interface Decided extends Pick<InspectedItem, 'qty' | 'qtyAccepted'> {
  id: string;
  note: string;
}

/** "12 adet" is 12; NaN for what may be no number of pieces. */
const pieces = (text = '') => Number(/^\s*(\d+)(?!\S)\D*$/.exec(text)?.[1]);

// biome-ignore format: one line is one field
const FIELDS: readonly RecordField<Decided>[] = [
  { member: 'qtyAccepted', optional: true, longest: LONGEST.quantity, label: { tr: 'Kabul edilen adet', en: 'Quantity accepted' },
    // A delivered quantity of "12 adet" shows as "/ 12 adet" in the empty field.
    placeholder: ({ qty }) => (qty ? `/ ${qty}` : ''),
    // "15" against "12 adet" compares 15 with 12 and warns. "12,5" or "12 x 3" becomes NaN, and a
    // comparison with NaN is false, so unclear quantities give no warning.
    warning: ({ qty, qtyAccepted }) =>
      pieces(qtyAccepted) > pieces(qty) ? { tr: 'Gelen adetten fazla.', en: 'More than were delivered.' } : undefined },
  { member: 'note', kind: 'notes', longest: LONGEST.note, span: 'full', label: { tr: 'Not / gerekçe', en: 'Note / justification' } },
];

/** What the inspection comes to, and what belongs to it. */
export function ResultTab({ record }: { record: InspectionRecord }) {
  // finalOverride is null as long as the checks decide; choosing "checks" writes null back.
  const { id, no, item, note, finalOverride, lot, photos, docs } = record;
  const text = useTexts(RESULT_TEXTS);
  const { computed, ...counts } = summaryOf(record);
  // qty is not edited here; it is carried along for the placeholder and the warning of the
  // accepted quantity.
  const decided = useMemo(() => ({ id, note, qty: item.qty, qtyAccepted: item.qtyAccepted }), [id, note, item]);
  // The computed verdict counts even if it is overruled: checks that come to NOK with a final OK
  // still show the report panel. A report that exists keeps the panel open whatever the verdict.
  const isDoubtful = computed === 'nok' || finalOverride === 'nok' || finalOverride === 'conditional';
  // Shared by photos and documents, and built from the inspection's number, not its id.
  const scope = `muayene/${no}`;
  return (
    <div className={styles.tab}>
      <div className={styles.verdicts}>
        <Field label={text.computed}>
          <p className={styles.computed}>
            <Verdict verdict={computed} large />
            {text.counts(counts)}
          </p>
        </Field>
        <Field label={text.final}>
          <Segmented
            value={finalOverride ?? 'checks'}
            options={[
              { value: 'checks', label: text.byChecks },
              { value: 'ok', label: text.ok },
              { value: 'conditional', label: text.conditional },
              { value: 'nok', label: text.nok },
            ]}
            onChange={(next) => changeRecord(id, { finalOverride: next === 'checks' ? null : next })}
          />
        </Field>
      </div>
      {finalOverride && finalOverride !== computed && <Note tone="wait">{text.differs}</Note>}
      <RecordFields
        record={decided}
        fields={FIELDS}
        onChange={({ note, ...ofItem }) =>
          useInspection.getState().update(id, (one) => {
            // Undefined means that the note was not part of this edit. An emptied note is '' and
            // is still written.
            const next = note === undefined ? one : changed(one, { note });
            // Built on next, not on one, or a new note would be lost. What remains of the change
            // belongs to the item.
            return changed(next, { item: changed(next.item, ofItem) });
          })
        }
      />
      {(isDoubtful || hasNcr(record)) && <NcrPanel record={record} />}
      {lot && <LotPanel id={id} lot={lot} />}
      <RecordSection title={text.attachments}>
        <div className={styles.files}>
          <AttachList
            title={text.photos}
            kind="photo"
            files={photos}
            scope={scope}
            filters={[{ name: text.pictures, extensions: PICTURES }]}
            onChange={(edit, link) =>
              useInspection.getState().update(id, (one) => changed(one, { photos: edit(one.photos) }), link)
            }
          />
          <AttachList
            title={text.docs}
            kind="doc"
            files={docs}
            scope={scope}
            onChange={(edit, link) =>
              useInspection.getState().update(id, (one) => changed(one, { docs: edit(one.docs) }), link)
            }
          />
        </div>
      </RecordSection>
      <Button icon={FileDown} className={styles.report} onClick={() => saveReport(record)}>
        {text.report}
      </Button>
    </div>
  );
}
