// A storage tank of a project: how it is built, what users have added to its plates and seams, and how far it has come.
// Lengths are millimetres, angles degrees. Layouts and plans are kept by the record: a change makes a new one.
import { isFiniteNumber, isRecord, type Stored } from '#model/read.ts';
import { choice, flagOr, list, optional, type Reader, type RecordOf, record } from '#model/record.ts';
import { bottomOf, defaultBottom } from './bottom.ts';
import { normalizeCatalog } from './catalog.ts';
import { DEFAULT_CODES, normalizeCodes } from './codes.ts';
import { normalizeCourse, type ShellCourse } from './course.ts';
import { filledTextOr, optionalRecord, ownTextOr, positiveOr } from './memberReaders.ts';
import type { TankNdtRules } from './ndtRules.ts';
import { normalizeOpening, type TankOpening } from './opening.ts';
import { bottomPatches, shellPatches } from './patches.ts';
import { roofOf } from './roof.ts';
import { normalizeScheme } from './scheme.ts';
import {
  type ErectionEntry,
  erectionEntry,
  type OrphanEntry,
  type ToleranceRecord,
  toleranceRecord,
} from './seamEntry.ts';
import { coursesFromDiameter } from './sizing.ts';

const diameterOf = positiveOr(30000);
const coursesOf = list(normalizeCourse) as Reader<readonly ShellCourse[]>;

const openings: Reader<readonly TankOpening[]> = (stored) => {
  const found = Array.isArray(stored) ? stored : [];
  const sound = found.map(normalizeOpening).filter((opening) => opening !== undefined);
  return sound.length === found.length && sound.every((one, at) => one === found[at]) ? found : sound;
};

/** Its entries are read with entries.ts. */
const anyEntries: Reader<Readonly<Stored>> = (stored) => (isRecord(stored) ? stored : {});
const keptEntries = optionalRecord<Readonly<Stored>>((stored) => stored as Stored);

/** Older versions kept what they knew of a film that was taken in a record of its own. */
const markState = optionalRecord<Readonly<Stored>>((stored) => {
  const found = Object.entries(stored as Stored);
  const carried = found.map(carriedOver);
  return carried.every((entry, at) => entry === found[at]) ? (stored as Stored) : Object.fromEntries(carried);
});
function carriedOver(found: [key: string, stored: unknown]): [key: string, stored: unknown] {
  // The junction films that a tank needs at least had other keys.
  const [key, stored] = [found[0].replace(/:jMin:\w+/, ':min'), found[1]];
  if (!isRecord(stored) || !isRecord(stored.taken)) return key === found[0] ? found : [key, stored];
  const { taken, ...entry } = stored;
  if (!taken.result) return [key, entry];
  const end = taken.junction ? (taken.pos === 0 ? 'bot' : 'top') : 'along';
  const own = key.replace(/^auto:vj:min:\d+$/, `auto:${taken.seam}:RT:min`);
  return [own, { ...entry, result: taken.result, end }];
}

const erection = optionalRecord<Readonly<Record<string, ErectionEntry>>>((stored) => {
  const found = Object.entries(stored as Stored);
  const sound = found.flatMap(([unit, entry]) => (isRecord(entry) ? [[unit, erectionEntry(entry)] as const] : []));
  const isSound = sound.length === found.length && sound.every(([, entry], at) => entry === found[at]?.[1]);
  return isSound ? (stored as Record<string, ErectionEntry>) : Object.fromEntries(sound);
});

const tolerances: Reader<readonly ToleranceRecord[] | undefined> = (stored) => {
  if (!Array.isArray(stored)) return undefined;
  const isMeasured = (entry: unknown) => isRecord(entry) && isFiniteNumber(entry.value);
  return list<ToleranceRecord>(toleranceRecord)(stored.every(isMeasured) ? stored : stored.filter(isMeasured));
};

