// The clauses that marks cite, in Turkish: `sourceIn` tells them to English readers.
import type { Language } from '#model/language.ts';
import { pageText, refText } from '#model/weldlog/code/codeCitations.ts';
import type { MarkSource } from '../record/ndtMark.ts';

const citing =
  (standard: string, edition: string) =>
  (clause: string, page: number, note: string): MarkSource => ({ kind: 'rule', standard, edition, clause, page, note });

/** A source for each standard: `cites.en14015('Tablo 30', 103, note)`. */
export const cites = {
  api650: citing('API 650', '2025'),
  en14015: citing('EN 14015', '2004'),
  api620: citing('API 620', '2013 Ek 3 (2021)'),
  api653: citing('API 653', '2014 Ek 2 (2020)'),
} as const;

type Cited = Pick<MarkSource, 'standard' | 'edition' | 'clause' | 'page'>;

/** "EN 14015 (2004) Table 30, p.103". */
export function citeLine({ standard, edition, clause, page }: Cited, lang: Language): string {
  const place = [clause, page !== undefined && pageText(page, lang)].filter(Boolean).join(', ');
  return refText([standard, edition && `(${edition})`, place].filter(Boolean).join(' '), lang);
}

/** "API 650 8.1.2.2 a"; empty for marks that no rule asks for. */
export const clauseOf = ({ standard = '', clause = '' }: MarkSource, lang: Language): string =>
  `${standard} ${refText(clause, lang)}`.trim();

/** Clause and page of API 650 for each group of its rules. */
// biome-ignore format: one line is one group
export const CLAUSE = {
  v_a:      ['8.1.2.2 a',       179],
  v_b:      ['8.1.2.2 b',       179],
  v_c:      ['8.1.2.2 c',       179],
  h:        ['8.1.2.3',         181],
  ann:      ['8.1.2.9',         181],
  defect:   ['8.1.6',           182],
  sb:       ['7.2.4.1',         168],
  vtButt:   ['7.3.2.1 / 8.5.2', 170],
  vtFillet: ['7.3.2.2 / 8.5.2', 170],
  leak:     ['7.3.3.1',         170],
  roof:     ['7.3.8.1',         175],
  roofVt:   ['7.3.8.2',         175],
} as const satisfies Record<string, readonly [clause: string, page: number]>;

export function citeApi650(group: keyof typeof CLAUSE, note: string): MarkSource {
  const [clause, page] = CLAUSE[group];
  return cites.api650(clause, page, note);
}

/** A vertical seam up to 10 mm, up to 25 mm, or thicker: each has a clause of its own. */
export type ThicknessClass = 'a' | 'b' | 'c';
export const vClass = (thickness: number): ThicknessClass => (thickness <= 10 ? 'a' : thickness <= 25 ? 'b' : 'c');
