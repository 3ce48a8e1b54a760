// The whole example as it is handed over: plain data, which the back end writes into files and the page into its storage.
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import type { DemoDrawingKey } from './procedures.ts';

export interface DemoDrawing {
  key: DemoDrawingKey;
  file: string;
  title: string;
  doc: DrawingDocument;
  /** Passes in each layer; for a joint welded from both sides those of side A. */
  grouping: number[];
  groupingB?: number[];
  /** Published in the example's library too. */
  shared: boolean;
}

export interface DemoDataset {
  version: number;
  /** ISO timestamp. */
  createdAt: string;
  /** The texts of the record files and of the session (`oturum`). */
  data: Record<SyncKind | 'oturum', string>;
  /** Under the stored reference of each attachment. */
  attachments: { ref: string; bytes: Uint8Array<ArrayBuffer> }[];
  drawings: { file: string; content: string }[];
  /** Texts by their path in the library's folder. */
  library: Record<string, string>;
  /** The values of the page's storage by their keys, in the demo's form. */
  localSeeds: Record<string, string>;
  /** The drawing that the session opens. */
  openFile: string;
  drawingDocs: DemoDrawing[];
}
