/*
 * Lets three clients with partly outdated screens send random edits to the engine and compares
 * each answer with a small model of the rules. Now and then the engine is replaced by one that
 * starts from a copy of the folder, as after a crash. In the end the snapshot and the changes read
 * page by page must both agree with the model. The seed fixes the edits, so a failing run can be
 * repeated.
 */
import { randomUUID } from 'node:crypto';
import { cp } from 'node:fs/promises';
import { expect, test } from 'vitest';
import type { Stored } from '#model/read.ts';
import type { SyncOp } from '../protocol/ops.ts';
import { ALL, as, newRoot, openEngine } from './engine.fixture.ts';
import type { SyncEngine } from './SyncEngine.ts';

/**
 * Four records for three clients, so that they keep meeting in the same ones.
 */
const KEYS = ['a', 'b', 'c', 'd'].map((id) => `fd.session|${id}`);
const FIELDS = ['title', 'note', 'wps', 'place'];

const OPTIONS = { snapshotDelay: 5, materializeDelay: 5, segmentSize: 40 };

interface Row {
  d: Stored;
  rev: number;
  del?: boolean;
}

/** The same numbers for the same seed. */
function chance(seed: number) {
  let state = seed * 2_654_435_761 + 1;
  return (below: number): number => {
    // The mask keeps 31 bits, so the state is never negative and neither is the remainder taken
    // from it.
    state = (Math.imul(state, 1_103_515_245) + 12_345) & 0x7fffffff;
    // The lowest bits of such a generator repeat after a few steps, so they are dropped.
    return (state >> 8) % below;
  };
}

/** What has to become of a change, told as plainly as can be. Answers the outcome. */
function expected(rows: Map<string, Row>, { rk, action, baseRev, set = {}, base = {}, force }: SyncOp): string {
  const row = rows.get(rk);
  // A record that does not exist has no revision, so this is false for it even with a `baseRev` of
  // 0.
  const present = row?.rev === baseRev;
  if (action === 'delete') {
    // What is gone already needs no deletion: the answer is "ok" and the revision stays.
    if (!row || row.del) return 'ok';
    if (!present && !force) return 'modified';
    // The fields stay with the deleted row, and a later put builds on them. Rows are replaced and
    // not altered, because the screens hold the same objects and must keep their old state.
    rows.set(rk, { d: row.d, rev: row.rev + 1, del: true });
    return 'ok';
  }
  if (row?.del && !present && !force) return 'deleted';
  // A field collides when the stored value is neither what the client started from nor what it
  // wants. With base A and a wish for C, a stored B collides, while A or C does not.
  const collides = ([name, value]: [string, unknown]) =>
    row !== undefined && row.d[name] !== base[name] && row.d[name] !== value;
  if (row && !present && !force && Object.entries(set).some(collides)) return 'fields';
  const d = { ...row?.d, ...set };
  // A put that changes nothing makes no new revision, even when it is forced or outdated.
  if (row && !row.del && Object.entries(set).every(([name, value]) => row.d[name] === value)) return 'ok';
  rows.set(rk, { d, rev: (row?.rev ?? 0) + 1 });
  return !row || (present && !force) ? 'ok' : 'merged';
}

/** A client that has followed the changes from the beginning, page by page. */
async function followed(engine: SyncEngine, limit: number): Promise<Map<string, Row>> {
  const rows = new Map<string, Row>();
  for (let since = 0, more = true; more; ) {
    const page = await engine.changes(since, ALL, limit);
    for (const { rk, d, rev, deleted } of page?.entries ?? []) rows.set(rk, { d, rev, ...(deleted && { del: true }) });
    // No page ends the loop. Otherwise the next one starts where this one stopped.
    ({ seq: since, more } = page ?? { seq: 0, more: false });
  }
  return rows;
}

test.each(Array.from({ length: 12 }, (_, seed) => seed))('random edits of three clients, seed %i', async (seed) => {
  const random = chance(seed + 1);
  const pick = <T>(from: readonly T[]): T => from[random(from.length)] as T;
  let root = await newRoot();
  let { engine } = await openEngine(root, OPTIONS);
  const rows = new Map<string, Row>();
  /** What each client has on its screen: it may be old. */
  const screens = [new Map<string, Row>(), new Map<string, Row>(), new Map<string, Row>()];

  for (let step = 0; step < 60; step++) {
    const batches = screens.map((screen, client) => {
      // Two times out of three a client does not look again, so its next edits rest on old
      // revisions.
      if (random(3) === 0) for (const [rk, row] of rows) screen.set(rk, row);
      const ops = Array.from({ length: 1 + random(3) }, (): SyncOp => {
        const rk = pick(KEYS);
        const seen = screen.get(rk);
        const op = {
          opId: randomUUID(),
          rk,
          baseRev: seen?.rev ?? 0,
          ...(random(6) === 0 && { force: true as const }),
        };
        if (seen && random(6) === 0) return { ...op, action: 'delete' };
        const names = FIELDS.filter(() => random(3) === 0);
        // Client and step make the value unlike those of others, but two edits of one batch may
        // well write the same.
        const set = Object.fromEntries(names.map((name) => [name, `${client} ${step} ${random(2)}`]));
        // Only fields that were seen filled get a base; for the others a missing base stands for
        // an empty field.
        const base = Object.fromEntries(names.filter((name) => seen?.d[name]).map((name) => [name, seen?.d[name]]));
        return {
          ...op,
          action: 'put',
          set: { id: rk.slice(-1), ...set },
          base: { ...(seen && { id: seen.d.id }), ...base },
        };
      });
      return { client, ops };
    });
    // The batches are sent at once, but the check below goes through them by client: the engine
    // has to take them in the order of the calls.
    const answers = await Promise.all(batches.map(({ client, ops }) => engine.applyOps(ops, as(`${client}`))));
    for (const [place, { ops }] of batches.entries())
      for (const [at, op] of ops.entries()) {
        const { status, conflictKind, record } = answers[place]?.[at] ?? {};
        const outcome = expected(rows, op);
        expect([conflictKind ?? status, record?.rev]).toEqual([outcome, rows.get(op.rk)?.rev]);
      }
    if (random(20) > 0) continue;
    // What a process leaves that has no time for a last word.
    await engine.holdFiles();
    // The old engine is not closed. It stays with its own folder, and the new one starts from the
    // copy, without half-written files.
    const left = await newRoot();
    await cp(root, left, { recursive: true, filter: (file) => !file.endsWith('.tmp') });
    root = left;
    ({ engine } = await openEngine(root, OPTIONS));
  }
  const live = new Map((await engine.snapshot(ALL)).records.map(({ rk, d, rev }) => [rk, { d, rev }]));
  expect(live).toEqual(new Map([...rows].filter(([, { del }]) => !del)));
  // Here the deleted rows count too, with their last fields, since a client has to learn of
  // deletions. Pages of 7 make it ask several times.
  expect(await followed(engine, 7)).toEqual(rows);
});
