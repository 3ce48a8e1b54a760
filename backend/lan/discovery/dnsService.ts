// DNS-SD: how services in a local network are found without a server of names.
import type { EventEmitter } from 'node:events';
import Bonjour from 'bonjour-service';

export const MDNS_TYPE = 'trivane';

export function openDnsService(): Bonjour {
  const service = new Bonjour({}, () => {}); // an answer that could not be sent
  // Unheard, a port that is taken would end the whole program.
  const { server } = service as unknown as { server: { mdns: EventEmitter } };
  server.mdns.on('error', () => {});
  return service;
}
