// The clause behind a decision. A citation is copied freely and never changed in place.
import type { Bilingual } from './language.ts';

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
