// Patches on a tank bottom under API 653, which is strict in the critical zone beside the shell (9.11.1).
import { distToPolygon, sidesOf } from '#model/geometry/polygon.ts';
import type { Bilingual } from '#model/language.ts';
import { segCross } from '../geometry/plane.ts';
import type { LayoutIssue, LayoutPlate, LayoutSeam, Point } from '../plates/tankLayout.ts';
import { tankKey } from '../record/keys.ts';
import type { BottomPatch } from '../record/patches.ts';
import type { TankDefinition } from '../record/tank.ts';
import { gapToShell, isInCriticalZone } from './criticalZone.ts';
import { EXACT, findingsOf, isShort, pairsOf } from './findings.ts';

/**
 * Turns the patches of a tank bottom into layout issues. bottomRepairIssues joins each patch to
 * its drawn outline and settles where it lies relative to the shell, then picks the bottom joints
 * that a patch may cross. patchFindings tests each patch alone, and pairFindings tests the
 * distance between two patches that are both critical. A patch can break several rules at once and
 * gets a finding for each.
 */
const finding = findingsOf('patchRule', 'API 653 (2014 Ek 2 2020)');
const { round } = Math;

/**
 * A patch with its outline and its place, settled once. The two flags are separate: isCritical
 * brings the limits on thickness, width and distance, isNearShell the one on shape.
 */
interface Site {
  patch: BottomPatch;
  poly: readonly Point[];
  isCritical: boolean;
  isNearShell: boolean;
}

/**
 * Findings point at the seam of the patch, while its outline is looked up under the key of its
 * plate.
 */
const keyOf = ({ patch }: Site): string => tankKey.bottomPatchSeam(patch.id);

export function bottomRepairIssues(
  tank: TankDefinition,
  seams: readonly LayoutSeam[],
  plates: readonly LayoutPlate[],
): LayoutIssue[] {
  const outlines = new Map(plates.map(({ key, poly }) => [key, poly]));
  // A repair by weld metal alone is no plate.
  const patches = (tank.bottomPatches ?? []).filter(({ kind }) => kind === 'patch');
  const sites = patches.flatMap((patch): Site[] => {
    const poly = outlines.get(tankKey.bottomPatchPlate(patch.id));
    // A patch without a plate in the layout has no outline to measure, so it gets no findings at
    // all.
    if (!poly) return [];
    // Exactly 152.4 mm still counts as near; EXACT is added so that rounding doesn't push such a
    // patch out.
    const isNearShell = gapToShell(tank, poly) <= 152.4 + EXACT;
    return [{ patch, poly, isCritical: isInCriticalZone(tank, poly), isNearShell }];
  });
  // Only joints of two points are kept, since crosses takes a joint as one straight segment.
  const joints = seams.filter(
    ({ kind, view, pts }) => view === 'bottom' && (kind === 'B' || kind === 'SK' || kind === 'A') && pts.length === 2,
  );
  return [
    ...sites.flatMap((site) => patchFindings(site, joints)),
    ...pairsOf(sites.filter(({ isCritical }) => isCritical)).flatMap(pairFindings),
  ];
}

function patchFindings(site: Site, joints: readonly LayoutSeam[]): LayoutIssue[] {
  const { patch, poly, isCritical, isNearShell } = site;
  const { shape, w, h, thickness } = patch;
  const found: LayoutIssue[] = [];
  const add = (clause: readonly [string, number], text: Bilingual) =>
    found.push(finding(patch.tag, [keyOf(site)], clause, text));

  // A circle is measured by w alone and its h is ignored; the other shapes go by their shorter
  // side.
  const smallest = shape === 'circle' ? w : Math.min(w, h);
  if (isShort(smallest, 152.4))
    add(['9.11.1.1 b', 69], {
      tr: `taban yaması ${round(smallest)} mm < 6 in. (152 mm)`,
      en: `bottom patch ${round(smallest)} mm < 6 in.`,
    });
  if (smallest < 304.8 && joints.some(({ pts }) => crosses(poly, pts)))
    add(['9.11.1.1 a / b', 69], {
      tr: '12 in. (305 mm) altındaki yama taban dikişine binemez',
      en: 'a patch smaller than 12 in. must not overlap a bottom seam',
    });
  if (isCritical && thickness > 6.35 + EXACT)
    add(['9.11.1.2 a', 73], {
      tr: `kritik bölgede yama kalınlığı ${thickness} mm > 1/4 in. (6,35 mm)`,
      en: `critical-zone patch thickness ${thickness} mm > 1/4 in.`,
    });
  // The arguments are swapped to test an upper limit: 609.6 is short of w when the patch is too
  // wide.
  if (isCritical && isShort(609.6, w))
    add(['9.11.1.2 i', 73], {
      tr: `kritik bölgede gövde boyunca boyut ${round(w)} mm > 24 in. (610 mm)`,
      en: `dimension along the shell ${round(w)} mm > 24 in.`,
    });
  if (isNearShell && shape !== 'tombstone')
    add(['9.11.1.2 b', 73], {
      tr: 'gövdeye 6 in. (152 mm) içinde — tombstone biçimli olmalı, kenarları taban–gövde birleşimini ~90° kesmeli',
      en: 'within 6 in. of the shell — must be tombstone shaped, sides intersecting the shell-to-bottom joint at ~90°',
    });
  return found;
}

/**
 * True as soon as one side of the outline meets the joint. The checks for undefined cover a list
 * with fewer than two points.
 */
const crosses = (poly: readonly Point[], [a, b]: readonly Point[]): boolean =>
  a !== undefined && b !== undefined && sidesOf(poly).some(([c, d]) => segCross(a, b, c, d));

function pairFindings([a, b]: readonly [Site, Site]): LayoutIssue[] {
  const distance = Math.min(...a.poly.map((corner) => distToPolygon(corner, b.poly)));
  // The smaller width sets the limit: widths of 400 and 600 ask for 200 mm.
  const least = Math.min(a.patch.w, b.patch.w) / 2;
  if (!isShort(distance, least)) return [];
  return [
    finding(a.patch.tag, [keyOf(a), keyOf(b)], ['9.11.1.2 h', 73], {
      tr: `${b.patch.tag} yamasına ${round(distance)} mm < küçük yamanın gövdeye paralel boyutunun yarısı (${round(least)} mm)`,
      en: `${round(distance)} mm to ${b.patch.tag} < ${round(least)} mm`,
    }),
  ];
}
