// What the checks of an inspection say, one by one and together.
import type { Bilingual } from '#model/language.ts';
import { applies, outcomeOf, RANK } from '../check/outcome.ts';
import type { CheckDef, CheckOutcome, StandardDef, Values } from '../check/standardDef.ts';
import type { CheckEntry, InspectionRecord } from './inspection.ts';

/** Where the standard has not decided, the inspector's mark counts; "open" without one. */
export type EffectiveVerdict = 'ok' | 'nok' | 'na' | 'open';
export type FinalVerdict = 'ok' | 'nok' | 'conditional' | 'open';

export interface InspectionSummary extends Record<EffectiveVerdict, number> {
  computed: 'ok' | 'nok' | 'open';
  final: FinalVerdict;
}

/** Where a defect lies and what it is: no measurements. */
const DESCRIBING = new Set(['loc', 'kind']);

const isFilled = (row: Values) => Object.entries(row).some(([id, value]) => !DESCRIBING.has(id) && value.trim() !== '');

/** The outcome of each defect, and the worst of them. */
export function multiOutcomes(
  check: CheckDef,
  entry: CheckEntry | undefined,
  context: Values,
): { rows: CheckOutcome[]; worst: CheckOutcome } {
  const items = entry?.items ?? [];
  const filled = check.multi && applies(check, context) ? items.filter(isFilled) : [];
  if (filled.length === 0) {
    const plain = outcomeOf(check, entry?.values ?? {}, context);
    const row: CheckOutcome = { verdict: plain.verdict === 'na' ? 'na' : 'incomplete' };
    return { rows: items.length > 0 ? items.map(() => row) : [plain], worst: plain };
  }
  const rows = items.map((row): CheckOutcome => {
    return isFilled(row) ? outcomeOf(check, row, context) : { verdict: 'incomplete' };
  });
  const judged = rows.filter((_, at) => isFilled(items[at] ?? {}));
  const worst = judged.reduce((worst, one) => (RANK[one.verdict] > RANK[worst.verdict] ? one : worst));
  const failed = judged.filter(({ verdict }) => verdict === 'nok').length;
  return { rows, worst: { ...worst, detail: countText(judged.length, failed) } };
}

const countText = (all: number, failed: number): Bilingual =>
  failed > 0
    ? { tr: `${all} kusurdan ${failed} tanesi sınır dışı`, en: `${failed} of ${all} defects out of limit` }
    : { tr: `${all} kusur değerlendirildi`, en: `${all} defects assessed` };

/** The verdict that counts, and what the standard said. */
export function effectiveOf(
  check: CheckDef,
  entry: CheckEntry | undefined,
  context: Values,
): { eff: EffectiveVerdict; out: CheckOutcome } {
  const out = check.multi ? multiOutcomes(check, entry, context).worst : outcomeOf(check, entry?.values ?? {}, context);
  const isOpen = out.verdict === 'manual' || out.verdict === 'incomplete';
  return { eff: isOpen ? (entry?.manual ?? 'open') : out.verdict, out } as { eff: EffectiveVerdict; out: CheckOutcome };
}

export const entryOf = ({ checks }: Pick<InspectionRecord, 'checks'>, checkId: string): CheckEntry | undefined =>
  checks.find((entry) => entry.checkId === checkId);

/** Entries for checks that the standard does not have count nowhere; without a standard none does. */
export function summarize(record: InspectionRecord, standard: StandardDef | undefined): InspectionSummary {
  const counts = { ok: 0, nok: 0, na: 0, open: 0 };
  for (const check of standard?.checks ?? [])
    counts[effectiveOf(check, entryOf(record, check.id), record.context).eff]++;
  const computed = counts.nok > 0 ? 'nok' : counts.open === 0 && counts.ok > 0 ? 'ok' : 'open';
  return { ...counts, computed, final: record.finalOverride ?? computed };
}
