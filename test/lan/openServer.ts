// The server of a local network for a test, with its real records and accounts.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { DataStore } from '#backend/data/DataStore.ts';
import { type EngineOptions, SyncEngine } from '#backend/lan/engine/SyncEngine.ts';
import { LanServer } from '#backend/lan/wire/LanServer.ts';
import { RemoteTransport } from '#backend/lan/wire/RemoteTransport.ts';
import { generateServerCert, type ServerCert } from '#backend/lan/wire/serverCert.ts';

export const PASSWORD = '1234';

interface ServerOptions extends Partial<EngineOptions> {
  /** The address to listen on. */
  host?: string;
  /**
   * Without one, each call generates a new certificate and so a new fingerprint.
   */
  cert?: ServerCert;
}

/**
 * Builds the store, the engine and the server in this order, since each is handed to the next.
 * `options` are spread last into the engine's, so a caller can replace the defaults such as
 * `name`. Whoever opens a server has to call `end`, or it goes on listening and its folder stays.
 */
export async function openServer({
  host = '127.0.0.1',
  cert = generateServerCert('Sunucu'),
  ...options
}: ServerOptions = {}) {
  const folder = await mkdtemp(path.join(tmpdir(), 'trivane-lan-'));
  const store = new DataStore(path.join(folder, 'data'));
  await store.init();
  const dir = path.join(folder, 'lan');
  const engine = await SyncEngine.open({ dir, store, name: 'Sunucu', appVersion: '1.0.0', ...options });
  // Port 0 lets the system choose a free port, which `start` returns; tests can thus run side by
  // side.
  const server = new LanServer({ engine, ...cert, port: 0, host });
  const port = await server.start();
  const clients: RemoteTransport[] = [];

  /** A computer of its own: limits count for each address. */
  function connect(deviceSecret: string, timeoutMs?: number): RemoteTransport {
    const localAddress = `127.0.1.${clients.length + 1}`;
    const client = new RemoteTransport({
      host,
      port,
      fingerprint: cert.fingerprint256,
      deviceSecret,
      localAddress,
      timeoutMs,
    });
    clients.push(client);
    return client;
  }

  return {
    engine,
    server,
    host,
    port,
    fingerprint: cert.fingerprint256,
    folder,
    connect,
    /** Everybody's name is that of the role, the password is `PASSWORD`. */
    addUser: (role: string) =>
      engine.auth.createUser({ username: role, name: '', password: PASSWORD, role }, 'kurulum'),
    // Takes everything down from the outside in: the folder goes last, when the engine that works
    // in it is closed.
    async end() {
      for (const client of clients) client.destroy();
      await server.stop();
      await engine.close();
      await rm(folder, { recursive: true });
    },
  };
}

/**
 * Fits a user made by `addUser` when the role is given as the name.
 */
export const credentials = (username: string) => ({
  username,
  password: PASSWORD,
  deviceName: 'Ofis',
  remember: false,
});
