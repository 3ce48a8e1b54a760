/*
 * Tests what an import of local records would do to a server: which are added, conflict or count
 * as the same, and whose role may send them. Each case fills a RecordCopy by hand in place of the
 * server's records, gives planImport the local files as JSON text and checks the returned plan.
 * Nothing is sent. The last test passes the planned edits on to demandRights.
 */
import { expect, test } from 'vitest';
import type { Stored } from '#model/read.ts';
import { splitString } from '#model/sync/splitString.ts';
import { demandRights, planImport } from './importRecords.ts';
import { RecordCopy } from './RecordCopy.ts';

const log = (...projects: Stored[]) => JSON.stringify({ activeId: 'P', customStandards: [], projects });
const project = (welds: Stored[], patch: Stored = {}): Stored => ({ id: 'P', name: 'Ünite 3', welds, ...patch });
/**
 * Must keep the shape folder/36-character id/name: collectRefs passes over any other text. The
 * name may hold spaces and letters beyond ASCII.
 */
const ref = `cert/${crypto.randomUUID()}/Sertifika Şef.pdf`;

/** What sending the second file to a server with the records of the first would do. */
function plan(there: string | null, own: string) {
  const copy = new RecordCopy(undefined);
  const by = { deviceId: 'd', user: 'Ali' };
  for (const [rk, d] of splitString('weldlog', there ?? '')?.set ?? [])
    copy.take({ rk, d, rev: 3, seq: 1, at: '', by });
  return planImport({ weldlog: own, welders: '[]' }, copy, 0);
}

// The root is never counted: a project with two new welds gives 3 added. With weld a changed, its
// project is the same and the weld a conflict: 0, 1, 1.
test.each<[string, string | null, string, counts: [added: number, conflicts: number, same: number]]>([
  ['all is new', null, log(project([{ id: 'a' }, { id: 'b' }])), [3, 0, 0]],
  ['all is the same', log(project([{ id: 'a' }])), log(project([{ id: 'a' }])), [0, 0, 2]],
  ['a weld more in the same project', log(project([{ id: 'a' }])), log(project([{ id: 'a' }, { id: 'b' }])), [1, 0, 2]],
  ['only the time differs', log(project([], { updatedAt: '1' })), log(project([], { updatedAt: '2' })), [0, 0, 1]],
  [
    'another weld with the id',
    log(project([{ id: 'a', line: '1' }])),
    log(project([{ id: 'a', line: '2' }])),
    [0, 1, 1],
  ],
  ['no record file', null, '"x"', [0, 0, 0]],
])('%s', (_, there, own, [added, conflicts, same]) => {
  const { counts } = plan(there, own);
  expect([counts.added, counts.conflicts, counts.same]).toEqual([added, conflicts, same]);
});

// References are collected before the comparison, so a conflicting record brings its file too.
test('a conflict names what differs, and the files of all records go along', () => {
  const weld = (line: string) => ({ id: 'a', line, weldNo: 'W-1', reports: [{ ref }] });
  const { conflicts, attachments } = plan(log(project([weld('1')])), log(project([weld('2')])));
  expect(conflicts).toMatchObject([
    { label: 'Kaynak W-1', fields: [{ path: ['line'], mine: '2', theirs: '1' }], serverRev: 3 },
  ]);
  expect([...attachments]).toEqual([ref]);
});

test('a lot with which the server shares nothing gets a number of its own there', () => {
  const copy = new RecordCopy(undefined);
  const d = { id: 'a', lot: { id: 'P-2025-0001' } };
  const known = { rev: 3, seq: 1, at: '', by: { deviceId: 'd', user: 'Ali' } };
  copy.take({ rk: 'in.record|a', d, ...known });
  // With a root already there, planImport puts no root edit ahead of b, c and d.
  copy.take({ rk: 'in.root|_', d: {}, ...known });
  const records = [d, { ...d, id: 'b' }, { id: 'c', lot: { id: 'P-2025-0002' } }, { id: 'd' }];
  const { added } = planImport({ inspection: JSON.stringify({ records }) }, copy, 0);
  // b shares its lot with a, which the server has, so it keeps the number; d has no lot.
  expect(added.map(({ mine, newLot }) => [mine?.id, newLot])).toEqual([
    ['b', undefined],
    ['c', true],
    ['d', undefined],
  ]);
});

test('a role that may not add sends nothing', () => {
  const { added } = plan(null, log(project([])));
  const me = { userId: '', username: '', name: '', role: '', roleName: 'İzleyici', admin: false };
  expect(() => demandRights(added, { ...me, perms: { weldlog: ['view'] } })).toThrow(
    'Rolünüz (İzleyici) sunucuya bu kayıtları ekleyemez: Weld Log.',
  );
  expect(() => demandRights(added, { ...me, perms: { weldlog: ['add'] } })).not.toThrow();
});
