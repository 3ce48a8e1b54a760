/*
 * Connects by TLS just long enough to read the certificate that the other side shows, then hangs
 * up.
 */
import { connect } from 'node:tls';
import { NetError } from '../protocol/errors.ts';
import { isPrivateAddress } from '../protocol/privateAddress.ts';
import { unreachable } from './unreachable.ts';

export interface ProbedCert {
  certPem: string;
  /** The full one. */
  fingerprint: string;
}

/** What the server at this address shows, before anybody trusts it. Nothing is sent there. */
export function probeCertificate(host: string, port: number, timeout = 5000): Promise<ProbedCert> {
  return new Promise((resolve, reject) => {
    const socket = connect({ host, port, timeout, rejectUnauthorized: false }, () => {
      if (!isPrivateAddress(socket.remoteAddress)) {
        socket.destroy(new NetError('Sunucu bu yerel ağda değil.'));
        return;
      }
      const certificate = socket.getPeerX509Certificate();
      if (certificate) resolve({ certPem: certificate.toString(), fingerprint: certificate.fingerprint256 });
      socket.destroy();
    });
    // The event alone leaves the socket open; destroying it with an error leads on to the handler
    // below.
    socket.on('timeout', () => socket.destroy(new NetError('Sunucuya ulaşılamadı (zaman aşımı).')));
    socket.on('error', (error) => reject(unreachable(error)));
    // The first to settle the promise counts: after a certificate or an error, this rejection has
    // no effect.
    socket.on('close', () => reject(new NetError('Sertifika okunamadı.')));
  });
}
