// Reads and writes workbooks beside the page, which goes on meanwhile. One worker does one job.
import { type WriteOptions, type WriteSheet, writeXlsx } from 'hucre/xlsx';
import { errText } from '#model/errText.ts';
import { GrowingSheet, withTables } from './GrowingSheet.ts';
import { keepPictureSizes } from './pictureSizes.ts';
import { sheetGrids } from './sheetGrid.ts';
import type { RowBlock } from './tableSheet.ts';

/** A workbook comes as its frame, then each sheet with its rows, then `write`. */
export type WorkbookPart = { frame: WriteOptions } | { head: WriteSheet } | { block: RowBlock };
export type ToWorker = WorkbookPart | { write: true } | { read: Uint8Array };
export type FromWorker = { done: unknown } | { failed: string };

let frame: WriteOptions = { sheets: [] };
const tables: GrowingSheet[] = [];

async function write(): Promise<Uint8Array> {
  const workbook = withTables({ ...frame, properties: { ...frame.properties, created: new Date() } }, tables);
  const { sheets } = workbook;
  const bytes = await writeXlsx(workbook);
  return sheets.some(({ images = [] }) => images.length > 0) ? keepPictureSizes(bytes, sheets) : bytes;
}

const answer = (work: Promise<unknown>): Promise<void> =>
  work.then(
    (done) => postMessage({ done } satisfies FromWorker),
    (error) => postMessage({ failed: errText(error) } satisfies FromWorker),
  );

addEventListener('message', ({ data }: MessageEvent<ToWorker>) => {
  if ('frame' in data) frame = data.frame;
  else if ('head' in data) tables.push(new GrowingSheet(data.head));
  else if ('block' in data) tables.at(-1)?.add(data.block);
  else void answer('read' in data ? sheetGrids(data.read) : write());
});
