// Where this computer stands in the local network.
import { networkInterfaces } from 'node:os';
import { isPrivateAddress } from '../protocol/privateAddress.ts';

const interfaces = () =>
  Object.values(networkInterfaces())
    .flatMap((ones) => ones ?? [])
    .filter(({ family, internal, address }) => family === 'IPv4' && !internal && isPrivateAddress(address));

/** The addresses under which others reach this computer. */
export const localAddresses = (): string[] => interfaces().map(({ address }) => address);

/** Everybody in the networks of this computer. */
export function broadcastTargets(): string[] {
  const directed = interfaces().map(({ address, netmask }) => {
    const mask = netmask.split('.').map(Number);
    return address
      .split('.')
      .map((byte, place) => Number(byte) | (~(mask[place] ?? 0) & 255))
      .join('.');
  });
  return [...new Set(['255.255.255.255', ...directed])];
}
