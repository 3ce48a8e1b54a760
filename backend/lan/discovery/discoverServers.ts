import type { DiscoveredServer, PeerPresence } from '#bridge/lanPeers.ts';
import { byText } from '#model/collation.ts';
import { mdnsBrowse } from './mdnsBrowse.ts';
import { udpQuery } from './udpQuery.ts';

/** The servers of the local network, by name. Some networks let only one of the two ways pass. */
export async function discoverServers(wait = 1500): Promise<DiscoveredServer[]> {
  return mergeServers(...(await Promise.all([mdnsBrowse(wait), udpQuery(wait)])));
}

export function mergeServers(servers: DiscoveredServer[], peers: PeerPresence[]): DiscoveredServer[] {
  // Anybody can repeat what a server tells of itself: only at the same address is it the same one.
  const keyOf = (serverId: string, host: string, port: number) => [serverId, host, port].join();
  const found = new Map(servers.map((server) => [keyOf(server.serverId, server.host, server.port), server]));
  for (const { server, name, app, host, lastSeen } of peers) {
    const key = server && keyOf(server.serverId, host, server.port);
    if (!key || found.has(key)) continue;
    found.set(key, { ...server, name: server.name || name, host, app, via: 'udp', lastSeen });
  }
  return [...found.values()].sort((a, b) => byText(a.name, b.name));
}
