// How the checks of openings and repairs compare and report.
import type { Bilingual } from '#model/language.ts';
import { type ClauseRef, iss, type LayoutIssue } from '../plates/tankLayout.ts';

/** What a computed distance may differ from the exact one. */
export const EXACT = 1e-6;

/** Half a millimetre less than required is accepted. */
export const isShort = (distance: number, required: number): boolean => distance + 0.5 < required - EXACT;

/** Each two entries of a list. */
export const pairsOf = <Entry>(entries: readonly Entry[]): (readonly [Entry, Entry])[] =>
  entries.flatMap((first, at) => entries.slice(at + 1).map((second) => [first, second] as const));

/** A maker for the findings of one standard. Each text begins with the tag of what it is about. */
export const findingsOf =
  (kind: 'openingSpacing' | 'patchRule', standard: string) =>
  (
    tag: string,
    keys: readonly string[],
    [ref, page]: readonly [ref: string, page: number],
    text: Bilingual,
    severity: 'warning' | 'info' = 'warning',
  ): LayoutIssue => {
    const cite: ClauseRef = { standard, ref, page };
    return iss(kind, severity, `${tag}: ${text.tr}`, `${tag}: ${text.en}`, keys, cite);
  };
