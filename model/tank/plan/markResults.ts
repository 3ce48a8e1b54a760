// Which result of its weld a mark has got, and how it stands with it. A weld lists its films only by their date: they go to
// its spots one by one, the oldest to the first spot, unless a user has chosen otherwise.
import { byText } from '../../collation.ts';
import type { NdtResult, WeldRecord } from '../../weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isWeldedRec } from '../links/weldWork.ts';
import type { DraftMark, MarkStatus } from '../marks/plannedMark.ts';
import { markEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';

/** Of its segment, when that is welded by itself. */
export const weldUnder = ({ bySeam }: TankLinks, { seg, seam }: DraftMark): WeldRecord | undefined =>
  (seg && bySeam.get(seg)) || bySeam.get(seam);

const byDate = (a: NdtResult, b: NdtResult) => byText(a.date ?? '', b.date ?? '') || byText(a.id, b.id);

export class FilmResults {
  readonly #tank: TankDefinition;
  readonly #links: TankLinks;
  readonly #waiting = new Map<WeldRecord, NdtResult[]>();
  readonly #taken: Set<string>;

  /** `chosen`: the ids of results that users have given to a mark. Nobody else gets them. */
  constructor(tank: TankDefinition, links: TankLinks, chosen: Iterable<string>) {
    this.#tank = tank;
    this.#links = links;
    this.#taken = new Set(chosen);
  }

  /** The result of a film. */
  take(mark: DraftMark): NdtResult | undefined {
    const weld = weldUnder(this.#links, mark);
    if (!weld) return undefined;
    const { resultId, dismissed } = markEntry(this.#tank, mark.key);
    const chosen = resultId && weld.ndt.find(({ id }) => id === resultId);
    const found = chosen || (dismissed ? undefined : this.#next(weld));
    if (found) this.#taken.add(found.id);
    return found;
  }

  #next(weld: WeldRecord): NdtResult | undefined {
    const known = this.#waiting.get(weld);
    const isFirst = ({ method, cycle }: NdtResult) => cycle === 0 && (method === 'RT' || method === 'UT');
    const waiting = known ?? weld.ndt.filter(isFirst).sort(byDate);
    if (!known) this.#waiting.set(weld, waiting);
    return waiting.find(({ id }) => !this.#taken.has(id));
  }
}

/** All other examinations are one for the whole weld: a reject counts before anything else. */
export function examinationOf(weld: WeldRecord | undefined, method: string): NdtResult | undefined {
  const found = weld?.ndt.filter((one) => one.method === method && one.cycle === 0) ?? [];
  const first = (result: NdtResult['result']) => found.find((one) => one.result === result);
  return first('reject') ?? first('accept') ?? found[0];
}

type Standing = Exclude<MarkStatus, 'dismissed'>;

export function standingOf(weld: WeldRecord | undefined, method: string, result: NdtResult | undefined): Standing {
  if (!isWeldedRec(weld)) return 'planned';
  if (!result) return 'due';
  if (result.result === 'pending') return 'taken';
  if (result.result === 'accept') return 'accept';
  const after = weld.ndt.findLast((one) => one.cycle > 0 && (one.method === method || one.method === result.method));
  return after?.result === 'accept' ? 'repaired' : 'reject';
}

export const isDone = (status: MarkStatus): boolean => status === 'accept' || status === 'repaired';

/** Of an examination of the whole seam whose segments are welded one by one. */
export function standingOfAll(standings: readonly MarkStatus[]): Standing {
  if (standings.includes('reject')) return 'reject';
  if (standings.every((one) => one === 'planned')) return 'planned';
  if (!standings.every(isDone)) return 'due';
  return standings.includes('repaired') ? 'repaired' : 'accept';
}
