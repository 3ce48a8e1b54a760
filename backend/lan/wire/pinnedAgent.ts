import { Agent, type AgentOptions } from 'node:https';
import { connect } from 'node:tls';
import { HttpError } from '../protocol/errors.ts';
import { isPrivateAddress } from '../protocol/privateAddress.ts';
import { normFp } from './fingerprint.ts';

/**
 * Connections to the one server that shows the certificate of this fingerprint. Nobody else vouches for it: its name
 * and dates don't matter, and computers whose clock is wrong reach it, too.
 */
export function pinnedAgent(fingerprint: string, options: AgentOptions): Agent {
  const pinned = normFp(fingerprint);
  // A resumed connection would show no certificate.
  const agent = new Agent({ ...options, maxCachedSessions: 0, rejectUnauthorized: false });
  agent.createConnection = (target) => {
    const socket = connect(target as Parameters<typeof connect>[0]);
    // Nothing is sent before this event is over.
    socket.once('secureConnect', () => {
      const shown = socket.getPeerX509Certificate()?.fingerprint256;
      if (!isPrivateAddress(socket.remoteAddress)) socket.destroy(new HttpError(0, 'Sunucu bu yerel ağda değil.'));
      else if (shown !== pinned) {
        socket.destroy(new HttpError(495, 'Sunucu sertifikası değişti (parmak izi uyuşmuyor).'));
      }
    });
    return socket;
  };
  return agent;
}
