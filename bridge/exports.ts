// Files that the page produces, and the page itself printed to PDF.

interface SaveExport {
  data: Uint8Array;
  defaultName: string;
  /** The ending without its point: "png", "xlsx". */
  ext: string;
  /** Place of a copy inside the archive. */
  archiveRel?: string;
}

export type PageSize = 'A4' | 'A3' | 'Letter' | 'Legal' | 'Tabloid';

export interface PrintPdf {
  defaultName: string;
  /** Upright only when this is false. */
  landscape?: boolean;
  pageSize?: PageSize;
  /** The sheet's own page rules win over the size, and there are no margins. */
  cssPage?: boolean;
  archiveRel?: string;
}

/** The page as a sheet of the archive: nobody is asked. */
export interface PrintPdfTo {
  rel: string;
  /** The digest of the content from which it was made. */
  madeFrom?: string;
  /** Printed by a long print that has no name, and not by the page. */
  apart?: { print: number; html: string };
  /** Upright only when this is false. */
  landscape?: boolean;
  pageSize?: PageSize;
}

/** Many pages, printed beside the application's own. */
interface LongPrint {
  /** Without one nobody is asked: it prints sheets of the archive, one by one. */
  defaultName?: string;
  archiveRel?: string;
  /** Its styles and its paper: the document into whose empty body the pages come. */
  document: string;
}

/** Some of the pages, as HTML. */
interface PrintPiece {
  print: number;
  /** From 0. */
  place: number;
  html: string;
}

export interface SavedExport {
  path: string;
  /** The copy in the archive; null when none was asked for or it failed. */
  archived: string | null;
}

export interface ExportRequests {
  'export:save'(file: SaveExport): SavedExport | null;
  'print:pdf'(sheet: PrintPdf): SavedExport | null;
  /** Null when the window has gone. */
  'print:pdfTo'(sheet: PrintPdfTo): { path: string } | null;
  /** Answers the number of the print, or null when the user cancelled. */
  'print:begin'(print: LongPrint): number | null;
  /** Answered when the piece is printed. */
  'print:piece'(piece: PrintPiece): void;
  /** Joins and saves the pieces, or breaks the print off. */
  'print:end'(end: { print: number; save: boolean }): SavedExport | null;
  'wps:pdf'(sheet: { defaultName: string }): SavedExport | null;
}
