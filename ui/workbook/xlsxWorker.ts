// Reads and writes workbooks beside the page, which goes on meanwhile. One worker does one job.
import { type WriteOptions, writeXlsx } from 'hucre/xlsx';
import { errText } from '../../model/errText.ts';
import { keepPictureSizes } from './pictureSizes.ts';
import { sheetGrids } from './sheetGrid.ts';
import { addBlock, coloured, type RowBlock, type RowFills } from './tableSheet.ts';

/** A workbook comes as its frame, then its rows, then `write`. */
export type ToWorker =
  { frame: WriteOptions } | { sheet: number; block: RowBlock } | { write: true } | { read: Uint8Array };
export type FromWorker = { done: unknown } | { failed: string };

let workbook: WriteOptions = { sheets: [] };
let fills: RowFills[] = [];

async function write(): Promise<Uint8Array> {
  const sheets = workbook.sheets.map((sheet, at) => coloured(sheet, fills[at] ?? new Map()));
  const bytes = await writeXlsx({ ...workbook, sheets });
  return workbook.sheets.some(({ images = [] }) => images.length > 0) ? keepPictureSizes(bytes) : bytes;
}

const answer = (work: Promise<unknown>): Promise<void> =>
  work.then(
    (done) => postMessage({ done } satisfies FromWorker),
    (error) => postMessage({ failed: errText(error) } satisfies FromWorker),
  );

addEventListener('message', ({ data }: MessageEvent<ToWorker>) => {
  if ('frame' in data) {
    workbook = data.frame;
    fills = workbook.sheets.map(() => new Map());
  } else if ('block' in data) {
    const [sheet, known] = [workbook.sheets[data.sheet], fills[data.sheet]];
    if (sheet && known) addBlock(sheet, data.block, known);
  } else void answer('read' in data ? sheetGrids(data.read) : write());
});