const tankOf = (id: string, diameter: number, bottomThickness: number) =>
  record({
    version: choice([1], 1),
    id: filledTextOr(id),
    standard: choice(['API650', 'EN14015', 'API620'], 'API650'),
    /** How the courses were entered. */
    definedBy: choice(['fromDiameter', 'explicit'], 'fromDiameter'),
    tag: ownTextOr('T-01'),
    /** The inside diameter of the shell. */
    diameter: diameterOf,
    /** Where the courses begin to count. */
    numbering: choice(['bottom', 'top'], 'bottom'),
    /** Whose plates part a horizontal seam into segments. */
    hSegRef: choice(['upper', 'lower'], 'upper'),
    /** `jacking`: the top course is built first. */
    build: choice(['classic', 'jacking'], 'classic'),
    /** The lowest one first. */
    courses: coursesOf,
    bottom: bottomOf(diameter, bottomThickness),
    roof: (stored) => (isRecord(stored) ? roofOf(diameter)(stored) : null),
    openings,
    codes: normalizeCodes,
    plateData: anyEntries,
    seamData: anyEntries,
    /** In m³. */
    capacity: positiveOr(undefined),
    /** Between vertical seams of neighbouring courses, besides what the standard asks for. */
    minStagger: positiveOr(undefined),
    catalog: (stored) => (stored ? normalizeCatalog(stored) : undefined),
    /** Absent in tanks from before it was kept: there it follows from the welds. */
    erection,
    ndtRules: keptEntries as Reader<TankNdtRules | undefined>,
    markState,
    orphans: (stored) => (Array.isArray(stored) ? (stored as readonly OrphanEntry[]) : undefined),
    en14015: optionalRecord(
      record({
        yield: choice(['lt355', 'ge355'], 'lt355'),
        material: choice(['carbon', 'stainless'], 'carbon'),
        process: choice(['manual', 'semiauto'], 'manual'),
        preferUt: optional(flagOr(false)),
      }),
    ),
    /** What holds for repairs and alterations. */
    api653: optionalRecord(record({ enabled: flagOr(false), reconstructed: optional(flagOr(false)) })),
    patches: shellPatches,
    tolerances,
    api620: optionalRecord(
      record({
        efficiency: choice(['spot', 'full'], 'spot'),
        uniformBottom: optional(flagOr(false)),
        backingStrips: optional(flagOr(false)),
      }),
    ),
    scheme: normalizeScheme,
    bottomPatches,
    /** Absent: a ring wall. */
    foundation: choice(['ringwall', 'none', 'slab'], undefined),
    /** What new welds take over, by the kind of their seam. */
    weldDefaults: keptEntries,
    /** False: a seam without a weld gets one as soon as it is opened. */
    askAddWeld: optional(flagOr(true)),
  });
export interface TankDefinition extends RecordOf<ReturnType<typeof tankOf>> {}

const thicknessOf = (courses: readonly ShellCourse[]) => courses[0]?.thickness ?? 10;

/** Reads a stored tank and never throws. Undefined for what is none; one without an id takes the given one. */
export function normalizeTank(stored: unknown, id = 'tank-1'): TankDefinition | undefined {
  if (!isRecord(stored)) return undefined;
  return tankOf(id, diameterOf(stored.diameter), thicknessOf(coursesOf(stored.courses)))(stored);
}

/** A new tank, with the given members in place of the defaults. */
export function defaultTank(over: Partial<TankDefinition> = {}): TankDefinition {
  const { diameter = 30000 } = over;
  const { courses = coursesFromDiameter({ diameter, height: 12000, courseHeight: 2400, plateLength: 10000 }) } = over;
  return {
    version: 1,
    id: 'tank-1',
    standard: 'API650',
    definedBy: 'fromDiameter',
    tag: 'T-01',
    diameter,
    numbering: 'bottom',
    hSegRef: 'upper',
    build: 'classic',
    courses,
    bottom: defaultBottom(diameter, thicknessOf(courses)),
    roof: null,
    openings: [],
    codes: DEFAULT_CODES,
    plateData: {},
    seamData: {},
    erection: {},
    ...over,
  };
}
