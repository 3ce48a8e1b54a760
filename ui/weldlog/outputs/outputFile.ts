// What the log hands out is described once: a button saves it where the user says, and the archive writes it by itself.
import type { ReactNode } from 'react';
import type { Pages } from '#ui/print/printPages.tsx';
import type { PrintPrefs } from '#ui/print/printPrefs.ts';
import type { WorkbookParts } from '#ui/workbook/xlsx.ts';

interface Named {
  /** What a dialog proposes, without its ending. */
  name: string;
  /** The place of its copy in the archive. */
  archiveRel?: string;
}

export interface WorkbookFile extends Named {
  parts(): WorkbookParts;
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
