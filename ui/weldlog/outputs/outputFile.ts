// What the log hands out is described once: a button saves it where the user says, and the archive writes it by itself.
import type { ReactNode } from 'react';
import { api } from '../../../bridge/api.ts';
import { quietMoment } from '../../page/quietMoment.ts';
import { printSheet } from '../../print/print.ts';
import type { Pages } from '../../print/printPages.tsx';
import type { PrintPrefs } from '../../print/printPrefs.ts';

interface Named {
  /** What a dialog proposes, without its ending. */
  name: string;
  /** The place of its copy in the archive. */
  archiveRel?: string;
}

export interface WorkbookFile extends Named {
  bytes(): Promise<Uint8Array>;
}
export interface PrintedFile extends Named {
  /** Made when its turn to be printed has come; null when there is nothing to print any more. */
  sheet(): ReactNode;
  paper: PrintPrefs;
}
/** A document that may have many pages. */
export interface PagedFile extends Named {
  pages(): Promise<Pages>;
  paper: PrintPrefs;
}
export type OutputFile = WorkbookFile | PrintedFile;

/** Writes it into the archive, without a question and without a word. */
export async function archiveFile(file: OutputFile & { archiveRel: string }): Promise<void> {
  const { archiveRel: rel } = file;
  if ('bytes' in file) {
    await api.archive.write(rel, await file.bytes());
    return;
  }
  const { paper: pageSize, landscape } = file.paper;
  await quietMoment(); // a print takes the page for a tenth of a second and more
  await printSheet(file.sheet, () => api.archive.printPdfTo({ rel, landscape, pageSize }));
}
