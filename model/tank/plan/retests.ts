// Where several films of a weld were rejected, people say which of them a film after the repair shows.
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { isFilm, isFilmMethod } from '../marks/films.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { isRepairedBy } from '../marks/weldFilms.ts';

/** Whether the film was taken after the repair of what was found last at the place of the mark. */
export function isRetestOf({ resultId = '', again = [] }: PlannedMark, film: NdtResult, weld: WeldRecord): boolean {
  const earlier = weld.ndt.filter(({ id, cycle }) => cycle < film.cycle && (id === resultId || again.includes(id)));
  const last = earlier.toSorted((a, b) => a.cycle - b.cycle).at(-1);
  return resultId !== film.id && last !== undefined && isRepairedBy(weld, film.cycle, last);
}

export interface Retest {
  film: NdtResult;
  /** All that it may show. */
  marks: readonly PlannedMark[];
  /** What it shows. */
  mark: PlannedMark | undefined;
}

/** The films after repairs for which there is a choice. */
export function retestsOf({ marks }: Pick<RulePlan, 'marks'>, weld: WeldRecord): Retest[] {
  const { ndt } = weld;
  const later = ndt.filter(({ cycle, method }) => cycle > 0 && isFilmMethod(method));
  const films =
    later.length > 0 ? marks.filter((mark) => isFilm(mark) && ndt.some(({ id }) => id === mark.resultId)) : [];
  return later.flatMap((film) => {
    const places = films.filter((mark) => isRetestOf(mark, film, weld));
    return places.length < 2 ? [] : { film, marks: places, mark: places.find(({ again }) => again?.includes(film.id)) };
  });
}
