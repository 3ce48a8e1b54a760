/*
 * Lets Node's own parser read the certificates that `generateServerCert` builds byte by byte, then
 * checks the forms of a fingerprint and a probe that finds no certificate.
 */
import { createPublicKey, X509Certificate } from 'node:crypto';
import { createServer } from 'node:net';
import { expect, test } from 'vitest';
import { normFp, shortFp } from './fingerprint.ts';
import { probeCertificate } from './probeCertificate.ts';
import { generateServerCert } from './serverCert.ts';

// The second one begins before 2050 and ends after it, so it has both forms of a date. The third
// is cut from 70 letters to 64, and as 2034 has no 29 February, it ends on 1 March.
test.each([
  [
    'Çelik Atölyesi',
    '2025-03-07T10:20:30Z',
    10,
    'Çelik Atölyesi',
    '2025-03-06T10:20:30.000Z',
    '2035-03-07T10:20:30.000Z',
  ],
  ['', '2045-01-01T00:00:00Z', 10, 'Trivane', '2044-12-31T00:00:00.000Z', '2055-01-01T00:00:00.000Z'],
  ['ğ'.repeat(70), '2024-02-29T12:00:00Z', 10, 'ğ'.repeat(64), '2024-02-28T12:00:00.000Z', '2034-03-01T12:00:00.000Z'],
])('the certificate of "%s", made at %s', (name, now, years, shown, from, to) => {
  const { certPem, keyPem, fingerprint256 } = generateServerCert(name, new Date(now), years);
  const certificate = new X509Certificate(certPem);
  expect(certificate.subject).toBe(`CN=${shown}\nO=Trivane LAN`);
  expect([certificate.validFromDate.toISOString(), certificate.validToDate.toISOString()]).toEqual([from, to]);
  // It is its own issuer, and the next line shows that the returned key is the one that signed it.
  expect(certificate.ca && certificate.checkIssued(certificate)).toBe(true);
  expect(certificate.verify(createPublicKey(keyPem))).toBe(true);
  expect(certificate.fingerprint256).toBe(fingerprint256);
});

test('a fingerprint in any form', () => {
  expect(['ab:cd:ef', 'ABCDEF', 'AB CD-EF'].map(normFp)).toEqual(Array(3).fill('AB:CD:EF'));
  expect(shortFp('01:23:45:67:89:ab:cd:ef:01:23')).toBe('0123-4567-89AB-CDEF');
  expect([normFp(''), shortFp('')]).toEqual(['', '']);
});

test('a look at a server that is none', async () => {
  // Takes the connection but never answers the handshake, so only the 50 ms can end the wait.
  const silent = createServer((socket) => socket.resume()).listen(0, '127.0.0.1');
  await new Promise((resolve) => silent.once('listening', resolve));
  const { port } = silent.address() as { port: number };
  await expect(probeCertificate('127.0.0.1', port, 50)).rejects.toThrow('Sunucuya ulaşılamadı (zaman aşımı).');
  await new Promise((resolve) => silent.close(resolve));
  // The port has just been closed, so now the connection itself is refused.
  await expect(probeCertificate('127.0.0.1', port)).rejects.toThrow('Sunucuya ulaşılamadı: ECONNREFUSED');
});
