// The servers that are measured, each in a process of its own: ours with its records, and a bare one as its baseline.
import { createServer } from 'node:https';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import { DataStore } from '#backend/data/DataStore.ts';
import { SyncEngine } from '#backend/lan/engine/SyncEngine.ts';
import { LanServer } from '#backend/lan/wire/LanServer.ts';
import { generateServerCert } from '#backend/lan/wire/serverCert.ts';
import type { Stored } from '#model/read.ts';
import { splitString } from '#model/sync/splitString.ts';
import type { WireRecord } from '#model/sync/wireRecord.ts';
import { generatedWeldLog } from './generatedWeldLog.ts';

const logOf = (welds: number): string => JSON.stringify({ projects: [generatedWeldLog(welds)] });

function recordsOf(welds: number): WireRecord[] {
  const { set = new Map<string, Stored>() } = splitString('weldlog', logOf(welds)) ?? {};
  const [by, at] = [{ deviceId: 'cihaz-olcum', user: 'kalite' }, new Date().toISOString()];
  return [...set].map(([rk, d], place) => ({ rk, d, rev: 1, seq: place + 1, at, by }));
}

export interface Started {
  port: number;
  /** The headers of requests to our server. */
  headers: Record<string, string>;
}

const { certPem, keyPem } = generateServerCert('Ölçüm');

const SERVERS = {
  async ours(folder: string, welds: number): Promise<Started> {
    const store = new DataStore(folder);
    await store.init();
    await store.write('weldlog', logOf(welds));
    const dir = path.join(store.dataDir, 'lan');
    const engine = await SyncEngine.open({ dir, store, appVersion: '1.0.0' });
    const [username, password, deviceSecret] = ['kalite', '1234', 'cihaz-olcum'];
    await engine.auth.createUser({ username, password, name: '', role: 'kalite' }, 'kurulum');
    const session = await engine.auth.login({ username, password, deviceSecret, deviceName: '', remember: true });
    if (!('token' in session)) throw new Error('Nobody could sign in.');
    await engine.flush();
    const server = new LanServer({ engine, certPem, keyPem, port: 0, host: '127.0.0.1' });
    const headers = {
      'x-trivane-proto': '1',
      'x-trivane-device': deviceSecret,
      authorization: `Bearer ${session.token}`,
    };
    return { port: await server.start(), headers };
  },

  /** Answers all records as the JSON that they are. */
  async records(_: string, welds: number): Promise<Started> {
    return bare(Buffer.from(JSON.stringify({ records: recordsOf(welds) })));
  },
};
export type ServerName = keyof typeof SERVERS;

async function bare(answer: Buffer): Promise<Started> {
  const server = createServer({ cert: certPem, key: keyPem }, (request, response) => {
    request.resume();
    response.writeHead(200, { 'content-type': 'application/json', 'content-length': answer.length }).end(answer);
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  return { port: (server.address() as AddressInfo).port, headers: {} };
}

if (import.meta.main) {
  const [, , name, folder = '', welds] = process.argv;
  process.send?.(await SERVERS[name as ServerName](folder, Number(welds)));
  process.on('disconnect', () => process.exit());
}
