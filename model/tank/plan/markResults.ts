// Which result of its weld a mark has got, and how it stands with it. A weld lists its films only by their date: they go to
// its spots one by one, the oldest to the first spot, unless a user has chosen otherwise.
import { byText } from '#model/collation.ts';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isWeldedRec } from '../links/weldWork.ts';
import { generationOf, parentKey } from '../marks/extraKeys.ts';
import { isFilmMethod } from '../marks/films.ts';
import type { DraftMark, MarkStatus } from '../marks/plannedMark.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import type { MarkStateEntry } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import type { OpenMark } from './markPlaces.ts';

/** First that of the mark's segment, when that is welded by itself. A film of a junction belongs to the horizontal seam. */
export const weldsUnder = ({ bySeam }: TankLinks, { seg, seam }: DraftMark): WeldRecord[] =>
  [seg, seam].flatMap((key) => (key && bySeam.get(key)) || []);

/** A film that has a result of the whole seam's weld keeps it, also when its segment gets a weld of its own. */
export function weldUnder(links: TankLinks, mark: OpenMark): WeldRecord | undefined {
  const { result } = mark;
  const welds = weldsUnder(links, mark);
  return (result && welds.find(({ ndt }) => ndt.includes(result))) ?? welds[0];
}

const byDate = (a: NdtResult, b: NdtResult) => byText(a.date ?? '', b.date ?? '') || byText(a.id, b.id);

/**
 * What the films of a weld can have shown. Some are taken only after a repair: of the results from then on, the first ones
 * are about what was repaired, one for each reject.
 */
function filmResults({ ndt, repairs }: WeldRecord): NdtResult[] {
  const found = ndt.filter(({ method }) => isFilmMethod(method));
  const resultsIn = (cycle: number) => found.filter((one) => one.cycle === cycle).sort(byDate);
  const rejectsIn = (cycle: number) => resultsIn(cycle).filter(({ result }) => result === 'reject').length;
  const late = repairs.flatMap((_, before) => {
    const sound = resultsIn(before + 1).filter(({ result }) => result !== 'reject');
    return sound.slice(rejectsIn(before) + rejectsIn(before + 1));
  });
  return [...resultsIn(0), ...late];
}

const storedResult = ({ resultId, result }: MarkStateEntry): string => resultId || result || '';

export class FilmResults {
  readonly #tank: TankDefinition;
  readonly #links: TankLinks;
  readonly #waiting = new Map<WeldRecord, NdtResult[]>();
  readonly #given: Set<string>;

  /** A result that a film has got already goes to no other film. */
  constructor(tank: TankDefinition, links: TankLinks, films: readonly OpenMark[]) {
    this.#tank = tank;
    this.#links = links;
    this.#given = new Set(films.flatMap((film) => this.#own(film)?.id ?? []));
    this.#keepBesideRejects();
  }

  /** The spots beside a reject, which come later, keep theirs as long as it is one. */
  #keepBesideRejects(): void {
    const extras = markEntries(this.#tank).filter(([key]) => generationOf(key) > 0);
    if (extras.length === 0) return;
    const found = [...this.#links.bySeam.values()].flatMap(({ ndt }) => ndt);
    const rejects = new Set(found.filter(({ result }) => result === 'reject').map(({ id }) => id));
    for (const [key, entry] of extras.sort(([a], [b]) => a.length - b.length)) {
      const before = storedResult(markEntry(this.#tank, parentKey(key)));
      if (this.#given.has(before) && rejects.has(before)) this.#given.add(storedResult(entry));
    }
  }

  /** Gives the films their results: first each its own, then the others in their order. */
  bind(films: readonly OpenMark[]): void {
    for (const film of films) this.#give(film, this.#own(film));
    for (const film of films) if (!film.result) this.#give(film, this.#next(film));
  }

  #give(film: OpenMark, result: NdtResult | undefined): void {
    if (!result) return;
    film.result = result;
    this.#given.add(result.id);
  }

  /** The result that a user has chosen for the film, or that it has got before. */
  #own(film: OpenMark): NdtResult | undefined {
    const { resultId, result, dismissed } = markEntry(this.#tank, film.key);
    const ndt = weldsUnder(this.#links, film).flatMap((weld) => weld.ndt);
    const chosen = ndt.find(({ id }) => id === resultId);
    return chosen ?? (dismissed ? undefined : ndt.find(({ id, method }) => id === result && isFilmMethod(method)));
  }

  /** The oldest result that no film has got. */
  #next(film: OpenMark): NdtResult | undefined {
    const weld = weldUnder(this.#links, film);
    if (!weld || markEntry(this.#tank, film.key).dismissed) return undefined;
    const waiting = this.#waiting.get(weld) ?? filmResults(weld);
    this.#waiting.set(weld, waiting);
    return waiting.find(({ id }) => !this.#given.has(id));
  }
}

/** Every examination without films is one for the whole weld. Its first reject counts before anything else. */
export function examinationOf(weld: WeldRecord | undefined, method: string): NdtResult | undefined {
  const found = weld?.ndt.filter((one) => one.method === method) ?? [];
  const atFirst = found.filter(({ cycle }) => cycle === 0);
  const first = (result: NdtResult['result']) => atFirst.find((one) => one.result === result);
  return first('reject') ?? first('accept') ?? found.findLast(({ cycle }) => cycle > 0) ?? atFirst[0];
}

type Standing = Exclude<MarkStatus, 'dismissed'>;

export function standingOf(weld: WeldRecord | undefined, method: string, result: NdtResult | undefined): Standing {
  if (!isWeldedRec(weld)) return 'planned';
  if (!result) return 'due';
  if (result.result === 'pending') return 'taken';
  if (result.result === 'accept') return 'accept';
  const later = weld.ndt.slice(weld.ndt.indexOf(result) + 1);
  const retest = later.findLast((one) => one.cycle > 0 && (one.method === method || one.method === result.method));
  return retest?.result === 'accept' ? 'repaired' : 'reject';
}

export const isDone = (status: MarkStatus): boolean => status === 'accept' || status === 'repaired';

/** How an examination of the whole seam stands whose segments are welded one by one. */
export function standingOfAll(standings: readonly MarkStatus[]): Standing {
  if (standings.includes('reject')) return 'reject';
  if (standings.every((one) => one === 'planned')) return 'planned';
  if (!standings.every(isDone)) return 'due';
  return standings.includes('repaired') ? 'repaired' : 'accept';
}
