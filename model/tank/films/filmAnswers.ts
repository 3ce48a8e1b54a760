// What answers a request tells of the film that it has asked for, wherever it is entered.
import { changed } from '#model/change.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import { isSameNo } from '#model/weldlog/keys.ts';
import type { NdtRequest, NdtRequestItem } from '#model/weldlog/record/ndtRequest.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { answerInLog, mayAnswer, openRowsOf } from '#model/weldlog/status/openRows.ts';
import { type RequestRow, requestRowsOf } from '#model/weldlog/status/projectIndex.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { keepLinks, linksOf } from '../links/linksOf.ts';
import { isFilmMethod } from '../marks/films.ts';
import { type StateChange, setStates } from '../marks/markState.ts';
import { filmExaminations } from '../marks/weldFilms.ts';
import { isAhead, isOlder, weldsThere } from '../plan/markResults.ts';
import { markEntries } from '../record/entries.ts';
import type { MarkStateEntry, TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { markAt } from './filmMoves.ts';

const rowsNotDone = oncePerVersion(
  (requests: readonly NdtRequest[]) =>
    new Set(requests.flatMap(({ items }) => items.flatMap(({ id, done }) => (done === 'no' ? id : [])))),
);

/** The tank with the answers that have come, each given to the film that was asked for. */
export function withAnswers(project: WeldLogProject, tank: TankDefinition): TankDefinition {
  const entries = markEntries(tank);
  const asked = entries.filter(([, { taken }]) => taken?.rows);
  if (asked.length === 0) return tank;
  const [layout, links] = [layoutOf(tank), linksOf(project, tank)];
  const films = entries.flatMap(([key, { taken }]) =>
    taken ? [taken.result, taken.twin, ...(taken.again ?? [])].map((id) => [id, key] as const) : [],
  );
  const notDone = rowsNotDone(project.requests);
  // Rows that were not done take any later film. They come last, so that the others find theirs.
  const isLast = ({ taken }: MarkStateEntry) => Number(taken?.rows?.every((id) => notDone.has(id)) ?? false);
  const chosen = entries.flatMap(([key, { resultId }]) => (resultId ? [[resultId, key] as const] : []));
  const owners = new Map([...films, ...chosen]);
  const changes: StateChange[] = [];
  for (const [key, entry] of asked.toSorted(([, a], [, b]) => isLast(a) - isLast(b))) {
    const { taken } = entry;
    if (!taken?.rows) continue;
    // Somebody may have said that the second report is about another film.
    const film = owners.get(taken.twin) === key ? taken : changed(taken, { twin: undefined });
    const mark = markAt(tank, layout, key, taken);
    // A film of a junction is one of the vertical seam.
    const there = mark ? weldsThere(links, mark).toReversed() : [];
    const welds = there.filter((weld) => weld !== undefined);
    const canShow = mark !== undefined && !isAhead(links, mark);
    const isOwn = ({ id }: NdtResult) => canShow && (owners.get(id) ?? key) === key;
    const isEarly = (one: NdtResult) => mark !== undefined && isOlder(links, mark, one);
    const next = answered(project, entry, film, welds, isOwn, isEarly);
    for (const id of [next?.result, next?.twin]) if (id) owners.set(id, key);
    if (next !== taken) changes.push([key, { taken: next }]);
  }
  const next = setStates(tank, changes);
  keepLinks(next, tank);
  return next;
}

/** Undefined when nobody asks for it any more, and it was not taken. */
function answered(
  project: WeldLogProject,
  { dismissed }: MarkStateEntry,
  film: TakenFilm,
  welds: readonly WeldRecord[],
  isOwn: (result: NdtResult) => boolean,
  isEarly: (result: NdtResult) => boolean,
): TakenFilm | undefined {
  const rows = new Set(film.result === '' ? [] : film.rows);
  const told: NdtResult[] = [];
  const isReport = ({ id }: NdtResult) => id === film.result || id === film.twin;
  const reports = film.result === '' ? undefined : welds.flatMap(({ ndt }) => ndt.filter(isReport));
  let isOpen = false;
  for (const weld of welds) {
    const asked = rowsFor(project, weld, film);
    const known = weld.ndt.find(({ id }) => id === film.result) ?? weld.ndt.find(({ id }) => id === film.twin);
    const answer = known ?? answerTo(project, weld, asked, isOwn, reports);
    if (answer) told.push(answer);
    const open = openRowsOf(project, weld).filter(({ item }) => asked.some((row) => row.item === item));
    isOpen ||= open.length > 0;
    // What somebody has chosen for it in place of an answer leaves the request open.
    const isOther = answer !== undefined && answer.result !== 'pending';
    for (const { item } of asked) {
      if (isOther && open.some((row) => row.item === item)) rows.delete(item.id);
      else rows.add(item.id);
    }
  }
  // It follows its weld to another seam.
  const isListed = (result: string) => project.welds.some(({ ndt }) => ndt.some(({ id }) => id === result));
  if (film.result && told.length === 0 && isListed(film.result)) return film;
  // Reported on both welds of a junction it is one film all the same. It is rejected when one of them says so,
  // and shows the junction when one of them is from after its welding.
  const rank = (one: NdtResult) =>
    4 * Number(one.result !== 'reject') + 2 * Number(isEarly(one)) + Number(one.id !== film.result);
  const [first, twin] = told.sort((a, b) => rank(a) - rank(b));
  if (!first && (!isOpen || dismissed)) return film.result ? changed(film, { rows: undefined }) : undefined;
  const { seam, pos, unplaced, junction, mark, seg } = film;
  const { id: result, cycle } = first ?? { id: '', cycle: 0 };
  const code = result ? film.code : undefined;
  const own =
    result === film.result
      ? film
      : changed<TakenFilm>({ result, cycle, seam, pos }, { unplaced, junction, mark, seg, code });
  // Both reports are about this film, also once it lies across the junction no more.
  const other = twin?.id ?? [film.result, film.twin].find((id) => result && id && id !== result && isListed(id));
  return changed(own, { twin: other, rows: rows.size > 0 ? listed([...rows], film.rows) : undefined });
}

/** The known list as long as it holds the same rows. */
export const listed = (rows: readonly string[], known: readonly string[] = []) =>
  rows.length === known.length && rows.every((id) => known.includes(id)) ? known : rows;

/** What was carried over asks for the same film, unless its weld was repaired meanwhile. */
function rowsFor(project: WeldLogProject, weld: WeldRecord, { rows = [] }: TakenFilm): readonly RequestRow[] {
  const all = requestRowsOf(project, weld.id);
  const asked = all.filter(({ item }) => rows.includes(item.id));
  const isCarried = ({ item }: RequestRow) =>
    asked.some((one) => one.item.id === item.carriedFrom && one.item.cycle === item.cycle);
  return all.filter((row) => asked.includes(row) || isCarried(row));
}

/**
 * The answer to the request, or else what was entered in the log in its place, perhaps without a verdict yet. Once the film is
 * taken, only the same report is, entered with the other weld of its junction.
 */
function answerTo(
  project: WeldLogProject,
  weld: WeldRecord,
  rows: readonly RequestRow[],
  isOwn: (result: NdtResult) => boolean,
  reports: readonly NdtResult[] | undefined,
): NdtResult | undefined {
  const films = weld.ndt.filter((one) => isFilmMethod(one.method) && isOwn(one));
  if (rows.length === 0 || films.length === 0) return undefined;
  const answer = films.find(({ requestItemId }) => rows.some(({ item }) => item.id === requestItemId));
  if (answer) return answer;
  // What looks at a repair again is about that.
  const first = new Set(filmExaminations(weld).map((film) => film.first));
  if (reports) return films.find((one) => first.has(one) && reports.some((other) => isSameReport(one, other)));
  const logged = rows.map(({ item }) => answerElsewhere(project, films, item));
  const open = openRowsOf(project, weld).filter(({ item }) => rows.some((row) => row.item === item));
  const isWaiting = (one: NdtResult) => open.some((row) => isTakenFor(weld, row, one));
  return films.find((one) => first.has(one) && (logged.includes(one) || isWaiting(one)));
}

const isSameReport = (one: NdtResult, { date, reportNo }: NdtResult): boolean =>
  one.date === date && isSameNo(one.reportNo, reportNo);

/** What was not done is done with any result since, also with that of another request. */
export const answerElsewhere = (project: WeldLogProject, ndt: readonly NdtResult[], item: NdtRequestItem) =>
  item.done === 'no' ? ndt.find((one) => mayAnswer(one, item)) : answerInLog(project, item);

/** Who asks for another film means none that was taken before. */
export const isBeforeRow = ({ ndt }: WeldRecord, { request, item }: RequestRow, { date }: NdtResult): boolean =>
  Boolean(date && date < request.date) &&
  ndt.some(({ id, method, cycle }) => method === item.method && cycle >= item.cycle && item.known?.includes(id));

/** Whether the film was entered since somebody has asked for it, and waits for its verdict. */
export function isTakenFor(weld: WeldRecord, row: RequestRow, film: NdtResult): boolean {
  const { item } = row;
  const { id, method, cycle, result, requestItemId } = film;
  const isWaiting = result === 'pending' && !requestItemId && item.method === method && item.cycle === cycle;
  return isWaiting && !item.known?.includes(id) && !isBeforeRow(weld, row, film);
}
