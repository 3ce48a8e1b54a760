import { expect, test } from 'vitest';
import { newProject } from '../record/project.ts';
import { newWeld } from '../record/weld.ts';
import { restamp } from './restamp.ts';

test('a corrected stamp reaches whoever welded or repaired, and no other stamp', () => {
  const repairs = [{ id: 'r', cycle: 1, welders: 'K-70 / k-7' }];
  const named = newWeld({ id: 'a', welders: 'K-7, K-71', welderCap: 'k-7', repairs });
  const welds = [named, newWeld({ id: 'b', welders: 'K-71' }), newWeld({ id: 'c', welders: 'K-17' })];
  const projects = [newProject('A', { welds }), newProject('B')];
  const next = restamp(projects, 'K-7', 'K-17');
  expect(next[0]?.welds[0]).toEqual({
    ...named,
    welders: 'K-17, K-71',
    welderCap: 'K-17',
    repairs: [{ ...repairs[0], welders: 'K-70 / K-17' }],
  });
  expect([next[0]?.welds[1], next[1]]).toEqual([welds[1], projects[1]]);
  const back = restamp(next, 'K-17', 'K-7', new Set(['a']));
  expect(back[0]?.welds.map(({ welders }) => welders)).toEqual(['K-7, K-71', 'K-71', 'K-17']);
  expect(restamp(projects, 'K-9', 'K-10')).toBe(projects);
});
