/*
 * Turns the state of the LAN into the plain object that the page shows. `statusOf` joins the
 * stored configuration with what the running client and hosted server report, and falls back on
 * the configuration where nothing runs. In server mode `serverStatus` adds the part about the
 * server, whose error comes before that of the client. Nothing is kept between calls except what
 * the caller passes in.
 */
import type { Channel } from '#bridge/app.ts';
import type { FirewallState, LanStatus, ServerStatus } from '#bridge/lan.ts';
import { localAddresses } from './discovery/addresses.ts';
import { hasJoined, type LanConfig, sourceOf } from './lanConfig.ts';
import type { Side } from './Side.ts';
import { shortFp } from './wire/fingerprint.ts';

export interface LanFacts {
  config: LanConfig;
  /** Null while nothing runs. */
  side: Side | null;
  /** Why it does not. */
  failure: string | null;
  demo: boolean;
  channel: Channel;
  appVersion: string;
  firewall: FirewallState;
  publicAddresses: string[];
}

/** What the page knows of the LAN. */
export function statusOf(facts: LanFacts): LanStatus {
  const { config, side, failure, demo, channel, appVersion } = facts;
  const { mode, client: pinned, deviceName } = config;
  const client = side?.client.status;
  const server = mode === 'server' ? serverStatus(facts) : null;
  // A server needs no joining. For a client, `readOnly` and `needsJoin` both hang on this: online
  // but not joined gives true for both, while joined but not online gives only `readOnly`.
  const joined = mode === 'server' || hasJoined(config);
  const isOnline = client?.state === 'online';
  return {
    mode,
    active: sourceOf(config) !== null && !demo,
    demo,
    channel,
    state: mode === 'off' ? 'off' : (client?.state ?? 'starting'),
    readOnly: mode !== 'off' && !(isOnline && joined),
    serverId: client?.serverId ?? side?.hosted?.engine.serverId ?? pinned?.serverId ?? null,
    serverName: client?.serverName ?? (server ? config.server.name : (pinned?.name ?? null)),
    me: client?.me ?? null,
    unsent: client?.unsent ?? 0,
    conflicts: client?.conflicts ?? 0,
    error: server?.error ?? client?.error ?? failure,
    joined,
    needsJoin: mode === 'client' && !joined && isOnline,
    lastSync: client?.lastSync ?? null,
    server,
    client: pinned && { host: pinned.host, port: pinned.port, short: shortFp(pinned.fingerprint) },
    deviceId: side?.client.transport.deviceIdForPresence ?? '',
    deviceName,
    appVersion,
  };
}

function serverStatus({ config, side, failure, channel, firewall, publicAddresses }: LanFacts): ServerStatus {
  // Stands in while no server is hosted, so that the page still gets the configured port and the
  // reason of the failure.
  const idle = { running: false, port: config.server.port, fingerprint: '', short: '', clients: 0, error: failure };
  const status = side?.hosted?.status ?? idle;
  const storeHelp = channel === 'store' && status.error !== null;
  const hasAdmin = side?.hosted?.engine.auth.hasAdmin() ?? false;
  const addresses = localAddresses();
  // `publicAddresses` may be older than this call, so those that the computer no longer has are
  // dropped.
  const closed = addresses.filter((address) => publicAddresses.includes(address));
  return { ...status, hasAdmin, addresses, firewall, publicAddresses: closed, storeHelp };
}
