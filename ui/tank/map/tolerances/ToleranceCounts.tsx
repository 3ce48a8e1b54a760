/*
 * Puts the clauses for the tank's standard and the counts of toleranceSummary on one line. The NOK
 * count is shown even at 0, and is styled only above that; the info count is left out at 0.
 */
import { toleranceSummary } from '#model/tank/checks/tolerances.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './TolerancePanel.module.css';
import { TEXTS } from './texts.ts';

const CLAUSES = { API650: 'API 650 7.5', EN14015: 'EN 14015 16.2 / 16.7', API620: 'API 620 6.5' } as const;

/** The clauses of the tolerances, and how many are within their limits. */
export function ToleranceCounts({ model: { t, layout } }: { model: TankRuleModel }) {
  const text = useTexts(TEXTS);
  const { ok, nok, info } = toleranceSummary(t, layout);
  return (
    <>
      {CLAUSES[t.standard]} · {ok} OK · <span className={nok > 0 ? styles.beyond : undefined}>{nok} NOK</span>
      {info > 0 && ` · ${info} ${text.info}`}
    </>
  );
}
