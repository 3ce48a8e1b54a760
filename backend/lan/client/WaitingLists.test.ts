/*
 * Checks on real files that edits and conflicts survive changes made in the middle of a write. The
 * lists are written, changed while that runs, and read back through a second WaitingFiles on the
 * same folder, which sees only what reached the disk.
 */
import { setImmediate as later } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { newRoot } from '../engine/engine.fixture.ts';
import type { KeptConflict } from './Conflicts.ts';
import type { Edit, OpBatch } from './edits.ts';
import { WaitingFiles } from './WaitingFiles.ts';
import { WaitingLists } from './WaitingLists.ts';

test('what changes while the lists are being written is on the disk in the end, and never nowhere', async () => {
  const folder = await newRoot();
  const open = async () => {
    const files = new WaitingFiles(folder, () => {});
    await files.load();
    return new WaitingLists(files);
  };
  const conflict = (id: string) => ({ id }) as KeptConflict;
  const lists = await open();
  lists.conflicts = [conflict('a'), conflict('b')];
  await lists.secure();

  lists.conflicts = [conflict('b')]; // the other one is decided
  const decided = lists.secure();
  await later();
  const more = conflict('b, and what was typed since');
  lists.conflicts = [more];
  await Promise.all([decided, lists.secure()]);
  expect((await open()).conflicts).toEqual([more]);

  const batch: OpBatch = { id: 'c', at: '', kinds: [], ops: [{ rk: 'c' } as Edit] };
  lists.add(batch);
  lists.conflicts = [more, conflict('d')];
  const sent = lists.secure();
  await later();
  // The running write has already taken the conflicts without c. If it wrote the batch as it is
  // now, c would be in neither file, so it has to keep the ops from its start.
  batch.ops = []; // the server has refused it
  lists.conflicts = [...lists.conflicts, conflict('c')];
  await sent;
  expect((await open()).unsent).toMatchObject([{ ops: [{ rk: 'c' }] }]);
});
