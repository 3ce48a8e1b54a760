// The comprehensive workbook of a weld log, beside the writer that has all its rows already.
import path from 'node:path';
import { generatedWeldLog } from './generatedWeldLog.ts';
import { median } from './median.ts';
import { openPage } from './openPage.ts';
import { within } from './within.ts';

interface Measured {
  ms: number;
  /** The longest time for which the page was busy. */
  held: number;
}

const RUNS = 7;
const LIMIT = 1.3;
const HELD = 50; // ms

export default async function bench(): Promise<void> {
  const page = path.join(import.meta.dirname, '../dist/kit');
  const { js, end } = await openPage({ page, start: '/dev/app.html' });
  const [whole, writer] = [[] as Measured[], [] as Measured[]];
  try {
    while (!(await js('globalThis.workbookBaseline !== undefined')));
    const project = generatedWeldLog();
    await js(`(async () => {
      const project = ${JSON.stringify(project)};
      // Each run has a copy of which nothing is known yet.
      const copies = Array.from({ length: ${RUNS} }, () => structuredClone(project));
      Object.assign(globalThis, await workbookBaseline(), { project, copies });
      await measureWriter(project); // what the first run loads is not measured
    })()`);
    for (let run = 0; run < RUNS; run++) {
      writer.push(await js('measureWriter(project)'));
      whole.push(await js('measureWorkbook(copies.pop())'));
    }
    const [ms, least] = [whole, writer].map((runs) => median(runs.map((run) => run.ms))) as [number, number];
    // Whatever else the machine does only adds to it.
    const held = Math.min(...whole.map((run) => run.held));
    console.log(`${project.welds.length} welds in 75 columns, with their examinations, repairs and figures`);
    console.log(`  ${ms.toFixed(0)} ms, the writer ${least.toFixed(0)}: ${within(ms / least, LIMIT)}`);
    console.log(`  the page is held for ${within(held, HELD, 'ms')}`);
  } finally {
    await end();
  }
}
