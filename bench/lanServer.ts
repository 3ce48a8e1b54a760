// The server of a local network with its records, as a process of its own.
import path from 'node:path';
import { DataStore } from '#backend/data/DataStore.ts';
import { SyncEngine } from '#backend/lan/engine/SyncEngine.ts';
import { LanServer } from '#backend/lan/wire/LanServer.ts';
import { generateServerCert } from '#backend/lan/wire/serverCert.ts';
import { generatedWeldLog } from './generatedWeldLog.ts';

export interface Started {
  port: number;
  /** The headers of requests to it. */
  headers: Record<string, string>;
}

async function serve(folder: string, welds: number): Promise<Started> {
  const store = new DataStore(folder);
  await store.init();
  await store.write('weldlog', JSON.stringify({ projects: [generatedWeldLog(welds)] }));
  const dir = path.join(store.dataDir, 'lan');
  const engine = await SyncEngine.open({ dir, store, appVersion: '1.0.0' });
  const [username, password, deviceSecret] = ['kalite', '1234', 'cihaz-olcum'];
  await engine.auth.createUser({ username, password, name: '', role: 'kalite' }, 'kurulum');
  const session = await engine.auth.login({ username, password, deviceSecret, deviceName: '', remember: true });
  if (!('token' in session)) throw new Error('Nobody could sign in.');
  await engine.flush();
  const { certPem, keyPem } = generateServerCert('Ölçüm');
  const server = new LanServer({ engine, certPem, keyPem, port: 0, host: '127.0.0.1' });
  const headers = {
    'x-trivane-proto': '1',
    'x-trivane-device': deviceSecret,
    authorization: `Bearer ${session.token}`,
  };
  return { port: await server.start(), headers };
}

if (import.meta.main) {
  const [, , folder = '', welds] = process.argv;
  process.send?.(await serve(folder, Number(welds)));
  process.on('disconnect', () => process.exit());
}
