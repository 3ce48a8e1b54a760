// Welds that name others by their numbers. The other one may come with the same list.
import { changed } from '#model/change.ts';
import type { Bilingual } from '#model/language.ts';
import { weldNoKey } from '#model/weldlog/keys.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import type { RecordLinker, Told } from '../adapter.ts';
import type { WelderCell } from './welderStamps.ts';

export const LINKS = ['progressiveOf', 'replaces'] as const;

const MISSING: Bilingual = { tr: 'bu numarada kaynak yok', en: 'no weld has this number' };
const SEVERAL: Bilingual = {
  tr: 'bu numarada birden çok kaynak var, hiçbiri bu hatta değil',
  en: 'several welds have this number, none on this line',
};

export function weldLinker(welds: readonly WeldRecord[]): RecordLinker<WeldRecord, WelderCell> {
  let known: ReadonlyMap<string, readonly WeldRecord[]> | undefined;
  const numbered = (no: string): readonly WeldRecord[] => {
    // Grouped at the first lookup and then kept for the rows that follow, so a list without links
    // never builds the map.
    known ??= Map.groupBy(welds, ({ weldNo }) => weldNoKey(weldNo));
    return known.get(no) ?? [];
  };
  return (weld, { values }) => {
    const unknown: Told[] = [];
    let record = weld;
    for (const field of LINKS) {
      if (values[field] === undefined) continue;
      const no = weldNoKey(String(values[field]));
      // A field that the row doesn't have was passed over above and keeps its link; a value whose
      // key is empty clears it.
      if (no === '') {
        record = changed(record, { [field]: undefined });
        continue;
      }
      // Without the weld itself: a number that only it bears counts as missing.
      const named = numbered(no).filter(({ id }) => id !== weld.id);
      // The weld that it names already may be any of several.
      if (named.some(({ id }) => id === weld[field])) continue;
      // The same line comes first. With a 5 on L1 and another on L2, a weld of L1 that names 5
      // gets the one on L1.
      const here = named.find(({ line }) => weldNoKey(line) === weldNoKey(weld.line));
      // Elsewhere the number must be the only one, or the link stays as it was and the row is told
      // why.
      const found = here ?? (named.length === 1 ? named[0] : undefined);
      if (found) record = changed(record, { [field]: found.id });
      else unknown.push({ field, error: named.length > 0 ? SEVERAL : MISSING });
    }
    return { record, unknown };
  };
}
