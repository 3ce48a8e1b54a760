// Which weld of the log lies on which seam: the one that was linked to it, else one that bears its code and has never had a
// seam.
import { oncePerVersion } from '#model/perRecord.ts';
import type { Stored } from '#model/read.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { seamEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';
import { type WeldPlace, weldCodeKeys, weldPlaces } from './codeKeys.ts';
import type { TankLinks } from './tankLinks.ts';

/** The weld of each seam or segment; empty where users have said that it bears none. */
const storedLinks = oncePerVersion(
  (seamData: Readonly<Stored>) =>
    new Map(Object.keys(seamData).map((key) => [key, seamEntry({ seamData }, key).weldId] as const)),
);

/** The welds are those of the tank. Whoever works on a project takes `linksOf`, which remembers its answer. */
export function resolveLinks(
  { seamData }: Pick<TankDefinition, 'seamData'>,
  layout: Pick<TankLayout, 'seams' | 'segments'>,
  welds: readonly WeldRecord[],
): TankLinks {
  const bySeam = new Map<string, WeldRecord>();
  const seamOfWeld = new Map<string, string>();
  const implicit = new Set<string>();
  const link = (key: string, weld: WeldRecord) => {
    bySeam.set(key, weld);
    seamOfWeld.set(weld.id, key);
  };
  const linkByCode = (place: WeldPlace | undefined, weld: WeldRecord) => {
    if (!place) return;
    link(place.key, weld);
    implicit.add(place.key);
  };
  const isLeft = ({ id }: WeldRecord) => !seamOfWeld.has(id);
  const isFree = ({ key }: WeldPlace) => !bySeam.has(key);

  const stored = storedLinks(seamData);
  const known = weldsById({ welds });
  const open = weldPlaces(layout).filter(({ key }) => {
    const weldId = stored.get(key);
    const weld = weldId ? known.get(weldId) : undefined;
    if (weld && isLeft(weld)) link(key, weld);
    else return weldId !== '';
    return false;
  });

  const left = welds.filter(isLeft);
  if (open.length === 0 || left.length === 0) return { bySeam, seamOfWeld, implicit, unplaced: left };

  const byCode = Map.groupBy(open, ({ code }) => code);
  const numbered = left.filter(({ unplaced }) => unplaced === undefined);
  for (const weld of numbered) {
    const { code } = weldCodeKeys(weld);
    if (code !== '') linkByCode(byCode.get(code)?.shift(), weld);
  }

  // Without its zeros a code says less: here only what is unmistakable is linked.
  const byLooseCode = Map.groupBy(open.filter(isFree), ({ loose }) => loose);
  const alike = numbered.filter((weld) => isLeft(weld) && byLooseCode.has(weldCodeKeys(weld).loose));
  for (const [loose, [weld, otherWeld]] of Map.groupBy(alike, (weld) => weldCodeKeys(weld).loose)) {
    const [place, otherPlace] = byLooseCode.get(loose) ?? [];
    if (loose !== '' && weld && !otherWeld && !otherPlace) linkByCode(place, weld);
  }
  return { bySeam, seamOfWeld, implicit, unplaced: left.filter(isLeft) };
}
