import type Bonjour from 'bonjour-service';
import { PROTO } from '../protocol/protocol.ts';
import { MDNS_TYPE, openDnsService } from './dnsService.ts';
import { MAX_FP, MAX_NAME } from './presence.ts';

export interface Advertised {
  /** The server's name. */
  name: string;
  port: number;
  serverId: string;
  /** The short fingerprint. */
  fp: string;
  /** The application's version. */
  app: string;
}

const ENDING = ' (Trivane)';
const MAX_LABEL = 63; // bytes: longer names break the whole packet

/** Tells the local network that a server runs here. */
export class MdnsAdvertiser {
  #service: Bonjour | undefined;

  /** False when it can't be told, or another service has the name already: then the server is found by UDP only. */
  async start({ name, port, serverId, fp, app }: Advertised): Promise<boolean> {
    await this.stop();
    const service = openDnsService();
    this.#service = service;
    const shown = name.slice(0, MAX_NAME);
    const txt = { id: serverId, n: shown, v: app, p: String(PROTO), fp: fp.slice(0, MAX_FP) };
    const published = service.publish({ name: labelOf(shown), type: MDNS_TYPE, port, txt });
    return new Promise((resolve) => {
      published.on('up', () => resolve(true));
      const stop = published.stop;
      published.stop = (...args: unknown[]) => {
        resolve(false);
        return stop(...args);
      };
    });
  }

  async stop(): Promise<void> {
    const service = this.#service;
    if (!service) return;
    this.#service = undefined;
    await new Promise<void>((resolve) => service.unpublishAll(resolve));
    await new Promise<void>((resolve) => service.destroy(resolve));
  }
}

function labelOf(name: string): string {
  let kept = [...name];
  while (Buffer.byteLength(kept.join('') + ENDING) > MAX_LABEL) kept = kept.slice(0, -1);
  return kept.join('') + ENDING;
}
