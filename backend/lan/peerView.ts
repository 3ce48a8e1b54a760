import { hostname } from 'node:os';
import type { PeerView } from '#bridge/lanPeers.ts';
import type { LanManager } from './LanManager.ts';

/** Who else is there, as the page shows it. */
export const peerView = ({ found, config }: LanManager): PeerView => ({
  peers: found.map(({ id, name, app, server }) => ({
    ...{ id, name, app },
    server: server && { serverId: server.serverId, name: server.name },
  })),
  prefs: config.peer,
  computerName: hostname(),
});
