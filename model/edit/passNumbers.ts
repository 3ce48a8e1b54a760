// The numbers of the passes in a drawing.
import type { DrawingObject } from '#model/drawing/objects.ts';
import { isFiniteNumber } from '#model/read.ts';

/** One above the highest. */
export const nextPassNumber = (objects: readonly DrawingObject[]): number =>
  nextNumber(objects.map((o) => (o.type === 'pass' ? o.number : 0)));

/** One above the highest that is a number. */
export const nextNumber = (taken: readonly unknown[]): number =>
  taken.filter(isFiniteNumber).reduce((highest, number) => Math.max(highest, number), 0) + 1;

/** Numbers those of the objects that are passes, in their order. */
export function numberPasses(objects: readonly DrawingObject[], first: number): void {
  let number = first;
  for (const object of objects) {
    if (object.type !== 'pass') continue;
    object.number = number;
    number += 1;
  }
}
