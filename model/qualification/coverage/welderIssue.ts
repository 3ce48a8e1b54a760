// What the weld log says about a welder who may not have made a weld.
import type { Bilingual, Language } from '#model/language.ts';
import type { MissingItem } from './missingCoverage.ts';

export const ROLE_TEXT = {
  weld: { tr: '', en: '' },
  root: { tr: 'kök', en: 'root' },
  fill: { tr: 'dolgu', en: 'fill' },
  cap: { tr: 'kapak', en: 'cap' },
  repair: { tr: 'tamir', en: 'repair' },
} satisfies Record<string, Bilingual>;

export interface WelderIssue {
  /** The welder's stamp. */
  code: string;
  /** What the welder did. */
  role: keyof typeof ROLE_TEXT;
  /** The cycle of a repair. */
  cycle?: number | undefined;
  missing: readonly MissingItem[];
}

/** "K-07 (repair R2): Process 141 not qualified (range: 135, 138)." */
export function issueText({ code, role, cycle, missing }: WelderIssue, lang: Language): string {
  const word = ROLE_TEXT[role][lang];
  const head = word && ` (${word}${cycle ? ` R${cycle}` : ''})`;
  return `${code}${head}: ${missing.map((item) => item()[lang]).join(' ')}`;
}

/** "141/111" are two; a process may have several words. */
export const processesOf = ({ process = '' }: { process?: string | undefined }): string[] =>
  process
    .split(/[/,;+&]/)
    .map((code) => code.trim())
    .filter(Boolean);
