// How far the reinforced openings of a shell to API 620 keep from its ends and from each other (5.14.5, 5.17). To its
// seams the standard sets no distance.
import type { LayoutCourse, LayoutIssue, LayoutSeam } from '../plates/tankLayout.ts';
import type { TankDefinition } from '../record/tank.ts';
import { findingsOf, isShort, pairsOf } from './findings.ts';
import { between, type ShellOpeningSite, shellOpenings } from './openingSites.ts';

/**
 * Turns the openings of a shell into layout issues. api620Spacing finds their sites once, tests
 * each one against the two ends of the shell, then tests them two by two. Both tests take their
 * limit from leastFor and leave the comparison to isShort. A shell that keeps the limits gives an
 * empty list.
 */
const finding = findingsOf('openingSpacing', 'API 620 (2013 Ek 3 2021)');
const { round } = Math;

/** 6 in., or eight times the size. */
const leastFor = (size: number): number => Math.max(152.4, 8 * size);

export function api620Spacing(
  tank: TankDefinition,
  courses: readonly LayoutCourse[],
  seams: readonly LayoutSeam[],
): LayoutIssue[] {
  const sites = shellOpenings(tank, courses, seams);
  // The top of the highest course stands for the roof junction. The 0 keeps Math.max from
  // returning -Infinity when there are no courses.
  const height = Math.max(0, ...courses.map((course) => course.y0 + course.height));
  return [
    ...sites.flatMap((site) => endFindings(site, tank.roof ? height : Number.POSITIVE_INFINITY)),
    ...pairsOf(sites).flatMap(pairFindings),
  ];
}

/** Without a roof the upper end is endlessly far. */
function endFindings({ o, c, r, t, keys }: ShellOpeningSite, roofAt: number): LayoutIssue[] {
  const least = leastFor(t);
  // Gaps run from the edge, not the centre: with c.y 500 and r 300 the lower one is 200 mm, too
  // little when t is 30 (limit 240).
  const [toBottom, toRoof] = [c.y - r, roofAt - (c.y + r)];
  const found: LayoutIssue[] = [];
  if (!o.lowType && isShort(toBottom, least))
    found.push(
      finding(o.tag, keys, ['5.14.5', 78], {
        tr: `takviye kenarı taban–gövde birleşimine ${round(toBottom)} mm < max(6 in., 8t) = ${round(least)} mm (tabana ~90° uzatılmadıkça, 5.14.3)`,
        en: `${round(toBottom)} mm to bottom-to-shell junction < ${round(least)} mm`,
      }),
    );
  if (isShort(toRoof, least))
    found.push(
      finding(o.tag, keys, ['5.14.5', 78], {
        tr: `takviye kenarı çatı–gövde birleşimine ${round(toRoof)} mm < ${round(least)} mm`,
        en: `${round(toRoof)} mm to roof junction < ${round(least)} mm`,
      }),
    );
  return found;
}

function pairFindings([a, b]: readonly [ShellOpeningSite, ShellOpeningSite]): LayoutIssue[] {
  const distance = between(a, b);
  const keys = [...a.keys, ...b.keys];
  const least = leastFor(Math.max(a.t, b.t));
  if (isShort(distance, least))
    return [
      finding(a.o.tag, keys, ['5.14.5', 79], {
        tr: `${b.o.tag} takviye kenarına ${round(distance)} mm < max(6 in., 8t) = ${round(least)} mm`,
        en: `${round(distance)} mm to ${b.o.tag} < ${round(least)} mm`,
      }),
    ];
  // Reached only when the thickness limit is kept, so it adds something only where the weld size
  // asks for more. With t 20 and weldSize 25 the limits are 160 and 200, and a gap of 180 mm gives
  // just this note. Without weld sizes the two limits are equal.
  const combined = leastFor(Math.max(a.o.weldSize ?? a.t, b.o.weldSize ?? b.t));
  if (!isShort(distance, combined)) return [];
  const text = {
    tr: `kaynak tabanları arası ${round(distance)} mm < max(6 in., 8W) = ${round(combined)} mm — birleşik takviye (5.17)`,
    en: `${round(distance)} mm < ${round(combined)} mm — combined reinforcement (5.17)`,
  };
  return [finding(`${a.o.tag}–${b.o.tag}`, keys, ['5.17 b', 89], text, 'info')];
}
