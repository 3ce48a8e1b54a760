/*
 * Builds a project of three welds and two tanks whose heat numbers are spelled differently, and
 * checks that usesByHeat brings them together under one key for each heat.
 */
import { expect, test } from 'vitest';
import { defaultTank } from '#model/tank/record/tank.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { usesByHeat } from './heatUses.ts';

/**
 * Both parts of weld 1 give the key '12AB', so it is expected once, with side 1. The '-' of weld 2
 * gives an empty key and counts for nothing.
 */
const welds = [
  newWeld({ weldNo: '1', heat1: '12-AB', heat2: '12ab' }),
  newWeld({ weldNo: '2', heat1: '-', heat2: '12 ab' }),
  newWeld({ weldNo: '3', heat1: 'C3' }),
];
const tanks = [
  defaultTank({
    id: 'a',
    tag: 'T-01',
    plateData: { 'P:0:2': { heatNo: '12_AB', code: 'S-7' }, 'P:0:99': { heatNo: 'D4' } },
  }),
  defaultTank({ id: 'b', tag: 'T-02', plateData: { 'P:1:1': { heatNo: 'c3' }, 'P:1:2': null } }),
];

test('a heat leads to the welds and tank plates made of it, however it is written', () => {
  const uses = usesByHeat(withTanks(newProject('P', { welds }), tanks));
  // The order is part of the test: keys stand in the order of their first use, and welds are gone
  // through before tanks.
  const found = [...uses].map(([key, of]) => [
    key,
    ...of.welds.map(({ weld, side }) => `${weld.weldNo}/${side}`),
    ...of.plates.map(({ tank, plate }) => `${tank.tag} ${plate.code}`),
  ]);
  // A plate that the tank no longer has is none.
  expect(found).toEqual([
    ['12AB', '1/1', '2/2', 'T-01 S-7'],
    ['C3', '3/1', 'T-02 T2-01'],
  ]);
});
