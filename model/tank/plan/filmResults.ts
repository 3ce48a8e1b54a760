// Which result of its weld a film has got. A weld lists its films only by their date: they go to its spots one by one, the oldest to
// the first spot, unless a user has chosen otherwise.
import { byText } from '#model/collation.ts';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isFilmMethod } from '../marks/films.ts';
import type { DraftMark } from '../marks/plannedMark.ts';
import { type Examination, type FilmOwners, filmExaminations } from '../marks/weldFilms.ts';
import { markEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';
import type { OpenMark } from './markPlaces.ts';
import { isAhead, isEarlier, isOlder, isSince, resultAt, weldsUnder } from './markResults.ts';

const byDate = (a: NdtResult, b: NdtResult) =>
  a.cycle - b.cycle || byText(a.date ?? '', b.date ?? '') || byText(a.id, b.id);

interface SharedResults {
  /** The ids of results that belong to a mark, by its key. Nobody else gets them. */
  settled: ReadonlyMap<string, string>;
  /** The ids of results by which the other weld of a junction has reported the same film. */
  twins: readonly string[];
  owners: FilmOwners;
  /** How many films lie on a horizontal seam's weld, without those of its junctions. */
  filmsAlong(weld: WeldRecord): number;
}

export class FilmResults {
  readonly #tank: TankDefinition;
  readonly #links: TankLinks;
  readonly #shared: SharedResults;
  readonly #films = new Map<WeldRecord, readonly Examination[]>();
  readonly #waiting = new Map<WeldRecord, readonly NdtResult[]>();
  readonly #taken: Set<string>;
  /** The results by the keys of their marks. */
  readonly #given = new Map<string, NdtResult>();

  constructor(tank: TankDefinition, links: TankLinks, shared: SharedResults) {
    this.#tank = tank;
    this.#links = links;
    this.#shared = shared;
    this.#taken = new Set([...shared.settled.values(), ...shared.twins]);
  }

  /**
   * Gives the films of a seam their results. Those that lie on two welds take what the others leave, once both are welded: before
   * that, no film can have shown how they meet. What a request asks for waits for its own answer.
   */
  bind(films: readonly OpenMark[]): void {
    for (const film of films) this.#give(film, this.#own(film));
    const atJunctions: OpenMark[] = [];
    for (const film of films) {
      const { dismissed, taken } = markEntry(this.#tank, film.key);
      if (film.result || dismissed || taken?.result === '' || isAhead(this.#links, film)) continue;
      const [weld] = weldsUnder(this.#links, film);
      if (film.junction && weld !== this.#links.bySeam.get(film.seam)) atJunctions.push(film);
      else if (weld) this.#give(film, this.#open(weld, film)[0]);
    }
    for (const film of atJunctions) {
      const [across, along] = weldsUnder(this.#links, film);
      const open = across ? this.#open(across, film) : [];
      const isLeft = across && open.length > this.#shared.filmsAlong(across);
      this.#give(film, isLeft ? open[0] : along && this.#open(along, film)[0]);
    }
  }

  filmsOf(weld: WeldRecord): readonly Examination[] {
    const films = this.#films.get(weld) ?? filmExaminations(weld, this.#shared.owners);
    this.#films.set(weld, films);
    return films;
  }

  /** Whether the result belongs to a film at one place, or to another mark. */
  isSpot({ id }: NdtResult, key: string): boolean {
    return this.#taken.has(id) && this.#shared.settled.get(key) !== id;
  }

  /** The oldest rejected film of a weld for which no mark is left. */
  reject(weld: WeldRecord): NdtResult | undefined {
    return this.#open(weld).find((one) => one.result === 'reject');
  }

  /** What belongs to the film, as long as it is there. */
  #own(film: OpenMark): NdtResult | undefined {
    const resultId = this.#shared.settled.get(film.key);
    const result = resultId && resultAt(this.#links, film, resultId);
    return result && isFilmMethod(result.method) ? result : undefined;
  }

  #give(film: OpenMark, result: NdtResult | undefined): void {
    if (result) this.give(film, result);
  }

  give(film: OpenMark, result: NdtResult): void {
    film.result = result;
    // A radiograph in place of a scan is numbered and listed like any other.
    if (result.method === 'RT') film.method = 'RT';
    this.#taken.add(result.id);
    this.#given.set(film.key, result);
  }

  /** What can have shown the mark, the oldest one first. */
  #open(weld: WeldRecord, mark?: DraftMark): NdtResult[] {
    const waiting =
      this.#waiting.get(weld) ??
      this.filmsOf(weld)
        .map(({ first }) => first)
        .sort(byDate);
    this.#waiting.set(weld, waiting);
    const canShow = (result: NdtResult) =>
      !mark || (!isOlder(this.#links, mark, result) && this.#isSinceAsked(weld, mark, result));
    return waiting.filter((result) => !this.#taken.has(result.id) && canShow(result));
  }

  /** What a reject or a user asks for is answered by no film that was there before. */
  #isSinceAsked({ ndt }: WeldRecord, { parent = '', source }: DraftMark, result: NdtResult): boolean {
    const { date = '', requestNo } = result;
    if (!isSince(source, result)) return false;
    const reject = this.#given.get(parent);
    if (!reject) return true;
    if (isEarlier(result, reject)) return false;
    // A weld lists its results in the order in which they were entered.
    if (ndt.includes(reject)) return ndt.indexOf(result) > ndt.indexOf(reject);
    // Films of one request and one day were taken before anybody knew of a reject.
    return !date || requestNo === undefined || requestNo !== reject.requestNo || date !== reject.date;
  }
}
