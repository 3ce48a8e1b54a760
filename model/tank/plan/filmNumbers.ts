// Films are numbered seam by seam, segment by segment and junction by junction. A number that is settled stays.
import type { Change } from '#model/change.ts';
import { byText } from '#model/collation.ts';
import { isRecord } from '#model/read.ts';
import { isFilm } from '../marks/films.ts';
import type { DraftMark } from '../marks/plannedMark.ts';
import { orderedOn } from '../marks/storedMarks.ts';
import { seamByKey, segmentByKey } from '../plates/layoutIndex.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import { tankKey, wholeSeam } from '../record/keys.ts';
import type { NdtMark } from '../record/ndtMark.ts';
import type { MarkStateEntry, TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { endOf, type OpenMark, posOf } from './markPlaces.ts';
import { placedOn } from './storedDrafts.ts';

/** Spots that are a share of many seams: they go from one seam to another as more is welded. */
const SHARED = /^auto:(?:(?:620:)?(?:[vh]g|vj)|en:(?:V1|Vr|H):\d+:[≤>\d])/;
const isShared = ({ key }: OpenMark) => SHARED.test(key);

export function numberFilms(
  tank: TankDefinition,
  layout: TankLayout,
  seam: LayoutSeam,
  marks: readonly OpenMark[],
  written: WrittenFilms,
): void {
  const films = marks.filter(isFilm).sort((a, b) => posOf(a) - posOf(b) || byText(a.key, b.key));
  for (const film of films) nameJunction(layout, seam, film);
  const codes = new Map(films.map((film) => [film, codeOn(tank, layout, seam, film)]));
  const given = new Set<string>();
  /** Another film may bear it from when its seam had the code that this one has now. */
  const isFree = (film: OpenMark, number: number) => {
    const filmId = `${codes.get(film)}/${number}`;
    return !given.has(filmId) && (written.get(filmId) ?? film.key) === film.key;
  };
  const give = (film: OpenMark, number: number) => {
    film.filmNo = number;
    given.add(`${codes.get(film)}/${number}`);
  };

  // One that comes from another seam brings its number along. Here it may be written on a film already.
  const rankOf = (film: OpenMark) => {
    const isWritten = film.result !== undefined && markEntry(tank, film.key).taken?.result === film.result.id;
    return (isWritten ? 0 : film.result ? 2 : 4) + Number(isShared(film));
  };
  for (const film of films.toSorted((a, b) => rankOf(a) - rankOf(b))) {
    const settled = settledNumber(tank, film);
    if (settled !== undefined && isFree(film, settled)) give(film, settled);
  }
  for (const film of films) {
    if (film.filmNo !== undefined) continue;
    let number = 1;
    while (!isFree(film, number)) number++;
    give(film, number);
  }
}

/** A junction that has a code of its own numbers its films itself. */
export function nameJunction({ junctionCodes }: TankLayout, seam: LayoutSeam, film: OpenMark): void {
  const junction = tankKey.junction(seam.key, endOf(seam, film));
  if (film.junction && seam.kind === 'V' && junctionCodes?.has(junction)) film.junctionId = junction;
}

/** The member of a mark's state that keeps the number of its film. */
export const numberField = ({ junctionId }: Pick<OpenMark, 'junctionId'>) => (junctionId ? 'jfilm' : 'film');

/** A film that was taken has one number. */
export function numberOf({ junctionId, filmNo, result }: OpenMark): Change<MarkStateEntry> {
  if (!result) return { [numberField({ junctionId })]: filmNo };
  return junctionId ? { jfilm: filmNo, film: undefined } : { film: filmNo, jfilm: undefined };
}

/** Where it stands is said by the codes of today; what was written on a film that was taken goes by those of then. */
function settledNumber(tank: TankDefinition, film: OpenMark): number | undefined {
  const entry = markEntry(tank, film.key);
  const isTaken = film.result !== undefined && entry.taken?.result === film.result.id;
  const stored = entry[numberField(film)] ?? (isTaken ? (entry.film ?? entry.jfilm) : undefined);
  return stored !== undefined && Number.isInteger(stored) && stored > 0 ? stored : undefined;
}

/**
 * The keys of the marks by what is written on the films that were taken, whether or not their weld or their seam is still there,
 * and what is to be written on those that requests ask for.
 */
export type WrittenFilms = ReadonlyMap<string, string>;

const GONE = 'gone:';

export function writtenFilms(
  tank: TankDefinition,
  layout: TankLayout,
  taken: ReadonlyMap<string, TakenFilm>,
): WrittenFilms {
  const written = new Map<string, string>();
  const add = (filmId: string, key: string) => void (written.has(filmId) || written.set(filmId, key));
  const addFilm = ({ film, jfilm, taken: one }: MarkStateEntry, key: string) => {
    for (const number of [film, jfilm]) if (one?.code && number !== undefined) add(`${one.code}/${number}`, key);
  };
  for (const key of taken.keys()) addFilm(markEntry(tank, key), key);
  for (const [key, entry] of markEntries(tank)) if (!taken.has(key)) addFilm(entry, key);
  // Another mark may have their keys by now.
  for (const orphan of tank.orphans ?? []) {
    const markState = isRecord(orphan) && isRecord(orphan.markState) ? orphan.markState : {};
    for (const [key, entry] of markEntries({ markState })) addFilm(entry, `${GONE}${key}`);
  }
  for (const [place, marks] of orderedOn(tank.seamData))
    for (const mark of marks) {
      const { film } = markEntry(tank, mark.key);
      const code = film === undefined || taken.has(mark.key) ? undefined : codeOfPlace(layout, place, mark);
      if (code !== undefined) add(`${code}/${film}`, mark.key);
    }
  return written;
}

/** The code by which a film is numbered that a request asks for on that seam or segment. */
function codeOfPlace(layout: TankLayout, key: string, mark: NdtMark): string | undefined {
  const seam = seamByKey(layout).get(wholeSeam(key));
  return seam && codeAsked(layout, placedOn(layout, seam, key, mark));
}

export const codeAsked = (layout: TankLayout, { seam, seg = '' }: Pick<DraftMark, 'seam' | 'seg'>): string =>
  (segmentByKey(layout).get(seg) ?? seamByKey(layout).get(seam))?.code ?? '';

/** The code of its seam, segment or junction. A film that was taken keeps the one of then, whichever report a user has chosen. */
export function codeOn(tank: TankDefinition, layout: TankLayout, seam: LayoutSeam, film: OpenMark): string {
  const { taken, resultId } = markEntry(tank, film.key);
  if (taken?.code && film.result && [taken.result, resultId].includes(film.result.id)) return taken.code;
  const segment = segmentByKey(layout).get(film.seg ?? '');
  const own = segment?.seam === seam.key ? segment.code : undefined; // a junction names the segment that it crosses
  const code = film.junctionId ? layout.junctionCodes?.get(film.junctionId) : own;
  return code ?? seam.code;
}

/** What is written on the film: "V1-03/2". A film of a repaired weld says so. */
export const filmIdOf = (
  tank: TankDefinition,
  layout: TankLayout,
  seam: LayoutSeam,
  film: OpenMark,
  isRepaired: boolean,
): string => `${codeOn(tank, layout, seam, film)}/${film.filmNo}${isRepaired ? '-R1' : ''}`;

export const codeOfFilm = (filmId: string): string => filmId.slice(0, filmId.lastIndexOf('/'));
