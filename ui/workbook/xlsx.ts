// Workbooks: written from a model in the one look, or as a form with cells of its own, and read back as grids.
import type { WriteOptions } from 'hucre/xlsx';
import { api } from '../../bridge/api.ts';
import { hasBridge } from '../../bridge/channels.ts';
import type { WorkbookModel } from '../../model/workbook.ts';
import { unhurried } from '../page/unhurried.ts';
import type { SheetGrid } from './sheetGrid.ts';
import { rowBlocks, sheetHead } from './tableSheet.ts';
import type { FromWorker, ToWorker } from './xlsxWorker.ts';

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

export const buildXlsx = ({ creator = 'Trivane', sheets }: WorkbookModel): Promise<Uint8Array> =>
  inWorker(async (tell) => {
    tell({ frame: { properties: { creator, created: new Date() }, sheets: [] } });
    await unhurried(
      (function* () {
        for (const source of sheets) {
          const sheet = typeof source === 'function' ? source() : source;
          yield tell({ head: sheetHead(sheet) });
          for (const block of rowBlocks(sheet)) yield tell({ block });
        }
      })(),
    );
    tell({ write: true });
  });

/** For forms: merged cells, lists to choose from, a page setup. */
export const buildForm = (form: WriteOptions): Promise<Uint8Array> =>
  inWorker((tell) => {
    tell({ frame: form });
    tell({ write: true });
  });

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
