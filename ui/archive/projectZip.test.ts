import { expect, test, vi } from 'vitest';
import { defaultTank } from '#model/tank/record/tank.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { testStatus } from '#ui/records/access/lanStatus.fixture.ts';
import { useLan } from '#ui/records/access/lanStore.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { importProjectZip } from './projectZip.ts';

const projects = [withTanks(newProject('Saha', { id: 'a' }), [defaultTank()])];
const zip = { name: 'saha.zip', files: [{ path: '_veri/weldlog-saha.json', text: JSON.stringify({ projects }) }] };
vi.stubGlobal('document', { documentElement: { lang: 'tr' } });
vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} });
vi.stubGlobal('bridge', {
  request: async (channel: string) => (channel === 'archive:importZip' ? zip : null),
  on: () => () => {},
});

test('a project comes with its tanks, or not at all', async () => {
  const imported = async (tank: ('add' | 'edit')[]) => {
    useLan.getState().set({ status: testStatus({ me: { perms: { weldlog: ['add', 'edit'], tank } } }) });
    await importProjectZip();
    return useWeldLog.getState().projects.map(({ name }) => name);
  };
  expect(await imported(['edit'])).toEqual([]);
  expect(await imported(['add', 'edit'])).toEqual(['Saha']);
});
