// What API 620 has examined along whole seams, by their kind.
import { cites } from '../../marks/clauses.ts';
import { FILM_620 } from '../../marks/films.ts';
import type { MarkRole } from '../../marks/plannedMark.ts';
import type { LayoutSeam, SeamKind } from '../../plates/tankLayout.ts';
import type { RuleContext } from '../ruleContext.ts';

const BOTTOM: readonly SeamKind[] = ['B', 'SK', 'AB', 'A'];
const ROOF: readonly SeamKind[] = ['R', 'RS'];
/**
 * Nozzle seams are missing here because only their first one is a butt weld, which the kind alone
 * does not tell.
 */
const BUTT: readonly SeamKind[] = ['V', 'H', 'A'];

/**
 * The conditions do not exclude each other, so one seam can collect several marks: an annular seam
 * gets the vacuum box, a spot film if the bottom is not uniformly supported, and the visual
 * examination.
 */
export function wholeSeams({ add }: RuleContext, seam: LayoutSeam, isBottomSupported: boolean): void {
  const { key, kind, seq, length } = seam;
  // The method is part of the key, so one seam can take each method once through here; `LT` serves
  // nozzles and roof, which are different kinds.
  const whole = (method: string, role: MarkRole, clause: string, page: number, note: string) =>
    add(seam, `auto:620:${key}:${method}`, method, 'full', role, cites.api620(clause, page, note));

  if (BOTTOM.includes(kind)) {
    const note = 'tabana oturan tank: taban birleşimleri vakum kutusu (≥ 3 psi) + köpük veya iz gazı';
    whole('VB', 'leak', '7.18.2.4', 133, note);
  }
  if (kind === 'A' && !isBottomSupported) {
    const source = cites.api620('7.17.2.1', 132, 'düzgün mesnetsiz taban: ana alın birleşimi spot');
    // Half a film short of the far end, so that the film ends with the seam.
    add(seam, `auto:620:${key}:RT`, 'RT', 'spot', 'annular', source, length - FILM_620 / 2);
  }
  if (kind === 'N' && seq === 2) {
    const note = 'takviye plakası–cidar arası 15 psi hava + köpük (telltale delik)';
    whole('LT', 'surface', '7.18.2.3', 133, note);
  }
  if (kind === 'N') whole('MT', 'surface', '7.18.2.2', 133, 'açıklık / takviye bağlantı kaynağı içten ve dıştan MT');
  if (ROOF.includes(kind)) {
    const note =
      'sıvı seviyesi üstü birleşimler: iç hava (2 psi veya Pg/2) + köpük (çatı birleşimleri spot RT’den muaf, Tablo 5-2)';
    whole('LT', 'roof', '7.18.2.6', 134, note);
  }
  // Every seam gets exactly one visual mark; whatever is not a butt weld counts as a fillet weld.
  if (BUTT.includes(kind) || (kind === 'N' && seq === 1))
    whole('VT', 'vt', '7.16.1', 131, 'alın kaynağı görsel muayene (RT / UT’ye ek)');
  else whole('VT', 'vt', '7.16.2', 131, 'köşe kaynağı görsel muayene');
}
