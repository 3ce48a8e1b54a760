// How a device proves itself, and how others call it.
import { sha256Hex } from '#backend/files/digest.ts';

const LOCAL = 'local-';

/** The id of the server computer itself. Everybody knows the server's id, so nobody may use this one from elsewhere. */
export const localDeviceId = (serverId: string): string => `${LOCAL}${serverId}`;

export const isLocalDevice = (id: string): boolean => id.startsWith(LOCAL);

/**
 * The id that stands in records, lists and accounts. It says nothing of the secret by which the device proves itself: that
 * goes to its server only, which does not keep it.
 */
export const publicDeviceId = (secret: string): string =>
  isLocalDevice(secret) ? secret : `d-${sha256Hex(secret).slice(0, 32)}`;

/** Proves a device to one server only: another server that it joins learns nothing that would open this one. */
export const secretFor = (fingerprint: string, secret: string): string => sha256Hex(`${secret} ${fingerprint}`);
