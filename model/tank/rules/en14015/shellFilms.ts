// The films of tables 30 and 31: shares of the length of all seams of a kind, and of all T-joints.
import { clamp } from '#model/geometry/geometry.ts';
import { roundTo } from '#model/rounding.ts';
import { cites } from '../../marks/clauses.ts';
import { FILM_EN } from '../../marks/films.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import { endPos, lengthOf, placeAlong, segMid, spread, wholeUp } from '../places.ts';
import type { RuleContext } from '../ruleContext.ts';
import { type EnOptions, type EnRow, enFilms, enMethod, enTableRow } from './tables.ts';

/** Vertical and horizontal seams alike. Answers the keys of the seams that got a film. */
export function percentageFilms(
  { add, layout }: RuleContext,
  options: EnOptions,
  seams: readonly LayoutSeam[],
): string[] {
  // The method is part of the group because one thickness class can hold both. With semiautomatic
  // welding of carbon steel, 18 mm and 22 mm share the class 13–30, but the latter is above 20 mm
  // and goes to UT. Each group is rounded up by itself.
  const groups = Map.groupBy(seams, (seam) => {
    const { table, cls } = enTableRow(seam.thickness, options);
    return `${categoryOf(seam)}:${table}:${cls}:${enMethod(seam.thickness, options)}`;
  });
  return [...groups].flatMap(([group, members]) => {
    const [first] = members;
    if (!first) return [];
    const row = enTableRow(first.thickness, options);
    const method = enMethod(first.thickness, options);
    const length = lengthOf(members);
    // For 1 % of 100,000 mm that is 1000 mm, or 2.5 films of 400 mm, hence 3.
    const count = enFilms(row.pct[categoryOf(first)], length);
    const note = groupNote(options, row, first, length) + (method === 'UT' ? '; UT (not 4 / tablo)' : '');
    return Array.from({ length: count }, (_, at) => {
      // Each film goes to the middle of an equal share of the joined length: 3 films on 100,000 mm
      // lie at about 16,667, 50,000 and 83,333 mm.
      const { seam, offset } = placeAlong(members, ((at + 0.5) * length) / count) ?? { seam: first, offset: 0 };
      // A horizontal film moves to the middle of the nearest plate stretch. A vertical one is kept
      // half a film from both ends, so an offset of 50 mm becomes 200 mm.
      const pos =
        seam.kind === 'H' ? segMid(layout, seam.key, offset) : clamp(offset, FILM_EN / 2, seam.length - FILM_EN / 2);
      const source = cites.en14015(`Tablo ${row.table}`, row.page, `${note} — film ${at + 1}/${count}`);
      // The key bears the group and the film's number, not the seam. Two films on one seam
      // therefore stay distinct, and a film keeps its key when other lengths move it to another
      // seam.
      add(seam, `auto:en:${group}:${at + 1}`, method, 'spot', 'enPct', source, pos);
      return seam.key;
    });
  });
}

/**
 * Courses count from 0, the lowest one.
 */
const categoryOf = ({ kind, course }: LayoutSeam): 'V1' | 'Vr' | 'H' =>
  kind === 'H' ? 'H' : course === 0 ? 'V1' : 'Vr';

function groupNote(options: EnOptions, { cls, pct }: EnRow, first: LayoutSeam, length: number): string {
  const category = categoryOf(first);
  const strength = options.yield === 'ge355' ? 'akma ≥ 355' : 'akma < 355';
  const steel = options.material === 'stainless' ? 'paslanmaz' : strength;
  const metres = roundTo(length / 1000, 0);
  return `${category} %${pct[category]} (e ${cls} mm, ${steel}) — ${metres} m aktif dikiş; 400 mm film (19.9.1)`;
}

/** Half of these films lie along the horizontal seam, half along the vertical one. Answers the keys of their seams. */
export function junctionFilms(
  { add, junctionEnds }: RuleContext,
  options: EnOptions,
  verticals: readonly LayoutSeam[],
): string[] {
  // The class is enough here: the options settle the table for the whole tank, and the method is
  // chosen below for each seam.
  const groups = Map.groupBy(verticals, ({ thickness }) => enTableRow(thickness, options).cls);
  return [...groups.values()].flatMap((members) => {
    const ends = members.flatMap((seam) => junctionEnds(seam).map((end) => ({ seam, end })));
    const { cls, pct, table, page } = enTableRow(members[0]?.thickness ?? 0, options);
    // 25 % of 10 ends is 2.5, so 3 films, which `spread` puts on the ends 0, 3 and 6.
    const count = wholeUp((pct.T / 100) * ends.length);
    return spread(ends.length, count).flatMap((picked, at) => {
      const place = ends[picked];
      if (!place) return [];
      const { seam, end } = place;
      // The turns start anew with a horizontal film in each thickness class, so an odd count has
      // one more horizontal than vertical.
      const orient = at % 2 === 0 ? 'h' : 'v';
      const lies = orient === 'h' ? 'YATAY' : 'DÜŞEY';
      const note = `T-birleşimi %${pct.T} (e ${cls} mm) — ${count}/${ends.length}; 400 mm film ${lies} (filmlerin %50'si yatay, %50'si düşey)`;
      const source = cites.en14015(`Tablo ${table} not 3`, page, note);
      const method = enMethod(seam.thickness, options);
      const extra = { junction: true, orient } as const;
      add(seam, `auto:en:${seam.key}:T${end}`, method, 'spot', 'junction', source, endPos(seam, end), extra);
      return [seam.key];
    });
  });
}
