// What looks around in the network, or is looked at. It is loaded some time after the start, or with the LAN.
import { followServer } from './followServer.ts';
import type { LanManager } from './LanManager.ts';
import { Peers } from './Peers.ts';
import { checkFirewall } from './serving.ts';

export function watchNeighbours(lan: LanManager): Peers {
  const check = () => {
    if (lan.status.server?.running) void checkFirewall(lan);
  };
  followServer(lan);
  lan.news.on('side', check);
  check();
  return new Peers(lan);
}
