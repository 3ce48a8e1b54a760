import { clsx } from 'clsx';
import type { CheckOutcome } from '#model/inspection/check/standardDef.ts';
import type { EffectiveVerdict } from '#model/inspection/record/verdicts.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './Limit.module.css';
import { CHECK_TEXTS } from './texts.ts';

interface LimitProps {
  outcome: CheckOutcome;
  verdict: EffectiveVerdict;
  /** In the column of a table: its head says what it is, and the detail has one line. */
  cell?: boolean;
  className?: string | false | undefined;
}

/** What the standard allows, and how the measured value stands to it. */
export function Limit({ outcome: { limit, detail }, verdict, cell, className }: LimitProps) {
  const text = useTexts(CHECK_TEXTS);
  const language = useLanguage();
  return (
    <div data-verdict={verdict} data-cell={cell} className={clsx(styles.limit, className)}>
      {limit && (
        <div>
          {!cell && text.limit} <b>{limit[language]}</b>
        </div>
      )}
      {detail && (
        <div title={cell ? detail[language] : undefined} className={styles.detail}>
          {detail[language]}
        </div>
      )}
    </div>
  );
}
