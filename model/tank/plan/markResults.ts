// On which welds a mark lies, and whether their results can be about it.
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isWeldedRec } from '../links/weldWork.ts';
import { isFilmMethod } from '../marks/films.ts';
import type { DraftMark, MarkStatus, PlannedMark } from '../marks/plannedMark.ts';
import type { Standing } from '../marks/weldFilms.ts';
import type { MarkSource } from '../record/ndtMark.ts';
import type { TakenFilm } from '../record/seamEntry.ts';
import type { OpenMark } from './markPlaces.ts';

/** The weld of a mark's segment when that is welded by itself, else that of its seam. */
export const weldUnder = (
  { bySeam }: TankLinks,
  { seg, seam }: Pick<DraftMark, 'seg' | 'seam'>,
): WeldRecord | undefined => (seg && bySeam.get(seg)) || bySeam.get(seam);

/** The weld of the horizontal seam at a junction, or of its segment there. */
const weldAcross = ({ bySeam }: TankLinks, { seg = '', hSeam = '' }: DraftMark): WeldRecord | undefined =>
  bySeam.get(seg) ?? bySeam.get(hSeam);

/** What lies there: at a junction both welds, that of the horizontal seam first. */
export const weldsThere = (links: TankLinks, mark: DraftMark): readonly (WeldRecord | undefined)[] =>
  mark.junction ? [weldAcross(links, mark), links.bySeam.get(mark.seam)] : [weldUnder(links, mark)];

/**
 * The welds from which a mark takes its result. A film of a junction lies on two, that of the horizontal seam first: its
 * report names one of them.
 */
export function weldsUnder(links: TankLinks, mark: DraftMark): readonly WeldRecord[] {
  const both = mark.junction ? weldsThere(links, mark).filter(isWeldedRec) : [];
  const weld = weldUnder(links, mark);
  return both.length > 0 ? both : weld ? [weld] : [];
}

/**
 * The welds on which the mark may be. A long seam may be examined as a whole before its segments get welds of their
 * own.
 */
function weldsAt(links: TankLinks, mark: DraftMark): readonly WeldRecord[] {
  const wholes = [mark.seam, mark.hSeam ?? ''].flatMap((key) => links.bySeam.get(key) ?? []);
  return wholes.length > 0 ? [...weldsUnder(links, mark), ...wholes] : weldsUnder(links, mark);
}

/** The weld that says how the mark stands. */
export function weldExamined(links: TankLinks, mark: OpenMark): WeldRecord | undefined {
  const { result } = mark;
  return (result && weldsAt(links, mark).find(({ ndt }) => ndt.includes(result))) ?? weldUnder(links, mark);
}

/** The film of a junction of which one weld isn't there yet. */
export const isAhead = (links: TankLinks, mark: DraftMark): boolean =>
  Boolean(mark.junction && mark.hSeam) && !weldsThere(links, mark).every((weld) => isWeldedRec(weld));

/** A film that is older than the other weld of a junction has not shown how they meet. */
export const isOlder = (links: TankLinks, mark: DraftMark, result: NdtResult): boolean =>
  Boolean(mark.junction && result.date) &&
  weldsUnder(links, mark).some(({ ndt, date }) => !ndt.includes(result) && date > (result.date ?? ''));

export const resultAt = (links: TankLinks, mark: DraftMark, resultId: string): NdtResult | undefined =>
  weldsAt(links, mark)
    .flatMap(({ ndt }) => ndt)
    .find(({ id }) => id === resultId);

/** A result that is about another cycle or method by now speaks of something else than the film. */
const isAsTaken = ({ cycle, method }: NdtResult, film: TakenFilm) => cycle === film.cycle && isFilmMethod(method);

function resultOf(links: TankLinks, mark: DraftMark, film: TakenFilm): NdtResult | undefined {
  const result = resultAt(links, mark, film.result);
  return result && isAsTaken(result, film) ? result : undefined;
}

/** The result of a film that has got another cycle or method, perhaps by mistake. */
export function retypedResult(links: TankLinks, mark: DraftMark, film: TakenFilm): NdtResult | undefined {
  const result = resultAt(links, mark, film.result);
  return result && !isAsTaken(result, film) ? result : undefined;
}

export function isFilmOf(links: TankLinks, mark: DraftMark, film: TakenFilm): boolean {
  const result = resultOf(links, mark, film);
  return result !== undefined && !isOlder(links, mark, result) && !isOfAnother(links, mark, film);
}

