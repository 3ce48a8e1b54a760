// How lists tell what a film is for and where it lies.
import type { Language } from '#model/language.ts';
import { inPercent, shortNumber } from '#model/rounding.ts';
import { reasonLabel } from '../marks/markLabels.ts';
import type { FilmRow } from './filmRows.ts';

export const filmReason = ({ mark }: FilmRow, language: Language): string => reasonLabel(mark)[language];

/** In mm along its seam. Empty when nobody has said. */
export const filmPlace = ({ kind, pos }: FilmRow, language: Language): string =>
  kind === 'full' ? inPercent(100, language) : pos === undefined ? '' : shortNumber(pos, 0);

/** The reports of a film; where it was repaired, the one that rejected it and the one that accepted it then. */
export const filmReports = ({ mark: { result, retest } }: Pick<FilmRow, 'mark'>): string =>
  [...new Set([result?.reportNo, retest?.reportNo])].filter(Boolean).join(' → ');
