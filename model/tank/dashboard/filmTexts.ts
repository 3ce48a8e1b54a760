// How lists tell what a film is for and where it lies.
import type { Language } from '#model/language.ts';
import { inPercent, shortNumber } from '#model/rounding.ts';
import { ROLE_LABEL, SOURCE_KIND_LABEL } from '../marks/markLabels.ts';
import type { FilmRow } from './filmRows.ts';

/** The role of the film, such as a T joint. Without one, who has asked for it. */
export const filmReason = ({ mark: { role, source } }: Pick<FilmRow, 'mark'>, language: Language): string =>
  (role ? ROLE_LABEL[role] : SOURCE_KIND_LABEL[source.kind])[language];

/** In mm along its seam. Empty when nobody has said. */
export const filmPlace = ({ kind, pos }: FilmRow, language: Language): string =>
  kind === 'full' ? inPercent(100, language) : pos === undefined ? '' : shortNumber(pos, 0);
