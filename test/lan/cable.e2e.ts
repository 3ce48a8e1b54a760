import { afterEach, beforeEach, expect, test } from 'vitest';
import type { DiscoveredServer } from '#bridge/lanPeers.ts';
import { add, choose, end, endAll, expectShown, setUpServer, signIn, start, statusOf } from './computers.ts';
import { mayOpenNetwork, Network } from './network.ts';

const isPossible = mayOpenNetwork();
let network: Network;
beforeEach(() => {
  network = new Network();
});
afterEach(async () => {
  await endAll();
  await network.end();
});

test.skipIf(!isPossible)(
  'what was typed while the cable is out survives a restart, and is sent when it is back',
  async () => {
    const [there, here] = [network.computer('10.78.0.1/24'), network.computer('10.78.0.2/24')];
    const server = await start(undefined, there.start);
    await add(server, 'A');
    await setUpServer(server);
    const site = await start(undefined, here.start);
    const [found] = await site.ask<DiscoveredServer[]>('lan.discover');
    expect(found).toMatchObject({ name: expect.stringContaining('Büro'), host: '10.78.0.1' });
    await choose(site, found?.host);
    await site.reloaded(() => signIn(site));
    await expectShown(site, 'A');

    here.unplug();
    expect(await add(site, 'B')).toBe(true); // nobody has noticed yet: this computer keeps it
    await expect.poll(async () => (await statusOf(site)).unsent, { timeout: 20_000 }).toBeGreaterThan(0);
    await end(site);
    const again = await start(site.folder, here.start);
    await expectShown(again, 'A B');
    expect(await statusOf(again)).toMatchObject({ readOnly: true, active: true });
    expect((await statusOf(again)).unsent).toBeGreaterThan(0);
    await expectShown(server, 'A');

    here.plug();
    await again.ask('lan.reconnect');
    await expect.poll(async () => (await statusOf(again)).state).toBe('login');
    await signIn(again);
    await again.ask('lan.resend');
    await expectShown(server, 'A B');
    expect(await statusOf(again)).toMatchObject({ unsent: 0, conflicts: 0 });
  },
);
