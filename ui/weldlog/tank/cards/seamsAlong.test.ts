import { expect, test } from 'vitest';
import { tankRuleModelFor } from '../../../../model/tank/plan/tankRuleModel.ts';
import { defaultTank } from '../../../../model/tank/record/tank.ts';
import { newProject } from '../../../../model/weldlog/record/project.ts';
import { withTanks } from '../../../../model/weldlog/tankViews.ts';
import { seamsAlong } from './seamsAlong.ts';

test('a plate names the seams at all its edges', () => {
  const courses = defaultTank().courses.map((course, at) => ({ ...course, startOffset: 3000 * at }));
  const tank = defaultTank({ courses });
  const model = tankRuleModelFor(withTanks(newProject(''), [tank]), tank);
  const codes = (plate: string) => seamsAlong(model, plate).map(({ code }) => code);
  expect(codes('P:0:2')).toEqual(['V1-01', 'V1-02', 'H1-01', 'H1-02', 'SB']);
  expect(codes('P:1:2')).toEqual(['V2-01', 'V2-02', 'H1-02', 'H2-01', 'H2-02']);
});
