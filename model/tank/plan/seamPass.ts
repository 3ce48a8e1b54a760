// Settles the marks of a tank seam by seam: their places, results, numbers and states, and what a reject asks for.
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { filmsAsked } from '#model/weldlog/status/openRows.ts';
import { mod } from '../geometry/ring.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { generationOf, ownKey, rootKey } from '../marks/extraKeys.ts';
import { isFilm, isFilmMethod } from '../marks/films.ts';
import { type DraftMark, knownPos, type PlannedMark } from '../marks/plannedMark.ts';
import { orderedOn } from '../marks/storedMarks.ts';
import { ownersOf } from '../marks/weldFilms.ts';
import { segAt } from '../numbering/segments.ts';
import { keysAlong, segmentByKey, segmentsOf } from '../plates/layoutIndex.ts';
import type { LayoutSeam, SeamKind } from '../plates/tankLayout.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import { wholeSeam } from '../record/keys.ts';
import type { NdtMark } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';
import type { RuleContext } from '../rules/ruleContext.ts';
import { numberFilms, writtenFilms } from './filmNumbers.ts';
import { FilmResults } from './filmResults.ts';
import { finished } from './finishedMark.ts';
import { address, filmsOf, keepApart, moveToStored, type OpenMark, placed, posOf } from './markPlaces.ts';
import { dayOf, hasResult, isResultOf, weldUnder } from './markResults.ts';
import { extrasOf, placesAlong } from './rejectExtras.ts';
import { type IsShown, SLACK, shownPlaces } from './shownPlaces.ts';
import { keptDraft, unplacedFilm } from './takenFilms.ts';

/** A seam on which more is rejected has to be looked at by people. */
const MOST_REJECTS = 64;

export function settleMarks(context: RuleContext, links: TankLinks, drafts: readonly DraftMark[]): PlannedMark[] {
  const { t, layout, byKey, taken } = context;
  const bySeam = new Map<string, OpenMark[]>(Map.groupBy(drafts, ({ seam }) => seam));
  const settled = settledResults(context, links, drafts);
  const isShown = shownPlaces(context, links, drafts, settled);
  const results = new FilmResults(t, links, {
    ...{ settled, owners: ownersOf(ownFilms(taken, settled)) },
    filmsAlong: filmsAlongOf(context, links, drafts, settled, isShown),
    twins: markEntries(t).flatMap(([, { taken }]) => taken?.twin ?? []),
  });
  /** Films beside a reject are there already when they were taken. */
  const beside = new Map<string, OpenMark>(
    drafts.flatMap((one) => (taken.has(one.key) && generationOf(one.key) > 0 ? [[one.key, one]] : [])),
  );

  // A rejected film has its mark also where nobody has asked for any.
  for (const [key, { ndt }] of links.bySeam) {
    const whole = wholeSeam(key);
    if (!bySeam.has(whole) && ndt.some(isRejectedFilm)) bySeam.set(whole, []);
  }
  // A rejected junction film adds spots to the horizontal seam that it crosses: these come last.
  const rankOf = (key: string) => Number(byKey.get(key)?.kind === 'H');
  const order = [...bySeam.keys()].sort((a, b) => rankOf(a) - rankOf(b));
  const addTo = (key: string, mark: OpenMark) => {
    const marks = bySeam.get(key);
    if (marks) return void marks.push(mark);
    bySeam.set(key, [mark]);
    order.push(key);
  };

  const written = writtenFilms(t, layout, taken);
  const planned: PlannedMark[] = [];
  for (const key of order) {
    const [seam, marks] = [byKey.get(key), bySeam.get(key)];
    if (!seam || !marks) continue;
    const films = place(context, seam, marks);
    results.bind(films);
    const rejected = rejectsOf(context, films).sort((a, b) => generationOf(a.key) - generationOf(b.key));
    for (let at = 0; at < MOST_REJECTS; at++) {
      if (at === rejected.length) {
        const unasked = unaskedReject(context, links, results, seam, marks);
        if (!unasked) break;
        addTo(key, unasked);
        rejected.push(unasked);
      }
      const reject = rejected[at];
      if (!reject) break;
      for (const extra of extrasOf(context, seam, reject, isShown)) {
        const known = beside.get(extra.key);
        if (known) {
          const { role, source, parent, side, film } = extra;
          Object.assign(known, { role, source, parent, side, film });
          continue;
        }
        addTo(extra.seam, extra);
        if (extra.seam !== key) continue;
        moveToStored(t, seam, extra);
        address(t, layout, seam, extra);
        results.bind([extra]);
        rejected.push(...rejectsOf(context, [extra]));
      }
    }
    numberFilms(t, layout, seam, marks, written);
    for (const mark of marks) planned.push(finished(context, links, results, seam, mark));
  }
  return planned;
}

