// Beside a rejected film the weld is looked at again, on both sides and further on until it is sound.
import { clamp } from '#model/geometry/geometry.ts';
import { mod } from '../geometry/ring.ts';
import { citeApi650, cites } from '../marks/clauses.ts';
import { generationOf } from '../marks/extraKeys.ts';
import { FILM } from '../marks/films.ts';
import { knownPos, type PendingNote } from '../marks/plannedMark.ts';
import type { LayoutSeam } from '../plates/tankLayout.ts';
import type { MarkSource } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';
import type { RuleContext } from '../rules/ruleContext.ts';
import { coverOf, endOf, type OpenMark, posOf } from './markPlaces.ts';
import type { IsShown } from './shownPlaces.ts';

const MOST_GENERATIONS = 8;
const SIDES = ['L', 'R'] as const;
type Side = (typeof SIDES)[number];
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
  const [clause] = source.clause?.split(' / ') ?? [];
  const note = `${clause} uygulaması — kesişim geometrisi için uygulama yorumu: kesişim filmi red → yatay dikişte kesişim kapsamının iki yanına ve düşey dikişte kesişimden uzağa birer ek film (${where})`;
  return { ...source, clause: `${source.clause} (kesişim)`, note };
}

/** Adds the spots that a rejected film asks for, where no other film shows the weld. Each has its place, but no result yet. */
export function extrasOf(context: RuleContext, seam: LayoutSeam, rejected: OpenMark, isShown: IsShown): OpenMark[] {
  const { t, byKey, pending } = context;
  const generation = generationOf(rejected.key);
  if (generation >= MOST_GENERATIONS) return [];
  if (t.standard === 'EN14015' && generation > 0) {
    pending.push(dayToExamine(seam, rejected));
    return [];
  }
  const crossed = rejected.hSeam && !rejected.parent ? byKey.get(rejected.hSeam) : undefined;
  const places =
    seam.kind === 'V' && rejected.junction && crossed
      ? besideJunction(context, seam, crossed, rejected)
      : besideSpot(t, seam, rejected);
  return places.flatMap((place) => extra(context, rejected, place, isShown));
}

function besideSpot({ standard }: TankDefinition, seam: LayoutSeam, rejected: OpenMark): ExtraPlace[] {
  const { film = FILM, side: away } = rejected;
  return (away ? [away] : SIDES).map((side) => {
    const pos = posOf(rejected) + (side === 'L' ? -film : film);
    return { seam, suffix: `x${side}`, side, pos, source: SOURCE[standard](WHERE[side]) };
  });
}

interface PlaceAlong {
  suffix: string;
  side: Side;
  pos: number;
}

/** Where films are asked for along the horizontal seam on which a rejected one lies, or which it crosses. */
export function placesAlong({ t, byKey }: RuleContext, rejected: OpenMark): PlaceAlong[] {
  const { key, film = FILM } = rejected;
  const seam = byKey.get(rejected.seam);
  const isAlong = seam?.kind === 'H';
  const isLast = generationOf(key) > 0;
  if (isLast && (!isAlong || t.standard === 'EN14015')) return [];
  const sides = SIDES.filter((side) => !isLast || key.endsWith(side));
  const [from, step] = isAlong ? [posOf(rejected), film] : [seam?.pts[0]?.x ?? 0, coverOf(t, rejected).h + film / 2];
  return sides.map((side) => ({
    suffix: `${isAlong ? '' : 'j'}x${side}`,
    side,
    pos: from + (side === 'L' ? -step : step),
  }));
}

/** On both sides along the horizontal seam, and away from the junction along the vertical one. */
function besideJunction(context: RuleContext, seam: LayoutSeam, crossed: LayoutSeam, rejected: OpenMark): ExtraPlace[] {
  const { t } = context;
  const { film = FILM } = rejected;
  const along = placesAlong(context, rejected).map((place) => {
    const source = junctionSource(t.standard, `yatay ${crossed.code} ${place.side === 'L' ? 'sol' : 'sağ'}`);
    return { ...place, seam: crossed, source };
  });
  const isTop = endOf(seam, rejected) === 'top';
  const away = coverOf(t, rejected).v + film / 2;
  if (away >= seam.length) return along;
  const source = junctionSource(t.standard, `düşey ${seam.code} ${isTop ? 'aşağı' : 'yukarı'}`);
  return [...along, { seam, suffix: 'jxV', side: isTop ? 'L' : 'R', pos: isTop ? seam.length - away : away, source }];
}

interface ExtraPlace extends PlaceAlong {
  seam: LayoutSeam;
  source: MarkSource;
}

/** None beyond the end of a seam. A horizontal one has no end: it goes on at the other side of 0°. */
function extra({ add }: RuleContext, rejected: OpenMark, place: ExtraPlace, isShown: IsShown): OpenMark[] {
  const { seam, suffix, side, source } = place;
  const { length } = seam;
  const { film = FILM, key: parent, method } = rejected;
  const key = `${parent}:${suffix}`;
  const pos = seam.kind === 'H' ? mod(place.pos, length) : place.pos;
  const isKnown = knownPos(rejected) !== undefined;
  if (pos < 0 || pos > length || (isKnown && isShown(key, seam.key, pos, film))) return [];
  const within = clamp(pos, film / 2, length - film / 2);
  const more = { parent, side, film, ...(!isKnown && { unplaced: true as const }) };
  return [add(seam, key, method, 'spot', 'defect', source, within, more)];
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
