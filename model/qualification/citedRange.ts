// What the rule books answer: values, and the clause that gives them.
import type { Citation } from '#model/citation.ts';
import type { Bilingual } from '#model/language.ts';

/** The citation names the row, the tested values and the result. Most answers are only compared, so it is written when asked for. */
export interface Cited {
  citation: () => Citation;
}

/** Without a maximum there is no upper limit. */
export interface LengthRange {
  min: number;
  max?: number | undefined;
}

export interface CitedRange extends LengthRange, Cited {
  /** Notes and footnotes of the table that applied: "Note 3", "a". */
  notes: readonly string[];
}

/** Codes that are covered, in the table's order. */
export interface CitedValue extends Cited {
  value: readonly string[];
}

export interface CitedMinimum extends Cited {
  min: number;
}

/** Whether a tested length can be looked up. */
export const isPositive = (value: number | undefined): value is number => value !== undefined && value > 0;

/** The row of a table that was applied, by its label. */
export const tableRow = (tr: string, en = tr): Bilingual => ({ tr: `"${tr}" satırı`, en: `row "${en}"` });
