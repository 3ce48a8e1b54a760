import type { LanStatus } from '#bridge/lan.ts';

/** The server computer's own page reports under a name of its own, which begins so. */
const ON_SERVER = 'local-';

export const isOwnDevice = (deviceId: string, status: LanStatus): boolean =>
  deviceId === status.deviceId || (status.mode === 'server' && deviceId.startsWith(ON_SERVER));
