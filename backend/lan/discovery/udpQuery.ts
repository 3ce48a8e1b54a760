import { createSocket } from 'node:dgram';
import { setTimeout as sleep } from 'node:timers/promises';
import type { PeerPresence } from '#bridge/lanPeers.ts';
import { isPrivateAddress } from '../protocol/privateAddress.ts';
import { DISCOVERY_PORT } from '../protocol/protocol.ts';
import { broadcastTargets } from './addresses.ts';
import { parsePresence, QUERY } from './presence.ts';

/** More than any site has: the page lists them all. */
const MOST_FOUND = 500;

/** The installations that answer in this time (in ms). Never fails: without a network there are none. */
export async function udpQuery(
  wait = 1200,
  targets = broadcastTargets(),
  port = DISCOVERY_PORT,
): Promise<PeerPresence[]> {
  const found = new Map<string, PeerPresence>();
  const socket = createSocket('udp4');
  const failed = new Promise((resolve) => socket.on('error', resolve));
  socket.on('message', (message, { address }) => {
    const presence = isPrivateAddress(address) && parsePresence(message.toString(), address);
    if (presence && found.size < MOST_FOUND) found.set(presence.id, presence);
  });
  socket.bind(0, () => {
    socket.setBroadcast(true);
    for (const target of targets) socket.send(QUERY, port, target, () => {}); // that network may be down
  });
  await Promise.race([sleep(wait), failed]);
  socket.close();
  return [...found.values()];
}
