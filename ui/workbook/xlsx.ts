// Workbooks: written from a model in the one look, or as a form with cells of its own, and read back as grids.
import type { WriteOptions } from 'hucre/xlsx';
import { api } from '#bridge/api.ts';
import { hasBridge } from '#bridge/channels.ts';
import type { WorkbookModel } from '#model/workbook.ts';
import { unhurried } from '#ui/page/unhurried.ts';
import type { SheetGrid } from './sheetGrid.ts';
import { rowBlocks, sheetHead } from './tableSheet.ts';
import type { FromWorker, ToWorker, WorkbookPart } from './xlsxWorker.ts';

/** Gives a worker its job, and ends it with the answer. */
async function inWorker<Result>(give: (tell: (message: ToWorker) => void) => void | Promise<void>): Promise<Result> {
  const worker = new Worker(new URL('./xlsxWorker.ts', import.meta.url), { type: 'module' });
  try {
    const answer = new Promise<Result>((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<FromWorker>) =>
        'failed' in data ? reject(new Error(data.failed)) : resolve(data.done as Result);
      worker.onerror = ({ message }) => reject(new Error(message || 'The worker could not be loaded.'));
    });
    answer.catch(() => {}); // it may fail while the job is still being given, and is awaited below
    await give((message) => worker.postMessage(message));
    return await answer;
  } finally {
    worker.terminate();
  }
}

/** All that stands in a workbook, in the parts in which it is written. */
export type WorkbookParts = Iterator<WorkbookPart, void>;

export function* partsOf({ creator = 'Trivane', sheets }: WorkbookModel): Generator<WorkbookPart, void> {
  yield { frame: { properties: { creator }, sheets: [] } };
  for (const source of sheets) {
    const sheet = typeof source === 'function' ? source() : source;
    yield { head: sheetHead(sheet) };
    for (const block of rowBlocks(sheet)) yield { block };
  }
}

/** The parts of a form: merged cells, lists to choose from, a page setup. */
export function* partsOfForm(form: WriteOptions): Generator<WorkbookPart, void> {
  yield { frame: form };
}

export const writeWorkbook = (parts: WorkbookParts): Promise<Uint8Array> =>
  inWorker(async (tell) => {
    await unhurried(eachOf(parts, tell));
    tell({ write: true });
  });

/** Can be interrupted after each part. */
export function* eachOf<Part>(parts: Iterator<Part, void>, take: (part: Part) => void): Generator<void, void> {
  for (let step = parts.next(); !step.done; step = parts.next()) yield take(step.value);
}

export const buildXlsx = (model: WorkbookModel): Promise<Uint8Array> => writeWorkbook(partsOf(model));

/** Fails when the bytes are no workbook. */
export const readXlsxSheets = (bytes: Uint8Array): Promise<SheetGrid[]> => inWorker((tell) => tell({ read: bytes }));

const TYPE = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';
const withEnding = (name: string) => (/\.xlsx$/i.test(name) ? name : `${name}.xlsx`);

/** Saves a finished workbook where the user says, with a copy in the archive. False when the user cancelled. */
export async function saveXlsxBytes(data: Uint8Array, name: string, archiveRel?: string): Promise<boolean> {
  const defaultName = withEnding(name);
  if (hasBridge()) return (await api.saveExport({ data, defaultName, ext: 'xlsx', archiveRel })) !== null;
  const url = URL.createObjectURL(new Blob([data as Uint8Array<ArrayBuffer>], { type: TYPE }));
  Object.assign(document.createElement('a'), { href: url, download: defaultName }).click();
  setTimeout(() => URL.revokeObjectURL(url), 2000);
  return true;
}

export const saveXlsx = async (model: WorkbookModel, defaultName: string, archiveRel?: string): Promise<boolean> =>
  saveXlsxBytes(await buildXlsx(model), defaultName, archiveRel);
