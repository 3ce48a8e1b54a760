import type { DiscoveredServer, PeerPresence } from '../../../bridge/lanPeers.ts';
import { mdnsBrowse } from './mdnsBrowse.ts';
import { udpQuery } from './udpQuery.ts';

const ORDER = new Intl.Collator('tr');

/** The servers of the local network, by name. Some networks let only one of the two ways pass. */
export async function discoverServers(wait = 1500): Promise<DiscoveredServer[]> {
  return mergeServers(...(await Promise.all([mdnsBrowse(wait), udpQuery(wait)])));
}

export function mergeServers(servers: DiscoveredServer[], peers: PeerPresence[]): DiscoveredServer[] {
  const found = new Map(servers.map((server) => [server.serverId, server]));
  for (const { server, name, app, host, lastSeen } of peers) {
    if (!server || found.has(server.serverId)) continue;
    found.set(server.serverId, { ...server, name: server.name || name, host, app, via: 'udp', lastSeen });
  }
  return [...found.values()].sort((a, b) => ORDER.compare(a.name, b.name));
}
