// Whoever puts a weld on a request asks for one of its films. Which one is stored with the film: from then on it stays where it
// is, whatever is logged late, renumbered or corrected.
import { changed } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { openRowsOf } from '#model/weldlog/status/openRows.ts';
import { type RequestRow, weldsById } from '#model/weldlog/status/projectIndex.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isFilm, isFilmMethod } from '../marks/films.ts';
import { type StateChange, setStates } from '../marks/markState.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { repairedFilms } from '../marks/weldFilms.ts';
import { weldsThere } from '../plan/markResults.ts';
import { placeTaken } from '../plan/takenFilms.ts';
import { tankRulesOf } from '../plan/tankRules.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';
import type { FilmsBefore } from './earlierFilms.ts';
import { isTakenFor, listed } from './filmAnswers.ts';

interface AskedRow extends RequestRow {
  weld: WeldRecord;
}

/** The tank on which each open row of a request has its film, as long as there is one to be taken. */
export function withAskedFilms(
  project: WeldLogProject,
  tank: TankDefinition,
  { rows: old }: FilmsBefore,
): TankDefinition {
  if (project.requests.length === 0) return tank;
  const { plan, links } = tankRulesOf(project, tank);
  const known = new Set(markEntries(tank).flatMap(([, { taken }]) => taken?.rows ?? []));
  const retests = new Map<WeldRecord, number>();
  const fresh = project.requests.flatMap((request) =>
    request.items.flatMap((item): AskedRow | [] => {
      const isAnswered = item.result !== '' || known.has(item.id);
      if (isAnswered || !isFilmMethod(item.method) || !links.seamOfWeld.has(item.weldId)) return [];
      const weld = weldsById(project).get(item.weldId);
      if (!weld || !openRowsOf(project, weld).some((row) => row.item === item)) return [];
      if (weld.ndt.some((one) => isTakenFor(weld, { request, item }, one))) return [];
      // What was repaired is looked at first.
      const left = retests.get(weld) ?? repairedFilms(plan, weld).length;
      retests.set(weld, left - 1);
      return left > 0 ? [] : { request, item, weld };
    }),
  );
  if (fresh.length === 0) return tank;

  const films = new AskedFilms(project, tank, links, plan.marks);
  const isAlong = ({ weld }: AskedRow) => links.seamOfWeld.get(weld.id)?.startsWith('H') ?? false;
  // A horizontal seam has films at many junctions: it is asked for the one whose other weld the request names, too, also when that is
  // put on the request only now.
  const added = fresh.filter(({ item }) => !old().has(item.id));
  const rows = [...films.freed(added, isAlong), ...fresh];
  for (const row of rows.toSorted((a, b) => Number(isAlong(a)) - Number(isAlong(b)))) films.ask(row);
  return setStates(tank, films.changes());
}

class AskedFilms {
  readonly #tank: TankDefinition;
  readonly #links: TankLinks;
  /** The open films of each weld. */
  readonly #open = new Map<WeldRecord, PlannedMark[]>();
  readonly #rows = new Map<PlannedMark, AskedRow[]>();
  /** Where rows were that may get the film of another junction. */
  readonly #former = new Map<string, PlannedMark>();

  constructor(project: WeldLogProject, tank: TankDefinition, links: TankLinks, marks: readonly PlannedMark[]) {
    this.#tank = tank;
    this.#links = links;
    for (const mark of marks) {
      if (!isFilm(mark) || mark.status !== 'due' || mark.result) continue;
      const { rows = [] } = markEntry(tank, mark.key).taken ?? {};
      const asked: AskedRow[] = [];
      for (const weld of weldsThere(links, mark)) {
        if (!weld) continue;
        this.#open.set(weld, [...(this.#open.get(weld) ?? []), mark]);
        if (rows.length === 0) continue;
        // Those that another film has answered leave this one to the next.
        for (const row of openRowsOf(project, weld)) if (rows.includes(row.item.id)) asked.push({ ...row, weld });
      }
      this.#rows.set(mark, asked);
    }
  }

  /** Frees the junction films of rows on horizontal seams whose request doesn't name the other weld. These rows choose again. */
  freed(fresh: readonly AskedRow[], isAlong: (row: AskedRow) => boolean): AskedRow[] {
    const requests = new Set(fresh.map(({ request }) => request));
    return [...this.#rows].flatMap(([mark, asked]) => {
      const [row, other] = asked;
      const isFree = row && !other && mark.junction && isAlong(row) && requests.has(row.request);
      if (!isFree || this.#isNamed(mark, row)) return [];
      this.#rows.set(mark, []);
      this.#former.set(row.item.id, mark);
      return row;
    });
  }

  ask(row: AskedRow): void {
    const films = this.#open.get(row.weld)?.filter(({ method }) => method === row.item.method) ?? [];
    const marks = films.map((mark) => ({ mark, place: this.#placeOf(mark, row) }));
    const [best] = marks.filter(({ place }) => place >= 0).sort((a, b) => a.place - b.place);
    if (best) this.#rows.get(best.mark)?.push(row);
  }

  changes(): StateChange[] {
    const isWeldOf = (segment: string) => this.#links.bySeam.has(segment);
    return [...this.#rows].flatMap(([mark, asked]): StateChange[] => {
      const { taken } = markEntry(this.#tank, mark.key);
      const rows = asked.map(({ item }) => item.id);
      if (rows.length === 0) return taken?.rows ? [[mark.key, { taken: undefined }]] : [];
      const film = taken?.rows ? changed(taken, { rows: listed(rows, taken.rows) }) : undefined;
      return [[mark.key, { taken: film ?? { result: '', cycle: 0, ...placeTaken(mark, isWeldOf), rows } }]];
    });
  }

  /** How soon the row is for that film; below 0 it never is. Both welds of a junction are asked for the one film across it. */
  #placeOf(mark: PlannedMark, row: AskedRow): number {
    const asked = this.#rows.get(mark) ?? [];
    if (asked.some(({ weld }) => weld === row.weld)) return -1;
    const isFree = asked.length === 0;
    return [
      isFree && !mark.junction && !this.#former.has(row.item.id),
      asked.some(({ request }) => request === row.request),
      isFree && this.#isNamed(mark, row),
      isFree && this.#former.get(row.item.id) === mark,
      isFree,
      mark.junction,
    ].indexOf(true);
  }

  #isNamed(mark: PlannedMark, { request, weld }: AskedRow): boolean {
    const others = weldsThere(this.#links, mark).flatMap((one) => (one && one !== weld ? one.id : []));
    return request.items.some(({ weldId, method }) => others.includes(weldId) && isFilmMethod(method));
  }
}
