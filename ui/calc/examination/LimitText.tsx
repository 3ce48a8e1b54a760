/*
 * Renders a limit as text for a table cell, setting its value apart from the rule behind it.
 */
import type { Limit } from '#model/calc/examination/limit.ts';
import { useLanguage } from '#ui/text/language.ts';
import styles from './LimitText.module.css';

/** In a table: the value stands out from what it follows from. */
export function LimitText({ limit }: { limit: Limit | undefined }) {
  const language = useLanguage();
  if (!limit) return <span className={styles.rule}>N/A</span>;
  const text = limit.text[language];
  // A text such as "3 mm (0.2t)" splits into "3 mm" and "(0.2t)". A limit that allows nothing is
  // kept whole.
  const rule = limit.notAllowed ? -1 : text.indexOf(' (');
  if (rule < 0) return <span className={limit.notAllowed && styles.none}>{text}</span>;
  return (
    <>
      {text.slice(0, rule)} <span className={styles.rule}>{text.slice(rule + 1)}</span>
    </>
  );
}
