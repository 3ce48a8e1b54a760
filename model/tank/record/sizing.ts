// How many plates a tank takes, and how thick they are. Lengths in mm, capacity in m³.
import { isFiniteNumber } from '#model/read.ts';
import { DEFAULT_CATALOG, type PlateCatalog } from './catalog.ts';
import type { ShellCourse } from './course.ts';

/** More plates than a ring or a bottom can have come from a slip of the unit: it stays without them. */
export const MAX_PLATES = 50_000;
/** The tallest shells have a dozen. */
const MAX_COURSES = 100;
/** So that a length that fits exactly isn't lost to its last digit. */
const ROUNDING = 1e-9;

export const midCircumference = (diameter: number, thickness: number): number => Math.PI * (diameter + thickness);

/** The whole plates that fit into a ring, and the length that they leave open. */
export function platesFor(
  diameter: number,
  thickness: number,
  plateLength: number,
): { count: number; closure: number } {
  const around = midCircumference(diameter, thickness);
  const count = plateLength > 0 ? Math.max(0, Math.floor(around / plateLength + ROUNDING)) : 0;
  return { count, closure: Math.max(0, Math.round(around - count * plateLength)) };
}

const plateCountOf = ({ plateCount }: ShellCourse) => Math.max(0, Math.round(plateCount));
const ownLength = ({ plateLengths, plateLength }: ShellCourse, at: number): number => {
  const own = plateLengths?.[at];
  return isFiniteNumber(own) && own > 0 ? own : plateLength;
};

/** The lengths of the full plates, in the order of the ring. None when they are more than a ring can have. */
export function courseLengths(course: ShellCourse): number[] {
  const count = plateCountOf(course);
  return count > MAX_PLATES ? [] : Array.from({ length: count }, (_, at) => ownLength(course, at));
}

/** The length of all full plates together, however many they are. */
export function fullLength(course: ShellCourse): number {
  const count = plateCountOf(course);
  if (count > MAX_PLATES) return count * course.plateLength;
  return courseLengths(course).reduce((sum, length) => sum + length, 0);
}

/** What the full plates leave open; negative when they overrun the ring. */
export const missingLength = (diameter: number, course: ShellCourse): number =>
  Math.round(midCircumference(diameter, course.thickness) - fullLength(course));

export function minShellThickness(diameter: number): number {
  const metres = diameter / 1000;
  if (metres < 15) return 5;
  if (metres < 36) return 6;
  return metres <= 60 ? 8 : 10;
}

/** The thickness for water as high as that above the lower edge of the course, at 160 MPa. */
export function suggestThickness(diameter: number, height: number, { thicknesses }: PlateCatalog = DEFAULT_CATALOG) {
  const needed = (4.9 * (diameter / 1000) * Math.max(0, height / 1000 - 0.3)) / 160;
  const least = Math.max(minShellThickness(diameter), needed);
  return thicknesses.find((thickness) => thickness >= least - ROUNDING) ?? Math.ceil(least);
}

export const heightFromCapacity = (diameter: number, capacity: number): number =>
  Math.round((4 * capacity * 1e9) / (Math.PI * diameter ** 2));

export interface ShellSize {
  diameter: number;
  /** The height of the shell. Without one it follows from the capacity. */
  height?: number | undefined;
  capacity?: number | undefined;
  courseHeight: number;
  plateLength: number;
  /** The thicknesses of the courses, from the lowest one; what is missing is proposed. */
  thicknesses?: readonly (number | undefined)[];
  plateLengthByCourse?: readonly (number | undefined)[];
  catalog?: PlateCatalog | undefined;
}

/** The courses that a tank of that size would have. None without a height that makes sense. */
export function coursesFromDiameter(size: ShellSize): ShellCourse[] {
  const { diameter, courseHeight, catalog } = size;
  const { height = 0, capacity = 0 } = size;
  const total = height > 0 ? height : capacity > 0 ? heightFromCapacity(diameter, capacity) : 0;
  const count = Math.max(1, Math.ceil(total / courseHeight - 1e-6));
  if (!(total > 0 && courseHeight > 0 && count <= MAX_COURSES)) return [];
  return Array.from({ length: count }, (_, at) => {
    const below = at * courseHeight;
    const given = size.thicknesses?.[at] ?? 0;
    const thickness = given > 0 ? given : suggestThickness(diameter, total - below, catalog);
    const ownPlates = size.plateLengthByCourse?.[at] ?? 0;
    const plateLength = ownPlates > 0 ? ownPlates : size.plateLength;
    const { count: plateCount, closure: closureLength } = platesFor(diameter, thickness, plateLength);
    const isTop = at === count - 1;
    return {
      height: isTop ? Math.round(total - below) : courseHeight,
      thickness,
      plateLength,
      plateCount,
      closureLength,
      closure: 'closed',
      startOffset: 0,
    };
  });
}
