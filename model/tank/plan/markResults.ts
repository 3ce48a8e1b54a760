// Which result of its weld a mark has got, and how it stands with it. A weld lists its films only by their date: they go to
// its spots one by one, the oldest to the first spot, unless a user has chosen otherwise.
import { byText } from '../../collation.ts';
import type { NdtMethod, NdtResult, WeldRecord } from '../../weldlog/record/weld.ts';
import { currentCycle, requiredMethods } from '../../weldlog/status/weldStatus.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isWeldedRec } from '../links/weldWork.ts';
import { isFilmMethod } from '../marks/films.ts';
import type { DraftMark, MarkStatus, PlannedMark } from '../marks/plannedMark.ts';
import { markEntry } from '../record/entries.ts';
import type { TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import type { OpenMark } from './markPlaces.ts';

/** Of its segment, when that is welded by itself. */
export const weldUnder = ({ bySeam }: TankLinks, { seg, seam }: DraftMark): WeldRecord | undefined =>
  (seg && bySeam.get(seg)) || bySeam.get(seam);

/** That of the horizontal seam at a junction, or of its segment there. */
const weldAcross = ({ bySeam }: TankLinks, { seg = '', hSeam = '' }: DraftMark): WeldRecord | undefined =>
  bySeam.get(seg) ?? bySeam.get(hSeam);

/**
 * The welds from which a mark takes its result. A film of a junction lies on two, that of the horizontal seam first: its
 * report names one of them.
 */
export function weldsUnder(links: TankLinks, mark: DraftMark): readonly WeldRecord[] {
  const both = mark.junction ? [weldAcross(links, mark), links.bySeam.get(mark.seam)].filter(isWeldedRec) : [];
  const weld = weldUnder(links, mark);
  return both.length > 0 ? both : weld ? [weld] : [];
}

/** Those on which it may be. A long seam may be examined as a whole before its segments get welds of their own. */
function weldsAt(links: TankLinks, mark: DraftMark): readonly WeldRecord[] {
  const whole = links.bySeam.get(mark.seam);
  return whole ? [...weldsUnder(links, mark), whole] : weldsUnder(links, mark);
}

/** The weld that says how the mark stands. */
export function weldExamined(links: TankLinks, mark: OpenMark): WeldRecord | undefined {
  const { result } = mark;
  return (result && weldsAt(links, mark).find(({ ndt }) => ndt.includes(result))) ?? weldUnder(links, mark);
}

/** The film of a junction whose horizontal seam isn't welded yet. */
export const isAhead = (links: TankLinks, mark: DraftMark): boolean =>
  Boolean(mark.junction && mark.hSeam) && !isWeldedRec(weldAcross(links, mark));

/** A result that is about another cycle or method by now speaks of something else than the film. */
export const isFilmOf = (links: TankLinks, mark: DraftMark, { result, cycle }: TakenFilm): boolean =>
  weldsAt(links, mark).some(({ ndt }) => ndt.some((one) => one.id === result && one.cycle === cycle && isOfFilm(one)));

export const hasResult = (weld: WeldRecord | undefined, resultId: string): boolean =>
  weld?.ndt.some(({ id }) => id === resultId) ?? false;

export const isResultOf = (links: TankLinks, mark: DraftMark, resultId: string): boolean =>
  weldsAt(links, mark).some((weld) => hasResult(weld, resultId));

const isOfFilm = ({ method }: NdtResult): boolean => isFilmMethod(method);

const byDate = (a: NdtResult, b: NdtResult) => byText(a.date ?? '', b.date ?? '') || byText(a.id, b.id);

interface Films {
  /** What they can have shown. Some are taken only after a repair, besides those of what was repaired. */
  results: readonly NdtResult[];
  /** Rejected ones that are still to be taken again. Until then others of the weld don't count. */
  again: readonly NdtResult[];
}

/** After a repair the first sound films are about what was repaired, one for each that was rejected before it or since. */
function filmsTaken({ ndt, repairs }: WeldRecord): Films {
  const found = ndt.filter(isOfFilm);
  const filmsIn = (cycle: number) => found.filter((one) => one.cycle === cycle).sort(byDate);
  const isReject = ({ result }: NdtResult) => result === 'reject';
  const results = filmsIn(0);
  let rejected = results.filter(isReject);
  let again: NdtResult[] = [];
  for (let cycle = 1; cycle <= repairs.length; cycle++) {
    const films = filmsIn(cycle);
    const [rejects, sound] = [films.filter(isReject), films.filter((one) => !isReject(one))];
    again = [...rejected, ...rejects].slice(sound.length);
    results.push(...sound.slice(rejected.length + rejects.length));
    // One that was rejected now may be one of those before.
    const left = rejected.slice(sound.length);
    rejected = rejects.length > left.length ? rejects : left;
  }
  return { results, again };
}

const filmResults = (weld: WeldRecord): readonly NdtResult[] => filmsTaken(weld).results;

/** By the methods of the rejected ones. */
export const filmsToRepeat = (weld: WeldRecord): readonly NdtMethod[] =>
  filmsTaken(weld).again.map(({ method }) => method);

interface SharedResults {
  /** The ids of results that belong to a mark, by its key. Nobody else gets them. */
  settled: ReadonlyMap<string, string>;
  /** How many films lie on a horizontal seam's weld, without those of its junctions. */
  filmsAlong(weld: WeldRecord): number;
}

export class FilmResults {
  readonly #tank: TankDefinition;
  readonly #links: TankLinks;
  readonly #settled: SharedResults['settled'];
  readonly #filmsAlong: SharedResults['filmsAlong'];
  readonly #waiting = new Map<WeldRecord, readonly NdtResult[]>();
  readonly #taken: Set<string>;

  constructor(tank: TankDefinition, links: TankLinks, { settled, filmsAlong }: SharedResults) {
    this.#tank = tank;
    this.#links = links;
    this.#filmsAlong = filmsAlong;
    this.#settled = settled;
    this.#taken = new Set(settled.values());
  }

  /** Gives the films of a seam their results. Those that lie on two welds take what the others leave. */
  bind(films: readonly OpenMark[]): void {
    for (const film of films) this.#give(film, this.#own(film));
    const atJunctions: [film: OpenMark, across: WeldRecord, along: WeldRecord | undefined][] = [];
    for (const film of films) {
      const [weld, along] = weldsUnder(this.#links, film);
      if (!weld || film.result || markEntry(this.#tank, film.key).dismissed) continue;
      if (weld !== this.#links.bySeam.get(film.seam) && film.junction) atJunctions.push([film, weld, along]);
      else if (!isAhead(this.#links, film)) this.#give(film, this.#open(weld)[0]);
    }
    for (const [film, across, along] of atJunctions) {
      const open = this.#open(across);
      const isLeft = open.length > this.#filmsAlong(across);
      this.#give(film, isLeft ? open[0] : along && this.#open(along)[0]);
    }
    for (const film of films) this.#showReject(film);
  }

  /** Those of a junction whose horizontal seam isn't welded yet take what all others leave, the ones beside a reject too. */
  bindAhead(films: readonly OpenMark[]): void {
    for (const film of films) {
      const [weld] = weldsUnder(this.#links, film);
      if (!weld || film.result || !isAhead(this.#links, film) || markEntry(this.#tank, film.key).dismissed) continue;
      this.#give(film, this.#open(weld)[0]);
    }
  }

  /** Where both welds report one film, a reject that no other film is left for is what it has shown. */
  #showReject(film: OpenMark): void {
    const [, along] = weldsUnder(this.#links, film);
    const { dismissed, resultId } = markEntry(this.#tank, film.key);
    if (!along || film.result?.result !== 'accept' || dismissed || resultId) return;
    this.#give(
      film,
      this.#open(along).find(({ result }) => result === 'reject'),
    );
  }

  /** What belongs to the film, as long as it is there. */
  #own(film: OpenMark): NdtResult | undefined {
    const resultId = this.#settled.get(film.key);
    if (!resultId) return undefined;
    return weldsAt(this.#links, film)
      .flatMap(({ ndt }) => ndt)
      .find(({ id }) => id === resultId);
  }

  #give(film: OpenMark, result: NdtResult | undefined): void {
    if (!result) return;
    film.result = result;
    this.#taken.add(result.id);
  }

  /** The oldest one first. */
  #open(weld: WeldRecord): NdtResult[] {
    const waiting = this.#waiting.get(weld) ?? filmResults(weld);
    this.#waiting.set(weld, waiting);
    return waiting.filter(({ id }) => !this.#taken.has(id));
  }
}

/**
 * All other examinations are one for the whole weld: a reject counts before anything else. Some come after a repair. What a
 * repair asks for once more, VT always, counts only when it is done again.
 */
export function examinationOf(weld: WeldRecord | undefined, method: string): NdtResult | undefined {
  const found = weld?.ndt.filter((one) => one.method === method) ?? [];
  const atFirst = found.filter(({ cycle }) => cycle === 0);
  const first = (result: NdtResult['result']) => atFirst.find((one) => one.result === result);
  const known = first('reject') ?? first('accept') ?? found.findLast(({ cycle }) => cycle > 0) ?? atFirst[0];
  if (!weld || currentCycle(weld) === 0 || !isDone(standingOf(weld, method, known))) return known;

  const latest = found.findLast(({ cycle }) => cycle === currentCycle(weld));
  const isAsked = latest?.result === 'reject' || requiredMethods(weld).some((one) => one === method);
  if (latest?.result === 'accept' || !isAsked) return known;
  const verdict = found.findLast(({ result }) => result !== 'pending');
  return verdict?.result === 'reject' ? verdict : latest;
}

type Standing = Exclude<MarkStatus, 'dismissed'>;

export function standingOf(weld: WeldRecord | undefined, method: string, result: NdtResult | undefined): Standing {
  if (!isWeldedRec(weld)) return 'planned';
  if (!result) return 'due';
  if (result.result === 'pending') return 'taken';
  if (result.result === 'accept') return 'accept';
  return retestOf(weld, method, result)?.result === 'accept' ? 'repaired' : 'reject';
}

/**
 * The last examination of what the result had rejected. Where that is in order, films that were taken only after the repair
 * say nothing of it, nor do those that are still to be evaluated: they lie elsewhere.
 */
export function retestOf(weld: WeldRecord, method: string, result: NdtResult): NdtResult | undefined {
  const { ndt } = weld;
  const later = ndt
    .slice(ndt.indexOf(result) + 1)
    .filter((one) => one.cycle > 0 && (one.method === method || one.method === result.method));
  const elsewhere = filmResults(weld);
  const last = later.findLast((one) => one.result !== 'pending' || !elsewhere.includes(one));
  if (last?.result !== 'accept') return last;
  return later.findLast((one) => one.result === 'accept' && !elsewhere.includes(one)) ?? last;
}

/** Whether what was rejected last is repaired, and nobody has said since how that came out. */
export function awaitsRetest(weld: WeldRecord, method: string, result: NdtResult): boolean {
  const retest = retestOf(weld, method, result);
  return currentCycle(weld) > (retest?.result === 'reject' ? retest : result).cycle;
}

export const isDone = (status: MarkStatus): boolean => status === 'accept' || status === 'repaired';

/** With whatever result. Of a seam whose segments are welded one by one, each of them: a rejected one says nothing of the others. */
export function isExamined({ seam, status, bySegment }: Pick<PlannedMark, 'seam' | 'status' | 'bySegment'>): boolean {
  const isEnded = (one: MarkStatus) => isDone(one) || one === 'reject';
  if (!bySegment || status !== 'reject') return isEnded(status);
  const isWhole = bySegment.get(seam) !== 'planned'; // then segments that are only listed are welded with it
  return [...bySegment].every(([key, one]) => isEnded(one) || (one === 'planned' && (isWhole || key === seam)));
}

/** Of an examination of the whole seam whose segments are welded one by one. */
export function standingOfAll(standings: readonly MarkStatus[]): Standing {
  if (standings.includes('reject')) return 'reject';
  if (standings.every((one) => one === 'planned')) return 'planned';
  if (!standings.every(isDone)) return 'due';
  return standings.includes('repaired') ? 'repaired' : 'accept';
}