const isRejectedFilm = ({ method, result }: NdtResult): boolean => result === 'reject' && isFilmMethod(method);

/** Butt welds, which are radiographed. */
const BUTT: readonly SeamKind[] = ['V', 'H', 'A', 'P'];

/** Answers the films in the order in which they get their results: one that is moved on keeps its turn. */
function place({ t, layout, taken }: RuleContext, seam: LayoutSeam, marks: readonly OpenMark[]): OpenMark[] {
  for (const mark of marks) moveToStored(t, seam, mark);
  const films = filmsOf(marks);
  keepApart(seam, films, taken);
  for (const mark of marks) address(t, layout, seam, mark);
  return films;
}

/** The rejected films that ask for more films beside them. Of two at one place only that of a rule does. */
function rejectsOf({ t }: RuleContext, films: readonly OpenMark[]): OpenMark[] {
  const rejected = films.filter(({ key, result }) => result?.result === 'reject' && !markEntry(t, key).dismissed);
  const isThere = (film: OpenMark) => (one: OpenMark) =>
    one.role && Math.abs(posOf(one) - posOf(film)) < SLACK && !one.junction === !film.junction;
  return rejected.filter((film) => film.role || !rejected.some(isThere(film)));
}

/** A rejected film for which no mark is left gets one of its own: beside it the weld is looked at again, too. */
function unaskedReject(
  { t, layout }: RuleContext,
  links: TankLinks,
  results: FilmResults,
  seam: LayoutSeam,
  marks: readonly OpenMark[],
): OpenMark | undefined {
  if (!BUTT.includes(seam.kind)) return undefined;
  const places = [seam, ...segmentsOf(layout, seam.key)].filter(({ key }) =>
    links.bySeam.get(key)?.ndt.some(isRejectedFilm),
  );
  if (places.length === 0) return undefined;
  const wholes = marks.filter(({ extent, method }) => extent === 'full' && isFilmMethod(method));
  for (const place of places) {
    const { key } = place;
    const weld = links.bySeam.get(key);
    if (!weld || wholes.some(({ seg = key }) => seg === key)) continue;
    const result = results.reject(weld);
    if (!result) continue;
    const taken = unplacedFilm(seam, segmentByKey(layout).get(key), result, filmsOf(marks));
    const asked = orderedOn(t.seamData)
      .get(key)
      ?.find((one) => isAnswer(t, one, result) && !isAnswered(t, one));
    const mark: OpenMark = keptDraft(t, asked?.key ?? ownKey(seam.key, taken), taken);
    results.give(mark, result);
    moveToStored(t, seam, mark);
    address(t, layout, seam, mark);
    return mark;
  }
  return undefined;
}

/** Whether the film is the one for which a request has asked. */
const isAnswer = (t: TankDefinition, { key, method, extent, source }: NdtMark, result: NdtResult): boolean =>
  isFilm({ method, extent }) &&
  method === result.method &&
  !markEntry(t, key).taken &&
  (result.requestNo ? result.requestNo === source.requestNo : (result.date ?? '') >= dayOf(source));

