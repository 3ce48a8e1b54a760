/*
 * Sorts a mark into one of three kinds by its extent and junction, and names each kind in two
 * languages. Full extent is tested first, so a full mark that also has a junction counts as full.
 */
import type { Bilingual } from '#model/language.ts';
import type { NdtMark } from '../record/ndtMark.ts';

export type MarkKind = 'spot' | 'junction' | 'full';

/** A local film, a film across a T-junction, or the whole seam. */
export const markKind = ({ extent, junction }: Pick<NdtMark, 'extent' | 'junction'>): MarkKind =>
  extent === 'full' ? 'full' : junction ? 'junction' : 'spot';

export const MARK_KIND_LABEL: Readonly<Record<MarkKind, Bilingual>> = {
  spot: { tr: 'Spot RT (yerel film)', en: 'Spot RT (local film)' },
  junction: { tr: 'T-kesişim filmi (haç biçimli yerel)', en: 'T-junction film (cross-shaped local)' },
  full: { tr: 'Tam boy RT (dikiş / segment tamamı)', en: 'Full-length RT (whole seam / segment)' },
};
