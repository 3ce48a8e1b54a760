// What the preview tells of a weld: which results were not taken, and what it says although its row doesn't.
import type { Bilingual } from '#model/language.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import type { AppliedRow, Told } from '../adapter.ts';
import { isNobodys, toldIn, type WeldValues } from './examinations.ts';
import type { WelderCell } from './welderStamps.ts';
import { REPORT } from './weldFields.ts';

/**
 * Told alone: when the result is nobody's, leftOut says nothing of the reports beside it.
 */
const NOBODYS: Bilingual = {
  tr: 'hangi muayenenin sonucu olduğu anlaşılmadı: alınmadı',
  en: 'nobody can tell which examination this is the result of: not taken',
};
const NO_METHOD: Bilingual = {
  tr: 'hangi muayenenin raporu olduğu anlaşılmadı: alınmadı',
  en: 'nobody can tell which examination this is the report of: not taken',
};
const BUTT: Bilingual = {
  tr: 'Kaynak tipi listede yok; BW sayıldı',
  en: 'the list doesn’t say the weld type; taken as BW',
};
const BY_FILM: Bilingual = {
  tr: 'muayene yöntemi listede yok; RT sayıldı',
  en: 'the list doesn’t say the NDT method; taken as RT',
};
const SECOND_FILM: Bilingual = {
  tr: 'ilk film kabul: tamir değil, ikinci film sayıldı',
  en: 'the first film was accepted: taken as a second film, not as a repair',
};

/** What the record says and the row does not. */
export function assumedIn(weld: WeldRecord, { values, isNew }: AppliedRow<WelderCell>): Told[] {
  const assumed: Told[] = [];
  // All three tests are needed: a weld that was there before has its type from the log, and a row
  // with a type of its own has nothing assumed.
  if (isNew && values.weldType === undefined && weld.weldType === 'BW')
    assumed.push({ field: 'weldType', error: BUTT });
  // The joined text is "RT" only when RT is the sole method; a weld with RT and UT gives "RT,UT"
  // and is not told.
  const isByFilm = isNew && values.ndtResult && !values.ndtRequired && weld.ndtRequired.join() === 'RT';
  // Told under both fields, the result that was given and the method that was assumed.
  if (isByFilm) for (const field of ['ndtResult', 'ndtRequired']) assumed.push({ field, error: BY_FILM });
  // The row has values for a repair film, yet the weld has no repair: so they went to a second
  // film of the weld itself. Each member that the row fills is told, and the empty ones are passed
  // over.
  if (weld.repairs.length === 0)
    for (const [member, value] of Object.entries(toldIn(values, 'R1.RT')))
      if (value) assumed.push({ field: `R1.RT.${member}`, error: SECOND_FILM });
  return assumed;
}

/** The results that the log does not take. */
export const leftOut = (weld: WeldRecord, values: WeldValues): Told[] =>
  isNobodys(weld, values)
    ? [{ field: 'ndtResult', error: NOBODYS, asks: true }]
    : Object.values(REPORT).flatMap((field) => (values[field] ? { field, error: NO_METHOD, asks: true } : []));
