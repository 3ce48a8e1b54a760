// How far the openings of a shell to API 650 keep from its seams and from each other (5.7.3, Figure 5.6).
import type { LayoutCourse, LayoutIssue, LayoutSeam } from '../plates/tankLayout.ts';
import type { TankDefinition } from '../record/tank.ts';
import { findingsOf, isShort, pairsOf } from './findings.ts';
import { nozzleRow } from './nozzleElevations.ts';
import { between, isReinforced, type ShellOpeningSite, shellOpenings, shellSeams, toSeam } from './openingSites.ts';

/**
 * Turns the openings of a shell into layout issues. api650Spacing first works out for each opening
 * its own limits and the seam it is accepted on, because the later checks read both. Each opening
 * is then checked for its elevation, its acceptance and its distance to the seams, and last the
 * openings are compared in pairs. Distances are clear gaps in millimetres from the edge of the
 * opening, except the elevation, which is that of the centre.
 */
const finding = findingsOf('openingSpacing', 'API 650 (2025)');
const { round } = Math;

/** The least distances, named as in Figure 5.6: to vertical and horizontal seams, to the bottom, between openings. */
export interface SpacingRequirement {
  A: number;
  B: number;
  C: number;
  E: number;
  clause: '5.7.3.1' | '5.7.3.2';
  page: 97;
}

/** The spacing for a course of thickness t and an opening weld of size W. */
export function spacingReq(t: number, stressRelieved: boolean, W: number): SpacingRequirement {
  if (t <= 13 || stressRelieved) {
    const least = Math.max(75, 2.5 * t);
    return { A: 150, B: least, C: least, E: least, clause: '5.7.3.2', page: 97 };
  }
  const least = Math.max(8 * W, 250);
  return { A: least, B: least, C: least, E: Math.max(8 * W, 150), clause: '5.7.3.1', page: 97 };
}

/**
 * An opening with what the checks share, worked out once so that they all judge it by the same
 * limits and the same accepted seam.
 */
interface Site extends ShellOpeningSite {
  reinforced: boolean;
  need: SpacingRequirement;
  /** The seam on which the purchaser has accepted it. */
  accepted: LayoutSeam | undefined;
}

export function api650Spacing(
  tank: TankDefinition,
  courses: readonly LayoutCourse[],
  seams: readonly LayoutSeam[],
): LayoutIssue[] {
  const around = shellSeams(seams);
  const sites = shellOpenings(tank, courses, seams).map((site): Site => {
    const { o, r, t } = site;
    // Without a weld size the thickness stands in for W; only a missing value does this, a 0 is
    // kept.
    const need = spacingReq(t, o.pwht === true, o.weldSize ?? t);
    // The first seam that the opening overlaps, measured from its centre. The shell-to-bottom seam
    // is left out, so acceptance can't cover it. The result may be false when nothing was
    // accepted, which the next line turns into undefined.
    const accepted = o.onSeamAccepted && around.find((seam) => seam.kind !== 'SB' && toSeam(site, seam) < r);
    return { ...site, reinforced: isReinforced(o), need, accepted: accepted || undefined };
  });
  return [
    ...sites.flatMap((site) => [
      ...elevationFindings(site),
      ...acceptedFindings(site),
      ...around.flatMap((seam) => seamFindings(site, seam)),
    ]),
    ...pairsOf(sites).flatMap(pairFindings),
  ];
}

/** Table 5.6a knows nozzles only. */
function elevationFindings({ o, keys }: Site): LayoutIssue[] {
  const row = o.type === 'nozzle' ? nozzleRow(o.size) : undefined;
  if (!row) return [];
  const { nps } = row;
  const least = o.lowType ? row.c : row.hn;
  // The size has a row but no value in this column, so there is nothing to compare with; that is
  // reported instead of passing in silence.
  if (least === undefined) {
    const tr = `alçak tip nozul NPS ${nps} için Tablo 5.6a sütun 9 değer vermez (NPS ≤ 2)`;
    return [
      finding(o.tag, keys, ['Tablo 5.6a', 86], {
        tr,
        en: `Table 5.6a column 9 gives no low-type value for NPS ${nps}`,
      }),
    ];
  }
  if (!isShort(o.elevation, least)) return [];
  const at = round(o.elevation);
  const column = o.lowType
    ? { tr: '9 alçak tip — Şekil 5.6 ölçü D', en: '9 low type — Fig. 5.6 dim. D' }
    : { tr: '8 normal tip H_N', en: '8 regular type H_N' };
  const ref = o.lowType ? 'Şekil 5.6 D / Tablo 5.6a' : 'Tablo 5.6a';
  return [
    finding(o.tag, keys, [ref, nps >= 28 ? 85 : 86], {
      tr: `merkez kotu ${at} mm < ${least} mm (Tablo 5.6a sütun ${column.tr}, NPS ${nps})`,
      en: `centre elevation ${at} mm < ${least} mm (Table 5.6a column ${column.en}, NPS ${nps})`,
    }),
  ];
}

