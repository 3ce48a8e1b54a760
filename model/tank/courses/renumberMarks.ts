// Marks name seams too: in their keys, and where they lie. They follow the courses with the entry in which they stand.
import { changed, edited } from '#model/change.ts';
import { isFiniteNumber, isRecord, type Stored } from '#model/read.ts';
import { type CourseMapping, ROOF_SHELL, remapKey, SHELL_BOTTOM, tankKey } from '../record/keys.ts';
import type { TankDefinition } from '../record/tank.ts';

type Shell = Pick<TankDefinition, 'courses' | 'roof'>;

/** The entries are those of the tank after the change, under their new keys. */
export function renumberMarks(seamData: Readonly<Stored>, shell: Shell, mapping: CourseMapping): Readonly<Stored> {
  const entries = Object.entries(seamData);
  const next = edited(entries, (entry): [string, unknown] => {
    const [key, value] = entry;
    if (!isRecord(value) || !Array.isArray(value.marks)) return entry;
    const marks = edited(value.marks, (mark: unknown) =>
      isRecord(mark) ? renumbered(mark, verticalCourse(key), shell, mapping) : mark,
    );
    return marks === value.marks ? entry : [key, { ...value, marks }];
  });
  return next === entries ? seamData : Object.fromEntries(next);
}

const verticalCourse = (key: string): number | undefined => {
  const course = /^V:(\d+):/.exec(key)?.[1];
  return course === undefined ? undefined : Number(course);
};

function renumbered(mark: Stored, course: number | undefined, shell: Shell, mapping: CourseMapping): Stored {
  const { key, seg, hSeam, junction, pos } = mark;
  const follow = (name: unknown) => (typeof name === 'string' ? remapKey(name, mapping) : undefined);
  const across = () => {
    const kept = typeof hSeam === 'string' && hSeam.startsWith('H:') ? follow(hSeam) : undefined;
    return kept ?? seamAtEnd(course ?? 0, isFiniteNumber(pos) && pos > 0, shell);
  };
  return changed(mark, {
    key: follow(key) ?? key,
    seg: follow(seg),
    hSeam: junction && course !== undefined ? across() : hSeam,
  });
}

/** On which seam a vertical seam of the course ends. */
function seamAtEnd(course: number, isTop: boolean, { courses, roof }: Shell): string | undefined {
  if (!isTop) return course > 0 ? tankKey.horizontal(course - 1) : SHELL_BOTTOM;
  if (course < courses.length - 1) return tankKey.horizontal(course);
  return roof ? ROOF_SHELL : undefined;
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
