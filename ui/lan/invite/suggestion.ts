// What is proposed to somebody who works alone while others on the network use the application, too.
import type { PeerView } from '#bridge/lanPeers.ts';
import type { SetupTarget } from '#ui/records/access/lanStore.ts';
import { texts, textsNow } from '#ui/text/texts.ts';

type Peers = PeerView['peers'];

const MOST_NAMES = 4;

const TEXTS = texts({
  others: { tr: ' ve {{rest}} bilgisayar daha', en: ' and {{rest}} more' },
  ask: {
    tr: 'Bu ağda Trivane kullanan başka bilgisayarlar var ({{names}}). Ortak çalışmak ister misiniz?',
    en: 'Other computers on this network use Trivane ({{names}}). Would you like to work together?',
  },
});

export function suggestText(peers: Peers): string {
  const names = [...new Set(peers.flatMap(({ name }) => name || []))].slice(0, MOST_NAMES);
  const rest = peers.length - names.length;
  const text = textsNow(TEXTS);
  return text.ask({ names: names.join(', ') + (rest > 0 ? text.others({ rest }) : '') });
}

/** To join the first server that was seen, or else to become one. */
export function suggestSetupTarget(peers: Peers): SetupTarget {
  for (const { name, server } of peers) {
    if (server) return { mode: 'client', serverId: server.serverId, serverName: server.name || name };
  }
  return { mode: 'server' };
}
