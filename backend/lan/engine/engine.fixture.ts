// Opens engines for tests, each in a data root of its own.
import { randomUUID } from 'node:crypto';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { onTestFinished } from 'vitest';
import { DataStore } from '#backend/data/DataStore.ts';
import type { LanRole } from '#bridge/lanAdmin.ts';
import { everything } from '../accounts/roles.ts';
import type { SyncOp } from '../protocol/ops.ts';
import type { OpContext } from './Engine.ts';
import { type EngineOptions, SyncEngine } from './SyncEngine.ts';

export const ALL: LanRole = { id: 'hepsi', name: 'Hepsi', perms: everything() };

/**
 * The name serves as user id and as part of the device id, so two names are two users on two
 * devices.
 */
export const as = (user: string, role = ALL): OpContext => ({
  actor: { deviceId: `cihaz-${user}`, userId: user, user },
  role,
});

/** Its folder goes with the test. */
export async function newRoot(): Promise<string> {
  const root = await mkdtemp(path.join(tmpdir(), 'trivane-engine-'));
  onTestFinished(() => rm(root, { recursive: true, force: true, maxRetries: 5 }));
  return root;
}

export async function openEngine(root: string, options: Partial<EngineOptions> = {}) {
  const store = new DataStore(root);
  await store.init();
  // Options are spread last, so a test can replace the folder, the store or the version as well as
  // set delays and sizes.
  const engine = await SyncEngine.open({
    dir: path.join(store.dataDir, 'lan'),
    store,
    appVersion: '1.0.0',
    ...options,
  });
  // A test that closes the engine itself makes this the second call, so close() has to bear being
  // repeated.
  onTestFinished(() => engine.close());
  return { engine, store };
}

/**
 * Each call draws a new opId: to send the same operation again, keep the object and pass it twice.
 * `more` comes last and can replace any field, the opId included.
 */
export const put = (rk: string, baseRev: number, set: object, more: Partial<SyncOp> = {}): SyncOp => ({
  opId: randomUUID(),
  rk,
  action: 'put',
  baseRev,
  set: { ...set },
  ...more,
});

export const del = (rk: string, baseRev: number, more: Partial<SyncOp> = {}): SyncOp => ({
  opId: randomUUID(),
  rk,
  action: 'delete',
  baseRev,
  ...more,
});

export const ids = (...list: string[]) => ({ $sync: 'ids', ids: list });
