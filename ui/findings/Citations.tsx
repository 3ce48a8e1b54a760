import type { Citation } from '#model/citation.ts';
import { citationText } from '#model/wpsrules/findings/citationText.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './Citations.module.css';
import { RichText } from './RichText.tsx';
import { TEXTS } from './texts.ts';

interface CitationBlockProps {
  citation: Citation;
  /** Among other texts: without a ground of its own, and the source on one line. */
  plain?: boolean;
}

/** What a standard says, and where. */
export function CitationBlock({ citation, plain }: CitationBlockProps) {
  const text = useTexts(TEXTS);
  const { standard, ref, page, detail } = citationText(citation, useLanguage());
  const place = [ref, page].filter(Boolean).join(' · ');
  return (
    <div className={plain ? styles.plain : styles.block}>
      <div>
        {text.source}: <b>{standard}</b>
        {plain && place && ` · ${place}`}
      </div>
      {!plain && place && <div>{place}</div>}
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
