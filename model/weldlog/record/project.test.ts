import { expect, test } from 'vitest';
import { newProject, normalizeProject } from './project.ts';
import { readWeldLog } from './weldLogFile.ts';

test('an empty project gets what the log relies on', () => {
  const project = normalizeProject({});
  expect(project).toMatchObject({
    name: 'Proje',
    discipline: 'Borulama',
    code: 'ASME B31.3',
    mode: 'basic',
    diameterUnit: 'in',
    rejectThreshold: 5,
    welds: [],
    requests: [],
    requestHeader: { signatures: [{ role: 'requester' }, { role: 'qc' }, { role: 'ndt' }, { role: 'client' }] },
  });
  for (const name of ['maxRepairs', 'tanks', 'tank', 'approvals', 'approvalStages'])
    expect(project).not.toHaveProperty(name);
  expect(normalizeProject(project)).toBe(project);
});

// biome-ignore format: a table is read by columns
test.each<[object, object]>([
  [{ code: '' },                                            { code: '' }],
  [{ discipline: 'Diğer' },                                 { code: '' }],
  [{ discipline: 'constructor' },                           { code: '' }],
  [{ maxRepairs: 2.6, rejectThreshold: '7' },               { maxRepairs: 3, rejectThreshold: 5 }],
  [{ welds: [{ weldNo: 12 }, null] },                       { welds: [{ weldNo: '12' }] }],
  [{ requests: [{ no: 'N', items: [{ cycle: '2' }, 5] }] }, { requests: [{ no: 'N', items: [{ cycle: 2, done: '' }] }] }],
  [{ welderList: [{ code: 7 }, { code: ' ' }, 'K2'] },      { welderList: [{ code: '7' }] }],
  [{ tank: { name: 'T' }, later: 1 },                       { tanks: [{ name: 'T', id: 'tank-1' }], tank: { id: 'tank-1' }, later: 1 }],
  [{ tanks: [{ id: 'A' }, { id: 'A' }] },                   { tanks: [{ id: 'A' }, { id: 'A-2' }] }],
  [{ approvals: { tpi: false } },                           { approvals: { tpi: false, client: true } }],
  [{ approvalStages: [{ id: ' qc ', name: '' }, { id: 'qc' }, { name: 'x' }, { id: 'b', required: false, deleted: 1 }] },
                                                            { approvalStages: [{ id: 'qc', name: 'qc', enabled: true }, { id: 'b', required: false }] }],
])('%j', (stored, sound) => {
  const project = normalizeProject(stored);
  expect(project).toMatchObject(sound);
  expect(normalizeProject(project)).toEqual(project);
});

test('of two records with one id the later one gets another, everywhere the same: an edit would change both', () => {
  const twice = (patch: object = {}) => [{ id: 'a', ...patch }, { id: 'a' }, { id: 'a-2' }];
  const welds = twice({ ndt: twice(), repairs: twice() });
  const { projects } = readWeldLog({ projects: twice({ welds, requests: twice({ items: twice() }) }) });
  const [{ welds: read = [], requests = [] } = {}] = projects;
  const [weld] = read;
  for (const list of [projects, read, requests, weld?.ndt, weld?.repairs, requests[0]?.items])
    expect(list?.map(({ id }) => id)).toEqual(['a', 'a-2-2', 'a-2']);
});

test('a new project follows the code of its discipline', () => {
  expect(newProject('A', { discipline: 'Tank' })).toMatchObject({ name: 'A', code: 'API 650', discipline: 'Tank' });
  expect(newProject('A', { discipline: 'Diğer' }).code).toBe('');
});
