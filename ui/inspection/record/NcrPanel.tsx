/*
 * Edits the non-conformance report of an inspection and closes or reopens it. The report lies in
 * the record's ncr, but its number lies on the record itself, so the form shows both as one object
 * and its change handler sends each to its own place. Closing stores today's date and the
 * inspector's name; reopening blanks both.
 */
import { useMemo } from 'react';
import { dayStamp } from '#model/days.ts';
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import { emptyNcr, NCR_STATE, ncrState } from '#model/inspection/record/ncr.ts';
import { formatDate } from '#model/weldlog/formatDate.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { RecordFields } from '#ui/records/fields/RecordFields.tsx';
import { RecordSection } from '#ui/records/page/RecordSection.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { changeNcr, changeRecord } from './editRecord.ts';
import { NCR_FIELDS } from './itemFields.ts';
import { NCR_TONE } from './Marks.tsx';
import styles from './NcrPanel.module.css';
import { NCR_PANEL_TEXTS } from './texts.ts';

/** The report on an item that does not conform. */
export function NcrPanel({ record }: { record: InspectionRecord }) {
  const { id, ncrNo = '', inspector } = record;
  const text = useTexts(NCR_PANEL_TEXTS);
  const language = useLanguage();
  // A record without a report is shown a blank one, which is not stored by being shown. The memo
  // keeps that blank one the same between renders.
  const ncr = useMemo(() => record.ncr ?? emptyNcr(), [record.ncr]);
  // When an edit brings a number, it goes to changeRecord, and an emptied number is stored as
  // undefined. Other edits go to changeNcr.
  const shown = useMemo(() => ({ ...ncr, id, ncrNo }), [ncr, id, ncrNo]);
  // Worked out against today's date, while ncr.status is what is stored. An overdue report
  // therefore gets a second chip beside that of its status.
  const state = ncrState(ncr, dayStamp());
  return (
    <RecordSection
      title={text.title}
      tools={
        <>
          <Chip tone={NCR_TONE[ncr.status]}>{NCR_STATE[ncr.status][language]}</Chip>
          {state === 'overdue' && <Chip tone="bad">{text.overdue}</Chip>}
        </>
      }
    >
      <RecordFields
        record={shown}
        fields={NCR_FIELDS}
        onChange={({ ncrNo: number, ...change }) =>
          number === undefined ? changeNcr(id, change) : changeRecord(id, { ncrNo: number || undefined })
        }
      />
      {ncr.status === 'closed' ? (
        <p className={styles.closed}>
          {[text.closed({ day: formatDate(ncr.closedAt, language) }), ncr.closedBy].filter(Boolean).join(' · ')}
          <Button size={24} onClick={() => changeNcr(id, { status: 'open', closedAt: '', closedBy: '' })}>
            {text.reopen}
          </Button>
        </p>
      ) : (
        <Button
          size={28}
          className={styles.close}
          onClick={() => changeNcr(id, { status: 'closed', closedAt: dayStamp(), closedBy: inspector })}
        >
          {text.close}
        </Button>
      )}
    </RecordSection>
  );
}
