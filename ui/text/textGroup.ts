import type { Bilingual } from '#model/language.ts';

/** Texts by name, each in both languages; a name may hold a group of its own. */
export interface TextGroup {
  [name: string]: Bilingual | TextGroup;
}
