import { expect, test } from 'vitest';
import { defaultTank } from '#model/tank/record/tank.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { changeText } from './changeText.ts';

test('an undone step is called by what it had changed', () => {
  const weld = newWeld({ weldNo: 'W-1' });
  const project = withTanks(newProject('A', { welds: [weld] }), [defaultTank({ tag: 'TK-1' })]);
  const erected = withTanks(project, [defaultTank({ tag: 'TK-1', erection: { '0': { state: 'erected' } } })]);
  const file = (one: typeof project) =>
    ({ version: 1, projects: [one], activeId: one.id, customStandards: [] }) as const;
  const told = (one: typeof project) => changeText(file(one), file(project));
  expect(told(erected)).toBe('A: Tank TK-1');
  expect(told({ ...erected, welds: [{ ...weld, wps: 'P-1' }] })).toBe('A: W-1');
  expect(told({ ...project, client: 'ACME' })).toBe('A: Proje ayarları');
});
