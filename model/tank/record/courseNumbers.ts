import type { TankDefinition } from './tank.ts';

/** The number of a course as users see it. Its index counts from the bottom. */
export const courseNo = (
  { numbering, courses }: Pick<TankDefinition, 'numbering' | 'courses'>,
  index: number,
): number => (numbering === 'top' ? courses.length - index : index + 1);

/** The courses, by their index, in the order in which they are erected. */
export function buildSequence({ build, courses }: Pick<TankDefinition, 'build' | 'courses'>): number[] {
  const upwards = courses.map((_, index) => index);
  return build === 'jacking' ? upwards.reverse() : upwards;
}
