// What the rules of a large tank add to an edit of one weld: its links, the plan of its films, what they hold back and ask
// for, and the numbers of the films. Measured beside reading the project from its text.
import { syncTankLinks } from '#model/tank/links/syncTankLinks.ts';
import { syncFilmIds } from '#model/tank/plan/filmIds.ts';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { tankRulesOf } from '#model/tank/plan/tankRules.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { editWelds } from '#model/weldlog/edits/projectEdits.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { derivedRequirements, statusGates } from '#model/weldlog/status/tankGates.ts';
import { commitView, projectView } from '#model/weldlog/tankViews.ts';
import { generatedTank, withTank } from './generatedTank.ts';
import { generatedWeldLog } from './generatedWeldLog.ts';
import { median } from './median.ts';
import { within } from './within.ts';

const [WELDS, RUNS, LIMIT] = [5000, 40, 4];

/** What people type in turn. */
const EDITS: readonly ((weld: WeldRecord, run: number) => WeldRecord)[] = [
  (weld, run) => ({ ...weld, note: `${run}` }),
  (weld, run) => ({ ...weld, date: `2025-03-${10 + (run % 20)}` }),
  (weld, run) => ({ ...weld, welders: `K-${run}` }),
  (weld, run) => ({ ...weld, ndt: [...weld.ndt, { id: `e${run}`, method: 'RT', cycle: 0, result: 'reject' }] }),
];

export default function bench(): void {
  registerTankRules();
  let project = syncFilmIds(syncTankLinks(withTank(generatedWeldLog(WELDS, 0), generatedTank(80_000, 24_000))));
  const text = JSON.stringify(project);
  const [reads, edits]: [number[], number[]] = [[], []];
  const timed = (times: number[], work: () => void) => {
    const begin = performance.now();
    work();
    times.push(performance.now() - begin);
  };
  for (let run = 0; run < RUNS; run++) {
    timed(reads, () => JSON.parse(text));
    timed(edits, () => {
      const edit = EDITS[run % EDITS.length] as (typeof EDITS)[number];
      const before = syncTankLinks(project);
      const view = editWelds(projectView(before), [`w${run * 37}`], (weld) => edit(weld, run));
      project = syncFilmIds(syncTankLinks(commitView(before, view), before));
      const shown = projectView(project);
      statusGates(shown);
      derivedRequirements(shown);
    });
  }
  const { layout, plan } = tankRulesOf(project, project.tank as TankDefinition);
  const [read, edit] = [median(reads), median(edits)];
  const size = `${layout.seams.length} seams, ${layout.segments.length} segments, ${plan.marks.length} marks`;
  console.log(`A tank with ${size} among ${WELDS} welds, ms (median of ${RUNS}); JSON.parse of all ${read.toFixed(0)}`);
  console.log(`  an edit of one weld ${edit.toFixed(0).padStart(8)}   ${within(edit / read, LIMIT)}`);
}
