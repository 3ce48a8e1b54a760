// Where accepted films show a weld already, nobody has to look beside a rejected one.
import type { NdtResult } from '#model/weldlog/record/weld.ts';
import { mod } from '../geometry/ring.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { FILM } from '../marks/films.ts';
import type { DraftMark } from '../marks/plannedMark.ts';
import { markEntry } from '../record/entries.ts';
import type { RuleContext } from '../rules/ruleContext.ts';
import { coverOf, type OpenMark, placed, posOf } from './markPlaces.ts';

/** Whether accepted films show all that a film there would, of which nobody has said anything yet. The position may lie past 0°. */
export type IsShown = (key: string, seam: string, pos: number, film?: number) => boolean;

/** Along a seam, in mm to each side. */
interface Stretch {
  seam: string;
  pos: number;
  reach: number;
}

/** Films hardly further apart leave nothing between them, in mm. */
export const SLACK = 10;

export function shownPlaces(
  { t, layout, taken, byKey }: RuleContext,
  links: TankLinks,
  drafts: readonly DraftMark[],
  settled: ReadonlyMap<string, string>,
): IsShown {
  let stretches: ReadonlyMap<string, readonly Stretch[]> | undefined;
  function find() {
    const accepted = new Set(
      [...links.bySeam.values()].flatMap(({ ndt, repairs }) => {
        const isOfNow = ({ cycle }: NdtResult) => !repairs.some((one) => one.cutOut && one.cycle > cycle);
        return ndt.filter((one) => one.result === 'accept' && isOfNow(one)).map(({ id }) => id);
      }),
    );
    const lastOf = (key: string) => taken.get(key)?.again?.at(-1) ?? settled.get(key) ?? '';
    const films = drafts.filter(({ key }) => taken.has(key) && accepted.has(lastOf(key)));
    const marks = films.map((draft) => placed(t, layout, draft));
    const known = marks.filter(({ key, moved }) => moved || !taken.get(key)?.unplaced);
    return Map.groupBy(known.flatMap(shownBy), ({ seam }) => seam);
  }
  /** The film of a junction shows some of both seams. */
  function shownBy(mark: OpenMark): Stretch[] {
    const { seam, junction, hSeam, film = FILM } = mark;
    if (!junction) return [{ seam, pos: posOf(mark), reach: film / 2 }];
    const { v, h } = coverOf(t, mark);
    const along = { seam, pos: posOf(mark), reach: v };
    return hSeam ? [along, { seam: hSeam, pos: byKey.get(seam)?.pts[0]?.x ?? 0, reach: h }] : [along];
  }

  return (key, seam, pos, film = FILM) => {
    const { dismissed, pos: moved } = markEntry(t, key);
    if (taken.has(key) || settled.has(key) || dismissed || moved !== undefined) return false;
    const { kind, length = 0 } = byKey.get(seam) ?? {};
    const isRing = kind === 'H';
    const from = isRing ? pos - film / 2 : Math.max(0, pos - film / 2);
    const to = isRing ? pos + film / 2 : Math.min(length, pos + film / 2);
    const near = (at: number) => (isRing ? pos + mod(at - pos + length / 2, length) - length / 2 : at);
    stretches ??= find();
    const shown = (stretches.get(seam) ?? []).map((one) => ({ ...one, pos: near(one.pos) }));
    const end = shown
      .sort((a, b) => a.pos - a.reach - (b.pos - b.reach))
      .reduce((end, one) => (one.pos - one.reach <= end + SLACK ? Math.max(end, one.pos + one.reach) : end), from);
    return end >= to - SLACK;
  };
}
