// The files that the screens of the log hand out. Each tells how it ended; a cancelled dialog says nothing.
import { api } from '#bridge/api.ts';
import { sanitizeSegment } from '#model/fileName.ts';
import { told } from '#ui/feedback/told.ts';
import { printForm } from '#ui/print/printForm.ts';
import { printPages } from '#ui/print/printPages.tsx';
import { textsNow } from '#ui/text/texts.ts';
import { saveXlsxBytes, writeWorkbook } from '#ui/workbook/xlsx.ts';
import type { OutputFile, PagedFile } from './outputFile.ts';
import { TEXTS } from './texts.ts';

/** The name that a dialog proposes, without its ending. */
const outputName = (name: string): string => sanitizeSegment(name, 120, 'weldlog');

/** Asks the user where to put it. */
export function saveFile(file: OutputFile | PagedFile): Promise<void> {
  const text = textsNow(TEXTS);
  const name = outputName(file.name);
  const { archiveRel } = file;
  if ('parts' in file)
    return told(
      async () => saveXlsxBytes(await writeWorkbook(file.parts()), name, archiveRel),
      text.saved,
      text.failed,
    );
  const pdf = { defaultName: `${name}.pdf`, archiveRel };
  const print = async () =>
    'pages' in file ? printPages(file.pages, file.paper, pdf) : printForm(file.sheet, file.paper, pdf);
  return told(print, text.pdfSaved, text.pdfFailed);
}

/** The text brings its byte order mark along. */
export function saveCsv(text: () => Promise<string>, name: string): Promise<void> {
  const { saved, failed } = textsNow(TEXTS);
  const save = async () => {
    const data = new TextEncoder().encode(await text());
    return api.saveExport({ data, defaultName: `${outputName(name)}.csv`, ext: 'csv' });
  };
  return told(save, saved, failed);
}
