// Films are numbered seam by seam, segment by segment and junction by junction. A number that is settled stays.
import { byText } from '#model/collation.ts';
import { isFilm } from '../marks/films.ts';
import { segmentByKey } from '../plates/layoutIndex.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';
import { markEntry } from '../record/entries.ts';
import { tankKey } from '../record/keys.ts';
import type { TankDefinition } from '../record/tank.ts';
import { endOf, type OpenMark, posOf } from './markPlaces.ts';

export function numberFilms(
  tank: TankDefinition,
  { junctionCodes }: TankLayout,
  seam: LayoutSeam,
  marks: readonly OpenMark[],
): void {
  const films = marks.filter(isFilm).sort((a, b) => posOf(a) - posOf(b) || byText(a.key, b.key));
  const taken = new Map<string, Set<number>>();
  const numbersBeside = (film: OpenMark) => {
    const scope = film.junctionId ?? (seam.kind === 'H' && film.seg ? film.seg : seam.key);
    const numbers = taken.get(scope) ?? new Set();
    taken.set(scope, numbers);
    return numbers;
  };
  const give = (film: OpenMark, number: number) => {
    film.filmNo = number;
    numbersBeside(film).add(number);
  };

  for (const film of films)
    if (junctionCodes && film.junction && seam.kind === 'V')
      film.junctionId = tankKey.junction(seam.key, endOf(seam, film));
  for (const film of films) {
    const settled = settledNumber(tank, film);
    if (settled !== undefined && !numbersBeside(film).has(settled)) give(film, settled);
  }
  for (const film of films) {
    if (film.filmNo !== undefined) continue;
    let number = 1;
    while (numbersBeside(film).has(number)) number++;
    give(film, number);
  }
}

/** The member of a mark's state that keeps the number of its film. */
export const numberField = ({ junctionId }: Pick<OpenMark, 'junctionId'>) => (junctionId ? 'jfilm' : 'film');

export function settledNumber(tank: TankDefinition, film: OpenMark): number | undefined {
  const stored = markEntry(tank, film.key)[numberField(film)];
  return stored !== undefined && Number.isInteger(stored) && stored > 0 ? stored : undefined;
}

/** What is written on the film: "V1-03/2". A film of a repaired weld says so. */
export function filmIdOf(layout: TankLayout, seam: LayoutSeam, film: OpenMark, isRepaired: boolean): string {
  const segment = seam.kind === 'H' && film.seg ? segmentByKey(layout).get(film.seg) : undefined;
  const code = film.junctionId ? layout.junctionCodes?.get(film.junctionId) : segment?.code;
  return `${code ?? seam.code}/${film.filmNo}${isRepaired ? '-R1' : ''}`;
}
