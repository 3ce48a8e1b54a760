// A seam on which the purchaser has accepted an opening.
import { clamp } from '#model/geometry/geometry.ts';
import { roundTo } from '#model/rounding.ts';
import type { ShellOpeningSite } from '../../checks/openingSites.ts';
import { distanceAround } from '../../geometry/ring.ts';
import { cites } from '../../marks/clauses.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import type { RuleContext } from '../ruleContext.ts';

/**
 * Adds marks to each active shell seam that the opening or its pad covers. The key bears both seam
 * and opening, so an opening over two seams marks each of them. A tank to API 620 gets none.
 */
export function openingOnSeams(context: RuleContext, site: ShellOpeningSite): void {
  const { layout, active, add, t } = context;
  const { id, tag, size } = site.o;
  if (t.standard === 'API620') return;
  for (const seam of layout.seams) {
    const pos = active.has(seam.key) ? placeUnder(site, seam) : undefined;
    if (pos === undefined) continue;
    const key = `auto:os:${seam.key}:${id}`;
    if (t.standard === 'EN14015') {
      const [clause, page] = ['13.7.2', 76];
      // The film spans the full circle: a radius of 550 mm gives 1100 mm.
      const film = roundTo(2 * site.r, 0);
      const radiograph = cites.en14015(clause, page, `${tag}: pad altında kalan dikiş taşlanır ve %100 RT`);
      add(seam, `${key}:RT`, 'RT', 'spot', 'insert', radiograph, pos, { film });
      const surface = cites.en14015(clause, page, `${tag}: kesik bölgesindeki gövde dikişi %100 MT / PT`);
      add(seam, `${key}:MT`, 'MT', 'full', 'surface', surface);
    } else {
      // This goes by the size of the opening, not of its pad: 600 mm gives 1800 mm.
      const film = roundTo(3 * size, 0);
      const note = `${tag}: dikiş üzerinde açıklık (Alıcı kabulü) — dikiş açıklık çapının 3 katı (${film} mm) boyunca tam RT`;
      add(seam, `${key}:RT`, 'RT', 'spot', 'insert', cites.api650('5.7.3.4', 98, note), pos, { film });
    }
  }
}

/** The place on the seam that is nearest to the opening; undefined for a seam beside it. */
function placeUnder({ c, r, course }: ShellOpeningSite, { kind, view, length, pts }: LayoutSeam): number | undefined {
  const [start] = pts;
  if (view !== 'shell' || (kind !== 'V' && kind !== 'H') || !start) return undefined;
  const isVertical = kind === 'V';
  const along = isVertical ? c.y - start.y : c.x;
  // Measured around the ring, so that an opening just before the end of the circumference is still
  // near a seam at its start.
  const off = isVertical ? distanceAround(c.x, start.x, course.length) : Math.abs(c.y - start.y);
  // An opening that merely touches the seam line does not count. Its centre may lie up to a radius
  // beyond either end of the seam; the place is then moved to that end, so 100 mm before the start
  // becomes 0.
  return off < r && -r <= along && along <= length + r ? clamp(along, 0, length) : undefined;
}
