// The files that the screens of the log hand out. Each tells how it ended; a cancelled dialog says nothing.
import type { ReactNode } from 'react';
import { api } from '../../../bridge/api.ts';
import { sanitizeSegment } from '../../../model/fileName.ts';
import type { SheetModel } from '../../../model/workbook.ts';
import { showToast } from '../../feedback/toast.ts';
import { printForm } from '../../print/print.ts';
import type { PrintPrefs } from '../../print/printPrefs.ts';
import { textsNow } from '../../text/texts.ts';
import { saveXlsx, saveXlsxBytes } from '../../workbook/xlsx.ts';
import { TEXTS } from './texts.ts';

/** The name that a dialog proposes, without its ending. */
export const outputName = (name: string): string => sanitizeSegment(name, 120, 'weldlog');

async function told(save: () => Promise<unknown>, done: string, failed: string): Promise<void> {
  try {
    if (await save()) showToast(done);
  } catch {
    showToast(failed, true);
  }
}

const toldFile = (save: () => Promise<unknown>) => {
  const { saved, failed } = textsNow(TEXTS);
  return told(save, saved, failed);
};

/** `archiveRel` is the place of its copy in the archive. */
export const saveSheets = (sheets: () => readonly SheetModel[], name: string, archiveRel?: string): Promise<void> =>
  toldFile(() => saveXlsx({ sheets: sheets() }, outputName(name), archiveRel));

/** For a workbook that is made as a form. */
export const saveWorkbook = (bytes: () => Promise<Uint8Array>, name: string, archiveRel?: string): Promise<void> =>
  toldFile(async () => saveXlsxBytes(await bytes(), outputName(name), archiveRel));

/** The text brings its byte order mark along. */
export const saveCsv = (text: () => Promise<string>, name: string): Promise<void> =>
  toldFile(async () =>
    api.saveExport({
      data: new TextEncoder().encode(await text()),
      defaultName: `${outputName(name)}.csv`,
      ext: 'csv',
    }),
  );

/** What is printed is made when its turn has come; null when there is nothing to print any more. */
export function printOutput(
  content: ReactNode | (() => ReactNode),
  prefs: PrintPrefs,
  name: string,
  archiveRel?: string,
): Promise<void> {
  const { pdfSaved, pdfFailed } = textsNow(TEXTS);
  return told(
    () => printForm(content, prefs, { defaultName: `${outputName(name)}.pdf`, archiveRel }),
    pdfSaved,
    pdfFailed,
  );
}
