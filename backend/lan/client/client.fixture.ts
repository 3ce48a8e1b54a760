// Clients of a real engine for tests. The way between them can fail.
import path from 'node:path';
import { onTestFinished } from 'vitest';
import type { LanRole } from '#bridge/lanAdmin.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import type { Engine } from '../engine/Engine.ts';
import { ALL, as } from '../engine/engine.fixture.ts';
import { NetError } from '../protocol/errors.ts';
import type { SyncOp } from '../protocol/ops.ts';
import type { ServerHello } from '../protocol/protocol.ts';
import type { EventHandlers, SyncTransport } from '../protocol/SyncTransport.ts';
import { openingEvents } from '../wire/serverEvents.ts';
import type { ClientOptions } from './Client.ts';
import { SyncClient } from './SyncClient.ts';

interface Wire {
  /** Each request fails with this. */
  fault?: Error | undefined;
  /** Answers of changes don't arrive. */
  swallows?: boolean;
  /** Every request that got through, in its order. */
  sent: SyncOp[][];
  hello?: Partial<ServerHello>;
  role: LanRole;
  /** The server shows that it is there. */
  ping?: () => void;
  /** Who has signed in, when it is not the one for whom the computer is named. */
  user?: string;
  /** That user's id, when it is not the same word. */
  userId?: string;
}

function transportTo(engine: Engine, user: string, wire: Wire): SyncTransport {
  const ask = async <Answer>(answer: () => Answer | Promise<Answer>): Promise<Answer> => {
    if (wire.fault) throw wire.fault;
    return answer();
  };
  const me = () => {
    const { user: username = user, userId = username, role } = wire;
    return { userId, username, name: username, role: '', roleName: '', admin: false, perms: role.perms };
  };
  const destroyed = Promise.withResolvers<never>();
  destroyed.promise.catch(() => {}); // perhaps nobody waits
  const transport: Partial<SyncTransport> = {
    local: false,
    deviceIdForPresence: as(user).actor.deviceId,
    hasToken: true,
    setToken() {},
    hello: () => ask(() => ({ ...engine.hello(), ...wire.hello })),
    me: () => ask(me),
    snapshot: () => ask(() => engine.snapshot(wire.role)),
    changes: (since) => ask(async () => (await engine.changes(since, wire.role)) ?? 'gone'),
    ops: (ops) =>
      ask(async () => {
        wire.sent.push(ops);
        const results = await engine.applyOps(JSON.parse(JSON.stringify(ops)), as(user, wire.role));
        return wire.swallows ? destroyed.promise : results;
      }),
    events(handlers: EventHandlers) {
      wire.ping = () => handlers.onEvent('ping', {});
      const unsubscribe = engine.subscribe((event) => {
        if (event.type === 'seq') handlers.onEvent('seq', { seq: event.seq, kinds: event.kinds });
      });
      void ask(() => {
        handlers.onOpen();
        for (const [name, data] of openingEvents(engine)) handlers.onEvent(name, data);
      }).catch(handlers.onClose);
      return unsubscribe;
    },
    destroy: () => destroyed.reject(new NetError('Bağlantı koptu')),
  };
  return transport as SyncTransport;
}

/** A computer with its folder. Its clients follow each other. */
export function openComputer(engine: Engine, folder: string, user: string, more: Partial<ClientOptions> = {}) {
  const wire: Wire = { sent: [], role: ALL };
  const notices: string[] = [];
  const reloads: SyncKind[] = [];
  const nothing = () => {};
  async function start(): Promise<SyncClient> {
    const client = new SyncClient({
      transport: transportTo(engine, user, wire),
      cacheDir: path.join(folder, user),
      conflictDir: path.join(folder, user, 'cakisma'),
      attachDir: path.join(folder, user, 'ekler'),
      appVersion: '1.0.0',
      deviceName: user,
      onDoc: (kind) => reloads.push(kind),
      onNotice: (text) => notices.push(text),
      ...{ onStatus: nothing, onRemoteBy: nothing, onRemoteChanges: nothing, onPresence: nothing },
      ...{ onLocks: nothing, onConflicts: nothing },
      ...more,
    });
    onTestFinished(() => client.stop());
    await client.start();
    return client;
  }
  return { wire, notices, reloads, start };
}
