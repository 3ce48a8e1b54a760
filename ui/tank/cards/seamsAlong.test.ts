/*
 * Checks which seams a plate names and whose weld status each of them gets, on one tank shared by
 * both tests. The tank goes into a new project, a rule model is made from both, and `seamsAlong`
 * and `statusAlong` read that model.
 */
import { expect, test } from 'vitest';
import { syncTankLinks } from '#model/tank/links/syncTankLinks.ts';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { tankRuleModelFor } from '#model/tank/plan/tankRuleModel.ts';
import { defaultTank } from '#model/tank/record/tank.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { seamsAlong, statusAlong } from './seamsAlong.ts';

registerTankRules();

/**
 * Each course starts 3000 further round than the one below (0, 3000, 6000), so an upper edge can
 * meet two stretches of a horizontal seam.
 */
const courses = defaultTank().courses.map((course, at) => ({ ...course, startOffset: 3000 * at }));
const tank = defaultTank({ courses });

test('a plate names the seams at all its edges', () => {
  const model = tankRuleModelFor(withTanks(newProject(''), [tank]), tank);
  const codes = (plate: string) => seamsAlong(model, plate).map(({ code }) => code);
  expect(codes('P:0:2')).toEqual(['V1-01', 'V1-02', 'H1-01', 'H1-02', 'SB']);
  expect(codes('P:1:2')).toEqual(['V2-01', 'V2-02', 'H1-02', 'H2-01', 'H2-02']);
});

test('a stretch of a welded seam is welded, whether it has a weld of its own or not', () => {
  const welds = ['H1', 'H1-02'].map((weldNo) => newWeld({ id: weldNo, weldNo, date: '2026-03-05' }));
  const site = syncTankLinks(withTanks(newProject('', { welds }), [tank]));
  // The tank is taken from what the sync returns, as the model has to see the welds linked there.
  const model = tankRuleModelFor(site, site.tank ?? tank);
  const found = seamsAlong(model, 'P:0:2').map((seam) => [seam.code, statusAlong(model, seam)?.weld?.weldNo]);
  // H1-01 has no weld of its own and falls back to H1, while H1-02 keeps its own.
  expect(Object.fromEntries(found)).toMatchObject({ 'H1-01': 'H1', 'H1-02': 'H1-02', 'V1-01': undefined });
});
