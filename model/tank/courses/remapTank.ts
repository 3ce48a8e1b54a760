// When courses are added below others, or removed, those above them get new indices, and with them the keys of their plates,
// seams and marks. What loses its place goes to the tank's orphans: nothing that users have entered is deleted.
import { changed } from '#model/change.ts';
import type { Stored } from '#model/read.ts';
import type { ShellCourse } from '../record/course.ts';
import { type CourseMapping, remapRecord } from '../record/keys.ts';
import type { ShellPatch } from '../record/patches.ts';
import type { ErectionEntry, OrphanEntry } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { raisedOpening } from './raisedOpening.ts';
import { renumberMarkState, renumberMarks } from './renumberMarks.ts';

export interface CourseEdit {
  courses: readonly ShellCourse[];
  mapping: CourseMapping;
  /** The new height of what lies at a height of the shell; undefined when its course is gone. */
  raise: (elevation: number) => number | undefined;
  /** The time that orphans bear. */
  at?: string;
}

export function remapTank(tank: TankDefinition, { courses, mapping, raise, at }: CourseEdit): TankDefinition {
  const patches = parted(tank.patches, (patch) => withValue(patch, 'elevation', raise(patch.elevation)));
  const tolerances = parted(tank.tolerances, (record) =>
    record.course === undefined ? record : withValue(record, 'course', mapping('C', record.course)),
  );
  const plateData = withoutPatches(tank.plateData, patches.lost);
  const seamData = withoutPatches(tank.seamData, patches.lost);
  const markState = withoutPatches(tank.markState, patches.lost);

  const next: TankDefinition = {
    ...changed(tank, { patches: patches.kept, tolerances: tolerances.kept }),
    courses,
    openings: tank.openings.map((opening) => raisedOpening(tank, opening, mapping, raise)),
    plateData: remapRecord(plateData.kept, mapping, plateData.lost),
    seamData: renumberMarks(remapRecord(seamData.kept, mapping, seamData.lost), mapping),
    ...(tank.erection && { erection: remapRecord(tank.erection, mapping, {}) as Record<string, ErectionEntry> }),
    ...(tank.markState && { markState: renumberMarkState(markState.kept, mapping, markState.lost) }),
  };
  const lost = {
    ...{ plateData: plateData.lost, seamData: seamData.lost, markState: markState.lost },
    ...{ patches: patches.lost, tolerances: tolerances.lost },
  };
  return withOrphans(next, lost, at);
}

interface Parted<Of> {
  kept: Of;
  lost: Of;
}

const withValue = <Item extends object, Name extends keyof Item>(
  item: Item,
  name: Name,
  value: Item[Name] | undefined,
) => (value === undefined ? undefined : { ...item, [name]: value });

function parted<Item extends object>(items: readonly Item[] | undefined, edit: (item: Item) => Item | undefined) {
  const lost: Item[] = [];
  const kept = items?.flatMap((item) => {
    const next = edit(item);
    if (!next) lost.push(item);
    return next ?? [];
  });
  return { kept, lost };
}

/** Plates, seams and marks of a patch that is gone go with it. */
function withoutPatches(entries: Readonly<Stored> = {}, patches: readonly ShellPatch[]): Parted<Stored> {
  const names = patches.flatMap(({ id }) => [`:PP:${id}:`, `:PS:${id}:`]);
  const isLost = ([key]: [string, unknown]) => names.some((name) => `:${key}:`.includes(name));
  const all = Object.entries(entries);
  return {
    kept: Object.fromEntries(all.filter((entry) => !isLost(entry))),
    lost: Object.fromEntries(all.filter(isLost)),
  };
}

type Lost = Required<Omit<OrphanEntry, 'at'>>;

function withOrphans(tank: TankDefinition, lost: Lost, at = new Date().toISOString()): TankDefinition {
  const { plateData, seamData, ...others } = lost;
  const isFilled = (part: object) => Object.keys(part).length > 0;
  if (!Object.values(lost).some(isFilled)) return tank;
  const filled = Object.fromEntries(Object.entries(others).filter(([, part]) => isFilled(part)));
  const orphans: OrphanEntry = { at, plateData, seamData, ...filled };
  return { ...tank, orphans: [...(tank.orphans ?? []), orphans] };
}
