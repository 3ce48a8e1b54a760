import type { Citation } from '#model/citation.ts';
import { Cite as Base } from '#ui/kit/states/Cite.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { CitationList } from './Citations.tsx';
import { citationLine } from './citationLine.ts';
import { TEXTS } from './texts.ts';

interface CiteProps {
  citations: readonly Citation[];
  /** Tints the sign. */
  severity?: 'info' | 'warning' | 'error';
  /** What is cited here. */
  label?: string;
  className?: string;
}

const TONE = { info: undefined, warning: 'wait', error: 'bad' } as const;

/** Opens what the standards say. Without a citation there is nothing. */
export function Cite({ citations, severity = 'info', label, className }: CiteProps) {
  const language = useLanguage();
  const { citeButton } = useTexts(TEXTS);
  if (citations.length === 0) return null;
  const title = label ?? citeButton;
  const lines = citations.map((citation) => citationLine(citation, language)).join('; ');
  return (
    <Base title={title} label={`${title}: ${lines}`} tone={TONE[severity]} className={className}>
      <CitationList citations={citations} />
    </Base>
  );
}
