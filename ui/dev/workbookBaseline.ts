// For measurements of the weld log's workbook: its baseline is the writer alone, which has all rows and only writes them.
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { weldLogToSheets } from '#model/weldlog/sheets/weldLogWorkbook.ts';
import { rowBlocks, sheetHead } from '#ui/workbook/tableSheet.ts';
import { buildXlsx } from '#ui/workbook/xlsx.ts';
import type { ToWorker } from '#ui/workbook/xlsxWorker.ts';

interface Measured {
  ms: number;
  /** The longest time for which nothing else in the page had its turn. */
  held: number;
}

async function timed(work: () => Promise<unknown>): Promise<Measured> {
  const { port1, port2 } = new MessageChannel();
  const begin = performance.now();
  let [last, held] = [begin, 0];
  port1.onmessage = () => {
    const now = performance.now();
    held = Math.max(held, now - last);
    last = now;
    port2.postMessage(null);
  };
  port2.postMessage(null);
  await work();
  port1.close();
  return { ms: performance.now() - begin, held };
}

export const measureWorkbook = (project: WeldLogProject) =>
  timed(() => buildXlsx({ sheets: weldLogToSheets(project, 'full') }));

export async function measureWriter(project: WeldLogProject): Promise<Measured> {
  const worker = new Worker(new URL('../workbook/xlsxWorker.ts', import.meta.url), { type: 'module' });
  const tell = (message: ToWorker) => worker.postMessage(message);
  const answered = () => new Promise((resolve) => worker.addEventListener('message', resolve, { once: true }));
  tell({ frame: { sheets: [] } });
  for (const source of weldLogToSheets(project, 'full')) {
    const sheet = typeof source === 'function' ? source() : source;
    tell({ head: sheetHead(sheet) });
    for (const block of rowBlocks(sheet)) tell({ block });
  }
  tell({ read: new Uint8Array() }); // it has all rows when it has answered this
  await answered();
  const measured = await timed(() => {
    tell({ write: true });
    return answered();
  });
  worker.terminate();
  return measured;
}
