// The register as a workbook.
import { welderListFile } from '#model/archive/archivePaths.ts';
import { dayStamp } from '#model/days.ts';
import { workbookSheets } from '#model/qualification/register/workbook.ts';
import type { WelderRecord } from '#model/qualification/welder.ts';
import { archiveFile } from '#ui/archive/archiveFile.ts';
import { told } from '#ui/feedback/told.ts';
import { useWelders } from '#ui/records/weldersStore.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { texts, textsNow } from '#ui/text/texts.ts';
import { partsOf, saveXlsx } from '#ui/workbook/xlsx.ts';

const TEXTS = texts({
  title: { tr: 'Kaynakçı yeterlilik takibi — {{day}}', en: 'Welder qualification register — {{day}}' },
  name: { tr: 'Kaynakcilar-{{day}}.xlsx', en: 'Welders-{{day}}.xlsx' },
  saved: { tr: 'Excel dosyası kaydedildi.', en: 'Excel file saved.' },
  failed: { tr: 'Excel dosyası oluşturulamadı.', en: 'Could not create the Excel file.' },
});

/** Saves these welders where the user says, and tells how it ended. */
export async function saveWeldersWorkbook(welders: readonly WelderRecord[]): Promise<void> {
  const text = textsNow(TEXTS);
  const day = dayStamp();
  const isWhole = welders.length === useWelders.getState().welders.length; // a part would take the place of the whole list
  const archiveRel = isWhole ? welderListFile(day) : undefined;
  const save = () => saveXlsx(workbook(welders, day), text.name({ day }), archiveRel);
  await told(save, text.saved, text.failed);
}

/** Writes the list of all welders as it is today into the archive. */
export async function archiveWelderList(welders: readonly WelderRecord[]): Promise<void> {
  const day = dayStamp();
  const parts = () => partsOf(workbook(welders, day));
  if (welders.length > 0) await archiveFile({ archiveRel: welderListFile(day), parts });
}

const workbook = (welders: readonly WelderRecord[], day: string) => ({
  sheets: workbookSheets(welders, day, currentLanguage(), textsNow(TEXTS).title({ day })),
});
