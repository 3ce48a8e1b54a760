// Films that were taken for the rules. Their marks stay where they lie, whatever else is welded, corrected or asked for later.
import type { NdtMethod } from '../../weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import type { DraftMark } from '../marks/plannedMark.ts';
import { seamByKey, segmentsOf } from '../plates/layoutIndex.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';
import { markEntry, resultOfTaken } from '../record/entries.ts';
import { tankKey } from '../record/keys.ts';
import type { TankDefinition } from '../record/tank.ts';

export interface TakenFilm {
  seam: string;
  pos: number;
  junction: boolean;
  method: NdtMethod;
}

/** By the keys of their marks, as long as their results are on the welds there. */
export function takenFilms(t: TankDefinition, layout: TankLayout, links: TankLinks): ReadonlyMap<string, TakenFilm> {
  const films = new Map<string, TakenFilm>();
  for (const key of Object.keys(t.markState ?? {})) {
    const { mark, on, taken: pos } = markEntry(t, key);
    const seam = on === undefined ? undefined : seamByKey(layout).get(on);
    if (!mark || !seam || pos === undefined) continue;
    const junction = seam.kind === 'V' && (pos === 0 || pos === seam.length);
    const id = resultOfTaken(key);
    const result = weldsAt(layout, links, seam, junction).flatMap(
      (weld) => weld?.ndt.find((one) => one.id === id) ?? [],
    );
    if (result[0]) films.set(mark, { seam: seam.key, pos, junction, method: result[0].method });
  }
  return films;
}

function weldsAt(layout: TankLayout, { bySeam }: TankLinks, { key, course = 0 }: LayoutSeam, junction: boolean) {
  const crossed = junction ? [tankKey.horizontal(course), tankKey.horizontal(course - 1)] : [];
  return [key, ...crossed].flatMap((one) => [
    bySeam.get(one),
    ...segmentsOf(layout, one).map((segment) => bySeam.get(segment.key)),
  ]);
}

const KEPT = 'çekilmiş film yerinde kalır';

/** Of a film that no rule asks for any more. */
export const keptDraft = (key: string, { method, ...place }: TakenFilm, film: number): DraftMark => ({
  ...{ key, method, extent: 'spot', auto: true, film, ...place },
  source: { kind: 'rule', note: KEPT },
});
