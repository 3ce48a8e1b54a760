// Everything that the rules and the users ask of the seams of a tank. It follows from the tank, its welds and nothing else:
// made anew it is the same, with every mark under the same key.
import { byText } from '#model/collation.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { openFilms } from '../marks/weldFilms.ts';
import type { LayoutSeam } from '../plates/tankLayout.ts';
import type { TankDefinition } from '../record/tank.ts';
import { api620 } from '../rules/api620/api620.ts';
import { api650 } from '../rules/api650/api650.ts';
import { api653 } from '../rules/api653/api653.ts';
import { en14015 } from '../rules/en14015/en14015.ts';
import { inserts } from '../rules/inserts/inserts.ts';
import type { RuleModule } from '../rules/ruleContext.ts';
import { type RuleInputs, ruleRun } from '../rules/ruleRun.ts';
import { askedMarks } from './askedMarks.ts';
import { allMarks } from './gates.ts';
import { posOf } from './markPlaces.ts';
import { settleMarks } from './seamPass.ts';
import { storedDrafts } from './storedDrafts.ts';
import { summarize } from './summarize.ts';
import { keptDraft, takenFilms } from './takenFilms.ts';
import { withWholeSeams } from './wholeSeams.ts';

const BY_STANDARD: Readonly<Record<TankDefinition['standard'], RuleModule>> = {
  API650: api650,
  EN14015: en14015,
  API620: api620,
};

/** The rules of the tank's standard, those that hold for every tank, and those for a tank that was repaired. */
export const allRules: RuleModule = (context) => {
  BY_STANDARD[context.t.standard](context);
  inserts(context);
  if (context.t.api653?.enabled) api653(context);
};

export function ruleMarks(inputs: Omit<RuleInputs, 'taken'>): RulePlan {
  const { t, layout, links } = inputs;
  const taken = takenFilms(t, layout, links);
  const { context, drafts: ruledDrafts } = ruleRun({ ...inputs, taken });
  allRules(context);
  const drafts = withWholeSeams(t, links, ruledDrafts);
  drafts.push(...storedDrafts(t, layout));
  const ruled = new Set(drafts.map(({ key }) => key));
  for (const [key, film] of taken) if (!ruled.has(key)) drafts.push(keptDraft(t, key, film));

  for (const draft of drafts) {
    const { seg } = taken.get(draft.key) ?? {};
    if (seg) draft.weldAt = seg;
  }

  const { pending } = context;
  const found = Map.groupBy(settleMarks(context, links, drafts), ({ seam }) => seam);
  const bySeam = new Map<string, PlannedMark[]>();
  for (const key of keysInOrder(layout.seams)) {
    const marks = found.get(key);
    if (marks) bySeam.set(key, marks.sort(byPlace));
  }
  const marks = [...bySeam.values()].flat();
  const open = openFilms(links.bySeam.values(), marks);
  const linked = byCovered(marks);
  const asked = askedMarks({ ...inputs, taken }, { marks, linked });
  const summary = summarize(t, layout, allMarks({ marks, asked }), pending);
  return { marks, asked, open, bySeam, linked, pending, summary };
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
