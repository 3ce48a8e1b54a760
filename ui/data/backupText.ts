import type { BackupSet } from '#bridge/data.ts';
import { KIND_NAMES } from '#bridge/records.ts';
import type { Language } from '#model/language.ts';

/** What a backup set holds. */
export const kindsText = ({ files }: BackupSet, language: Language): string =>
  files.map(({ kind }) => KIND_NAMES[kind][language]).join(', ');
