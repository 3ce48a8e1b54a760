/*
 * Exports the given inspections to an Excel workbook with one sheet, adds an archive path when
 * they are the whole list, and has told announce success or failure.
 */
import { inspectionListFile } from '#model/archive/archivePaths.ts';
import { dayStamp } from '#model/days.ts';
import { inspectionSheet } from '#model/inspection/listSheet.ts';
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import { told } from '#ui/feedback/told.ts';
import { useInspection } from '#ui/records/inspectionStore.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { texts, textsNow } from '#ui/text/texts.ts';
import { saveXlsx } from '#ui/workbook/xlsx.ts';

const TEXTS = texts({
  name: { tr: 'Malzeme muayene listesi {{day}}', en: 'Material inspection list {{day}}' },
  saved: { tr: 'Excel dosyası kaydedildi.', en: 'Excel file saved.' },
  failed: { tr: 'Dışa aktarılamadı.', en: 'Export failed.' },
});

/** Saves these inspections as a workbook where the user says, and tells how it ended. */
export function saveInspectionList(records: readonly InspectionRecord[]): Promise<void> {
  const text = textsNow(TEXTS);
  // Taken once, so the sheet, the file name and the archive path carry the same day even if saving
  // runs past midnight.
  const day = dayStamp();
  // Comparing counts is enough only while the argument is a selection from the store without
  // repeats.
  const isWhole = records.length === useInspection.getState().records.length; // a part would take the place of the whole list
  const archiveRel = isWhole ? inspectionListFile(day) : undefined;
  const save = () => {
    const sheets = [inspectionSheet(records, day, currentLanguage())];
    return saveXlsx({ sheets }, text.name({ day }), archiveRel);
  };
  return told(save, text.saved, text.failed);
}
