// A citation as people read it: the standard, the clause and the printed page on which it stands.
import { type Citation, refHead } from '#model/citation.ts';
import type { Language } from '#model/language.ts';
import stored from './citationIndex.json' with { type: 'json' };
import { STANDARD_CATALOG } from './standardCatalog.ts';

export interface IndexedRef {
  /** The page of the standard's PDF, from 1. */
  page: number;
  /** The number that is printed on that page. */
  label?: string;
  /** The heading there. */
  title?: string;
}
export interface IndexedStandard {
  title: string;
  edition: string;
  /** The number of the PDF's pages. */
  pages: number;
  /** Pages by clause, table, figure or annex as the standard prints it: "8.4.2", "Table QW-451.1", "Annex A". */
  refs: Readonly<Record<string, IndexedRef>>;
}
export interface CitationIndex {
  standards: Readonly<Record<string, IndexedStandard>>;
}
export const CITATION_INDEX: CitationIndex = stored;

/**
 * The keys under which the index may hold a reference, the best first. Rules cite a table of ASME by its bare number. A
 * table of AWS that the index lacks lands on the clause of its number, a deep clause on the one above it.
 */
export function keyCandidates(reference: string): string[] {
  const ref = reference.trim();
  const keys = [ref, /^table\s/i.test(ref) ? ref.replace(/^table\s+/i, '') : `Table ${ref}`];
  const whole = ref.replace(/\s*\([a-z]\)$/i, '');
  if (whole !== ref) keys.push(whole, `Table ${whole}`);
  if (/^\d+(\.\d+){2,}$/.test(ref)) keys.push(ref.slice(0, ref.lastIndexOf('.')));
  return keys;
}

/** Where the reference begins; none when the index doesn't know. */
export function resolveCitation(citation: Citation, index = CITATION_INDEX): IndexedRef | undefined {
  const refs = index.standards[citation.standard]?.refs ?? {};
  const key = keyCandidates(citation.ref).find((candidate) => Object.hasOwn(refs, candidate));
  return key === undefined ? undefined : refs[key];
}

export interface CitationText {
  standard: string;
  short: string;
  /** Empty for a whole standard. */
  ref: string;
  /** "s. 22", "p. 22" */
  page?: string;
  detail: string;
}

export function citationText(citation: Citation, lang: Language = 'tr', index = CITATION_INDEX): CitationText {
  const { standard, anchor, detail } = citation;
  const known = STANDARD_CATALOG[standard];
  const found = resolveCitation(citation, index);
  return {
    standard: known?.full ?? standard,
    short: known?.short ?? standard,
    ref: [refHead(citation.ref, lang), anchor].filter(Boolean).join(' '),
    ...(found && { page: `${lang === 'tr' ? 's.' : 'p.'} ${found.label?.trim() || found.page}` }),
    detail: detail[lang],
  };
}
