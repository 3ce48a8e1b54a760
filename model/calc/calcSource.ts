import type { Bilingual } from '#model/language.ts';

/** Where a formula or a table of a calculator comes from. */
export interface CalcSource {
  title: string;
  /** The clause or table: mostly one text for both languages. */
  ref?: string | Bilingual;
  note?: Bilingual;
}
