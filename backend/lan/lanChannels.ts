// What the page may ask of the LAN. Whatever it sends is cut to size first.
import { type LanRequests, LOCK_ACTIONS } from '#bridge/lan.ts';
import type { LanAdminRequests } from '#bridge/lanAdmin.ts';
import type { PeerAction } from '#bridge/lanPeers.ts';
import type { Handlers } from '#bridge/requests.ts';
import { isRecord, type Stored } from '#model/read.ts';
import { adminHandlers } from './accounts/adminChannels.ts';
import type { Client } from './client/Client.ts';
import type { LanManager } from './LanManager.ts';
import type { Peers } from './Peers.ts';
import { peerView } from './peerView.ts';
import { str } from './protocol/str.ts';

/**
 * The peers have a function of their own, so that a request which needs only the manager doesn't
 * wait for them.
 */
export interface Lan {
  manager: LanManager;
  peers(): Promise<Peers>;
}

const NOT_CONNECTED = 'Bağlantı yok.';
const PEER_ACTIONS: readonly PeerAction[] = ['never', 'later', 'howto', 'setup'];

// Most runs need none of these.
const membership = () => import('./membership.ts');
const serving = () => import('./serving.ts');

/**
 * Anything that is no record gives an empty one: taking fields from null would throw, here they
 * are just undefined.
 */
const fieldsOf = (value: unknown): Stored => (isRecord(value) ? value : {});

