// How far the openings of a shell to EN 14015 keep from its seams and from each other (13.7.2).
import type { Bilingual } from '#model/language.ts';
import type { LayoutCourse, LayoutIssue, LayoutSeam } from '../plates/tankLayout.ts';
import type { TankDefinition } from '../record/tank.ts';
import { findingsOf, isShort, pairsOf } from './findings.ts';
import { between, shellOpenings, shellSeams, toSeam } from './openingSites.ts';

/**
 * The standard is named once here, so each finding below only adds its tag, keys, clause and text.
 */
const finding = findingsOf('openingSpacing', 'EN 14015 (2004)');
const CLAUSE = ['13.7.2', 76] as const;
const LEAST = 100;

/**
 * Works on edges, not centres: each site's radius is taken off the distance to the seam or
 * neighbour. Findings against seams come first, then one for each pair that lies too close.
 */
export function en14015Spacing(
  tank: TankDefinition,
  courses: readonly LayoutCourse[],
  seams: readonly LayoutSeam[],
): LayoutIssue[] {
  const sites = shellOpenings(tank, courses, seams);
  const around = shellSeams(seams);
  const toSeams = sites.flatMap((site) =>
    around.flatMap((seam) => {
      // A low-type opening is not measured to the lower edge of the shell, though its other seams
      // still count.
      if (seam.kind === 'SB' && site.o.lowType) return [];
      const distance = toSeam(site, seam) - site.r;
      // A negative distance means the edge reaches past the seam. With a radius of 300, a centre
      // 299 mm away gives -1 and the crossing text. 99.5 passes through the half millimetre in
      // isShort, while 99.4 is reported.
      if (distance >= 0 && !isShort(distance, LEAST)) return [];
      const text = distance < 0 ? crossing(seam) : tooNear(seam, Math.round(distance));
      return [finding(site.o.tag, [...site.keys, seam.key], CLAUSE, text)];
    }),
  );
  const toOthers = pairsOf(sites).flatMap(([a, b]) => {
    // Both radii are already subtracted, so overlapping openings come out negative and are
    // reported too.
    const distance = between(a, b);
    if (!isShort(distance, LEAST)) return [];
    const mm = Math.round(distance);
    const text = {
      tr: `${b.o.tag} ekleme kaynak tabanına ${mm} mm < ${LEAST} mm`,
      en: `${mm} mm to ${b.o.tag} < ${LEAST} mm`,
    };
    return [finding(a.o.tag, [...a.keys, ...b.keys], CLAUSE, text)];
  });
  return [...toSeams, ...toOthers];
}

const crossing = ({ code }: LayoutSeam): Bilingual => ({
  tr: `${code} dikişini kesiyor — yalnız anlaşmayla (A.2), et kalınlığı ≤ 10 mm küçük çaplı tankta, kesik teğeti dikişe 45°–90°; kesikteki dikiş %100 MT / PT, pad altında kalan dikiş taşlanır ve %100 RT (13.7.2)`,
  en: `crosses seam ${code} — only by agreement (A.2), on small-diameter tanks with plates ≤ 10 mm, cut tangent at 45°–90° to the seam; 100 % MT/PT at the cut-out, seam under the pad ground and 100 % RT (13.7.2)`,
});

const tooNear = ({ kind, code }: LayoutSeam, distance: number): Bilingual => ({
  tr: `${code} ${kind === 'SB' ? 'köşe kaynak tabanına' : 'dikiş eksenine'} ${distance} mm < ${LEAST} mm`,
  en: `${distance} mm to ${code} < ${LEAST} mm`,
});
