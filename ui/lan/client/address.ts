import { DEFAULT_PORT } from '#bridge/lan.ts';

export interface Address {
  host: string;
  port: number;
}

const ADDRESS = /^\s*(?:\[([^\]\s]+)\]|([^\s:[\]]+))(?::(\d+))?\s*$/;

/** Such as "192.168.1.20", "server:47615" or "[fe80::1]:47615". Nothing for any other text. */
export function readAddress(text: string): Address | undefined {
  const [, inBrackets, plain, port] = ADDRESS.exec(text) ?? [];
  const host = inBrackets ?? plain;
  return host === undefined ? undefined : { host, port: port ? Number(port) : DEFAULT_PORT };
}
