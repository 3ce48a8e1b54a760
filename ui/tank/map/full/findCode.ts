// The search for a seam, segment or plate by its code.
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { TankLayout } from '#model/tank/plates/tankLayout.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { textsNow } from '#ui/text/texts.ts';
import { goto } from '../state/mapState.ts';
import { TEXTS } from './texts.ts';

const inCapitals = (code: string) => code.trim().toLocaleUpperCase('tr');

/** The key of the element with that code, or else of the first whose code begins so. */
function keyOfCode({ seams, segments, plates }: TankLayout, typed: string): string | undefined {
  const wanted = inCapitals(typed);
  const all = [...seams, ...segments, ...plates].map(({ key, code }) => ({ key, code: inCapitals(code) }));
  return (all.find(({ code }) => code === wanted) ?? all.find(({ code }) => code.startsWith(wanted)))?.key;
}

export function findCode({ layout }: TankRuleModel, typed: string): void {
  if (!typed.trim()) return;
  const key = keyOfCode(layout, typed);
  if (key === undefined) showToast(textsNow(TEXTS).notFound({ typed }), true);
  else goto(key);
}
