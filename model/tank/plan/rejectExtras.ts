// Beside a rejected film the weld is looked at again, on both sides and further on until it is sound.
import { clamp } from '#model/geometry/geometry.ts';
import { citeApi650, cites } from '../marks/clauses.ts';
import { generationOf } from '../marks/extraKeys.ts';
import { FILM } from '../marks/films.ts';
import type { PendingNote } from '../marks/plannedMark.ts';
import type { LayoutSeam } from '../plates/tankLayout.ts';
import type { MarkSource } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';
import type { RuleContext } from '../rules/ruleContext.ts';
import { coverOf, endOf, type OpenMark, posOf } from './markPlaces.ts';

/**
 * A spot of the eighth generation asks for nothing more. Where every extra film is rejected too,
 * one reject on a long seam ends as 1 + 2 × 8 = 17 spots.
 */
const MOST_GENERATIONS = 8;
type Side = 'L' | 'R';
/**
 * The sides go by position: L lies at the smaller one, which is lower down on a vertical seam and
 * further left on a horizontal one.
 */
const WHERE: Readonly<Record<Side, string>> = { L: 'alt/sol', R: 'üst/sağ' };

type Standard = TankDefinition['standard'];
const SOURCE: Readonly<Record<Standard, (where: string) => MarkSource>> = {
  EN14015: (where) =>
    cites.en14015('19.4.5 / Şekil 19', 104, `reddedilen filmin ${where} yanına bir ek film (veya 1 m UT)`),
  API620: (where) =>
    cites.api620(
      '7.17.4.1',
      133,
      `red spot: aynı dikişte ${where} yanda ek spot (yeri müfettiş seçer); red sürerse sınır bulunana kadar devam`,
    ),
  API650: (where) =>
    citeApi650(
      'defect',
      `reddedilen spotun ${where} yanı — ek spot (filmde kusur ile kenar arası ≥ 75 mm sağlam kaynak varsa gerekmez: gerekçeyle kaldırın)`,
    ),
};

function junctionSource(standard: Standard, where: string): MarkSource {
  const source = SOURCE[standard](where);
  // The note names only what stands before the first " / ": of "19.4.5 / Şekil 19" it takes
  // "19.4.5", while the clause keeps both parts.
  const [clause] = source.clause?.split(' / ') ?? [];
  const note = `${clause} uygulaması — kesişim geometrisi için uygulama yorumu: kesişim filmi red → yatay dikişte kesişim kapsamının iki yanına ve düşey dikişte kesişimden uzağa birer ek film (${where})`;
  return { ...source, clause: `${source.clause} (kesişim)`, note };
}

/** Adds the spots that a rejected film asks for. Each has its place, but no result yet. */
export function extrasOf(context: RuleContext, seam: LayoutSeam, rejected: OpenMark): OpenMark[] {
  const { t, byKey, pending } = context;
  const generation = generationOf(rejected.key);
  if (generation >= MOST_GENERATIONS) return [];
  // Here an extra film that is rejected brings no further spots, but a note that the day's
  // production has to be examined. Only the first reject gets films beside it.
  if (t.standard === 'EN14015' && generation > 0) {
    pending.push(dayToExamine(seam, rejected));
    return [];
  }
  // Only the first film of a junction spreads to both seams. An extra one has a parent and goes on
  // along the seam on which it lies, as does a film whose horizontal seam is not known.
  const crossed = rejected.hSeam && !rejected.parent ? byKey.get(rejected.hSeam) : undefined;
  if (seam.kind === 'V' && rejected.junction && crossed) return besideJunction(context, seam, crossed, rejected);

  const { film = FILM, side } = rejected;
  // An extra spot keeps its side, so that its followers move away from the first reject and do not
  // come back over it. The first one has no side and gets both neighbours.
  return (side ? [side] : (['L', 'R'] as const)).flatMap((to) => {
    const pos = posOf(rejected) + (to === 'L' ? -film : film);
    return extra(context, seam, rejected, { suffix: `x${to}`, side: to, pos, source: SOURCE[t.standard](WHERE[to]) });
  });
}

/** On both sides along the horizontal seam, and away from the junction along the vertical one. */
function besideJunction(context: RuleContext, seam: LayoutSeam, crossed: LayoutSeam, rejected: OpenMark): OpenMark[] {
  const { t } = context;
  const { film = FILM } = rejected;
  const cover = coverOf(t, rejected);
  // The x of the vertical seam is used as the position along the horizontal one. With x = 10000, a
  // cover of 50 to each side and a film of 150, the new spots lie at 10000 ± 125.
  const x = seam.pts[0]?.x ?? 0;
  const along = (['L', 'R'] as const).flatMap((side) => {
    const pos = x + (side === 'L' ? -1 : 1) * (cover.h + film / 2);
    const source = junctionSource(t.standard, `yatay ${crossed.code} ${side === 'L' ? 'sol' : 'sağ'}`);
    return extra(context, crossed, rejected, { suffix: `jx${side}`, side, pos, source });
  });
  const isTop = endOf(seam, rejected) === 'top';
  const away = cover.v + film / 2;
  // On a seam too short for a film clear of the junction only the two horizontal ones remain.
  if (away >= seam.length) return along;
  const source = junctionSource(t.standard, `düşey ${seam.code} ${isTop ? 'aşağı' : 'yukarı'}`);
  // From the upper end the film goes down, from the lower end up. The side says the same, since
  // the next extra film follows it.
  const place = { suffix: 'jxV', side: isTop ? 'L' : 'R', pos: isTop ? seam.length - away : away, source } as const;
  return [...along, ...extra(context, seam, rejected, place)];
}

interface ExtraPlace {
  suffix: string;
  side: Side;
  pos: number;
  source: MarkSource;
}

/** Adds the spot. There is none beyond the end of a seam. */
function extra({ add }: RuleContext, seam: LayoutSeam, rejected: OpenMark, place: ExtraPlace): OpenMark[] {
  const { film = FILM, key, method } = rejected;
  const { suffix, side, pos, source } = place;
  if (pos < 0 || pos > seam.length) return [];
  // A spot that is still on the seam is drawn in until its whole film fits: on 2400 with a film of
  // 150, a position of 2400 becomes 2325.
  const within = clamp(pos, film / 2, seam.length - film / 2);
  return [add(seam, `${key}:${suffix}`, method, 'spot', 'defect', source, within, { parent: key, side, film })];
}

const dayToExamine = ({ key: seam, code }: LayoutSeam, { key }: OpenMark): PendingNote => ({
  key: `pend:${key}:day`,
  seam,
  kind: 'junctionQuota',
  text: {
    tr: `${code}: ek film red — kaynakçının / makinenin günlük üretimi tamamen muayene edilmeli`,
    en: `${code}: additional film rejected — full examination of that day's production of the welder / machine`,
  },
  source: cites.en14015('19.4.5', 104, 'ek muayene reddi → günlük üretim'),
});
