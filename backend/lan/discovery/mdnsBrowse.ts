/*
 * Listens for servers announced over mDNS for a fixed time, then turns each announcement into a
 * DiscoveredServer and drops those without an id or a usable address.
 */
import { isIPv4 } from 'node:net';
import { setTimeout as sleep } from 'node:timers/promises';
import type { Service } from 'bonjour-service';
import type { DiscoveredServer } from '#bridge/lanPeers.ts';
import { isPrivateAddress } from '../protocol/privateAddress.ts';
import { PROTO } from '../protocol/protocol.ts';
import { str } from '../protocol/str.ts';
import { MDNS_TYPE, openDnsService } from './dnsService.ts';
import { MAX_FP } from './presence.ts';

/** The servers that tell of themselves in this time (in ms). */
export async function mdnsBrowse(wait = 1500): Promise<DiscoveredServer[]> {
  const service = openDnsService();
  const browser = service.find({ type: MDNS_TYPE });
  await sleep(wait);
  browser.stop();
  service.destroy();
  return browser.services.flatMap((one) => serverOf(one) ?? []);
}

function serverOf({ name, port, txt = {}, referer, addresses = [] }: Service): DiscoveredServer | undefined {
  // The address that the announcement came from is preferred to those it lists; IPv6 and
  // non-private ones are passed over.
  const host = [referer?.address, ...addresses].find(
    (address) => address && isIPv4(address) && isPrivateAddress(address),
  );
  const serverId = str(txt.id);
  if (!serverId || !host) return undefined;
  // An empty text would become 0, so it is turned into NaN first; then, as for an unreadable
  // number, PROTO is assumed.
  const proto = Number(txt.p || Number.NaN);
  return {
    serverId,
    name: str(txt.n) || name,
    host,
    port,
    fp: str(txt.fp, MAX_FP),
    app: str(txt.v, 20),
    proto: Number.isNaN(proto) ? PROTO : proto,
    via: 'mdns',
    lastSeen: Date.now(),
  };
}
