// How a mark stands once it has its place and its result.
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isWeldedRec } from '../links/weldWork.ts';
import { isFilm } from '../marks/films.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { awaitsRetest, type Examination, lastOf, standingOf, wholeExamination } from '../marks/weldFilms.ts';
import { segmentsOf } from '../plates/layoutIndex.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';
import { markEntry } from '../record/entries.ts';
import type { RuleContext } from '../rules/ruleContext.ts';
import { filmIdOf } from './filmNumbers.ts';
import type { FilmResults } from './filmResults.ts';
import type { OpenMark } from './markPlaces.ts';
import { isAhead, isSince, sinceAsked, standingOfAll, weldExamined } from './markResults.ts';

/**
 * Works in place: the mark handed in is filled and returned as the planned mark. Its number and
 * its bound result must be there already, since filmId is built from filmNo and a film's
 * examination is found through mark.result.
 */
export function finished(
  { t, layout, taken }: RuleContext,
  links: TankLinks,
  results: FilmResults,
  seam: LayoutSeam,
  mark: OpenMark,
): PlannedMark {
  const weld = weldExamined(links, mark);
  const segments = segmentsUnder(layout, mark);
  // The other seams and segments that the mark touches. A junction film on a vertical seam adds
  // the horizontal seam it crosses; empty entries and the seam's own key drop out.
  const also = [mark.junction && seam.kind === 'V' && mark.hSeam, mark.seg, ...segments].filter(
    (key): key is string => Boolean(key) && key !== seam.key,
  );
  if (also.length > 0) mark.also = also;

  const { dismissed } = markEntry(t, mark.key);
  if (dismissed) Object.assign(mark, { dismissed: true, dismissInfo: dismissed });
  const isWhole = isWeldedRec(weld);
  // A mark over the whole length is split up when the seam isn't welded as a whole, or when at
  // least one segment has a weld of its own. Spots have no segments here, so they never are.
  const isParted = segments.length > 0 && (!isWhole || segments.some((key) => links.bySeam.has(key)));
  const parts = isParted && !dismissed ? standings(links, results, mark, segments, weld) : undefined;
  if (parts) mark.bySegment = parts.bySegment;
  const examination = weld && (isWhole || !isParted) ? examinationFor(results, weld, mark) : undefined;
  const own = parts ? parts.ofAll : standingOf(weld, examination);
  const standing = !examination && isAhead(links, mark) ? 'planned' : own;
  // A dismissal overrides only the status. The result, its id and the film id are still filled in.
  const status = dismissed ? 'dismissed' : standing;

  if (examination) {
    const { first, again } = examination;
    Object.assign(mark, { result: first, resultId: first.id });
    if (again.length > 0) mark.again = again.map(({ id }) => id);
    const { result, twin } = taken.get(mark.key) ?? {};
    // The twin was noted for one particular result, so it is dropped when the film now shows
    // another.
    if (twin && result === first.id) mark.twin = twin;
    if (standing === 'repaired') mark.retest = lastOf(examination);
    // The cast holds because an examination is only looked up where there is a weld.
    if (!parts && standing === 'reject' && awaitsRetest(weld as WeldRecord, examination)) mark.awaitsRetest = true;
  }
  const isRepaired = (status === 'reject' || status === 'repaired') && weld?.repairs.some(({ cutOut }) => !cutOut);
  if (mark.filmNo !== undefined) mark.filmId = filmIdOf(t, layout, seam, mark, isRepaired ?? false);
  return Object.assign(mark, { status });
}

/** What shows a single place doesn't show the whole length. */
const wholeFor = (results: FilmResults, weld: WeldRecord, { key, method, source }: OpenMark): Examination | undefined =>
  wholeExamination(sinceAsked(weld, source), method, () =>
    results.filmsOf(weld).filter(({ first }) => isSince(source, first) && !results.isSpot(first, key)),
  );

function examinationFor(results: FilmResults, weld: WeldRecord, mark: OpenMark): Examination | undefined {
  const { result } = mark;
  if (!isFilm(mark)) return wholeFor(results, weld, mark);
  // Compared by identity: the bound result must be the very object that the weld's examinations
  // hold, as a copy would leave the film without one.
  return result && results.filmsOf(weld).find(({ first }) => first === result);
}

/** The segments that an examination of the whole length covers. */
const segmentsUnder = (layout: TankLayout, { extent, seg, segments, seam }: OpenMark): readonly string[] =>
  extent === 'spot' || seg ? [] : (segments ?? segmentsOf(layout, seam).map(({ key }) => key));

/** Each segment is judged by its own weld, and what was welded as a whole besides under the key of the seam. */
function standings(
  { bySeam }: TankLinks,
  results: FilmResults,
  mark: OpenMark,
  segments: readonly string[],
  whole?: WeldRecord,
) {
  const { seam } = mark;
  const standing = (weld: WeldRecord | undefined) => standingOf(weld, weld && wholeFor(results, weld, mark));
  const ofWhole = standing(whole);
  const isWhole = ofWhole !== 'planned';
  const found = segments.map((key) => {
    const own = bySeam.get(key);
    // A segment without its own weld takes the standing of the whole, unless that is still
    // planned.
    return [key, isWhole && !own ? ofWhole : standing(own)] as const;
  });
  const states = found.map(([, state]) => state);
  // Seam 'taken', one segment without a weld and one whose own weld is 'planned': bySegment keeps
  // 'planned' for the latter, but ofAll is judged from 'taken' and 'taken' alone.
  return {
    bySegment: new Map([[seam, ofWhole], ...found]),
    // Segments that are only listed are welded with the whole seam.
    ofAll: standingOfAll(isWhole ? [ofWhole, ...states].filter((state) => state !== 'planned') : states),
  };
}
