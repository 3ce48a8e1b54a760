import type { ReactNode } from 'react';
import { api } from '../../../bridge/api.ts';
import { printSheet } from '../print.ts';

/** Puts a printed sheet into the archive, on A4. */
export const archivePdf = (rel: string, content: ReactNode, portrait = false) =>
  printSheet(content, () => api.archive.printPdfTo({ rel, landscape: !portrait }));
