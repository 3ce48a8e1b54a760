/*
 * Checks the two ways in which a weld loses approvals: an edit of a critical field, and an
 * addition by somebody who may not approve. The cases spread small changes over one weld and
 * compare the stages taken away, what is left in the record and what its history gained. The last
 * test reaches the same rules through a project that holds its welds inside.
 */
import { expect, test } from 'vitest';
import { dropApprovals, refuseApprovals } from './dropApprovals.ts';

const AUTHOR = { by: 'Ayşe', at: '2025-03-01T08:00:00.000Z' };
const approved = { state: 'approved', by: 'AY' };
/**
 * The client's stage is pending, so neither function has anything to take away there.
 */
const WELD = { weldNo: '1', diameter: 100, approval: { qc: approved, tpi: approved, client: { state: 'pending' } } };

// biome-ignore format: a table is read by columns
test.each<[string, object, string[]]>([
  ['the same again',        {},                                                                    []],
  ['a note',                { note: 'x' },                                                         []],
  ['the diameter',          { diameter: 200 },                                                     ['qc', 'tpi']],
  ['it with a new approval', { diameter: 200, approval: { ...WELD.approval, tpi: { ...approved, by: 'BK' } } }, ['qc']],
  ['it with none at all',   { diameter: 200, approval: undefined },                                []],
])('%s withdraws the approvals %j', (_, change, stages) => {
  // The change is spread last, so it can replace the approvals as well. In the case with a new
  // approval, tpi by "BK" differs from the entry before, counts as given for the new diameter and
  // stays; only qc is withdrawn.
  const next = { ...WELD, approvalHistory: [{ stage: 'old' }], ...change };
  const dropped = dropApprovals('wl.weld', WELD, next, AUTHOR);
  expect(dropped.stages).toEqual(stages);
  // The same object, not a copy, when nothing was dropped.
  if (stages.length === 0) expect(dropped.record).toBe(next);
  else {
    const note = 'Kritik alan değişti (diameter): yeniden onay gerekli';
    const [entry, { by, at }] = [approved, AUTHOR];
    const items = stages.map((stage) => ({ stage, entry, droppedAt: at, by, fields: ['diameter'], reason: 'criticalChange' }));
    expect(dropped.record.approval).toMatchObject(Object.fromEntries(stages.map((stage) => [stage, { state: 'pending', note }])));
    // The old item stays in front, and the new ones follow in the order of the stages.
    expect(dropped.record.approvalHistory).toEqual([{ stage: 'old' }, ...items]);
  }
});

/**
 * A signature is a plain member beside `approval`. Refusing it removes the member, where a stage
 * goes back to pending.
 */
const SIGNED = { ...WELD, qcSign: 'AY 05.03' };

// biome-ignore format: a table is read by columns
test.each<[string, object | undefined, object, string[]]>([
  // what is added                  what was deleted  the new record                      taken away
  ['an approved weld',              undefined,        SIGNED,                             ['qc', 'tpi', 'qcSign']],
  ['one that nobody has approved',  undefined,        { weldNo: '1', approval: { tpi: { state: '' } } }, []],
  ['the very same again',           SIGNED,           { ...SIGNED, note: 'x' },           []],
  ['the same with another size',    SIGNED,           { ...SIGNED, diameter: 200 },       ['qc', 'tpi', 'qcSign']],
  ['one more stage',                SIGNED,           { ...SIGNED, approval: { ...WELD.approval, client: approved } }, ['client']],
  ['another name',                  SIGNED,           { ...SIGNED, qcSign: 'BK' },        ['qcSign']],
  ['a stage that is not required',  undefined,        { approval: { tpi: { state: 'notRequired' } } }, ['tpi']],
])('who may not approve adds %s', (_, known, added, stages) => {
  // With the size changed to 200, the known record no longer vouches for anything, so even
  // approvals equal to its own are refused. With only a note added they are brought back
  // untouched.
  const refused = refuseApprovals('wl.weld', known && { ...known }, { ...added }, AUTHOR);
  expect(refused.stages).toEqual(stages);
  const { approval, approvalHistory = [], qcSign } = refused.record as Partial<typeof SIGNED & { approvalHistory: object[] }>;
  expect(approvalHistory).toMatchObject(stages.map((stage) => ({ stage, by: 'Ayşe', reason: 'noRight' })));
  // Lists the refused stages that are still something other than pending; there must be none.
  expect(Object.entries(approval ?? {}).filter(([stage, { state }]) => stages.includes(stage) && state !== 'pending')).toEqual([]);
  expect(qcSign).toBe(stages.includes('qcSign') ? undefined : (added as { qcSign?: string }).qcSign);
});

test('welds that lie in their project are no way around it', () => {
  // Welds are matched by id. The first has none on either side, so the two meet under undefined
  // and count as the same weld; "b" is unknown to the server, and its approvals are refused.
  const [known, added] = [[WELD], [WELD, { ...WELD, id: 'b' }]].map((welds) => ({ id: 'p', welds }));
  const { record, stages } = refuseApprovals('wl.project', known, added ?? {}, AUTHOR);
  expect(stages).toEqual(['qc', 'tpi']);
  expect(record).toMatchObject({ welds: [WELD, { id: 'b', approval: { qc: { state: 'pending' } } }] });
});
