// What NDT requests have put on the seams of a tank follows the welds that they name.
import { changed, edited } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { requestRowsOf } from '#model/weldlog/status/projectIndex.ts';
import { tankById, tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { linksOf } from '../links/linksOf.ts';
import { rootKey } from '../marks/extraKeys.ts';
import { isFilm, isFilmMethod } from '../marks/films.ts';
import { dismissMark } from '../marks/markState.ts';
import { addMark, markKey, removeMark } from '../marks/storedMarks.ts';
import { segmentsOf } from '../plates/layoutIndex.ts';
import { markEntry, seamEntry } from '../record/entries.ts';
import type { NdtMark } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';
import { orderedOn } from './storedMarks.ts';
import { ownKey } from './takenFilms.ts';

/**
 * A request asks for its weld wherever that comes to lie. One that is deleted, or has no row for the weld any more, asks for
 * nothing.
 */
export function syncRequestMarks(project: WeldLogProject, before: WeldLogProject = project): WeldLogProject {
  const tanks = tanksOf(project);
  const next = edited(tanks, (tank) => withRequests(project, withKnownFilms(project, tank, tankById(before, tank.id))));
  return next === tanks ? project : withTanks(project, next);
}

/** Whoever asks for a film wants another one than those of the same day. */
function withKnownFilms(project: WeldLogProject, tank: TankDefinition, before?: TankDefinition): TankDefinition {
  if (!before || tank.seamData === before.seamData) return tank;
  const { bySeam } = linksOf(project, tank);
  const filmsOn = (key = '') =>
    [key, ...segmentsOf(layoutOf(tank), key).map((segment) => segment.key)]
      .flatMap((place) => bySeam.get(place)?.ndt ?? [])
      .flatMap(({ id, method }) => (isFilmMethod(method) ? [id] : []));
  const marksIn = ({ seamData }: TankDefinition) =>
    Object.keys(seamData).flatMap((key) => (seamEntry({ seamData }, key).marks ?? []).map((mark) => ({ key, mark })));
  // With its course a mark gets another key.
  const old = new Set(marksIn(before).map(({ mark }) => mark.source));
  let next = tank;
  for (const { key, mark } of marksIn(tank)) {
    const films = isFilm(mark) && !old.has(mark.source) ? [...filmsOn(key), ...filmsOn(mark.hSeam)] : [];
    if (films.length > 0) next = addMark(next, key, { ...mark, source: { ...mark.source, films } });
  }
  return next;
}

/** Before an edit gives a seam another weld, what was asked of the one that lies there says so. */
export function nameAskedWelds(project: WeldLogProject): WeldLogProject {
  const tanks = tanksOf(project);
  const next = edited(tanks, (tank) => withNamed(project, tank));
  return next === tanks ? project : withTanks(project, next);
}

function withNamed(project: WeldLogProject, tank: TankDefinition): TankDefinition {
  const { bySeam } = linksOf(project, tank);
  let next = tank;
  for (const [key, marks] of orderedOn(tank.seamData))
    for (const mark of marks) {
      const { kind, weldId = bySeam.get(key)?.id } = mark.source;
      const source = kind === 'request' ? changed(mark.source, { weldId }) : mark.source;
      if (source !== mark.source) next = addMark(next, key, { ...mark, source });
    }
  return next;
}

function withRequests(project: WeldLogProject, tank: TankDefinition): TankDefinition {
  const { bySeam, seamOfWeld } = linksOf(project, tank);
  const isAsked = ({ method, source }: NdtMark, weldId: string) =>
    requestRowsOf(project, weldId).some(
      ({ request, item }) => request.no === source.requestNo && item.method === method,
    );
  let next = withNamed(project, tank);
  for (const [key, marks] of orderedOn(next.seamData))
    for (const mark of marks) {
      const { kind, requestNo, weldId } = mark.source;
      if (kind !== 'request' || !requestNo || weldId === undefined) continue;
      // A weld that lies nowhere may come back, as long as its seam is free.
      const place = seamOfWeld.get(weldId) ?? (bySeam.has(key) ? undefined : key);
      if (place === undefined || !isAsked(mark, weldId)) next = withoutRequest(next, key, mark);
      else if (place !== key) next = withMoved(next, key, mark, place);
    }
  return next;
}

/** The film that was taken for it stays, and what was decided about those beside it. */
function withoutRequest(tank: TankDefinition, seam: string, { key }: NdtMark): TankDefinition {
  const { taken } = markEntry(tank, key);
  const next = removeMark(tank, seam, key);
  if (!taken) return next;
  const own = ownKey(taken.seam, taken);
  const kept = Object.entries(tank.markState ?? {})
    .filter(([one]) => rootKey(one) === key)
    .map(([one, entry]) => [own + one.slice(key.length), entry]);
  return { ...next, markState: { ...next.markState, ...Object.fromEntries(kept) } };
}

function withMoved(tank: TankDefinition, from: string, mark: NdtMark, to: string): TankDefinition {
  const { dismissed } = markEntry(tank, mark.key);
  const key = markKey(to, mark.method, 'request', seamEntry(tank, to).marks ?? []);
  const { pos: _, seg: __, ...moved } = mark;
  const next = addMark(removeMark(tank, from, mark.key), to, { ...moved, key });
  return dismissed ? dismissMark(next, key, dismissed.reason, dismissed.by, dismissed.at) : next;
}
