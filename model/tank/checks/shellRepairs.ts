// Door sheets and replacement plates of a shell under API 653: their size, and the seams that were there before.
import { placeAt } from '../geometry/ring.ts';
import { courseAt } from '../plates/openingWelds.ts';
import type { LayoutCourse, LayoutIssue, LayoutSeam } from '../plates/tankLayout.ts';
import { seamEntry } from '../record/entries.ts';
import type { ShellPatch } from '../record/patches.ts';
import type { TankDefinition } from '../record/tank.ts';
import { findingsOf, isShort } from './findings.ts';
import { shellSeams } from './openingSites.ts';

/**
 * Both kinds of finding below cite this edition.
 */
const finding = findingsOf('patchRule', 'API 653 (2014 Ek 2 2020)');
const { round } = Math;

/**
 * Each patch is checked for its size, and a rectangular replacement plate also against each
 * existing seam.
 */
export function shellRepairIssues(
  tank: TankDefinition,
  courses: readonly LayoutCourse[],
  seams: readonly LayoutSeam[],
): LayoutIssue[] {
  // Seams that belong to no patch gather under undefined and are never looked up.
  const welds = Map.groupBy(seams, ({ patch }) => patch);
  // A seam without a recorded origin counts as existing. One marked otherwise is dropped before
  // distances are taken.
  const existing = shellSeams(seams).filter(({ key }) => (seamEntry(tank, key).origin ?? 'existing') === 'existing');
  return (tank.patches ?? []).flatMap((patch) => {
    const course = courseAt(courses, patch.elevation);
    // An insert gets no finding here, not even for its size, and neither does a patch whose
    // elevation lies in no course.
    if (patch.kind === 'insert' || !course) return [];
    const keys = (welds.get(patch.id) ?? []).filter(({ kind }) => kind === 'P').map(({ key }) => key);
    const isPlate = patch.kind === 'replacement' && patch.shape === 'rect';
    return [
      ...sizeFindings(patch, keys),
      ...(isPlate ? existing.flatMap((seam) => seamFindings(patch, keys, course, seam)) : []),
    ];
  });
}

/** A round one has a diameter only. */
const heightOf = ({ shape, w, h }: ShellPatch): number => (shape === 'circle' ? w : h);

function sizeFindings(patch: ShellPatch, keys: readonly string[]): LayoutIssue[] {
  const { tag, kind, w, thickness, elevation } = patch;
  const found: LayoutIssue[] = [];
  const smallest = Math.min(w, heightOf(patch));
  // The 304.8 governs up to a thickness of 25.4 mm. At 30 mm the limit becomes 12 × 30 = 360.
  const least = Math.max(304.8, 12 * thickness);
  if (isShort(smallest, least))
    found.push(
      finding(tag, keys, ['9.2.2.1', 57], {
        tr: `en küçük boyut ${round(smallest)} mm < max(12 in., 12t) = ${round(least)} mm`,
        en: `smallest dimension ${round(smallest)} mm < ${round(least)} mm`,
      }),
    );
  // The lower edge counts as reaching the bottom up to 1 mm above it: with a height of 1200, an
  // elevation of 601 is reported and 601.5 is not.
  if (kind === 'door' && elevation - heightOf(patch) / 2 <= 1)
    found.push(
      finding(tag, keys, ['12.3.3.3.8', 99], {
        tr: 'kapı levhası taban–gövde birleşimine uzanıyor — hidrotest muafiyeti (12.3.3) uygulanacaksa izin verilmez',
        en: 'door sheet extends to the bottom-to-shell joint — not allowed if the hydrotest exemption (12.3.3) is used',
      }),
    );
  return found;
}

function seamFindings(
  patch: ShellPatch,
  keys: readonly string[],
  { length, thickness }: LayoutCourse,
  seam: LayoutSeam,
): LayoutIssue[] {
  // An infinite distance is never short, so a seam that does not apply drops out on the next test.
  const distance = toPlate(patch, length, seam);
  const isThin = thickness <= 12.7;
  // The course's thickness picks the branch, the patch's own thickness enters the product. In a
  // thicker course 254 holds up to a patch of 31.75 mm, and at 32 mm the limit is 256.
  const least = isThin ? (seam.kind === 'H' ? 76.2 : 152.4) : Math.max(8 * patch.thickness, 254);
  if (!isShort(distance, least)) return [];
  const to = seam.kind === 'SB' ? 'köşe kaynak tabanına' : 'mevcut dikişine';
  const why = isThin ? 'mevcut plaka ≤ 1/2 in.' : 'mevcut plaka > 1/2 in.: max(8 × kaynak, 10 in.)';
  return [
    finding(patch.tag, [...keys, seam.key], ['9.2.3.3', 59], {
      tr: `${seam.code} ${to} ${round(distance)} mm < ${round(least)} mm (${why})`,
      en: `${round(distance)} mm to ${seam.code} < ${round(least)} mm`,
    }),
  ];
}

/** From the nearer edge of the plate. Endless for a seam that crosses it or passes above or below. */
function toPlate({ angle, elevation, w, h }: ShellPatch, ringLength: number, { kind, pts }: LayoutSeam): number {
  const [x, y] = [placeAt(angle, ringLength) - w / 2, elevation - h / 2];
  const [low, high] = [pts[0], pts.at(-1)];
  // The lower edge of the shell is height 0 of the developed shell, so its points are not needed.
  if (kind === 'SB') return toEdge(0, y, y + h);
  if (!low || !high) return Number.POSITIVE_INFINITY;
  if (kind === 'H') return toEdge(low.y, y, y + h);
  // A vertical seam counts only where its height range overlaps the plate's. Merely touching at an
  // end is not enough. The comparison relies on the first point being the lower one.
  return low.y < y + h && high.y > y ? toEdge(low.x, x, x + w) : Number.POSITIVE_INFINITY;
}

/**
 * Strictly between the edges means crossed, hence endless. Exactly on an edge gives 0. For a plate
 * from 8648.1 to 9848.1, a seam at 10,000 is 151.9 away.
 */
const toEdge = (at: number, from: number, to: number): number =>
  from < at && at < to ? Number.POSITIVE_INFINITY : Math.min(Math.abs(at - from), Math.abs(at - to));
