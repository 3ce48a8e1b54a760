// Spot radiography to API 620, 7.17.3. It follows the progress of welding.
import { clamp } from '#model/geometry/geometry.ts';
import { plainNumber, roundTo } from '#model/rounding.ts';
import { weldersOf } from '#model/weldlog/status/projectIndex.ts';
import { cites } from '../../marks/clauses.ts';
import { FILM_620 } from '../../marks/films.ts';
import type { DraftMark, PendingNote } from '../../marks/plannedMark.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import { FreeEnds, inWeldingOrder, lengthOf, placeAlong, segMid, wholeUp } from '../places.ts';
import type { RuleContext } from '../ruleContext.ts';
import { api620CircExtra, api620LongExtra, FT10_620, FT50_620, FT100_620 } from './quotas.ts';

/** What differs between the joints along the shell and those around it. */
const JOINTS = {
  V: {
    clause: '7.17.3.2',
    key: 'vg',
    feet: '50',
    name: 'boyuna',
    role: 'add30m',
    step: FT50_620,
    extra: api620LongExtra,
  },
  H: {
    clause: '7.17.3.4',
    key: 'hg',
    feet: '~100',
    name: 'çevresel',
    role: 'h60m',
    step: FT100_620,
    extra: api620CircExtra,
  },
} as const;
type Joint = (typeof JOINTS)[keyof typeof JOINTS];

/** Answers the spots of which a quarter has to lie on junctions. The seams are of one kind and thickness. */
export function groupSpots(context: RuleContext, group: readonly LayoutSeam[], covered: Set<string>): DraftMark[] {
  // The first seam speaks for the whole group in kind and thickness, so a mixed group would get
  // the wrong clause, step and note.
  const [first] = group;
  if (!first) return [];
  const joint = JOINTS[first.kind === 'V' ? 'V' : 'H'];
  const welded = inWeldingOrder(context, group);
  const t = plainNumber(first.thickness);
  const perWelder = firstTenFeet(context, joint, welded, covered, t);
  const more = additional(context, joint, welded, t);
  // The order matters to `junctionShare`, which takes from the end: additional spots move before
  // those of the welders. Additional spots around the shell are drafted too, but left out of the
  // answer, so they do not count towards the quarter.
  return first.kind === 'V' ? [...perWelder, ...more] : perWelder;
}

/** Around the shell a welder who has a spot already needs no other. */
function firstTenFeet(
  { add, weld, pending, layout }: RuleContext,
  { clause, key: family }: Joint,
  welded: readonly LayoutSeam[],
  covered: Set<string>,
  t: string,
): DraftMark[] {
  // Along the shell each thickness starts afresh, so a welder gets a spot in every vertical group
  // he works in. Around it the set starts as a copy of `covered`, with the welders of all earlier
  // groups.
  const seen = new Set<string>(family === 'hg' ? covered : []);
  return welded.flatMap((seam) => {
    const own = weld(seam);
    const welders = own ? weldersOf(own) : [];
    // A seam without welders leaves a note and no spot; its length still counts in `additional`.
    if (welders.length === 0) pending.push(welderMissing(seam, clause));
    // Welders new on the same seam share one spot, which keeps the key `first10` unique on it.
    const fresh = welders.filter((code) => !seen.has(code));
    if (fresh.length === 0) return [];
    for (const code of fresh) {
      seen.add(code);
      covered.add(code);
    }
    const shared = fresh.length > 1 ? '; karşı taraf kaynakçıları tek spot, 7.17.3.3' : '';
    const note = `ilk 10 ft (3048 mm) — kaynakçı ${fresh.join(' + ')} (t ${t} mm${shared})`;
    // Around the shell the spot goes to the middle of the segment at 1500 mm; with segments of 10
    // m that is 5000.
    const pos = seam.kind === 'V' ? seam.length / 2 : segMid(layout, seam.key, 1500);
    const source = cites.api620(clause, 132, note);
    return [add(seam, `auto:620:${seam.key}:first10`, 'RT', 'spot', 'first3m', source, pos, { welders: fresh })];
  });
}

