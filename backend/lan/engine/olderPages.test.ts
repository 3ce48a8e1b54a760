/*
 * Sends changes as an older page would make them and looks at what is left of the record. Four
 * records are stored by one user, another sends the change of the case, and the snapshot then
 * shows whether a film's code or a seam's weld was kept or replaced.
 */
import { expect, test } from 'vitest';
import type { Stored } from '#model/read.ts';
import type { SyncOp } from '../protocol/ops.ts';
import { ALL, as, newRoot, openEngine, put } from './testEngine.ts';

const FILM = { result: 'n1', cycle: 0, seam: 'V:0:1', pos: 75 };
const KEPT = { ...FILM, again: ['n2'], code: 'V1-01' };
/**
 * `film` is a counter beside the film that was taken; only the latter differs between the cases.
 */
const taken = (film: Stored) => ({ markState: { mark: { film: 3, taken: film } } });
const [TANK, SEAM, WELD] = ['tank.def|p/t', 'tank.seam|p/t/V%3A0%3A1', 'wl.weld|p/w'];
/**
 * Comes after the seam in its request, so the whole request has to be looked through before the
 * seam's `weldId` is judged.
 */
const placed = put(WELD, 1, {}, { unset: ['unplaced'], base: { unplaced: 'T-01' } });

test.each<[what: string, rk: string, ops: SyncOp[], then: object]>([
  ['writes a film anew', TANK, [put(TANK, 1, taken(FILM))], taken(KEPT)],
  ['names another film', TANK, [put(TANK, 1, taken({ ...FILM, result: 'n3' }))], taken({ ...FILM, result: 'n3' })],
  ['corrects a code', TANK, [put(TANK, 1, taken({ ...FILM, code: 'V1-02' }))], taken({ ...FILM, code: 'V1-02' })],
  ['finds a seam for a weld that has lost its own', SEAM, [put(SEAM, 1, { weldId: 'w' })], { weldId: 'old' }],
  ['places that weld', SEAM, [put(SEAM, 1, { weldId: 'w' }), placed], { weldId: 'w' }],
])('a page that %s', async (_, rk, ops, then) => {
  const { engine } = await openEngine(await newRoot());
  const before = [
    put('wl.project|p', 0, { id: 'p' }),
    put(WELD, 0, { id: 'w', unplaced: 'T-01' }),
    put(TANK, 0, { id: 't', ...taken(KEPT) }),
    put(SEAM, 0, { weldId: 'old' }),
  ];
  await engine.applyOps(before, as('ece'));
  await engine.applyOps(ops, as('ali'));
  const { records } = await engine.snapshot(ALL);
  // The id is left out because the expected fields do not name it.
  const { id: _id, ...d } = records.find((record) => record.rk === rk)?.d ?? {};
  expect(d).toEqual(then);
});
