/*
 * Turns one inspection into a PDF: finds it by id, names the file, has printForm print the content
 * and lets told announce the result.
 */
import { inspectionReportFile } from '#model/archive/archivePaths.ts';
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import { told } from '#ui/feedback/told.ts';
import { printForm } from '#ui/print/printForm.ts';
import { useInspection } from '#ui/records/inspectionStore.ts';
import { textsNow } from '#ui/text/texts.ts';
import { PrintReport } from './PrintReport.tsx';
import { SAVE_TEXTS } from './texts.ts';

/** Saves the printed report of an inspection where the user says, and tells how it ended. */
export async function saveReport({ id }: Pick<InspectionRecord, 'id'>): Promise<void> {
  const text = textsNow(SAVE_TEXTS);
  // Reads the store anew at each call, so the print shows edits made while it waited.
  const find = () => useInspection.getState().records.find((one) => one.id === id);
  const record = find();
  if (!record) return;
  const { no, item } = record;
  // Each run of characters that Windows forbids in file names becomes one hyphen: number R7 with
  // tag A/B gives "R7 - A-B.pdf".
  const file = {
    defaultName: `${[no, item.tag].filter(Boolean).join(' - ')}.pdf`.replace(/[\\/:*?"<>|]+/g, '-'),
    archiveRel: inspectionReportFile(record),
  };
  /** Other prints may come before this one. */
  function content() {
    // Null if the inspection was deleted while waiting.
    const latest = find();
    return latest ? <PrintReport record={latest} /> : null;
  }
  await told(
    () => printForm(content, { paper: 'A4', landscape: false }, file),
    ({ archived }) => (archived ? text.savedTwice : text.saved),
    text.failed,
  );
}
