// Radiography of the horizontal seams, 8.1.2.3. They are often welded plate by plate: what counts is the welded length.
import { plainNumber, roundTo } from '#model/rounding.ts';
import { citeApi650 } from '../../marks/clauses.ts';
import { segMidX } from '../../numbering/segments.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import { inWeldingOrder, placeAlong, segMid } from '../places.ts';
import type { RuleContext } from '../ruleContext.ts';
import { byThickness, extraDistances } from './quotas.ts';

const STEP = 60_000;
/** In the middle of the first 3 m. */
const FIRST_AT = 1500;

/**
 * Each thickness has a count of its own: one film where welding began, then more by the welded
 * length. Welders play no part, unlike on vertical seams.
 */
export function horizontalRules(context: RuleContext, seams: readonly LayoutSeam[]): void {
  const { add, layout, weldedSegments, weldedLength } = context;
  for (const [thickness, group] of byThickness(seams)) {
    const welded = inWeldingOrder(context, group);
    const [first] = welded;
    // Nothing welded in this thickness, so nothing to film yet.
    if (!first) continue;
    const t = plainNumber(thickness);

    const [segment] = weldedSegments(first);
    const where = segment ? ` — ilk kaynaklanan segment ${segment.code}` : '';
    const note = `yatay dikiş ilk 3 m (t ${t} mm, kaynakçıdan bağımsız; kesişim filmlerine ek)${where}`;
    // The film follows the segment welded first, even if it lies far from the start of the seam;
    // the fixed place serves when no segment is known.
    const pos = segment ? segMidX(segment) : segMid(layout, first.key, FIRST_AT);
    add(first, `auto:hg:t${t}:first`, 'RT', 'spot', 'h3m', citeApi650('h', note), pos);

    // Sums what is welded, not the seam lengths: four segments of 10 m count as 40 m.
    const length = welded.reduce((sum, seam) => sum + weldedLength(seam), 0);
    for (const [at, distance] of extraDistances(length, STEP).entries()) {
      const place = placeAlong(welded, distance);
      if (!place) continue;
      const metres = roundTo(length / 1000, 0);
      const source = citeApi650('h', `ek 60 m spotu #${at + 1} — ${metres} m tamamlanmış yatay dikiş (t ${t} mm)`);
      // Moves the film from the counted distance to the middle of its segment, such as from 33,000
      // to 30,000.
      const middle = segMid(layout, place.seam.key, place.offset);
      add(place.seam, `auto:hg:t${t}:add:${at + 1}`, 'RT', 'spot', 'h60m', source, middle);
    }
  }
}
