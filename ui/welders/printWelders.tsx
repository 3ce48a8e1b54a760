// Prints of the register. What is on them is gathered when their turn comes: a welder may be gone by then.
import type { SavedExport } from '#bridge/exports.ts';
import { welderCardFile, welderCardsFile } from '#model/archive/archivePaths.ts';
import { dayStamp } from '#model/days.ts';
import type { WelderRecord } from '#model/qualification/welder.ts';
import { useStore } from '#ui/drawing/store.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { told } from '#ui/feedback/told.ts';
import { printForm } from '#ui/print/printForm.ts';
import { printPages } from '#ui/print/printPages.tsx';
import { type PrintTarget, readPrintPrefs } from '#ui/print/printPrefs.ts';
import { useWelders } from '#ui/records/weldersStore.ts';
import { texts, textsNow } from '#ui/text/texts.ts';
import { cardPages } from './card/cardPages.tsx';
import { SummarySheet } from './SummarySheet.tsx';

const TEXTS = texts({
  none: { tr: 'Yazdırılacak kaynakçı yok.', en: 'No welders to print.' },
  saved: { tr: 'PDF kaydedildi.', en: 'PDF saved.' },
  failed: { tr: 'PDF oluşturulamadı.', en: 'Could not create the PDF.' },
});

/** The paper of the summary. */
export const WELDER_SUMMARY_PRINT: PrintTarget = { id: 'welderSummary', landscape: true };

/** Prints the wallet cards of these welders in true size. */
export const printCards = (ids: readonly string[]): Promise<void> =>
  print(ids, cardPages, (pages, first) => {
    const day = dayStamp();
    const file =
      ids.length === 1
        ? { defaultName: fileName('Kart', first, 'kaynakci'), archiveRel: welderCardFile(first, day) }
        : { defaultName: `Kaynakci-kartlari-${day}.pdf`, archiveRel: welderCardsFile(day) };
    return printPages(pages, { paper: 'A4', landscape: false }, file);
  });

/** Prints the summary of a welder's certificates. */
export const printSummary = (id: string): Promise<void> =>
  print(
    [id],
    ([welder]) => welder && <SummarySheet welder={welder} />,
    (content, welder) =>
      printForm(content, readPrintPrefs(WELDER_SUMMARY_PRINT, useStore.getState().doc.settings.units), {
        defaultName: fileName('Kaynakci', welder, 'kart'),
        archiveRel: welderCardFile(welder, dayStamp(), 'summary'),
      }),
  );

/** Draws those who are still registered, and tells how it ended. The first one may name the file. */
async function print<Content>(
  ids: readonly string[],
  draw: (welders: readonly WelderRecord[]) => Content,
  send: (content: () => Content | null, first: WelderRecord) => Promise<SavedExport | null>,
): Promise<void> {
  const text = textsNow(TEXTS);
  const nobody = () => {
    showToast(text.none, true);
    return null;
  };
  const registered = () => {
    const known = new Map(useWelders.getState().welders.map((welder) => [welder.id, welder]));
    return ids.flatMap((id) => known.get(id) ?? []);
  };
  const [first] = registered();
  if (!first) return void nobody();
  const content = () => {
    const left = registered();
    return left.length > 0 ? draw(left) : nobody();
  };
  await told(() => send(content, first), text.saved, text.failed);
}

const fileName = (what: string, { stamp, name }: WelderRecord, unnamed: string) =>
  `${what}-${(stamp || name || unnamed).replace(/[\\/:*?"<>|]+/g, '_')}.pdf`;
