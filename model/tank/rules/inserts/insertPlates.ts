/*
 * Chooses between full and spot radiography for the sides of an insert plate and adds the marks to
 * the context. An old tank under API 653 is settled first, whatever its standard. After that the
 * choice rests on the standard and on whether the plate is as high as its course. A tank that is
 * not built to API 620 follows API 650 here, one to EN 14015 included.
 */
import { cites, vClass } from '../../marks/clauses.ts';
import { FILM_620 } from '../../marks/films.ts';
import { courseAt } from '../../plates/openingWelds.ts';
import { isFullHeight } from '../../plates/shellPatches.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import type { MarkSource } from '../../record/ndtMark.ts';
import type { ShellPatch } from '../../record/patches.ts';
import { endPos } from '../places.ts';
import type { RuleContext } from '../ruleContext.ts';

/** The radiography around an insert plate. One as high as its course is examined like the vertical seams there. */
export function insertPlate(context: RuleContext, patch: ShellPatch, sides: readonly LayoutSeam[]): void {
  const { t, layout, add } = context;
  const { tag, thickness } = patch;
  // When no course is found at that elevation the plate counts as shorter than its course, which
  // leads to full radiography.
  const course = courseAt(layout.courses, patch.elevation);
  const isFull = course !== undefined && isFullHeight(patch, course);

  const wholeSides = (source: MarkSource) => {
    for (const side of sides) add(side, `auto:p:${side.key}:RTfull`, 'RT', 'full', 'insert', source);
  };
  // The spot lies in the middle of the side. Without `film` no length is handed on with the mark.
  const spotOn = (side: LayoutSeam, source: MarkSource, film?: number) =>
    add(side, `auto:p:${side.key}:RT`, 'RT', 'spot', 'insert', source, side.length / 2, film ? { film } : {});

  if (t.api653?.enabled) {
    const note = `${tag}: açıklıklı insert / kalınlaştırılmış insert plaka–gövde alın kaynağı tam RT`;
    wholeSides(cites.api653('12.2.1.8', 97, note));
  } else if (t.standard === 'API620' && isFull) {
    const note = `${tag}: kuşak yüksekliğinde insert — aynı kuşağın ana birleşimleri kadar (spot)`;
    for (const side of sides) spotOn(side, cites.api620('5.26.5 b', 104, note), FILM_620);
  } else if (t.standard === 'API620')
    wholeSides(cites.api620('5.26.5 a', 104, `${tag}: kuşaktan kısa insert plaka çevre alın kaynağı tam muayene`));
  else if (!isFull) {
    // A plate without an opening gets the same marks; just the note tells that the clause does not
    // strictly reach it.
    const limit = patch.hasOpening ? '' : ' (açıklıksız insert: d kapsamı dışı — muhafazakâr uygulandı)';
    wholeSides(cites.api650('8.1.2.2 d', 179, `${tag}: kuşaktan kısa insert plaka çevresi tam RT${limit}`));
  } else for (const side of sides) likeVerticals(side);

  function likeVerticals(side: LayoutSeam): void {
    // The class follows the thickness of the insert plate, not that of the side seam. By the
    // tests, 8 mm gets a middle spot alone, 20 mm also a spot at both ends, and 28 mm full
    // radiography with both ends.
    const cls = vClass(thickness);
    const citing = (note: string) => cites.api650('8.1.2.2 e', 181, `${tag}: ${note}`);
    if (cls === 'c') {
      const source = citing('kuşak yüksekliğinde insert — > 25 mm düşey tam RT (8.1.2.2 c)');
      add(side, `auto:p:${side.key}:RTfull`, 'RT', 'full', 'insert', source);
    } else spotOn(side, citing(`kuşak yüksekliğinde insert — düşey dikiş, komşu kuşak kuralı (8.1.2.2 ${cls})`));
    // Class a has no junction films; b and c go on to the two ends.
    if (cls === 'a') return;
    const source = citing(`insert düşey/yatay kesişimi (8.1.2.2 ${cls})`);
    for (const [key, end] of [
      ['jTop', 'top'],
      ['jBot', 'bot'],
    ] as const)
      add(side, `auto:p:${side.key}:${key}`, 'RT', 'spot', 'junction', source, endPos(side, end), { junction: true });
  }
}
