// What a single computer of a network does for a test. Each line that it says is a JSON value.
import { setTimeout as sleep } from 'node:timers/promises';
import { discoverServers } from '#backend/lan/discovery/discoverServers.ts';
import { MdnsAdvertiser } from '#backend/lan/discovery/MdnsAdvertiser.ts';
import { UdpResponder } from '#backend/lan/discovery/UdpResponder.ts';
import { udpQuery } from '#backend/lan/discovery/udpQuery.ts';
import { shortFp } from '#backend/lan/wire/fingerprint.ts';
import { probeCertificate } from '#backend/lan/wire/probeCertificate.ts';
import { RemoteTransport } from '#backend/lan/wire/RemoteTransport.ts';
import { openServer } from './openServer.ts';

const ROLES = {
  async server(name: string) {
    const { engine, port, fingerprint } = await openServer({ host: '0.0.0.0' });
    const server = { serverId: engine.serverId, name, port, fp: shortFp(fingerprint) };
    const seen = await new UdpResponder(() => ({ id: 'installation-1', name: 'Büro', app: '1.0.0', server })).start();
    say({ ...server, fingerprint, seen, advertised: await new MdnsAdvertiser().start({ ...server, app: '1.0.0' }) });
  },
  async lone(name: string) {
    say(await new UdpResponder(() => ({ id: 'installation-2', name, app: '1.0.0', server: null })).start());
  },
  /** Again and again: nobody has to answer in time on a busy machine. */
  async search() {
    for (;;) {
      const [servers, peers] = await Promise.all([discoverServers(), udpQuery()]);
      say({ servers, peers });
    }
  },
  async knock(host: string, port: string) {
    say(await probeCertificate(host, Number(port)).catch(({ message }) => message));
  },
  /** Tells each time that the server comes or goes. */
  async call(host: string, port: string, fingerprint: string) {
    const client = new RemoteTransport({ host, port: Number(port), fingerprint, timeoutMs: 300 });
    for (let last: boolean | undefined; ; await sleep(50)) {
      const isThere = await client.hello().then(
        () => true,
        () => false,
      );
      if (isThere !== last) say(isThere);
      last = isThere;
    }
  },
};

const say = (value: unknown) => console.log(JSON.stringify(value));

const [role, ...args] = process.argv.slice(2) as [keyof typeof ROLES, string, string, string];
await ROLES[role](...args);
