// What API 653 asks for on an existing tank that is repaired or altered, besides the rules of its own standard.
import { roundTo } from '#model/rounding.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import { tankKey } from '../../record/keys.ts';
import { endPos, isNewWeld, spread, wholeUp } from '../places.ts';
import type { RuleContext, RuleModule } from '../ruleContext.ts';
import { crossings } from './crossings.ts';
import { adderFor, changedSeam, changedSegments } from './joints.ts';
import { bottomPatch, shellPatch } from './patches.ts';

/**
 * Takes the active seams and adds marks in a fixed order: changed seams, changed stretches of old
 * horizontal seams, junctions of a rebuilt tank, bottom patches, the annular ring and last the
 * shell patches. A seam can pass through several of these steps.
 */
export const api653: RuleModule = (context) => {
  const { t, layout, active, origin } = context;
  const seams = layout.seams.filter(({ key }) => active.has(key));
  const ring = seams.filter(({ kind }) => kind === 'A');
  const byPatch = Map.groupBy(seams, ({ patch }) => patch);
  // Gives an empty list for a patch without active seams, which then gets no marks.
  const weldsOf = (id: string, kind: 'P' | 'BP') => (byPatch.get(id) ?? []).filter((seam) => seam.kind === kind);

  // The sides of shell patches are left to shellPatch, which has rules of its own for them.
  for (const seam of seams) if (seam.kind !== 'P') changedSeam(context, seam);
  // A horizontal seam may be old as a whole and still have new or repaired segments, so these are
  // looked up one by one.
  for (const seam of seams) if (seam.kind === 'H' && origin(seam) === 'existing') changedSegments(context, seam);
  if (t.api653?.reconstructed) newJunctions(context, seams);
  for (const patch of t.bottomPatches ?? [])
    for (const seam of weldsOf(patch.id, 'BP')) bottomPatch(context, patch, seam);
  for (const seam of ring) if (origin(seam) === 'repaired') repairedAnnular(context, seam);
  if (t.api653?.reconstructed) for (const seam of ring) rebuiltAnnular(context, seam);
  for (const patch of t.patches ?? []) if (patch.kind !== 'insert') shellPatch(context, patch, weldsOf(patch.id, 'P'));
};

/** A quarter of the places where new welds meet old ones. */
function newJunctions(context: RuleContext, seams: readonly LayoutSeam[]): void {
  const { byKey, layout, origin } = context;
  // A key without a seam counts as not old. The lowest course has no horizontal seam below it, so
  // its vertical seams offer only their top ends.
  const isOld = (key: string) => {
    const seam = byKey.get(key);
    return seam !== undefined && origin(seam) === 'existing';
  };
  // Sides of patches give each place where they cross a shell seam; new vertical seams give those
  // ends that stand on an old horizontal one.
  const found = seams.flatMap((seam) => {
    if (seam.kind === 'P') return crossings(layout, seam).map((pos) => ({ seam, pos }));
    if (seam.kind !== 'V' || !isNewWeld(context, seam)) return [];
    const { course = 0 } = seam;
    const above = isOld(tankKey.horizontal(course)) ? [{ seam, pos: endPos(seam, 'top') }] : [];
    return isOld(tankKey.horizontal(course - 1)) ? [...above, { seam, pos: endPos(seam, 'bot') }] : above;
  });
  // Two within a millimetre are one.
  const keyOf = ({ seam, pos }: { seam: LayoutSeam; pos: number }) => `${seam.key}:r25:${roundTo(pos, 0)}`;
  // The key holds the seam, so places on different seams stay apart however close they are. 1400.2
  // and 1400.4 on one seam both become 1400 and count once.
  const places = [...new Map(found.map((place) => [keyOf(place), place])).values()];
  // Counted after the doubles are gone: 5 places need 2 films.
  const count = wholeUp(0.25 * places.length);
  for (const at of spread(places.length, count)) {
    const place = places[at];
    if (!place) continue;
    const note = `yeniden kurulan tank: yeni kaynakların mevcut dikişlerle kesişimlerinin %25'i (${count}/${places.length})`;
    // Rounded in the same way as above, so two places that were kept can't share a key.
    const key = `r25:${roundTo(place.pos, 0)}`;
    adderFor(context, place.seam)(key, 'RT', 'junction', ['12.2.1.5', 96], note, place.pos, true);
  }
}

/**
 * Comes on top of the full radiography and visual examination that changedSeam has added for the
 * same seam.
 */
function repairedAnnular(context: RuleContext, seam: LayoutSeam): void {
  const add = adderFor(context, seam);
  const clause = ['12.3.3.4 b', 99] as const;
  const note = 'kritik bölgede annular alın onarımı: kaynak öncesi VT, kök ve son paso MT / PT, son paso sonrası UT';
  add('UT', 'UT', 'r653', clause, note);
  add('MTcz', 'MT', 'surface', clause, 'kök ve son paso MT / PT');
}

function rebuiltAnnular(context: RuleContext, seam: LayoutSeam): void {
  const note = 'yeniden kurulan tank: her annular alın birleşimi RT (API 650 8.1.2.9, dış kenarda ≥ 150 mm)';
  // Sets the centre 150 mm before the end of the seam, but not below 75: a seam of 1000 mm gets
  // 850, one of 200 gets 75.
  adderFor(context, seam)('ann', 'RT', 'annular', ['12.2.1.4', 96], note, Math.max(75, seam.length - 150));
}
