// Settles the marks of a tank seam by seam: their places, results, numbers and states, and what a reject asks for.
import type { TankLinks } from '../links/tankLinks.ts';
import { isWeldedRec } from '../links/weldWork.ts';
import { isFilm } from '../marks/films.ts';
import type { DraftMark, PlannedMark } from '../marks/plannedMark.ts';
import { segmentsOf } from '../plates/layoutIndex.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';
import { markEntry } from '../record/entries.ts';
import type { RuleContext } from '../rules/ruleContext.ts';
import { filmIdOf, numberFilms } from './filmNumbers.ts';
import { address, filmsOf, keepApart, moveToStored, type OpenMark } from './markPlaces.ts';
import { examinationOf, FilmResults, standingOf, standingOfAll, weldUnder } from './markResults.ts';
import { extrasOf } from './rejectExtras.ts';

/** A seam on which more is rejected has to be looked at by people. */
const MOST_REJECTS = 64;

export function settleMarks(context: RuleContext, links: TankLinks, drafts: readonly DraftMark[]): PlannedMark[] {
  const { t, layout, byKey } = context;
  const bySeam = new Map<string, OpenMark[]>(Map.groupBy(drafts, ({ seam }) => seam));
  for (const mark of drafts) lay(context, mark);
  const results = new FilmResults(t, links, drafts.filter(isFilm));

  // A rejected junction film adds spots to the horizontal seam that it crosses: these come last.
  const rankOf = (key: string) => Number(byKey.get(key)?.kind === 'H');
  const order = [...bySeam.keys()].sort((a, b) => rankOf(a) - rankOf(b));
  const addTo = (key: string, mark: OpenMark) => {
    const marks = bySeam.get(key);
    if (marks) return void marks.push(mark);
    bySeam.set(key, [mark]);
    order.push(key);
  };

  const planned: PlannedMark[] = [];
  for (const key of order) {
    const [seam, marks] = [byKey.get(key), bySeam.get(key)];
    if (!seam || !marks) continue;
    // A film that is moved on keeps its turn.
    const films = filmsOf(marks);
    keepApart(seam, films);
    for (const film of films) address(t, layout, seam, film);
    const rejected = bindResults(context, results, films);
    for (let at = 0; at < Math.min(rejected.length, MOST_REJECTS); at++)
      for (const extra of extrasOf(context, seam, rejected[at] as OpenMark)) {
        addTo(extra.seam, extra);
        lay(context, extra);
        if (extra.seam === key) rejected.push(...bindResults(context, results, [extra]));
      }
    numberFilms(t, layout, seam, marks);
    for (const mark of marks) planned.push(finished(context, links, seam, mark));
  }
  return planned;
}

/** Takes the mark to its place on the seam. */
function lay({ t, layout, byKey }: RuleContext, mark: OpenMark): void {
  const seam = byKey.get(mark.seam);
  if (!seam) return;
  moveToStored(t, seam, mark);
  address(t, layout, seam, mark);
}

/** Answers the films that ask for more. */
function bindResults({ t }: RuleContext, results: FilmResults, films: readonly OpenMark[]): OpenMark[] {
  results.bind(films);
  return films.filter(({ key, result }) => result?.result === 'reject' && !markEntry(t, key).dismissed);
}

function finished({ t, layout }: RuleContext, links: TankLinks, seam: LayoutSeam, mark: OpenMark): PlannedMark {
  const weld = weldUnder(links, mark);
  const segments = segmentsUnder(layout, mark);
  const also = [mark.junction && seam.kind === 'V' && mark.hSeam, mark.seg, ...segments].filter(
    (key): key is string => Boolean(key) && key !== seam.key,
  );
  if (also.length > 0) mark.also = also;

  const { dismissed } = markEntry(t, mark.key);
  if (dismissed) Object.assign(mark, { dismissed: true, dismissInfo: dismissed });
  if (segments.length > 0 && !isWeldedRec(weld)) mark.bySegment = standings(links, mark.method, segments);
  else if (!isFilm(mark)) mark.result = examinationOf(weld, mark.method);
  const standing = mark.bySegment
    ? standingOfAll([...mark.bySegment.values()])
    : standingOf(weld, mark.method, mark.result);
  const status = dismissed ? 'dismissed' : standing;

  if (mark.result) mark.resultId = mark.result.id;
  else delete mark.result;
  const isRepaired = (status === 'reject' || status === 'repaired') && weld?.repairs.some(({ cutOut }) => !cutOut);
  if (mark.filmNo !== undefined) mark.filmId = filmIdOf(layout, seam, mark, isRepaired ?? false);
  return Object.assign(mark, { status });
}

/** The segments that an examination of the whole length covers. */
const segmentsUnder = (layout: TankLayout, { extent, seg, segments, seam }: OpenMark): readonly string[] =>
  extent === 'spot' || seg ? [] : (segments ?? segmentsOf(layout, seam).map(({ key }) => key));

/** Where the seam isn't welded as a whole, each segment is judged by its own. */
const standings = ({ bySeam }: TankLinks, method: string, segments: readonly string[]) =>
  new Map(
    segments.map((key) => {
      const weld = bySeam.get(key);
      return [key, standingOf(weld, method, examinationOf(weld, method))] as const;
    }),
  );
