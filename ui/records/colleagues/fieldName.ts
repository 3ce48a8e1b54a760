import type { Bilingual } from '#model/language.ts';
import { ownMember } from '#model/read.ts';
import { FIELD_NAMES } from '#model/sync/fieldNames.ts';
import { COLUMN_BY_KEY } from '#model/weldlog/columns/columns.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { DELETED } from '../access/lanStore.ts';

const GONE: Bilingual = { tr: 'kayıt silindi', en: 'record deleted' };

/** What the users call a field of a record. */
export function fieldName(field: string): string {
  const known = ownMember(FIELD_NAMES, field) ?? COLUMN_BY_KEY.get(field)?.label;
  return (field === DELETED ? GONE : known)?.[currentLanguage()] ?? field;
}
