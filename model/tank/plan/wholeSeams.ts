// A weld that was examined over its whole length needs no spots when a corrected thickness or standard asks for less.
import type { TankLinks } from '../links/tankLinks.ts';
import { isFilm, isFilmMethod } from '../marks/films.ts';
import { type StateChange, setStates } from '../marks/markState.ts';
import type { DraftMark, MarkRole } from '../marks/plannedMark.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';
import { KEPT } from './takenFilms.ts';
import type { TankRules } from './tankRules.ts';

/** The keys of examinations of whole vertical seams. */
const WHOLE = /^auto:(?:620:)?V:\d+:\d+:(?:RT:)?full$/;
const SEAM = /V:\d+:\d+/;

/** Spots for which any place of the seam will do. */
const SPOTS: readonly MarkRole[] = ['first3m', 'add30m', 'lowestRandom', 'lowestBottom'];

/** What the rules ask for, but for the spots of seams that were examined as a whole. */
export function withWholeSeams(t: TankDefinition, links: TankLinks, drafts: readonly DraftMark[]): DraftMark[] {
  const whole = new Map(
    markEntries(t).flatMap(([key, { resultId }]) => (resultId && WHOLE.test(key) ? [[resultId, key] as const] : [])),
  );
  if (whole.size === 0) return [...drafts];
  const asked = new Set(drafts.map(({ key }) => key));
  // Its weld may have got another seam since.
  const kept = [...links.bySeam].flatMap(([seam, { ndt }]): DraftMark[] => {
    const { id = '' } = ndt.find((one) => one.method === 'RT' && whole.has(one.id)) ?? {};
    const key = whole.get(id)?.replace(SEAM, seam);
    if (!key || !WHOLE.test(key) || asked.has(key)) return [];
    return [{ key, seam, method: 'RT', extent: 'full', role: 'full', source: KEPT, auto: true }];
  });
  if (kept.length === 0) return [...drafts];
  const seams = new Set(kept.map(({ seam }) => seam));
  const isShown = (draft: DraftMark) =>
    seams.has(draft.seam) &&
    isFilm(draft) &&
    SPOTS.some((role) => role === draft.role) &&
    !markEntry(t, draft.key).taken;
  return [...drafts.filter((draft) => !isShown(draft)), ...kept];
}

/** Stores which results are about whole seams whose thickness or standard was corrected. */
export function keepWholeSeams(
  tank: TankDefinition,
  next: TankRules['layout'],
  { standard }: TankDefinition,
  { plan, layout }: TankRules,
): TankDefinition {
  const changes = plan.marks.flatMap(({ key, seam, extent, method, result }): StateChange[] => {
    const isWhole =
      extent === 'full' && isFilmMethod(method) && WHOLE.test(key) && result && result.result !== 'pending';
    const [was, now] = [layout, next].map((one) => seamByKey(one).get(seam)?.thickness);
    return isWhole && now !== undefined && (now !== was || standard !== tank.standard)
      ? [[key, { resultId: result.id }]]
      : [];
  });
  return setStates(tank, changes);
}
