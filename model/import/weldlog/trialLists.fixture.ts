// Lists of welds as tests bring them into a log, and what they find there.
import type { Language } from '#model/language.ts';
import { defaultTank } from '#model/tank/record/tank.ts';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { type NdtResult, newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { textToGrid } from '../cells/textTable.ts';
import type { Grid } from '../headers/headerText.ts';
import { suggestMapping } from '../mapping.ts';
import { applyPlan, type ImportOptions, type ImportPlan } from '../plan.ts';
import { planImport } from '../planImport.ts';
import { detectSettings, extractTable } from '../table.ts';
import { weldLogAdapterFor } from './tankWelds.ts';

/**
 * Runs a generator to its end in one go and gives what it returns. A for...of loop would drop that
 * return value.
 */
export function atOnce<Answer>(work: Generator<void, Answer>): Answer {
  for (;;) {
    const step = work.next();
    if (step.done) return step.value;
  }
}

/**
 * Whatever is left out falls back to the defaults in plan: an empty project, Turkish and the key
 * lineWeld.
 */
interface Given {
  project?: WeldLogProject;
  lang?: Language;
  options?: Partial<ImportOptions>;
  keyId?: string;
  shownTank?: string;
}

export function plan(grid: Grid, given: Given = {}) {
  const { project = newProject(''), lang = 'tr', options, keyId = 'lineWeld', shownTank } = given;
  // The same adapter has to serve the header detection, the mapping and the plan, because its
  // fields and keys depend on how many tanks the project has.
  const adapter = weldLogAdapterFor(project, shownTank);
  const table = extractTable(grid, detectSettings(grid, adapter.fields));
  const mapping = suggestMapping(table, adapter);
  // Spread last, so these two stamps replace any knownWelders that makeCtx might bring.
  const context = { ...makeCtx(project, lang), knownWelders: new Set(['K-1', 'K-2']) };
  const records = project.welds;
  return atOnce(planImport({ adapter, records, table, mapping, keyId, context, options }));
}
export const planText = (text: string, given?: Given) => plan(textToGrid(text, ';').grid, given);
/**
 * Where applyPlan gives nothing, this is an empty list, so a test that expects [] can't tell that
 * from a log without welds.
 */
export const welds = (made: ImportPlan<WeldRecord>) => applyPlan(made.records, made) ?? [];
/**
 * Labels are the Turkish ones, whatever language the plan was made in.
 */
export const changes = ({ items }: ImportPlan<WeldRecord>) =>
  items.flatMap(({ label, changes }) =>
    changes.map(({ label: { tr }, before, after }) => `${label} ${tr}: ${before} → ${after}`),
  );

/**
 * The report number doubles as the id, so two films of one weld need different numbers.
 */
export const exam = (
  cycle: number,
  result: NdtResult['result'],
  reportNo: string,
  method: NdtResult['method'] = 'RT',
) => ({
  ...{ id: reportNo, method, cycle, result, reportNo },
});
/**
 * The patch comes last and may replace any default. Welds that share a number need an id of their
 * own in it, since the id is otherwise the number.
 */
export const weld = (weldNo: string, patch: Partial<WeldRecord> = {}) =>
  newWeld({ id: weldNo, weldNo, line: 'L1', ndtRequired: ['RT'], ...patch });
export const vt = (cycle: number) => ({ id: `vt${cycle}`, method: 'VT', cycle, result: 'accept' }) as const;
export const repairs = [{ id: 'r1', cycle: 1, welders: 'K-1' }];
export const accepted = weld('1', { ndt: [vt(0), exam(0, 'accept', 'RT-1')] });
export const rejected = weld('2', { ndt: [vt(0), exam(0, 'reject', 'RT-2')] });
/**
 * Rejected in cycle 0 and repaired, but without an examination in cycle 1 yet.
 */
export const waiting = weld('3', { ndt: [vt(0), exam(0, 'reject', 'RT-3')], repairs });
export const repaired = weld('4', {
  ndt: [vt(0), exam(0, 'reject', 'RT-4'), vt(1), exam(1, 'accept', 'RT-4R')],
  repairs,
});
export const states = [accepted, rejected, waiting, repaired];
/**
 * Index 3 is the RT of cycle 1 in repaired, so the order of that list matters. "with" copies the
 * array and leaves repaired as it is.
 */
export const twice = weld('5', {
  ndt: [...repaired.ndt.with(3, exam(1, 'reject', 'RT-5')), vt(2), exam(2, 'accept', 'RT-6')],
  repairs: [...repairs, { id: 'r2', cycle: 2, wps: 'W-R' }],
});

/**
 * Id and tag are the same text, so "T2" serves as tankId, as shownTank and as the name in a list.
 */
export const tanks = ['T1', 'T2'].map((id) => defaultTank({ id, tag: id }));

/**
 * One line for each examination, with the cycle right after the method: "4 RT1 accept RT-4R", or
 * "V1-01 PT0 accept" where there is no report number.
 */
export const films = (made: ImportPlan<WeldRecord>) =>
  welds(made).flatMap(({ weldNo, ndt }) =>
    ndt.map(({ method, cycle, result, reportNo = '' }) => `${weldNo} ${method}${cycle} ${result} ${reportNo}`.trim()),
  );

/** What is told of the rows that are left out, and of those that are taken. */
export const told = ({ skipped, issues }: ImportPlan<WeldRecord>) => [
  ...skipped.map(({ rowNo, reason }) => `${rowNo} ${reason}`),
  ...issues.filter(({ field }) => field !== 'weldType').map(({ rowNo, field }) => `${rowNo} ${field}`),
];
