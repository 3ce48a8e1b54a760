/*
 * Adds openings, shell patches and bottom patches to a default tank round by round, and checks the
 * angles that newParts proposes for each.
 */
import { expect, test } from 'vitest';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';
import { newBottomPatch, newOpening, newPatch } from './newParts.ts';

test('a new part lies clear of those that are there, until the ring is full', () => {
  let tank: TankDefinition = defaultTank();
  const angles: unknown[] = [];
  for (let count = 0; count < 13; count++) {
    const [opening, patch, bottomPatch] = [newOpening(tank), newPatch(tank), newBottomPatch(tank)];
    angles.push([opening.pos.mode === 'angle' && opening.pos.angle, patch.angle, bottomPatch.angle]);
    tank = {
      ...tank,
      openings: [...tank.openings, opening],
      patches: [...(tank.patches ?? []), patch],
      bottomPatches: [...(tank.bottomPatches ?? []), bottomPatch],
    };
  }
  expect(angles.slice(0, 2)).toEqual([
    [45, 90, 120],
    [75, 120, 150],
  ]);
  // Steps of 30° give 12 places. The 13th round finds none clear and falls back to 45, 90 and 120,
  // so 13 entries leave 12 different ones.
  expect(new Set(angles.map(String)).size).toBe(12);
});
