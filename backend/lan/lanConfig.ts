// What this installation keeps of the LAN from one run to the next. Who has joined a server works with its records only, so
// a file that can't be read must not pass for a missing one.
import { randomUUID } from 'node:crypto';
import type { Channel } from '#bridge/app.ts';
import { DEFAULT_PORT, type LanStatus } from '#bridge/lan.ts';
import type { PeerPrefs } from '#bridge/lanPeers.ts';
import { isRecord, type Stored, textOf } from '#model/read.ts';
import { normalizePeerPrefs } from './discovery/peerPrefs.ts';

/** The server that the user has chosen, with the confirmed certificate. */
export interface PinnedServer {
  serverId: string;
  name: string;
  host: string;
  port: number;
  certPem: string;
  /** The full one. */
  fingerprint: string;
}

export interface LanConfig {
  mode: LanStatus['mode'];
  /** What this computer proves itself by is made of it, for each server something else. */
  deviceSecret: string;
  /** The name under which others see this computer. */
  deviceName: string;
  server: { name: string; port: number };
  client: PinnedServer | null;
  /** ISO times by server id. They stay when the mode is switched off. */
  joined: Record<string, string>;
  peer: PeerPrefs;
  /** The id by which the installations of a network tell each other apart. */
  installId: string;
}

export function readConfig(stored: Stored, hostname: string, channel: Channel): LanConfig {
  const { mode, deviceSecret, deviceName, server, client, joined, peer, installId } = stored;
  const { name, port }: Stored = isRecord(server) ? server : {};
  const mayServe = channel !== 'portable';
  return {
    mode: mode === 'client' || (mode === 'server' && mayServe) ? mode : 'off',
    deviceSecret: textOf(deviceSecret) || randomUUID(),
    deviceName: textOf(deviceName) || hostname,
    server: { name: textOf(name) || hostname, port: typeof port === 'number' ? port : DEFAULT_PORT },
    client: isRecord(client) && typeof client.serverId === 'string' ? (client as Stored & PinnedServer) : null,
    joined: isRecord(joined) ? (joined as Record<string, string>) : {},
    peer: normalizePeerPrefs(peer),
    installId: textOf(installId) || randomUUID(),
  };
}

/** The chosen server, at any time. */
export const hasJoined = ({ client, joined }: LanConfig): boolean =>
  client !== null && Object.hasOwn(joined, client.serverId);

/** Whose records the page shows: "here" on the server computer, else the id of a server. Null for the computer's own files. */
export function sourceOf(config: LanConfig): string | null {
  if (config.mode === 'server') return 'here';
  return config.mode === 'client' && hasJoined(config) ? (config.client?.serverId ?? null) : null;
}

/** Whose folder is in use: two clients must never share one. */
export const placeOf = ({ mode, client }: LanConfig): string | null =>
  mode === 'server' ? 'here' : mode === 'client' ? (client?.serverId ?? null) : null;
