/*
 * Checks what entering a heat on a plate does to the plate itself and to the weld on a seam beside
 * it. Each row names the heat, the weld before, the neighbouring plate's heat and the seam;
 * heatsAfter builds the project, calls enterHeat and returns the three values to compare.
 */
import { expect, test } from 'vitest';
import { defaultTank } from '#model/tank/record/tank.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { projectView, type TankView, withTanks } from '#model/weldlog/tankViews.ts';
import { enterHeat } from './enterHeat.ts';

/** Plate 2 lies between the seams 1 and 2. */
const PLATE = 'P:0:2';

/**
 * Both tanks use the same plate and seam keys, so only the tank can tell their welds apart.
 */
function heatsAfter(heatNo: string, weld: Partial<WeldRecord>, neighbour = '', on = 'V:0:1') {
  const tanks = ['T-01', 'T-02'].map((id) =>
    defaultTank({
      id,
      seamData: { [on]: { weldId: `${id} w` } },
      plateData: { 'P:0:1': { heatNo: neighbour }, [PLATE]: { heatNo: 'H-1' } },
    }),
  );
  const welds = tanks.map(({ id }) => newWeld({ id: `${id} w`, weldNo: 'V1-01', tankId: id, ...weld }));
  const project = withTanks(newProject('p', { welds }), tanks);
  const next = enterHeat(projectView(project, 'T-01') as TankView, PLATE, heatNo);
  // The weld of T-02 must remain the very same object, not just an equal one.
  expect(next.welds[1]).toBe(welds[1]);
  return [next.tank?.plateData[PLATE], next.welds[0]?.heat1, next.welds[0]?.heat2];
}

test.each<[string, ...Parameters<typeof heatsAfter>, expected: unknown[]]>([
  ['an empty weld takes it', 'H-123', {}, '', 'V:0:1', [{ heatNo: 'H-123' }, 'H-123', undefined]],
  ['the plate before the seam comes first', 'H-123', {}, 'H-100', 'V:0:1', [{ heatNo: 'H-123' }, 'H-100', 'H-123']],
  ['what is filled stays', 'H-123', { heat1: 'X' }, 'H-100', 'V:0:1', [{ heatNo: 'H-123' }, 'X', 'H-123']],
  [
    'an empty weld on a stretch of a long seam stays so',
    'H-123',
    {},
    '',
    'HS:0:2',
    [{ heatNo: 'H-123' }, undefined, undefined],
  ],
  ['a cleared one leaves the plate only', '', { heat1: 'H-1' }, '', 'V:0:1', [{}, 'H-1', undefined]],
])('%s', (_, heatNo, weld, neighbour, on, expected) => {
  // toEqual takes an undefined member as absent, so {} also matches a heatNo of undefined.
  expect(heatsAfter(heatNo, weld, neighbour, on)).toEqual(expected);
});
