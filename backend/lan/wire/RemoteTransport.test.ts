/*
 * Runs RemoteTransport against HTTPS servers on this computer whose listeners fail, fall silent or
 * cut their answers, and checks what the caller is told. clientOf starts such a server with a
 * client that expects the fingerprint of CERT, and puts the clean-up of both into ends. afterEach
 * works through that list, so neither outlives its test.
 */
import { mkdtemp, readdir, rm } from 'node:fs/promises';
import type { RequestListener } from 'node:http';
import { createServer, type ServerOptions } from 'node:https';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, expect, test } from 'vitest';
import type { EventHandlers } from '../protocol/SyncTransport.ts';
import { RemoteTransport } from './RemoteTransport.ts';
import { generateServerCert } from './serverCert.ts';

const CERT = generateServerCert('Sunucu', new Date('2001-01-01'), 1); // for a client its clock would be far off
const ends: (() => unknown)[] = [];
const end = async () => {
  // splice empties the list first, so a test may call end itself and afterEach finds nothing left.
  // The client goes before its server, because server.close waits for open connections.
  for (const next of ends.splice(0)) await next();
};
afterEach(end);

/** A client of a server that answers like this. */
async function clientOf(
  answer: RequestListener,
  options: ServerOptions = {},
  timeoutMs?: number,
): Promise<RemoteTransport> {
  // The options come last: a test may swap the certificate while the client still expects that of
  // CERT.
  const server = createServer({ cert: CERT.certPem, key: CERT.keyPem, ...options }, answer);
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const { port } = server.address() as AddressInfo;
  const client = new RemoteTransport({
    host: '127.0.0.1',
    port,
    fingerprint: CERT.fingerprint256,
    deviceSecret: 'd-1',
    timeoutMs,
  });
  ends.push(
    () => client.destroy(),
    () => new Promise((resolve) => server.close(resolve)),
  );
  return client;
}

// biome-ignore format: a table is read by columns
test.each<[string, RequestListener, object]>([
  ['plain text',     (_, response) => response.writeHead(502).end('Bad gateway'),          { status: 502, message: 'Bad gateway' }],
  ['nothing',        (_, response) => response.writeHead(500).end(),                       { status: 500, message: 'HTTP 500' }],
  ['half an answer', (_, response) => response.writeHead(200, { 'content-length': 9 }).write('{', () => response.destroy()), { code: 'NET', message: 'Bağlantı koptu: aborted' }],
  ['a closed line',  ({ socket }) => socket.destroy(),                                     { code: 'NET', message: 'Sunucuya ulaşılamadı: ECONNRESET' }],
])('a server that answers %s', async (_, answer, failure) => {
  // A body that isn't JSON becomes { error: text }, so 'Bad gateway' turns up as the message; an
  // empty one leaves only the status, hence 'HTTP 500'.
  await expect((await clientOf(answer)).me()).rejects.toMatchObject(failure);
});

test('a server that falls silent, before its answer and within it', async () => {
  const late = { code: 'NET', message: 'Zaman aşımı.' };
  await expect((await clientOf(() => {}, {}, 50)).me()).rejects.toMatchObject(late);
  await expect((await clientOf((_, response) => response.write('{'), {}, 50)).me()).rejects.toMatchObject(late);
});

test.each(['TLSv1.2', 'TLSv1.3'] as const)(
  'a server with another certificate gets no request (%s)',
  async (version) => {
    const { certPem: cert, keyPem: key } = generateServerCert('Sunucu');
    let received = 0;
    const client = await clientOf(() => received++, { cert, key, minVersion: version, maxVersion: version });
    client.setToken('gizli');
    const changed = { status: 495, message: 'Sunucu sertifikası değişti (parmak izi uyuşmuyor).' };
    const upload = client.blobPut('0'.repeat(64), import.meta.filename);
    // A GET, a POST with a body and a streamed upload: each hands over its content in another way.
    await Promise.all(
      [client.me(), client.alloc({ kind: 'card', year: '2025' }), upload].map((work) =>
        expect(work).rejects.toMatchObject(changed),
      ),
    );
    // Events have an agent of their own, so the certificate must be checked there as well.
    const closed = new Promise((resolve) => client.events({ onOpen() {}, onEvent() {}, onClose: resolve }));
    expect(await closed).toMatchObject(changed);
    await end(); // whatever was sent has arrived
    expect(received).toBe(0);
  },
);

test('events arrive whole, wherever the network has cut them', async () => {
  const bytes = Buffer.from(
    'retry: 3000\n\nevent: presence\ndata: {"list":[{"user":"Işıl Öztürk"}]}\n\nevent: x\ndata: {\n\nevent: seq\ndata: {"seq":1}\n\nevent: seq\ndata: {"seq":2}\n\n',
  );
  // Bytes 60 to 74 go one at a time. They hold the end of the name, so Ö (60 and 61) and ü (64 and
  // 65) are cut in two, as is the pair of line breaks (72 and 73) that ends the message.
  const pieces = [
    bytes.subarray(0, 60),
    ...Array.from(bytes.subarray(60, 75), (byte) => Buffer.of(byte)),
    bytes.subarray(75),
  ];
  const client = await clientOf((_, response) => {
    response.flushHeaders();
    const next = () => {
      const piece = pieces.shift();
      if (piece) response.write(piece, () => setImmediate(next));
      else response.end();
    };
    next();
  });
  const told: unknown[] = [];
  const closed = new Promise<Error | undefined>((onClose) => {
    const handlers: EventHandlers = {
      onOpen: () => told.push('open'),
      onEvent: (...event) => told.push(event),
      onClose,
    };
    client.events(handlers);
  });
  expect((await closed)?.message).toBe('Olay akışı kapandı.');
  const list = [{ user: 'Işıl Öztürk' }];
  // The message x is absent, as its data '{' isn't whole JSON, and those after it must still come.
  expect(told).toEqual(['open', ['presence', { list }], ['seq', { seq: 1 }], ['seq', { seq: 2 }]]);
});

test('a server that is gone without a word is missed, and nothing waits for it any longer', async () => {
  // From the opening on nothing is answered. The client asks for hello after 2 s and gives up
  // after 3 s of silence, so onClose comes after about 5 s; then the pool is destroyed, which ends
  // ops long before its own limit of 60 s.
  let isGone = false;
  const client = await clientOf(({ url }, response) => {
    if (url === '/api/events') response.write('retry: 3000\n\n');
    else if (!isGone && url !== '/api/ops') response.end('{}');
  });
  const closed = new Promise((onClose) => {
    client.events({ onOpen: () => (isGone = true), onEvent() {}, onClose });
  });
  const waiting = expect(client.ops([])).rejects.toMatchObject({ code: 'NET' });
  expect(await closed).toMatchObject({ code: 'NET' });
  await waiting;
});

test('a damaged download leaves no file', async () => {
  const folder = await mkdtemp(path.join(tmpdir(), 'trivane-blob-'));
  ends.push(() => rm(folder, { recursive: true }));
  const client = await clientOf((_, response) => response.end('başka'));
  const download = client.blobGet('0'.repeat(64), path.join(folder, 'ek.pdf'));
  await expect(download).rejects.toThrow('İndirilen ek doğrulanamadı (SHA-256).');
  // Neither ek.pdf nor the temporary file it was written to may remain.
  expect(await readdir(folder)).toEqual([]);
});
