import { expect, test } from 'vitest';
import { dropApprovals } from './dropApprovals.ts';

const approved = { state: 'approved', by: 'AY' };
const WELD = { weldNo: '1', diameter: 100, approval: { qc: approved, tpi: approved, client: { state: 'pending' } } };

// biome-ignore format: a table is read by columns
test.each<[string, object, string[]]>([
  ['the same again',        {},                                                                    []],
  ['a note',                { note: 'x' },                                                         []],
  ['the diameter',          { diameter: 200 },                                                     ['qc', 'tpi']],
  ['it with a new approval', { diameter: 200, approval: { ...WELD.approval, tpi: { ...approved, by: 'BK' } } }, ['qc']],
  ['it with none at all',   { diameter: 200, approval: undefined },                                []],
])('%s withdraws the approvals %j', (_, change, stages) => {
  const next = { ...WELD, approvalHistory: [{ stage: 'old' }], ...change };
  const dropped = dropApprovals('wl.weld', WELD, next, 'Ayşe', '2025-03-01T08:00:00.000Z');
  expect(dropped.stages).toEqual(stages);
  if (stages.length === 0) expect(dropped.record).toBe(next);
  else {
    const note = 'Kritik alan değişti (diameter): yeniden onay gerekli';
    const [entry, by, at] = [approved, 'Ayşe', '2025-03-01T08:00:00.000Z'];
    const items = stages.map((stage) => ({ stage, entry, droppedAt: at, by, fields: ['diameter'], reason: 'criticalChange' }));
    expect(dropped.record.approval).toMatchObject(Object.fromEntries(stages.map((stage) => [stage, { state: 'pending', note }])));
    expect(dropped.record.approvalHistory).toEqual([{ stage: 'old' }, ...items]);
  }
});
