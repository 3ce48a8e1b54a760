// Radiography of the vertical seams, 8.1.2.2. Seams of one thickness are counted together.
import { clamp } from '#model/geometry/geometry.ts';
import { plainNumber, roundTo } from '#model/rounding.ts';
import { weldersOf } from '#model/weldlog/status/projectIndex.ts';
import { citeApi650, vClass } from '../../marks/clauses.ts';
import { FILM } from '../../marks/films.ts';
import type { DraftMark } from '../../marks/plannedMark.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import { hashFrac } from '../hashFrac.ts';
import { endPos, inWeldingOrder, lengthOf, placeAlong } from '../places.ts';
import type { RuleContext } from '../ruleContext.ts';
import { junctionQuota, type ThinGroup } from './junctionQuota.ts';
import { byThickness, extraDistances } from './quotas.ts';

/**
 * In millimetres. With 50,000 mm welded, 47,000 lie beyond the first 3 m: one whole step and a
 * rest of 17,000, more than half a step, so two spots, at 18,000 and 48,000.
 */
const STEP = 30_000;

/**
 * Goes through the thicknesses from the thinnest up. The class decides what a group gets: c the
 * full length, a and b spots per welder, per 30 m and on the lowest course, b and c films at the
 * junctions. Groups of class a are collected and settled at the end.
 */
export function verticalRules(context: RuleContext, seams: readonly LayoutSeam[]): void {
  const thin: ThinGroup[] = [];
  for (const [thickness, group] of byThickness(seams)) {
    const cls = vClass(thickness);
    if (cls === 'c') fullLength(context, group);
    else {
      // Both kinds of spot rest on this order: it decides which seam is a welder's first and where
      // a distance along the welded length falls.
      const welded = inWeldingOrder(context, group);
      const first = firstPerWelder(context, welded, thickness);
      const more = additional(context, welded, thickness);
      if (cls === 'a') thin.push({ thickness, first, more, welded });
      // Gets the keys of the seams that have a spot by now, so it has to come after both calls
      // above.
      lowestCourse(context, group, cls, new Set([...first, ...more].map(({ seam }) => seam)));
    }
    if (cls !== 'a') junctionFilms(context, group, cls);
  }
  // After the loop, because the minimum per tank is counted over all thicknesses of class a.
  junctionQuota(context, thin);
}

function fullLength({ add }: RuleContext, seams: readonly LayoutSeam[]): void {
  const source = citeApi650('v_c', 't > 25 mm düşey dikiş tam radyografi (Şekil 8.1 not 6, s.180)');
  for (const seam of seams) add(seam, `auto:${seam.key}:RT:full`, 'RT', 'full', 'full', source);
}

/** Each welder has a spot on the first seam that he has welded; two who have welded it together share one. */
function firstPerWelder(context: RuleContext, welded: readonly LayoutSeam[], thickness: number): DraftMark[] {
  // Starts empty for each thickness, so a welder who has worked on two thicknesses gets a first
  // spot in both.
  const known = new Set<string>();
  return welded.flatMap((seam) => {
    const weld = context.weld(seam);
    const welders = weld ? weldersOf(weld) : [];
    // Without a welder the seam gets a pending entry and no spot, as nobody is left in fresh.
    if (welders.length === 0) context.pending.push(welderMissing(seam));
    // If A welded the first seam and A and B the second, only B is new on the second, and its spot
    // is for B alone.
    const fresh = welders.filter((code) => !known.has(code));
    if (fresh.length === 0) return [];
    for (const code of fresh) known.add(code);
    const shared = fresh.length > 1 ? '; iki kaynakçı tek spotla (8.1.2.5)' : '';
    const note = `ilk 3 m — kaynakçı ${fresh.join(' + ')} (t ${plainNumber(thickness)} mm)${shared}`;
    const [key, source] = [`auto:${seam.key}:RT:first3m`, citeApi650('v_a', note)];
    return [context.add(seam, key, 'RT', 'spot', 'first3m', source, seam.length / 2, { welders: fresh })];
  });
}

