// Plates, seams, segments, junctions and what is erected together have keys that depend on the tank's build alone, never on
// codes. Courses count from 0 at the bottom, everything else from 1.
import type { Stored } from '#model/read.ts';

export const SHELL_BOTTOM = 'SB';
export const ROOF_SHELL = 'RS';
export const ANNULAR_BOTTOM = 'AB';

export const tankKey = {
  plate: (course: number, n: number) => `P:${course}:${n}`,
  /** At the end of plate n. */
  vertical: (course: number, n: number) => `V:${course}:${n}`,
  /** Above the course. */
  horizontal: (course: number) => `H:${course}`,
  horizontalSegment: (course: number, n: number) => `HS:${course}:${n}`,
  shellBottomSegment: (n: number) => `SBS:${n}`,
  roofShellSegment: (n: number) => `RSS:${n}`,
  junction: (vertical: string, end: JunctionEnd) => `J:${vertical}:${end}`,
  annularPlate: (i: number) => `A:${i}`,
  annularSeam: (i: number) => `AS:${i}`,
  /** Rows and columns count from 0. */
  bottomPlate: (row: number, column: number) => `BP:${row}:${column}`,
  /** Between a plate and the next one of its row. */
  bottomSeam: (row: number, column: number) => `BS:t:${row}:${column}`,
  /** Between a plate and one of the next row. */
  bottomRowSeam: (row: number, column: number, next: number) => `BS:l:${row}:${column}:${next}`,
  roofPlate: (i: number) => `R:${i}`,
  roofSeam: (i: number) => `RR:${i}`,
  /** 1: the neck's weld. 2: around the pad. 3: between pad and neck. */
  openingWeld: (opening: string, n: number) => `N:${opening}:${n}`,
  patchPlate: (patch: string) => `PP:${patch}`,
  patchSeam: (patch: string, side: string) => `PS:${patch}:${side}`,
  bottomPatchPlate: (patch: string) => `BPP:${patch}`,
  bottomPatchSeam: (patch: string) => `BPS:${patch}`,
} as const;

/** Where a vertical seam meets a horizontal one. */
export type JunctionEnd = 'top' | 'bot';

/** What is erected together: `annular`, `bottom`, `roof`, or a course. */
export const courseUnit = (course: number): string => `C:${course}`;
/** Undefined for what is no course. */
export const unitCourse = (unit: string): number | undefined =>
  /^C:\d+$/.test(unit) ? Number(unit.slice(2)) : undefined;

/** The key of the whole seam to which a segment belongs; undefined for what is no segment. */
export function seamOfSegment(segment: string): string | undefined {
  const [family, course] = segment.split(':');
  if (family === 'HS') return `H:${course}`;
  return family === 'SBS' ? SHELL_BOTTOM : family === 'RSS' ? ROOF_SHELL : undefined;
}

/** The key of a seam, or of the one to which a segment belongs. */
export const wholeSeam = (key: string): string => seamOfSegment(key) ?? key;

export type CourseFamily = 'P' | 'V' | 'HS' | 'H' | 'C';
/** The new index of a course, or of the horizontal seam above it; undefined when it is gone. */
export type CourseMapping = (family: CourseFamily, course: number) => number | undefined;

/** Anywhere in a key: those of junctions and marks hold others. */
const COURSE_INDEX = /(?<![A-Za-z0-9])(HS|[PVHC]):(\d+)/g;
/** Films that are a share of all horizontal seams of one thickness: "H:30" is a row of table 30. */
const TABLE_FILM = /^auto:en:H:\d+:[≤>\d]/;

/** The key after the courses were renumbered; undefined when what it names is gone. */
export function remapKey(key: string, mapping: CourseMapping): string | undefined {
  if (TABLE_FILM.test(key)) return key;
  let isGone = false;
  const renumbered = key.replaceAll(COURSE_INDEX, (_, family: CourseFamily, course: string) => {
    const next = mapping(family, Number(course));
    isGone ||= next === undefined;
    return `${family}:${next}`;
  });
  return isGone ? undefined : renumbered;
}

/** The map under the new keys. What has lost its key goes to the orphans, under the old one. */
export function remapRecord(entries: Readonly<Stored> | undefined, mapping: CourseMapping, orphans: Stored): Stored {
  const kept: Stored = {};
  for (const [key, entry] of Object.entries(entries ?? {})) {
    const next = remapKey(key, mapping);
    if (next === undefined) orphans[key] = entry;
    else kept[next] = entry;
  }
  return kept;
}
