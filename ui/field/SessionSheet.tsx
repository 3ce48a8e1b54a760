import { FileDown } from 'lucide-react';
import type { FieldSession } from '#model/field/fieldSession.ts';
import { hasSideB } from '#model/field/passPlan.ts';
import { FindingsSummary } from '#ui/findings/FindingsSummary.tsx';
import { useSessionFindings } from '#ui/findings/useFindings.ts';
import { JobButton } from '#ui/kit/actions/JobButton.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { FormRow } from '#ui/kit/forms/FormRow.tsx';
import { rkField } from '#ui/records/access/lanRecordKeys.ts';
import { RecordBadges } from '#ui/records/colleagues/RecordBadges.tsx';
import { useField } from '#ui/records/fieldStore.ts';
import { CommitInput } from '#ui/records/fields/CommitInput.tsx';
import { PageRow, Push } from '#ui/records/page/RecordPage.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { HeaderCard } from './HeaderCard.tsx';
import { LinkRow } from './LinkRow.tsx';
import { PassTable } from './PassTable.tsx';
import { PlanCard } from './PlanCard.tsx';
import styles from './SessionSheet.module.css';
import { saveReport } from './saveReport.tsx';
import { SHEET_TEXTS } from './sheetTexts.ts';
import { TEXTS } from './texts.ts';
import { useDoubleJoint } from './useDoubleJoint.ts';

interface SessionSheetProps {
  session: FieldSession;
  /** A colleague has deleted it, and these words say so. */
  gone: string | undefined;
}

/** Everything about one test weld. */
export function SessionSheet({ session, gone }: SessionSheetProps) {
  const text = useTexts(TEXTS);
  const findings = useSessionFindings(session);
  const isDouble = useDoubleJoint(session.binding);
  const sided = isDouble || hasSideB(session) || session.plan.groupingB !== undefined;
  return (
    <>
      <Head session={session} gone={gone} />
      <LinkRow session={session} />
      <FormRow>
        <HeaderCard session={session} />
        <PlanCard session={session} isDouble={isDouble} sided={sided} />
      </FormRow>
      <PassTable session={session} findings={findings} sided={sided} />
      <FindingsSummary
        findings={findings.all}
        placeOf={({ passNumber }) => passNumber}
        placeName={(n) => text.passN({ n })}
      />
    </>
  );
}

/** What the test is called, and the rules that it is welded under. */
function Head({ session: { id, title, standard }, gone }: SessionSheetProps) {
  const text = useTexts(SHEET_TEXTS);
  const { update, setStandard } = useField.getState();
  return (
    <PageRow className={styles.head}>
      {/* biome-ignore lint/a11y/noLabelWithoutControl: the box inside is the control */}
      <label className={styles.labelled}>
        {text.sessionTitle}
        <CommitInput value={title} className={styles.title} onCommit={(next) => update(id, { title: next })} />
      </label>
      <RecordBadges rk={rkField(id)} gone={gone} />
      <span className={styles.labelled}>
        <span aria-hidden>{text.standard}</span>
        <Segmented
          aria-label={text.standard}
          options={['ISO', 'ASME', 'AWS'] as const}
          value={standard}
          onChange={(next) => setStandard(id, next)}
        />
      </span>
      <Push />
      <JobButton icon={FileDown} job={() => saveReport(id)}>
        {text.savePdf}
      </JobButton>
    </PageRow>
  );
}
