// The clause behind a decision. A citation is copied freely and never changed in place.
import { type Bilingual, inBoth, type Language } from './language.ts';

export interface Citation {
  /** Id of the standard: "ISO15614-1", "ASME-IX". */
  standard: string;
  /** The clause, table or annex as the standard writes it; empty for the whole standard. */
  ref: string;
  /** An item or footnote of that clause, shown right after it: "c), d)". */
  anchor?: string;
  /** What the clause says, or which row of it decided about which values. */
  detail: Bilingual;
}

/** A maker for the clauses of one standard: `const C = citationsOf('ASME-IX')`. The text begins with the clause and " · ". */
export const citationsOf =
  (standard: string) =>
  (ref: string, tr: string, en: string): Citation => ({ standard, ref, detail: { tr, en } });

export function withDetail(citation: Citation, tr: string, en: string, anchor = citation.anchor): Citation {
  return { ...citation, detail: { tr, en }, ...(anchor !== undefined && { anchor }) };
}

/**
 * The clause as it was applied: "Table 8 · row "t ≥ 3". For t = 5 mm the range is 3 mm and over." The lead-in is that of
 * the citation's own summary. Then come the row, the result and any notes, each a sentence without its full stop.
 */
export function workedCitation(citation: Citation, ...sentences: Bilingual[]): Citation {
  const { tr, en } = inBoth((lang) => {
    const [head] = citation.detail[lang].split(' · ');
    return `${head} · ${sentences.map((sentence) => `${sentence[lang]}.`).join(' ')}`;
  });
  return withDetail(citation, tr, en);
}

/** The same text with one sentence more, given without its full stop. */
export const withSentence = (citation: Citation, { tr, en }: Bilingual): Citation =>
  withDetail(citation, `${citation.detail.tr} ${tr}.`, `${citation.detail.en} ${en}.`);

const WORDS = {
  table: { tr: 'Tablo', en: 'Table' },
  clause: { tr: 'Madde', en: 'Clause' },
  annex: { tr: 'Ek', en: 'Annex' },
};

/** A reference as texts begin with it: "Tablo 6", "Clause 9.3", "Ek A.2", "QW-322.1". */
export function refHead(ref: string, lang: Language): string {
  const typed = ref.trim();
  const table = /^table\s+(.+)$/i.exec(typed)?.[1];
  if (table !== undefined) return `${WORDS.table[lang]} ${table}`;
  if (/^\d+(\.\d+)*$/.test(typed)) return `${WORDS.clause[lang]} ${typed}`;
  return /^[A-Z]\.\d/.test(typed) ? `${WORDS.annex[lang]} ${typed}` : typed;
}
