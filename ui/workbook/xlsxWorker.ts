// Reads and writes workbooks beside the page, which goes on meanwhile. One worker does one job.
import { type CellStyle, type WriteOptions, writeXlsx } from 'hucre/xlsx';
import { errText } from '../../model/errText.ts';
import { keepPictureSizes } from './pictureSizes.ts';
import { sheetGrids } from './sheetGrid.ts';
import { addBlock, type RowBlock } from './tableSheet.ts';

/** A workbook comes as its frame, then its rows, then `write`. */
export type ToWorker =
  { frame: WriteOptions } | { sheet: number; block: RowBlock } | { write: true } | { read: Uint8Array };
export type FromWorker = { done: unknown } | { failed: string };

const styles = new Map<string, CellStyle>();
let workbook: WriteOptions = { sheets: [] };

async function write(): Promise<Uint8Array> {
  const bytes = await writeXlsx(workbook);
  return workbook.sheets.some(({ images = [] }) => images.length > 0) ? keepPictureSizes(bytes) : bytes;
}

const answer = (work: Promise<unknown>): Promise<void> =>
  work.then(
    (done) => postMessage({ done } satisfies FromWorker),
    (error) => postMessage({ failed: errText(error) } satisfies FromWorker),
  );

addEventListener('message', ({ data }: MessageEvent<ToWorker>) => {
  if ('frame' in data) workbook = data.frame;
  else if ('block' in data) {
    const sheet = workbook.sheets[data.sheet];
    if (sheet) addBlock(sheet, data.block, styles);
  } else void answer('read' in data ? sheetGrids(data.read) : write());
});
