import type { Citation } from '#model/citation.ts';
import type { Language } from '#model/language.ts';
import { citationText } from '#model/wpsrules/findings/citationText.ts';

/** "ISO 9606-1 · Tablo 6 · s. 22" */
export function citationLine(citation: Citation, lang: Language): string {
  const { standard, ref, page } = citationText(citation, lang);
  return [standard, ref, page].filter(Boolean).join(' · ');
}