/** `open` fails while the configuration can't be read. */
export function lanHandlers(open: () => Promise<Lan>): Handlers<LanRequests & LanAdminRequests> {
  // Asked anew for each request, so a failure isn't remembered here. The page gets one message for
  // all causes; only the status goes past this and answers null instead.
  const lan = () =>
    open().catch((cause) => {
      throw new Error('Yerel ağ modülü hazır değil.', { cause });
    });
  const manager = async () => (await lan()).manager;
  const peers = async () => (await lan()).peers();
  // Undefined when there is no side or when it has no client, in any state of the connection
  // otherwise. So conflicts and unsent changes can be reached while the server is away.
  const client = async () => (await (await manager()).side())?.client;
  /** Only while the page works with the records of a server that answers. */
  async function connected(): Promise<Client | null> {
    // Stricter than client(): the state must be "online" and the manager active. Otherwise it
    // gives null, and the requests built on it answer with null or "ok: false" instead of failing.
    const there = await manager();
    const running = (await there.side())?.client;
    return running?.status.state === 'online' && there.isActive ? running : null;
  }

  // The types promise nothing about what the page really sends. Texts are cut by str(), numbers go
  // through Number(), and a choice is compared with the known ones: any answer to a conflict but
  // "mine" means "theirs", an unknown action of a peer becomes "shown", and "remember" holds only
  // for true itself.
  return {
    'lan:status': () =>
      open().then(
        ({ manager: { status } }) => status,
        () => null,
      ),
    'lan:conflicts': async () => (await client())?.conflictList ?? [],
    'lan:resolve': async (id, choice) =>
      (await client())?.resolveConflict(str(id), choice === 'mine' ? 'mine' : 'theirs') ?? {
        ok: false,
        error: NOT_CONNECTED,
      },
    'lan:resend': async () => (await client())?.resend() ?? { sent: 0, error: NOT_CONNECTED },
    'lan:discardUnsent': async () => (await client())?.discardUnsent(),
    'lan:presence': async (rk) => {
      // Something that is no text is sent as null. A failure is swallowed.
      const there = await connected();
      await there?.transport.presence(typeof rk === 'string' ? str(rk, 600) : null).catch(() => {}); // the next one counts
    },
    'lan:presenceList': async () => (await manager()).presence,
    'lan:reconnect': async () => (await client())?.reconnectNow(),
    'lan:discover': async () => (await import('./discovery/discoverServers.ts')).discoverServers(),
    'lan:probe': async (host, port) => {
      // The pinned server goes along so that the probe can tell "same" from "changed". A missing
      // port becomes 0, for which the probe takes the default port.
      const { client: pinned } = (await manager()).config;
      const { probeServer } = await import('./greeting.ts');
      return probeServer({ host: str(host, 253), port: Number(port ?? 0) }, pinned);
    },
    'lan:trust': async (host, port, fingerprint) => {
      const { trustServer } = await membership();
      await trustServer(await manager(), { host: str(host, 253), port: Number(port) }, str(fingerprint, 120));
    },
    'lan:login': async (credentials) => {
      const { username, password, remember } = fieldsOf(credentials);
      const { logIn } = await membership();
      const given = { username: str(username, 64), password: str(password, 256), remember: remember === true };
      return logIn(await manager(), given);
    },
    'lan:logout': async () => (await membership()).logOut(await manager()),
    'lan:join': async () => {
      // The same join as with local data, but with false, and only "backup" of its result goes to
      // the page.
      const { join } = await membership();
      const { backup } = await join(await manager(), false);
      return { backup };
    },
    'lan:joinPreview': async () => (await membership()).previewJoin(await manager()),
    'lan:joinWithLocal': async () => (await membership()).join(await manager(), true),
    'lan:alloc': async (counter) => (await connected())?.transport.alloc(counter) ?? null,
    'lan:lock': async (rk, action) => {
      // An unknown or missing action asks for the lock.
      const wanted = LOCK_ACTIONS.find((one) => one === action) ?? 'acquire';
      return (await connected())?.transport.lock(str(rk, 600), wanted) ?? { ok: false };
    },
    'lan:locks': async () => (await manager()).locks,
    'lan:changePassword': async (old, next): Promise<true> => {
      // There is no fallback as in the requests above: whatever fails here reaches the page, and
      // true is answered only after the transport has succeeded.
      await (await (await manager()).client()).transport.changePassword(str(old, 256), str(next, 256));
      return true;
    },
    'lan:setMode': async (mode) => {
      // Only "off" does anything, and only when the mode isn't "off" already; any other wish gets
      // the present status. The right is demanded before the change, since its refusal has to come
      // while everything still runs.
      const there = await manager();
      if (mode === 'off' && there.config.mode !== 'off') {
        const { demandAdmin } = await import('./serverRights.ts');
        await demandAdmin(there);
        await there.change({ mode }, async () => {});
      }
      return there.status;
    },
    'lan:serverSetup': async (setup) => {
      // Fields that are missing still go on, as what str() makes of them and as port 0; judging
      // them is left to setUpServer().
      const { serverName, port, username, name, password } = fieldsOf(setup);
      const { setUpServer } = await serving();
      return setUpServer(await manager(), {
        serverName: str(serverName, 40),
        port: Number(port ?? 0),
        username: str(username, 32),
        name: str(name, 80),
        password: str(password, 256),
      });
    },
    'lan:serverOptions': async (options) => {
      // A field that is missing must stay missing: Number(undefined) would be NaN and pass for a
      // new port. Spreading false adds nothing, so { port: 1024 } goes on with the port alone and
      // without a name.
      const { serverName, port } = fieldsOf(options);
      const { setServerOptions } = await serving();
      return setServerOptions(await manager(), {
        ...(serverName !== undefined && { serverName: str(serverName, 40) }),
        ...(port !== undefined && { port: Number(port) }),
      });
    },
    'lan:firewallCheck': async () => (await serving()).checkFirewall(await manager()),
    'lan:firewallAdd': async () => (await serving()).openFirewall(await manager()),
    'lan:peers': async () => peerView(await manager()),
    'lan:peerPrefs': async (patch) => {
      // A value of the wrong type is left out rather than converted, so "suggest" given as a text
      // isn't passed on, while a proper "visible" beside it is.
      const { suggest, visible, name } = fieldsOf(patch);
      return (await peers()).setPrefs({
        ...(typeof suggest === 'boolean' && { suggest }),
        ...(typeof visible === 'boolean' && { visible }),
        ...(typeof name === 'string' && { name: str(name, 40) }),
      });
    },
    'lan:peerAction': async (action) => (await peers()).act(PEER_ACTIONS.find((one) => one === action) ?? 'shown'),
    'lan:peerScan': async () => (await peers()).scan(),
    ...adminHandlers(
      async () => (await (await manager()).side())?.hosted?.engine ?? null,
      async () => (await (await manager()).client()).transport.me(),
    ),
  };
}
