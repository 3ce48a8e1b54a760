// What is proposed to somebody who works alone while others on the network use the application, too.
import type { PeerView } from '../../../bridge/lanPeers.ts';
import type { SetupTarget } from '../../records/access/lanStore.ts';

type Peers = PeerView['peers'];

const MOST_NAMES = 4;

/** Turkish in both languages. */
export function suggestText(peers: Peers): string {
  const names = [...new Set(peers.flatMap(({ name }) => name || []))].slice(0, MOST_NAMES);
  const rest = peers.length - names.length;
  const others = rest > 0 ? ` ve ${rest} bilgisayar daha` : '';
  return `Bu ağda Trivane kullanan başka bilgisayarlar var (${names.join(', ')}${others}). Ortak çalışmak ister misiniz?`;
}

/** To join the first server that was seen, or else to become one. */
export function suggestSetupTarget(peers: Peers): SetupTarget {
  for (const { name, server } of peers) {
    if (server) return { mode: 'client', serverId: server.serverId, serverName: server.name || name };
  }
  return { mode: 'server' };
}
