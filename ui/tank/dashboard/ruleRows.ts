// What the lines of the rule plan say and lead to.
import type { Language } from '#model/language.ts';
import type { RuleSummaryRow } from '#model/tank/marks/plannedMark.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { seamByKey } from '#model/tank/plates/layoutIndex.ts';
import type { MarkSource } from '#model/tank/record/ndtMark.ts';
import { pageText, refText } from '#model/weldlog/code/codeCitations.ts';

export const citation = ({ clause, page }: MarkSource, lang: Language, separator = ', '): string =>
  [clause && refText(clause, lang), page !== undefined && pageText(page, lang)].filter(Boolean).join(separator);

export const pendingOf = ({ required, done }: RuleSummaryRow): number => required - done;

/** The first seam of which the row tells something. Only upright and level seams are looked up. */
export function seamOf({ layout, plan }: TankRuleModel, { kind, phys }: RuleSummaryRow): string | undefined {
  if (kind !== 'V' && kind !== 'H') return undefined;
  const seams = seamByKey(layout);
  const isMeant = (key: string) => {
    const seam = seams.get(key);
    return seam?.kind === kind && (kind === 'H' || seam.course === phys);
  };
  return plan.marks.find(({ seam }) => isMeant(seam))?.seam;
}
