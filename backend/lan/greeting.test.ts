/*
 * Probes throwaway HTTPS servers on the loopback address, each of which answers the greeting in
 * its own way. They share one generated certificate; a case starts its server, probes it without a
 * pinned server, and closes it. A text as the expected result means that the probe must reject
 * with it, an object that it must succeed with at least these fields.
 */
import type { RequestListener } from 'node:http';
import { createServer } from 'node:https';
import type { AddressInfo } from 'node:net';
import { expect, test } from 'vitest';
import { probeServer } from './greeting.ts';
import { generateServerCert } from './wire/serverCert.ts';

const { certPem: cert, keyPem: key } = generateServerCert('Sunucu');
const hello = { proto: 1, minProto: 1, app: '1.0.0', serverId: '5d0c6f0e-1', name: 'Büro', requireApproval: false };
const says =
  (more: object): RequestListener =>
  (_, response) =>
    response.end(JSON.stringify({ ...hello, ...more }));
/**
 * The next chunk is written once the last one is through, so only a failed write ends this answer.
 */
const endless: RequestListener = (_, response) => {
  const more = () => response.write(' '.repeat(10_000), (error) => error || more());
  more();
};

// Any computer of the network may claim to be a server.
// biome-ignore format: a table is read by columns
test.each<[string, RequestListener, object | string]>([
  ['greets as it should',            says({}),                                  { name: 'Büro', compatible: true }],
  ['has a name that is none',        says({ name: { toString: 1 }, app: [] }),  { name: '', app: '' }],
  ['has an id that is a path',       says({ serverId: '../veri' }),             'Bu adreste Trivane sunucusu yok.'],
  ['passes for another one’s folder', says({ serverId: '5d0c6f0e.-1' }),        'Bu adreste Trivane sunucusu yok.'],
  ['says nothing',                   (_, response) => response.end(),           'Bu adreste Trivane sunucusu yok.'],
  ['never stops',                    endless,                                   'Yanıt çok uzun.'],
])('a server that %s', async (_, answer, found) => {
  const server = createServer({ cert, key }, answer).listen(0, '127.0.0.1');
  // Port 0 lets the system pick a free port, which address() can tell only once the server
  // listens.
  await new Promise((resolve) => server.once('listening', resolve));
  const probing = probeServer({ host: '127.0.0.1', port: (server.address() as AddressInfo).port }, null);
  if (typeof found === 'string') await expect(probing).rejects.toThrow(found);
  else expect(await probing).toMatchObject(found);
  server.closeAllConnections();
  server.close();
});
