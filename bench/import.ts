// Lists taken over, beside reading the workbook of 20,000 welds in 20 columns: finding a header, planning, applying.
import { writeXlsx } from 'hucre/xlsx';
import type { ImportAdapter } from '#model/import/adapter.ts';
import { detectHeader } from '#model/import/headers/detectHeader.ts';
import { suggestMapping } from '#model/import/mapping.ts';
import { applyPlan, type ImportPlan } from '#model/import/plan.ts';
import { planImport } from '#model/import/planImport.ts';
import { detectSettings, extractTable } from '#model/import/table.ts';
import { weldersAdapter } from '#model/import/welders/weldersAdapter.ts';
import { weldLogAdapter } from '#model/import/weldlog/weldLogAdapter.ts';
import { finalizeWelderCardNos } from '#model/qualification/register/cardNumbers.ts';
import { COLUMNS } from '#model/weldlog/columns/columns.ts';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import type { CellValue } from '#model/workbook.ts';
import { sheetGrids } from '#ui/workbook/sheetGrid.ts';
import { generatedWeldLog } from './generatedWeldLog.ts';
import { median } from './median.ts';
import { within } from './within.ts';

const RUNS = 7;
const TODAY = '2026-01-05';
const HELD = 50; // ms

type Grid = readonly (readonly CellValue[])[];

const FIELDS =
  'weldNo line spool date wps welders diameter thickness material weldType vt ndtRequired ndtPercent note area ' +
  'RT.result RT.reportNo RT.date heat1 heat2';

/** A list as a site keeps it: days are days, numbers are numbers. */
function weldList(): (string | number | Date | null)[][] {
  const project = generatedWeldLog();
  const context = makeCtx(project, 'tr');
  const columns = FIELDS.split(' ').flatMap((field) => COLUMNS.find(({ key }) => key === field) ?? []);
  const cell = (text: string | number | null, type?: string) => (text && type === 'date' ? new Date(text) : text);
  return [
    columns.map(({ label }) => label.tr),
    ...project.welds.map((weld) => columns.map(({ get, type }) => cell(get(weld, context), type))),
  ];
}

const welderList = (welders: number): string[][] => [
  ['Damga', 'Ad Soyad', 'Kart No', 'Sertifika No', 'Proses', 'Test tarihi'],
  ...Array.from({ length: welders }, (_, at) => [
    `K-${at}`,
    `Kaynakçı ${at}`,
    `KK-2025-${at}`,
    `C-${at}`,
    '135',
    TODAY,
  ]),
];

interface Measured<Item> {
  plan: ImportPlan<Item>;
  /** The longest time for which the page would be busy. */
  held: number;
}

function planned<Item extends object, Context, Own>(
  adapter: ImportAdapter<Item, Context, Own>,
  grid: Grid,
  records: readonly Item[],
  context: Context,
): Measured<Item> {
  const table = extractTable(grid, detectSettings(grid, adapter.fields));
  const mapping = suggestMapping(table, adapter);
  const work = planImport({ adapter, records, table, mapping, keyId: adapter.keys[0].id, context });
  for (let held = 0; ; ) {
    const begin = performance.now();
    const step = work.next();
    held = Math.max(held, performance.now() - begin);
    if (step.done) return { plan: step.value, held };
  }
}

async function timed<Result>(work: () => Result | Promise<Result>): Promise<[ms: number, result: Result]> {
  const [times, results]: [number[], Result[]] = [[], []];
  for (let run = 0; run < RUNS; run++) {
    const begin = performance.now();
    results.push(await work());
    times.push(performance.now() - begin);
  }
  return [median(times), results.at(-1) as Result];
}

export default async function bench(): Promise<void> {
  const bytes = await writeXlsx({ sheets: [{ name: 'Liste', rows: weldList() }] });
  const [baseline, [sheet]] = await timed(() => sheetGrids(bytes));
  const grid = sheet?.grid ?? [];
  console.log(`Reading a workbook of ${grid.length - 1} welds takes ${baseline.toFixed(0)} ms`);
  const tell = (what: string, ms: number, limit: number, of = baseline) =>
    console.log(`  ${what.padEnd(32)}${ms.toFixed(0).padStart(6)} ms   ${within(ms / of, limit)}`);

  const project = newProject('Ünite 2', { diameterUnit: 'in' });
  const context = { ...makeCtx(project, 'tr'), today: TODAY, knownWelders: new Set(['K-1']) };
  const [added, first] = await timed(() => planned(weldLogAdapter, grid, [], context));
  const welds = applyPlan(first.plan.records, first.plan) ?? [];
  const [same, again] = await timed(() => planned(weldLogAdapter, grid, welds, context));
  tell(`${first.plan.added} new welds planned`, added, 2.5);
  tell(`${again.plan.unchanged} known welds planned`, same, 2.5);
  console.log(`  the page is held for ${within(Math.max(first.held, again.held), HELD, 'ms')}`);

  let sheets = 0;
  const texts = () => Array.from({ length: 60 }, (_, column) => `Metin ${sheets++} ${column} ${Math.random()}`);
  const [header] = await timed(() => detectHeader(Array.from({ length: 60 }, texts), weldLogAdapter.fields));
  tell('the header among 60 columns', header, 0.5);

  const takeIn = (list: Grid) => () => {
    const { plan } = planned(weldersAdapter, list, [], { today: TODAY });
    return finalizeWelderCardNos(new Set(), applyPlan(plan.records, plan) ?? [], {}, TODAY);
  };
  const [some] = await timed(takeIn(welderList(4000)));
  const [twice] = await timed(takeIn(welderList(8000)));
  tell('8000 new welders, beside 4000', twice, 2.5, some);
}
