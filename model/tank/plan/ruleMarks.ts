// Everything that the rules and the users ask of the seams of a tank. It follows from the tank, its welds and nothing else:
// made anew it is the same, with every mark under the same key.
import { byText } from '#model/collation.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import type { LayoutSeam } from '../plates/tankLayout.ts';
import type { TankDefinition } from '../record/tank.ts';
import { api620 } from '../rules/api620/api620.ts';
import { api650 } from '../rules/api650/api650.ts';
import { api653 } from '../rules/api653/api653.ts';
import { en14015 } from '../rules/en14015/en14015.ts';
import { inserts } from '../rules/inserts/inserts.ts';
import type { RuleModule } from '../rules/ruleContext.ts';
import { type RuleInputs, ruleRun } from '../rules/ruleRun.ts';
import { posOf } from './markPlaces.ts';
import { settleMarks } from './seamPass.ts';
import { askedMarks, storedDrafts } from './storedMarks.ts';
import { summarize } from './summarize.ts';

/** Each part of the rules, in the order in which they run, and the tanks for which it holds. */
const RULES: readonly (readonly [rules: RuleModule, holdsFor: (tank: TankDefinition) => boolean])[] = [
  [api650, ({ standard }) => standard === 'API650'],
  [en14015, ({ standard }) => standard === 'EN14015'],
  [api620, ({ standard }) => standard === 'API620'],
  [inserts, () => true],
  [api653, ({ api653: repairs }) => repairs?.enabled ?? false],
];

export function ruleMarks(inputs: RuleInputs): RulePlan {
  const { t, layout, links } = inputs;
  const { context, drafts } = ruleRun(inputs);
  for (const [addMarks, holdsFor] of RULES) if (holdsFor(t)) addMarks(context);
  const { pending } = context;

  const found = Map.groupBy(settleMarks(context, links, [...drafts, ...storedDrafts(t, layout)]), ({ seam }) => seam);
  const bySeam = new Map<string, PlannedMark[]>();
  for (const key of keysInOrder(layout.seams)) {
    const marks = found.get(key);
    if (marks) bySeam.set(key, marks.sort(byPlace));
  }
  const marks = [...bySeam.values()].flat();
  const asked = layout.seams.flatMap((seam) => askedMarks(t, layout, links, seam));
  return { marks, asked, bySeam, linked: byCovered(marks), pending, summary: summarize(t, layout, marks, pending) };
}

const keysInOrder = oncePerVersion((seams: readonly LayoutSeam[]) => seams.map(({ key }) => key).sort(byText));

const rankOf = ({ method }: PlannedMark) => (method === 'RT' ? 0 : method === 'VT' ? 2 : 1);
const byPlace = (a: PlannedMark, b: PlannedMark) =>
  rankOf(a) - rankOf(b) || posOf(a) - posOf(b) || byText(a.key, b.key);

function byCovered(marks: readonly PlannedMark[]): ReadonlyMap<string, PlannedMark[]> {
  const covered = new Map<string, PlannedMark[]>();
  for (const mark of marks)
    for (const key of [mark.seam, ...(mark.also ?? [])]) {
      const known = covered.get(key);
      if (known) known.push(mark);
      else covered.set(key, [mark]);
    }
  return covered;
}
