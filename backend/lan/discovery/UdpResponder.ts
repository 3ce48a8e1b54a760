import { createSocket, type Socket } from 'node:dgram';
import { isPrivateAddress } from '../protocol/privateAddress.ts';
import { DISCOVERY_PORT } from '../protocol/protocol.ts';
import { type PeerInfo, presencePayload, QUERY } from './presence.ts';

/** Lets this installation be found by the others. */
export class UdpResponder {
  readonly #info: () => PeerInfo;
  readonly #port: number;
  readonly #host: string | undefined;
  #socket: Socket | undefined;

  /** The host is the address to listen on; all of them when there is none. */
  constructor(info: () => PeerInfo, port = DISCOVERY_PORT, host?: string) {
    this.#info = info;
    this.#port = port;
    this.#host = host;
  }

  /** False when the port can't be used: then nobody finds this installation. */
  start(): Promise<boolean> {
    this.stop();
    const socket = createSocket({ type: 'udp4', reuseAddr: true });
    this.#socket = socket;
    socket.on('message', (message, { address, port }) => {
      if (!isPrivateAddress(address) || !message.equals(QUERY)) return;
      socket.send(presencePayload(this.#info()), port, address, () => {}); // who asked may have gone
    });
    return new Promise((resolve) => {
      socket.on('error', () => {
        if (this.#socket === socket) this.stop();
        resolve(false);
      });
      socket.bind(this.#port, this.#host, () => resolve(true));
    });
  }

  stop(): void {
    this.#socket?.close();
    this.#socket = undefined;
  }
}
