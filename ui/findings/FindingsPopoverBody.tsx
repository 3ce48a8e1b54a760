import { formatMessage } from '#model/wpsrules/findings/evaluate.ts';
import type { Finding } from '#model/wpsrules/wpsRule.ts';
import { useLanguage } from '#ui/text/language.ts';
import { CitationBlock } from './Citations.tsx';
import styles from './Findings.module.css';
import { RichText } from './RichText.tsx';
import { SeverityWord } from './SeverityWord.tsx';

/** Findings with what they say and the clauses behind them, one below the other. */
export function FindingsPopoverBody({ findings }: { findings: readonly Finding[] }) {
  const language = useLanguage();
  return findings.map((finding, place) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the list is made anew at every edit
    <div key={place} className={styles.finding}>
      <SeverityWord severity={finding.severity} />
      <RichText text={formatMessage(finding, language)} />
      <CitationBlock citation={finding.citation()} />
    </div>
  ));
}
