// Welds that name others by their numbers. The other one may come with the same list.
import { changed } from '#model/change.ts';
import type { Bilingual } from '#model/language.ts';
import { parseRepairState } from '#model/weldlog/columns/cellParsers.ts';
import { isContradicted, isOutdated, METHODS } from '#model/weldlog/edits/toldFilm.ts';
import { weldNoKey } from '#model/weldlog/keys.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { basicRepairState } from '#model/weldlog/status/weldResults.ts';
import { cycleVerdict, isCutOut } from '#model/weldlog/status/weldStatus.ts';
import type { AppliedRow, RecordLinker, Told } from '../adapter.ts';
import { isNobodys, tellsRepair, toldIn } from './examinations.ts';
import type { WelderCell } from './welderStamps.ts';

export const LINKS = ['progressiveOf', 'replaces'] as const;

const MISSING: Bilingual = { tr: 'bu numarada kaynak yok', en: 'no weld has this number' };
const SEVERAL: Bilingual = {
  tr: 'bu numarada birden çok kaynak var, hiçbiri bu hatta değil',
  en: 'several welds have this number, none on this line',
};

const STILL_OPEN: Bilingual = {
  tr: 'kayıtta “Red” ya da bekleyen bir muayene var: sonuç değiştirilmedi',
  en: 'the log has a reject, or an examination that is open: the result was left as it is',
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
function assumedIn(weld: WeldRecord, { values, isNew }: AppliedRow<WelderCell>) {
  const assumed: Told[] = [];
  if (isNew && values.weldType === undefined && weld.weldType === 'BW')
    assumed.push({ field: 'weldType', error: BUTT });
  const isByFilm = isNew && values.ndtResult && !values.ndtRequired && weld.ndtRequired.join() === 'RT';
  if (isByFilm) for (const field of ['ndtResult', 'ndtRequired']) assumed.push({ field, error: BY_FILM });
  if (weld.repairs.length === 0)
    for (const [member, value] of Object.entries(toldIn(values, 'R1.RT')))
      if (value) assumed.push({ field: `R1.RT.${member}`, error: SECOND_FILM });
  return assumed;
}

const NOBODYS: Bilingual = {
  tr: 'hangi muayenenin sonucu olduğu anlaşılmadı: alınmadı',
  en: 'nobody can tell which examination this is the result of: not taken',
};

export function weldLinker(welds: readonly WeldRecord[]): RecordLinker<WeldRecord, WelderCell> {
  let known: ReadonlyMap<string, readonly WeldRecord[]> | undefined;
  const numbered = (no: string): readonly WeldRecord[] => {
    known ??= Map.groupBy(welds, ({ weldNo }) => weldNoKey(weldNo));
    return known.get(no) ?? [];
  };
  return (weld, row) => {
    const { values } = row;
    const unknown: Told[] = [];
    for (const method of METHODS)
      if (!isCutOut(weld) && isContradicted(weld, method, toldIn(values, method)))
        unknown.push({ field: `${method}.result`, error: STILL_OPEN, asks: true });
    for (const [field, kind] of [
      ['vt', 'vt'],
      ['ndtResult', 'ndt'],
    ] as const)
      if (
        values[field] === 'accept' &&
        !isCutOut(weld) &&
        isOutdated(weld, kind, tellsRepair(weld, values)) &&
        cycleVerdict(weld, kind) !== ''
      )
        unknown.push({ field, error: STILL_OPEN, asks: true });
    const told = parseRepairState(String(values.repair ?? ''));
    const state = told && basicRepairState(weld);
    if ((told === 'ok' && (state === 'required' || state === 'done')) || (told === 'done' && state === 'required'))
      unknown.push({ field: 'repair', error: STILL_OPEN, asks: true });
    if (isNobodys(weld, values)) unknown.push({ field: 'ndtResult', error: NOBODYS, asks: true });
    let record = weld;
    for (const field of LINKS) {
      if (values[field] === undefined) continue;
      const no = weldNoKey(String(values[field]));
      if (no === '') {
        record = changed(record, { [field]: undefined });
        continue;
      }
      const named = numbered(no).filter(({ id }) => id !== weld.id);
      // The weld that it names already may be any of several.
      if (named.some(({ id }) => id === weld[field])) continue;
      const here = named.find(({ line }) => weldNoKey(line) === weldNoKey(weld.line));
      const found = here ?? (named.length === 1 ? named[0] : undefined);
      if (found) record = changed(record, { [field]: found.id });
      else unknown.push({ field, error: named.length > 0 ? SEVERAL : MISSING });
    }
    return { record, unknown, assumed: assumedIn(weld, row) };
  };
}