const welderMissing = ({ key, code }: LayoutSeam, clause: string): PendingNote => ({
  key: `pend:${key}:welder`,
  seam: key,
  kind: 'welder',
  text: {
    tr: `${code}: kaynakçı atanınca belirlenecek (ilk 10 ft spotu kaynakçı başınadır)`,
    en: `${code}: to be set once a welder is assigned (first-10 ft spot is per welder)`,
  },
  source: cites.api620(clause, 132, 'ilk 10 ft — kaynakçı başına'),
});

function additional(
  { add, layout }: RuleContext,
  { clause, key: family, feet, name, role, step, extra }: Joint,
  welded: readonly LayoutSeam[],
  t: string,
): DraftMark[] {
  const length = lengthOf(welded);
  const metres = roundTo(length / 1000, 0);
  // Nine seams of 2400 mm make 21,600 mm; less the first 3048 that is 1.2 steps of 15,240, so two
  // spots.
  return Array.from({ length: extra(length) }, (_, at) => at).flatMap((at) => {
    // Spots aim at the middle of their steps, 10,668 and 25,908 mm in that example. The last step
    // may be only partly welded, so its spot is held at the end of the welded length, 21,600.
    const place = placeAlong(welded, Math.min(length, FT10_620 + (at + 0.5) * step));
    if (!place) return [];
    const { seam, offset } = place;
    const note = `ek ${feet} ft spotu #${at + 1} — ${metres} m tamamlanmış ${name} birleşim (t ${t} mm), kalan kesir dahil`;
    // Keeps the whole film on the vertical seam.
    const pos =
      seam.kind === 'V' ? clamp(offset, FILM_620 / 2, seam.length - FILM_620 / 2) : segMid(layout, seam.key, offset);
    const source = cites.api620(clause, 132, note);
    // The key names group and number, not the seam, so it stays the same when progress puts the
    // spot on another seam.
    return [add(seam, `auto:620:${family}:t${t}:add:${at + 1}`, 'RT', 'spot', role, source, pos)];
  });
}

/** Each welding procedure has a spot; one that lies on the seam already will do. */
export function procedureSpots(
  context: RuleContext,
  seams: readonly LayoutSeam[],
  isExamined: (seam: LayoutSeam) => boolean,
): void {
  const seen = new Set<string>();
  for (const seam of inWeldingOrder(context, seams)) {
    const procedure = context.weld(seam)?.wps.trim() ?? '';
    if (procedure === '' || seen.has(procedure)) continue;
    // Marked before the check, so the first seam welded to a procedure decides for it, and later
    // ones are not asked.
    seen.add(procedure);
    if (isExamined(seam)) continue;
    const source = cites.api620('7.17.3.3', 132, `kaynak prosedürü ${procedure}: en az bir spot`);
    // At 0.6 of the length, 1440 of 2400 mm, it keeps clear of the middle, where the first spot of
    // a welder goes.
    const pos = seam.kind === 'V' ? 0.6 * seam.length : segMid(context.layout, seam.key, 2500);
    context.add(seam, `auto:620:${seam.key}:wps`, 'RT', 'spot', 'enProcess', source, pos);
  }
}

/** A quarter of the spots, and two per tank, move to junctions: the last ones first. */
export function junctionShare(context: RuleContext, spots: readonly DraftMark[]): void {
  // Without spots there is no quota either, so a tank not yet welded gets no pending note.
  if (spots.length === 0) return;
  // Four spots ask for two because of the minimum, nine for three because 2.25 is rounded up.
  const need = Math.max(2, wholeUp(0.25 * spots.length));
  const ends = new FreeEnds(context);
  const isVertical = ({ seam }: DraftMark) => context.byKey.get(seam)?.kind === 'V';
  const why = ' · kesişimde (≥ %25, tank başına ≥ 2; 3 in. her yana, 7.15.6.2)';
  // Horizontal spots raise `need` but cannot be moved themselves. `filter` makes a new array, so
  // `reverse` leaves the caller's order alone.
  const moved = ends.takeSome(spots.filter(isVertical).reverse(), need, why);
  if (moved >= need) return;
  context.pending.push({
    key: 'pend:620:junction',
    kind: 'junctionQuota',
    text: {
      tr: `API 620: ${need} kesişim spotu gerekli, ${moved} yerleştirilebildi`,
      en: `API 620: ${need} junction spots required, ${moved} placed`,
    },
    source: cites.api620('7.17.3.2', 132, 'spotların ≥ %25’i kesişimde, tank başına en az 2'),
  });
}
