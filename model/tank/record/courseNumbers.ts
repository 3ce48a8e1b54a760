import type { Language } from '#model/language.ts';
import type { TankDefinition } from './tank.ts';

/** The number of a course as users see it. Its index counts from the bottom. */
export const courseNo = (
  { numbering, courses }: Pick<TankDefinition, 'numbering' | 'courses'>,
  index: number,
): number => (numbering === 'top' ? courses.length - index : index + 1);

/** "K1" in Turkish, "C1" in English: the lowest course, or the top one where courses count from there. */
export const courseLabel = (tank: Parameters<typeof courseNo>[0], index: number, lang: Language): string =>
  `${{ tr: 'K', en: 'C' }[lang]}${courseNo(tank, index)}`;

/** The courses, by their index, in the order in which they are erected. */
export function buildSequence({ build, courses }: Pick<TankDefinition, 'build' | 'courses'>): number[] {
  const upwards = courses.map((_, index) => index);
  return build === 'jacking' ? upwards.reverse() : upwards;
}