const welderMissing = ({ key, code }: LayoutSeam) => ({
  key: `pend:${key}:welder`,
  seam: key,
  kind: 'welder' as const,
  text: {
    tr: `${code}: kaynakçı atanınca belirlenecek (ilk 3 m spotu kaynakçı başınadır)`,
    en: `${code}: to be set once a welder is assigned (first-3 m spot is per welder)`,
  },
  source: citeApi650('v_a', 'ilk 3 m spotu — her kaynakçı / operatör için'),
});

/**
 * Turns each distance along the joined seams into a seam and an offset on it. The key holds the
 * thickness and the number of the spot, not the seam, so a spot keeps its key when a longer welded
 * length or another order moves it.
 */
function additional({ add }: RuleContext, welded: readonly LayoutSeam[], thickness: number): DraftMark[] {
  const [length, t] = [lengthOf(welded), plainNumber(thickness)];
  return extraDistances(length, STEP).flatMap((distance, at) => {
    const place = placeAlong(welded, distance);
    if (!place) return [];
    const { seam, offset } = place;
    const metres = roundTo(length / 1000, 0);
    const note = `ek 30 m spotu #${at + 1} — ${metres} m tamamlanmış düşey dikiş (t ${t} mm), kaynakçıdan bağımsız`;
    // Keeps half a film between the centre and either end, so that the film doesn't reach past the
    // seam when the distance falls close to one.
    const pos = clamp(offset, FILM / 2, seam.length - FILM / 2);
    return [add(seam, `auto:vg:t${t}:add:${at + 1}`, 'RT', 'spot', 'add30m', citeApi650('v_a', note), pos)];
  });
}

/** Each seam of the lowest course has a spot, whoever has welded it; thicker ones also have one next to the bottom. */
function lowestCourse(
  { add }: RuleContext,
  group: readonly LayoutSeam[],
  cls: 'a' | 'b',
  spotted: ReadonlySet<string>,
): void {
  const clause = `v_${cls}` as const;
  for (const seam of group) {
    // Courses are counted from 0 at the bottom.
    if (seam.course !== 0) continue;
    const { key, length } = seam;
    if (cls === 'b') {
      const source = citeApi650('v_b', 'en alt kuşak — tabana olabildiğince yakın spot (Şekil 8.1 not 5)');
      // With its centre half a film up, the film begins right at the lower end. It is added even
      // if the seam has another spot.
      add(seam, `auto:${key}:RT:lowBot`, 'RT', 'spot', 'lowestBottom', source, FILM / 2);
    }
    // A welder's spot or a 30 m spot already serves as the one this seam needs.
    if (spotted.has(key)) continue;
    const source = citeApi650(clause, 'en alt kuşak — her düşey dikişte rastgele spot (Şekil 8.1 not 3)');
    // The fraction is asked for by the seam's key instead of being drawn at random here; 0.3 and
    // 0.85 are passed as its limits.
    const pos = length * hashFrac(`${key}:lowRand`, 0.3, 0.85);
    add(seam, `auto:${key}:RT:lowRand`, 'RT', 'spot', 'lowestRandom', source, pos);
  }
}

const END_KEY = { top: 'jTop', bot: 'jBot' } as const;

/**
 * Adds one film for each end that junctionEnds names, so a seam can get none, one or two. They are
 * marked as junction films from the start, unlike the spots of class a, which junctionQuota places
 * on ends afterwards.
 */
function junctionFilms({ add, junctionEnds }: RuleContext, group: readonly LayoutSeam[], cls: 'b' | 'c'): void {
  const note = 'düşey/yatay kesişim — film düşeyde ≥ 75 mm, yatayda iki yana ≥ 50 mm (Şekil 8.1 not 4)';
  const source = citeApi650(`v_${cls}`, note);
  for (const seam of group)
    for (const end of junctionEnds(seam)) {
      const key = `auto:${seam.key}:RT:${END_KEY[end]}`;
      add(seam, key, 'RT', 'spot', 'junction', source, endPos(seam, end), { junction: true });
    }
}
