// An engine in a process of its own, for the test that kills it.
import { DataStore } from '#backend/data/DataStore.ts';
import { everything } from '../accounts/roles.ts';
import type { SyncOp } from '../protocol/ops.ts';
import { SyncEngine } from './SyncEngine.ts';

/**
 * The data root and the engine's folder come from the process that forks this one.
 */
const [, , root = '', dir = ''] = process.argv;
const store = new DataStore(root);
await store.init();
/**
 * Short delays and small segments give a kill at a random moment more kinds of work to interrupt.
 */
const delays = { snapshotDelay: 10, materializeDelay: 5, segmentSize: 300 };
const engine = await SyncEngine.open({ dir, store, appVersion: '1.0.0', ...delays });
const role = { id: 'x', name: 'x', perms: everything() };

process.on('message', async ({ id, ops }: { id: number; ops: SyncOp[] }) => {
  const actor = { deviceId: 'cihaz-x', userId: 'x', user: 'x' };
  // A rejection becomes an answer too; without one the asker would wait until the process ends.
  const answer = await engine.applyOps(ops, { actor, role }).then(
    (results) => ({ results }),
    (error) => ({ failure: String(error) }),
  );
  process.send?.({ id, ...answer });
});
process.on('disconnect', () => process.exit());
// Sent once the message listener is set, so nothing asked from here on is missed.
process.send?.('open');
