// What an installation tells of itself to whoever asks in the local network.
import type { PeerPresence } from '#bridge/lanPeers.ts';
import { isRecord } from '#model/read.ts';
import { PROTO } from '../protocol/protocol.ts';
import { str } from '../protocol/str.ts';

export const QUERY = Buffer.from('TRIVANE?1');

const MARK = 'trivane';
/** In characters, also in the other way of being found. */
export const MAX_NAME = 40;
export const MAX_FP = 19;

export interface PeerInfo {
  id: string;
  name: string;
  /** The application's version. */
  app: string;
  /** Null unless it is a server. The fingerprint is the short one. */
  server: { serverId: string; name: string; port: number; fp: string } | null;
}

export function presencePayload({ id, name, app, server }: PeerInfo): string {
  const shown = server && {
    serverId: server.serverId,
    name: server.name.slice(0, MAX_NAME),
    port: server.port,
    fp: server.fp.slice(0, MAX_FP),
    proto: PROTO,
  };
  return JSON.stringify({ t: MARK, v: 1, id, name: name.slice(0, MAX_NAME), app, server: shown });
}

/** Undefined for what is no answer of this application. */
export function parsePresence(text: string, host: string): PeerPresence | undefined {
  let raw: unknown;
  try {
    raw = JSON.parse(text);
  } catch {
    return undefined;
  }
  if (!isRecord(raw) || raw.t !== MARK || typeof raw.id !== 'string' || typeof raw.name !== 'string') return undefined;
  return {
    id: str(raw.id, 64),
    name: str(raw.name, MAX_NAME),
    app: str(raw.app, 20),
    server: serverOf(raw.server),
    host,
    lastSeen: Date.now(),
  };
}

function serverOf(raw: unknown): PeerPresence['server'] {
  if (!isRecord(raw) || typeof raw.serverId !== 'string' || !isPort(raw.port)) return null;
  const { serverId, port, proto } = raw;
  return {
    serverId,
    name: str(raw.name, MAX_NAME),
    port,
    fp: str(raw.fp, MAX_FP),
    proto: typeof proto === 'number' ? proto : PROTO,
  };
}

const isPort = (value: unknown): value is number =>
  Number.isInteger(value) && Number(value) > 0 && Number(value) < 65_536;
