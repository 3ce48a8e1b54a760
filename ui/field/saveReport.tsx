import { fieldReportFile } from '#model/archive/archivePaths.ts';
import { dayStamp } from '#model/days.ts';
import { recordedSession } from '#model/field/passData.ts';
import { told } from '#ui/feedback/told.ts';
import { printForm } from '#ui/print/printForm.ts';
import { useField } from '#ui/records/fieldStore.ts';
import { textsNow } from '#ui/text/texts.ts';
import { FieldReport } from './FieldReport.tsx';
import { TEXTS } from './texts.ts';

/** Saves the record of a test as PDF, with a copy in the archive. A cancelled dialog says nothing. */
export async function saveReport(id: string): Promise<void> {
  const text = textsNow(TEXTS);
  const find = () => useField.getState().sessions.find((session) => session.id === id);
  const session = find();
  if (!session) return;
  const name = session.header.pqrNo.trim() || session.title.trim() || 'saha';
  const file = { defaultName: `PQR-${name}.pdf`, archiveRel: fieldReportFile(session, dayStamp()) };
  /** Other prints may come before this one, and the stopwatches run on. */
  function content() {
    const latest = find();
    return latest ? <FieldReport session={recordedSession(latest)} now={Date.now()} /> : null;
  }
  await told(() => printForm(content, { paper: 'A4', landscape: true }, file), text.saved, text.saveFailed);
}
