// Which result of its weld a mark has got, and how it stands with it. A weld lists its films only by their date: they go to
// its spots one by one, the oldest to the first spot, unless a user has chosen otherwise.
import { byText } from '#model/collation.ts';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isWeldedRec } from '../links/weldWork.ts';
import { isFilmMethod } from '../marks/films.ts';
import type { DraftMark, MarkStatus } from '../marks/plannedMark.ts';
import { markEntry } from '../record/entries.ts';
import type { MarkStateEntry } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import type { OpenMark } from './markPlaces.ts';

/** The weld of the mark's segment, when that is welded by itself. A film of a junction belongs to the horizontal seam. */
export const weldUnder = ({ bySeam }: TankLinks, { seg, seam }: DraftMark): WeldRecord | undefined =>
  (seg && bySeam.get(seg)) || bySeam.get(seam);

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

/** The result that a mark keeps: the one that a user has chosen, or that it has got before. */
export const settledResult = ({ resultId, result }: MarkStateEntry): string | undefined => resultId || result;

export class FilmResults {
  readonly #tank: TankDefinition;
  readonly #links: TankLinks;
  readonly #waiting = new Map<WeldRecord, NdtResult[]>();
  readonly #given: Set<string>;

  /** `settled` are the ids of the results that marks keep. Nobody else gets them. */
  constructor(tank: TankDefinition, links: TankLinks, settled: Iterable<string>) {
    this.#tank = tank;
    this.#links = links;
    this.#given = new Set(settled);
  }

  /** Gives the films their results in their order. */
  bind(films: readonly OpenMark[]): void {
    for (const film of films) {
      const weld = weldUnder(this.#links, film);
      const entry = markEntry(this.#tank, film.key);
      const settled = settledResult(entry);
      const own = weld?.ndt.find(({ id }) => id === settled);
      const result = own ?? (weld && !entry.dismissed ? this.#next(weld) : undefined);
      if (!result) continue;
      film.result = result;
      this.#given.add(result.id);
    }
  }

  /** The oldest one that is left. */
  #next(weld: WeldRecord): NdtResult | undefined {
    const waiting = this.#waiting.get(weld) ?? filmResults(weld);
    this.#waiting.set(weld, waiting);
    return waiting.find(({ id }) => !this.#given.has(id));
  }
}

/** All other examinations are one for the whole weld: a reject counts before anything else. Some come after a repair. */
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