function acceptedFindings({ o, keys, reinforced, accepted }: Site): LayoutIssue[] {
  // The note is for information: it records what the acceptance demands and which rule, F or G,
  // requiredTo then applies to the other seams.
  if (!accepted) return [];
  const rule = reinforced ? 'G = 8t' : 'F = min(8t, r/2)';
  const text = {
    tr: `${accepted.code} dikişi üzerinde (Alıcı kabulü, Şekil 5.6 not 6) — dikiş açıklık çapının 3 katı boyunca tam RT (5.7.3.4); diğer dikişlere ${rule}`,
    en: `on seam ${accepted.code} (Purchaser accepted, Fig. 5.6 note 6) — seam fully radiographed over 3× opening diameter (5.7.3.4); to other seams ${rule}`,
  };
  return [finding(o.tag, [...keys, accepted.key], ['5.7.3.4 / Şekil 5.6 not 6', 98], text, 'info')];
}

function seamFindings(site: Site, seam: LayoutSeam): LayoutIssue[] {
  const { o, r, t, reinforced, need } = site;
  const isBottom = seam.kind === 'SB';
  // A low-type opening isn't measured against the bottom seam here; for a nozzle,
  // elevationFindings tests the centre height instead.
  if (isBottom && o.lowType) return [];
  const keys = [...site.keys, seam.key];
  // Negative when the edge reaches over the seam. A gap of exactly 0 counts as beside it and goes
  // on to the distance test.
  const distance = toSeam(site, seam) - r;
  if (distance < 0) {
    if (o.onSeamAccepted && !isBottom) return [];
    const what = reinforced ? { tr: 'takviye plakası', en: 'reinforcing plate' } : { tr: 'açıklık', en: 'opening' };
    return [
      finding(o.tag, keys, ['5.7.3.4', 97], {
        tr: `${what.tr} ${seam.code} dikişinin üzerinde — kaçınılmalı; Alıcı kabulüyle dikiş açıklık çapının 3 katı boyunca tam RT (5.7.3.4)`,
        en: `${what.en} lies on seam ${seam.code} — to be avoided; with Purchaser acceptance the seam is fully radiographed over 3× the opening diameter (5.7.3.4)`,
      }),
    ];
  }
  const [dim, required] = requiredTo(site, seam);
  if (!isShort(distance, required)) return [];
  const notes = `${o.pwht ? ', PWHT' : ''}${dim === 'C' && !reinforced ? ', takviyesiz' : ''}`;
  return [
    finding(o.tag, keys, [`${isBottom ? '5.7.3.3' : need.clause} / Şekil 5.6`, need.page], {
      tr: `${seam.code} dikişine ${round(distance)} mm < ${round(required)} mm (Şekil 5.6 ölçü ${dim}; t ${t} mm${notes})`,
      en: `${round(distance)} mm to seam ${seam.code} < ${round(required)} mm (Fig. 5.6 dim. ${dim}; t ${t} mm)`,
    }),
  ];
}

/** The dimension of Figure 5.6 that governs, and its least value. */
function requiredTo(
  { o, t, reinforced, need, accepted }: Site,
  seam: LayoutSeam,
): ['A' | 'B' | 'C' | 'F' | 'G', number] {
  // The bottom seam comes first, so acceptance on another seam leaves its limit alone. An
  // unreinforced opening needs 75 here even where need.C is 250.
  if (seam.kind === 'SB') return ['C', reinforced ? need.C : 75];
  // The comparison is by identity, which works because accepted was picked from the same list of
  // seams. With t 10, G is 80; F is 50 for size 200 and 80 for size 600.
  if (accepted && accepted !== seam) return reinforced ? ['G', 8 * t] : ['F', Math.min(8 * t, o.size / 4)];
  return seam.kind === 'V' ? ['A', need.A] : ['B', need.B];
}

function pairFindings([a, b]: readonly [Site, Site]): LayoutIssue[] {
  const distance = between(a, b);
  // The stricter opening decides: an E of 75 beside one of 200 asks for 200.
  const required = Math.max(a.need.E, b.need.E);
  if (!isShort(distance, required)) return [];
  return [
    finding(a.o.tag, [...a.keys, ...b.keys], [`${a.need.clause} / Şekil 5.6`, 77], {
      tr: `${b.o.tag} açıklığına ${round(distance)} mm < ${round(required)} mm (Şekil 5.6 ölçü E)`,
      en: `${round(distance)} mm to opening ${b.o.tag} < ${round(required)} mm (Fig. 5.6 dim. E)`,
    }),
  ];
}
