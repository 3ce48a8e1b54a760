import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { until } from '../app/until.ts';
import { linesOf, mayOpenNetwork, Network } from './network.ts';

const NAME = 'Çelik Atölyesi Üretim Şefliği Ölçü Odası'; // as long as a name may be, and too long for one of DNS
const SCRIPT = path.join(import.meta.dirname, 'installation.ts');

let network: Network;
const isPossible = mayOpenNetwork();
beforeEach(() => {
  network = new Network();
});
afterEach(() => network.end());

/** Starts a computer in a role; each call answers the next thing that it says. */
function begin(computer: ReturnType<Network['computer']>, ...args: string[]) {
  const lines = linesOf(computer.start(process.execPath, [SCRIPT, ...args]));
  return async () => JSON.parse((await lines.next()).value);
}

test.skipIf(!isPossible)('who is on the network is found, but by nobody from elsewhere', async () => {
  const server = await begin(network.computer('10.77.0.1/24', '203.0.113.1/24'), 'server', NAME)();
  expect(server).toMatchObject({ seen: true, advertised: true });
  expect(await begin(network.computer('10.77.0.2/24'), 'lone', 'Saha')()).toBe(true);
  const look = begin(network.computer('10.77.0.3/24'), 'search');
  const { servers, peers } = await until(async () => {
    const found = await look();
    return found.servers[0]?.via === 'mdns' && found.peers.length === 2 && found;
  });
  const { serverId, port, fp, fingerprint } = server;
  const found = { serverId, name: NAME, port, fp, app: '1.0.0', proto: 1, host: '10.77.0.1' };
  expect(servers).toEqual([{ ...found, via: 'mdns', lastSeen: expect.any(Number) }]);
  expect(peers.map((peer: { name: string }) => peer.name).sort()).toEqual(['Büro', 'Saha']);
  expect(await begin(network.computer('10.77.0.4/24'), 'knock', '10.77.0.1', port)()).toMatchObject({ fingerprint });

  const stranger = network.computer('203.0.113.9/24');
  expect((await begin(stranger, 'search')()).peers).toEqual([]);
  expect(await begin(stranger, 'knock', '203.0.113.1', port)()).toMatch('Sunucuya ulaşılamadı');
});

test.skipIf(!isPossible)('a client notices a pulled cable, and goes on when it is back', async () => {
  const { port, fingerprint } = await begin(network.computer('10.77.0.1/24'), 'server', NAME)();
  const computer = network.computer('10.77.0.2/24');
  const isThere = begin(computer, 'call', '10.77.0.1', port, fingerprint);
  expect(await isThere()).toBe(true);
  computer.unplug();
  expect(await isThere()).toBe(false);
  computer.plug();
  expect(await isThere()).toBe(true);
});
