// Marks name seams too: in their keys, and where they lie. They follow the courses with the entry in which they stand.
import { changed, edited } from '#model/change.ts';
import { isRecord, type Stored } from '#model/read.ts';
import { type CourseMapping, remapKey } from '../record/keys.ts';

/** The entries are under their new keys already. */
export function renumberMarks(seamData: Readonly<Stored>, mapping: CourseMapping): Readonly<Stored> {
  const entries = Object.entries(seamData);
  const next = edited(entries, (entry): [string, unknown] => {
    const [key, value] = entry;
    if (!isRecord(value) || !Array.isArray(value.marks)) return entry;
    const marks = edited(value.marks, (mark: unknown) => (isRecord(mark) ? renumbered(mark, mapping) : mark));
    return marks === value.marks ? entry : [key, { ...value, marks }];
  });
  return next === entries ? seamData : Object.fromEntries(next);
}

/** A film at a junction whose horizontal seam is gone lies across the one that is there now. */
function renumbered(mark: Stored, mapping: CourseMapping): Stored {
  const follow = (name: unknown) => (typeof name === 'string' ? remapKey(name, mapping) : undefined);
  const { key, seg, hSeam } = mark;
  return changed(mark, { key: follow(key) ?? key, seg: follow(seg), hSeam: follow(hSeam) });
}

const NO_PLACE = { seam: undefined, pos: undefined, movedBy: undefined, movedAt: undefined };

/** A place on a seam that is gone is lost; what else users have decided about the mark stays. */
export function renumberMarkState(entries: Readonly<Stored>, mapping: CourseMapping, orphans: Stored): Stored {
  const kept: Stored = {};
  for (const [key, entry] of Object.entries(entries)) {
    const next = remapKey(key, mapping);
    const at = isRecord(entry) ? entry.seam : undefined;
    const seam = typeof at === 'string' ? remapKey(at, mapping) : undefined;
    if (next === undefined || (typeof at === 'string' && !seam)) orphans[key] = entry;
    if (next === undefined) continue;
    kept[next] = isRecord(entry) && typeof at === 'string' ? changed(entry, seam ? { seam } : NO_PLACE) : entry;
  }
  return kept;
}