/** Whether all that lies there was surely welded when the film was taken. */
export function isAfterWelding(links: TankLinks, mark: DraftMark, resultId: string): boolean {
  const { date: day = '' } = resultAt(links, mark, resultId) ?? {};
  return weldsThere(links, mark).every(
    (weld) => weld?.date && (hasResult(weld, resultId) ? weld.date <= day : weld.date < day),
  );
}

/** Whether the film of a junction is older than one of its welds. */
export function isFromBefore(links: TankLinks, mark: DraftMark, film: TakenFilm): boolean {
  const result = resultOf(links, mark, film);
  return result !== undefined && (isOlder(links, mark, result) || isOfAnother(links, mark, film));
}

/** The welds of the seam at a junction with which its film was not reported. */
function weldsAcross({ bySeam }: TankLinks, { seam, seg = '', hSeam = '' }: DraftMark, resultId: string): WeldRecord[] {
  const keys = hasResult(bySeam.get(seam), resultId) ? [seg, hSeam] : [seam];
  return keys.flatMap((key) => bySeam.get(key) ?? []);
}

/** The other weld that the film of a junction shows. */
export const weldShown = (links: TankLinks, mark: DraftMark, resultId: string): string | undefined =>
  mark.junction ? weldsAcross(links, mark, resultId).find(isWeldedRec)?.id : undefined;

/** Whether the other weld that the film has shown lies at the junction of the mark. */
export const isAcross = (links: TankLinks, mark: DraftMark, { result, across }: TakenFilm): boolean =>
  across === undefined || weldsAcross(links, mark, result).some(({ id }) => id === across);

/** Whether another weld lies across the junction by now than the film has shown, or that seam is gone. */
export function isOfAnother(links: TankLinks, mark: DraftMark, { result, across }: TakenFilm): boolean {
  if (!mark.junction || across === undefined) return false;
  const welds = weldsAcross(links, mark, result);
  return across === '' || !mark.hSeam || (welds.length > 0 && welds.every(({ id }) => id !== across));
}

export const hasResult = (weld: WeldRecord | undefined, resultId: string): boolean =>
  weld?.ndt.some(({ id }) => id === resultId) ?? false;

export const isResultOf = (links: TankLinks, mark: DraftMark, resultId: string): boolean =>
  weldsAt(links, mark).some((weld) => hasResult(weld, resultId));

/** By the days of both. */
export const isEarlier = ({ date }: NdtResult, other: NdtResult): boolean => Boolean(date && date < (other.date ?? ''));

/** The day on which somebody has asked for an examination; empty where a rule does. */
export const dayOf = ({ at = '' }: MarkSource): string => at.slice(0, 10);

/** Whether the result can answer what somebody has asked for: no examination does that was there before. */
export const isSince = (source: MarkSource, { id, date = '' }: NdtResult): boolean =>
  !(date && date < dayOf(source)) && !source.films?.includes(id);

/** The weld with the results alone that can answer what somebody has asked for. */
export function sinceAsked(weld: WeldRecord, source: MarkSource): WeldRecord {
  const ndt = weld.ndt.filter((result) => isSince(source, result));
  return ndt.length === weld.ndt.length ? weld : { ...weld, ndt };
}

export const isDone = (status: MarkStatus): boolean => status === 'accept' || status === 'repaired';

/** With whatever result. Of a seam whose segments are welded one by one, each of them: a rejected one says nothing of the others. */
export function isExamined({ seam, status, bySegment }: Pick<PlannedMark, 'seam' | 'status' | 'bySegment'>): boolean {
  const isEnded = (one: MarkStatus) => isDone(one) || one === 'reject';
  if (!bySegment || status !== 'reject') return isEnded(status);
  const isWhole = bySegment.get(seam) !== 'planned'; // then segments that are only listed are welded with it
  return [...bySegment].every(([key, one]) => isEnded(one) || (one === 'planned' && (isWhole || key === seam)));
}

/** How an examination of the whole seam stands whose segments are welded one by one. */
export function standingOfAll(standings: readonly MarkStatus[]): Standing {
  if (standings.includes('reject')) return 'reject';
  if (standings.every((one) => one === 'planned')) return 'planned';
  if (!standings.every(isDone)) return 'due';
  return standings.includes('repaired') ? 'repaired' : 'accept';
}
