// The length of a film, in millimetres.
import type { TankDefinition } from '../record/tank.ts';

export const FILM = 150;
export const FILM_EN = 400;
export const FILM_620 = 152;

const BY_STANDARD: Readonly<Record<TankDefinition['standard'], number>> = {
  API650: FILM,
  EN14015: FILM_EN,
  API620: FILM_620,
};

/** The length of film for a spot for which no rule names another. */
export const filmFor = ({ standard }: Pick<TankDefinition, 'standard'>): number => BY_STANDARD[standard];

export const isFilmMethod = (method: string): boolean => method === 'RT' || method === 'UT';

/** Only films, and scans that stand in for them, are numbered and take the results of a weld one by one. */
export const isFilm = ({ method, extent }: { method: string; extent: 'spot' | 'full' }): boolean =>
  extent === 'spot' && isFilmMethod(method);
