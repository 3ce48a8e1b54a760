// What the preview tells of a weld: which results were not taken, and what it says although its row doesn't.
import type { Bilingual } from '#model/language.ts';
import { parseRepairState } from '#model/weldlog/columns/cellParsers.ts';
import { isContradicted, isOutdated } from '#model/weldlog/edits/toldFilm.ts';
import { NDT_METHODS, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { basicRepairState } from '#model/weldlog/status/basicLog.ts';
import { cycleVerdict, isCutOut } from '#model/weldlog/status/weldStatus.ts';
import type { AppliedRow, Told } from '../adapter.ts';
import { notInLog } from './cutOutWeld.ts';
import {
  FILM_NO,
  hasFilm,
  isFilm,
  isNobodys,
  KIND,
  tellsRepair,
  toldIn,
  VERDICTS,
  type WeldValues,
  withMethod,
} from './examinations.ts';
import type { WelderCell } from './welderStamps.ts';
import { REPORT } from './weldFields.ts';

const STILL_OPEN: Bilingual = {
  tr: 'kayıtta “Red” ya da bekleyen bir muayene var: sonuç değiştirilmedi',
  en: 'the log has a reject, or an examination that is open: the result was left as it is',
};
const CUT_OUT: Bilingual = {
  tr: 'kaynak kesilmiş, sonuç yerine yapılan kaynağın olabilir: alınmadı',
  en: 'the weld was cut out, and this may be about the one in its place: not taken',
};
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

const OWN_FILM: Bilingual = {
  tr: 'aynı kaynağın her satırı ayrı bir film sayıldı',
  en: 'each row of the same weld is taken as a film of its own',
};
const ONE_RESULT: Bilingual = {
  tr: 'aynı kaynağın satırları tek sonuç sayıldı; ayrı filmler, yöntemin sonucu yanındaki rapor no veya tarihten (“RT rapor no”) anlaşılır',
  en: 'the rows of one weld are taken as one result; films are told by the report no or date beside the result of their method (“RT report no”)',
};

/** What the record says and the row does not. `isOfFilm`: other rows tell of other films of the weld. */
export function assumedIn(
  weld: WeldRecord,
  { values, isNew }: AppliedRow<WelderCell>,
  reported: WeldValues,
  isOfFilm: boolean,
): Told[] {
  const assumed: Told[] = [];
  if (isNew && values.weldType === undefined && weld.weldType === 'BW')
    assumed.push({ field: 'weldType', error: BUTT });
  const isByFilm = isNew && values.ndtResult && !values.ndtRequired && weld.ndtRequired.join() === 'RT';
  if (isByFilm) for (const field of ['ndtResult', 'ndtRequired']) assumed.push({ field, error: BY_FILM });
  if (weld.repairs.length === 0)
    for (const [member, value] of Object.entries(toldIn(values, 'R1.RT')))
      if (value) assumed.push({ field: `R1.RT.${member}`, error: SECOND_FILM });
  if (!isOfFilm || reported[FILM_NO]) return assumed;
  const told = withMethod(reported);
  const film = NDT_METHODS.find((method) => isFilm(toldIn(told, method)));
  const result = ['ndtResult', ...NDT_METHODS.map((method) => `${method}.result`)].find((field) => told[field]);
  if (film) assumed.push({ field: `${film}.result`, error: OWN_FILM });
  else if (result) assumed.push({ field: result, error: ONE_RESULT });
  return assumed;
}

/** Where a list accepts what the log has as rejected or open. There the log stays as it is. */
function stillOpen(weld: WeldRecord, values: WeldValues, isOfFilm: boolean): string[] {
  if (isCutOut(weld)) return [];
  const methods = NDT_METHODS.filter((method) => {
    const told = toldIn(values, method);
    return isContradicted(weld, method, told) && !(isOfFilm && hasFilm(weld, method, told));
  });
  const verdicts = VERDICTS.filter((field) => {
    const isOlder = values[field] === 'accept' && isOutdated(weld, KIND[field], tellsRepair(weld, values));
    return isOlder && cycleVerdict(weld, KIND[field]) !== '';
  });
  const told = parseRepairState(String(values.repair ?? ''));
  const state = (told === 'ok' || told === 'done') && basicRepairState(weld);
  const isOpen = state === 'required' || (state === 'done' && told === 'ok');
  return [...methods.map((method) => `${method}.result`), ...verdicts, ...(isOpen ? ['repair'] : [])];
}

/** The results that the log does not take. */
export const leftOut = (weld: WeldRecord, values: WeldValues, isOfFilm: boolean): Told[] => [
  ...(isCutOut(weld) ? notInLog(weld, withMethod(values)) : []).map((field) => ({ field, error: CUT_OUT, asks: true })),
  ...stillOpen(weld, values, isOfFilm).map((field) => ({ field, error: STILL_OPEN, asks: true })),
  ...(isNobodys(weld, values)
    ? [{ field: 'ndtResult', error: NOBODYS, asks: true }]
    : Object.values(REPORT).flatMap((field) => (values[field] ? { field, error: NO_METHOD, asks: true } : []))),
];
