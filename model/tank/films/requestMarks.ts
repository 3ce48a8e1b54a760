// What NDT requests have put on the seams of a tank follows the welds that they name.
import { type Change, changed, edited } from '#model/change.ts';
import type { NdtRequestItem } from '#model/weldlog/record/ndtRequest.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtResult } from '#model/weldlog/record/weld.ts';
import { firstRow, mayAnswer, openRowsOf } from '#model/weldlog/status/openRows.ts';
import { type RequestRow, requestRowsOf, weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tankById, tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { linksOf } from '../links/linksOf.ts';
import { setSeams } from '../links/seamEdits.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { addRequestMarks } from '../marks/addedMarks.ts';
import { rootKey } from '../marks/extraKeys.ts';
import { isFilmMethod } from '../marks/films.ts';
import { setState, setStates } from '../marks/markState.ts';
import { addMark, markKey, orderedOn, removeMark } from '../marks/storedMarks.ts';
import { keysAlong } from '../plates/layoutIndex.ts';
import { markEntries, seamEntry } from '../record/entries.ts';
import type { MarkSource, NdtMark } from '../record/ndtMark.ts';
import type { MarkStateEntry } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { answerElsewhere, isBeforeRow } from './filmAnswers.ts';
import { withDecisionsMoved } from './filmDecisions.ts';

/**
 * A request asks for its weld wherever that comes to lie, on another tank too. One that is deleted, or has no row for the weld any
 * more, asks for nothing.
 */
export function syncRequestMarks(project: WeldLogProject, before: WeldLogProject = project): WeldLogProject {
  const tanks = tanksOf(project);
  const rows = newRows(project, before);
  const moves: Move[] = [];
  const asked = edited(tanks, (tank) => {
    const decided = withDecisionsMoved(project, tank, before);
    const known = withKnownFilms(project, tank, withRows(project, tank, decided, rows), tankById(before, tank.id));
    return withRequests(project, tank, known, moves);
  });
  const next = edited(asked, (tank) =>
    moves.reduce(
      (placed, { tank: id, key, mark, states }) => (id === tank.id ? withMark(placed, key, mark, states) : placed),
      tank,
    ),
  );
  return next === tanks ? project : withTanks(project, next);
}

/** The rows that an edit has opened, and the open ones of welds that have come to lie on a seam. */
function newRows(project: WeldLogProject, before: WeldLogProject): readonly RequestRow[] {
  if (project === before || project.requests.length === 0) return [];
  const known = weldsById(before);
  const placed = new Set(tanksOf(before).flatMap((tank) => [...linksOf(before, tank).seamOfWeld.keys()]));
  return tanksOf(project).flatMap((tank) =>
    [...linksOf(project, tank).bySeam.values()].flatMap((weld) => {
      const old = placed.has(weld.id) ? known.get(weld.id) : undefined;
      if (old === weld && project.requests === before.requests) return [];
      const open = new Set(old && openRowsOf(before, old).map(({ item }) => item.id));
      return openRowsOf(project, weld).filter(({ item }) => !open.has(item.id));
    }),
  );
}

/** What is asked for on the page of the requests is asked for on the seams. */
function withRows(
  project: WeldLogProject,
  tank: TankDefinition,
  decided: TankDefinition,
  rows: readonly RequestRow[],
): TankDefinition {
  const { seamOfWeld } = linksOf(project, tank);
  const now = new Date().toISOString();
  return rows.reduce((next, { request: { no, date }, item }) => {
    const key = seamOfWeld.get(item.weldId);
    return key ? addRequestMarks(next, key, [item.method], no, date && date < now ? date : now) : next;
  }, decided);
}

/** Whoever asks for an examination wants another one than those of the same day. */
function withKnownFilms(
  project: WeldLogProject,
  tank: TankDefinition,
  asked: TankDefinition,
  before?: TankDefinition,
): TankDefinition {
  if (!before || asked.seamData === before.seamData) return asked;
  const { bySeam } = linksOf(project, tank);
  const isAlike = (method: string, other: string) => method === other || (isFilmMethod(method) && isFilmMethod(other));
  const knownOn = (key: string, { method }: NdtMark) =>
    keysAlong(layoutOf(tank), key)
      .flatMap((place) => bySeam.get(place)?.ndt ?? [])
      .flatMap((one) => (isAlike(method, one.method) ? [one.id] : []));
  const marksIn = ({ seamData }: TankDefinition) =>
    Object.keys(seamData).flatMap((key) => (seamEntry({ seamData }, key).marks ?? []).map((mark) => ({ key, mark })));
  // With its course a mark gets another key.
  const old = new Set(marksIn(before).map(({ mark }) => mark.source));
  let next = asked;
  for (const { key, mark } of marksIn(asked)) {
    const films = old.has(mark.source) ? [] : [key, mark.hSeam ?? ''].flatMap((place) => knownOn(place, mark));
    if (films.length > 0) next = addMark(next, key, { ...mark, source: { ...mark.source, films } });
  }
  return next;
}

/** Before an edit gives a seam another weld, what was asked of the one that lies there says so. */
export function nameAskedWelds(project: WeldLogProject): WeldLogProject {
  const tanks = tanksOf(project);
  const next = edited(tanks, (tank) => withNamed(linksOf(project, tank), tank));
  return next === tanks ? project : withTanks(project, next);
}

const withNamed = ({ bySeam }: TankLinks, tank: TankDefinition): TankDefinition =>
  withSources(tank, ({ source }, key) => ({ weldId: source.weldId ?? bySeam.get(key)?.id }));

/** The change is about what a request asks for on that seam. */
function withSources(tank: TankDefinition, change: (mark: NdtMark, key: string) => Change<MarkSource>): TankDefinition {
  const told = (mark: NdtMark, key: string) =>
    mark.source.kind === 'request' ? changed(mark, { source: changed(mark.source, change(mark, key)) }) : mark;
  return setSeams(
    tank,
    [...orderedOn(tank.seamData).keys()].map((key) => {
      const { marks = [] } = seamEntry(tank, key);
      return [key, { marks: edited(marks, (mark) => told(mark, key)) }] as const;
    }),
  );
}

/** What was carried over is asked for by its newest row, and answered in any of them. */
function rowOf(project: WeldLogProject, { method, source }: NdtMark): Change<MarkSource> {
  const { requestNo, weldId = '' } = source;
  const rows = requestRowsOf(project, weldId);
  const isCarried = ({ id }: NdtRequestItem) => rows.some(({ item }) => item.carriedFrom === id);
  const row = rows.find(({ request, item }) => request.no === requestNo && item.method === method && !isCarried(item));
  if (!row) return { row: undefined, answer: undefined };
  const weld = weldsById(project).get(weldId);
  const { ndt = [] } = weld ?? {};
  // What has answered it once stays its answer, whatever is entered beside.
  const isKnown = (one: NdtResult) => one.id === source.answer && row.item.result === '' && mayAnswer(one, row.item);
  const known = weld?.ndt.find((one) => isKnown(one) && !isBeforeRow(weld, row, one));
  const answer = (known ?? answerElsewhere(project, ndt, row.item))?.id;
  if (!row.item.carriedFrom) return { row: row.item.id, answer };
  const first = firstRow(rows, row.item);
  const own = ndt.find(({ requestItemId }) =>
    rows.some(({ item }) => item.id === requestItemId && firstRow(rows, item) === first),
  );
  return { row: own?.requestItemId ?? row.item.id, answer: own?.id ?? answer };
}

/** A mark whose weld lies on another tank by now. */
interface Move {
  tank: string;
  key: string;
  mark: NdtMark;
  states: MarkStates;
}

/** What was decided about a mark and those beside it, and their films, by the ends of their keys. */
type MarkStates = readonly (readonly [end: string, state: MarkStateEntry])[];

const statesOf = (tank: TankDefinition, { key }: NdtMark): MarkStates =>
  markEntries(tank).flatMap(([one, entry]) => (rootKey(one) === key ? [[one.slice(key.length), entry] as const] : []));

/** The links are those of the tank, to which some has been added since. */
function withRequests(
  project: WeldLogProject,
  tank: TankDefinition,
  asked: TankDefinition,
  moves: Move[],
): TankDefinition {
  const links = linksOf(project, tank);
  let next = withSources(withNamed(links, asked), (mark) => rowOf(project, mark));
  // Two welds may have changed places: then each mark gets the key of the other.
  const moved: Omit<Move, 'tank'>[] = [];
  for (const [key, marks] of orderedOn(next.seamData))
    for (const mark of marks) {
      const { kind, requestNo, weldId, row } = mark.source;
      if (kind !== 'request' || !requestNo || weldId === undefined) continue;
      const there = links.seamOfWeld.get(weldId);
      const other = there === undefined ? placeElsewhere(project, weldId) : undefined;
      // A weld that lies nowhere may come back, as long as its seam is free.
      const place = there ?? (links.bySeam.has(key) ? undefined : key);
      if (row === undefined || (!other && place === undefined)) next = removeMark(next, key, mark.key);
      else if (other) {
        moves.push({ ...other, mark, states: statesOf(next, mark) });
        next = lifted(next, key, mark);
      } else if (place !== undefined && place !== key) {
        moved.push({ key: place, mark, states: statesOf(next, mark) });
        next = lifted(next, key, mark);
      }
    }
  return moved.reduce((placed, { key, mark, states }) => withMark(placed, key, mark, states), next);
}

function placeElsewhere(project: WeldLogProject, weldId: string): Pick<Move, 'tank' | 'key'> | undefined {
  for (const tank of tanksOf(project)) {
    const key = linksOf(project, tank).seamOfWeld.get(weldId);
    if (key !== undefined) return { tank: tank.id, key };
  }
  return undefined;
}

/** The mark is put on another seam. */
const lifted = (tank: TankDefinition, seam: string, { key }: NdtMark): TankDefinition =>
  removeMark(setState(tank, key, { taken: undefined }), seam, key);

/** Where it was to lie on its old seam says nothing here. */
function withMark(tank: TankDefinition, to: string, mark: NdtMark, states: MarkStates): TankDefinition {
  const key = markKey(to, mark.method, mark.source);
  const { pos: _, seg: __, ...moved } = mark;
  return setStates(
    addMark(tank, to, { ...moved, key }),
    states.map(([end, { dismissed, film, taken }]) => [key + end, { dismissed, film, taken }]),
  );
}