/** Whether the request has got the film of another mark. */
const isAnswered = (t: TankDefinition, { source: { row = '' } }: NdtMark): boolean =>
  Boolean(filmsAsked(t).get(row)?.result);

const ownFilms = (taken: RuleContext['taken'], settled: ReadonlyMap<string, string>) =>
  [...settled].map(([key, resultId]) => {
    const { result, again, twin } = taken.get(key) ?? {};
    return { resultId, ...(result === resultId && { again, twin }) };
  });

/**
 * The ids of results by the keys of their marks, as long as they are on the weld there: what users have chosen, and what a
 * film has had since it was taken, whichever films come later.
 */
function settledResults(context: RuleContext, links: TankLinks, drafts: readonly DraftMark[]): Map<string, string> {
  const { t, layout, taken } = context;
  const chosen = markEntries(t).flatMap(([key, { resultId }]) => (resultId ? [[key, resultId] as const] : []));
  const kept = [...taken].map(([key, { result }]) => [key, result] as const);
  const settled = new Map<string, string>();
  if (chosen.length + kept.length === 0) return settled;

  const marks = new Map(drafts.map((draft) => [draft.key, draft]));
  const stands = (key: string, resultId: string) => {
    const root = marks.has(key) ? key : rootKey(key);
    const draft = marks.get(root);
    if (!draft) return false;
    const mark = placed(t, layout, draft);
    if (isResultOf(links, mark, resultId)) return true;
    // Films beside one of a junction lie along the other seam, perhaps on its next segment.
    const along = root === key || !mark.hSeam ? [] : keysAlong(layout, mark.hSeam);
    return along.some((one) => hasResult(links.bySeam.get(one), resultId));
  };
  const given = new Set<string>();
  for (const [key, resultId] of [...chosen, ...kept]) {
    if (settled.has(key) || given.has(resultId) || !stands(key, resultId)) continue;
    settled.set(key, resultId);
    given.add(resultId);
  }
  return settled;
}

/** The films on the welds of horizontal seams are counted when the first one is asked for. */
function filmsAlongOf(
  context: RuleContext,
  links: TankLinks,
  drafts: readonly DraftMark[],
  settled: ReadonlyMap<string, string>,
  isShown: IsShown,
) {
  const { t, layout, byKey } = context;
  let counts: Map<WeldRecord, number> | undefined;
  function count(): Map<WeldRecord, number> {
    const results = [...links.bySeam.values()].flatMap(({ ndt }) => ndt);
    const rejects = new Set(results.filter(({ result }) => result === 'reject').map(({ id }) => id));
    const found = new Map<WeldRecord, number>();
    const add = (key: string, seam: string, pos: number) => {
      const seg = segAt(layout, seam, mod(pos, byKey.get(seam)?.length ?? 1))?.key ?? '';
      const weld = weldUnder(links, { seam, seg });
      if (weld && !settled.has(key) && !markEntry(t, key).dismissed) found.set(weld, (found.get(weld) ?? 0) + 1);
    };
    for (const draft of drafts.filter(isFilm)) {
      const [seam, isRejected] = [byKey.get(draft.seam), rejects.has(settled.get(draft.key) ?? '')];
      if (!isRejected && seam?.kind !== 'H') continue;
      const mark = placed(t, layout, draft);
      const { key, hSeam = mark.seam } = mark;
      if (seam?.kind === 'H') add(key, mark.seam, posOf(mark));
      // Those beside a reject come into the plan only when the turn of their seam has come.
      if (isRejected && (seam?.kind === 'H' || mark.junction))
        for (const { suffix, pos } of placesAlong(context, mark)) {
          const isThere = knownPos(mark) !== undefined && isShown(`${key}:${suffix}`, hSeam, pos, mark.film);
          if (!isThere) add(`${key}:${suffix}`, hSeam, pos);
        }
    }
    return found;
  }
  return (weld: WeldRecord): number => {
    counts ??= count();
    return counts.get(weld) ?? 0;
  };
}
