import type { Citation } from '../../model/citation.ts';
import { citationText } from '../../model/wpsrules/citationText.ts';
import { useLanguage } from '../text/language.ts';
import { useTexts } from '../text/texts.ts';
import styles from './Citations.module.css';
import { RichText } from './RichText.tsx';
import { TEXTS } from './texts.ts';

/** What a standard says, and where. */
export function CitationBlock({ citation }: { citation: Citation }) {
  const text = useTexts(TEXTS);
  const { standard, ref, page, detail } = citationText(citation, useLanguage());
  return (
    <div className={styles.block}>
      <div>
        {text.source}: <b>{standard}</b>
      </div>
      {(ref || page) && <div>{[ref, page].filter(Boolean).join(' · ')}</div>}
      {detail && (
        <div className={styles.detail}>
          <span className={styles.label}>{text.rowApplied}:</span>
          <RichText text={detail} />
        </div>
      )}
    </div>
  );
}

export const CitationList = ({ citations }: { citations: readonly Citation[] }) => (
  <div className={styles.list}>
    {citations.map((citation, place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the list is made anew whenever something in it changes
      <CitationBlock key={place} citation={citation} />
    ))}
  </div>
);
