import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { testServer } from './testServer.ts';

/** Answers 404 for what its first folder names: /templates,favorites/api/… */
const server = createServer(({ url = '' }, response) => {
  const [, lacking = '', ...rest] = url.split('/');
  const isMissing = lacking.split(',').some((name) => rest.slice(-2).includes(name));
  response.writeHead(lacking === 'sick' ? 503 : isMissing ? 404 : rest.at(-1) === 'health' ? 200 : 403).end('{}');
});
let base = '';
beforeAll(async () => {
  await once(server.listen(0, '127.0.0.1'), 'listening');
  base = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(() => server.close());

test.each([
  ['/all//', { ok: true, status: 200, missing: [] }],
  ['/favorites,templates', { ok: true, status: 200, missing: ['templates', 'favorites'] }],
  ['/library-hooks', { ok: true, status: 200, missing: ['pb_hooks'] }],
  ['/sick', { ok: false, status: 503, missing: [] }],
])('the server at %s', async (place, answer) => {
  expect(await testServer(` ${base}${place} `)).toEqual(answer);
});

test('a certificate that nobody knows is no missing server', async () => {
  const cause = Object.assign(new Error('self-signed certificate'), { code: 'DEPTH_ZERO_SELF_SIGNED_CERT' });
  vi.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new TypeError('fetch failed', { cause }));
  expect(await testServer(base)).toEqual({ ok: false, status: 0, missing: [], untrusted: true });
});

test('an address without a server says why, one of another kind is not tried', async () => {
  const answer = await testServer('http://nobody.invalid');
  expect(answer).toMatchObject({ ok: false, status: 0, offline: true, message: expect.stringContaining('nobody') });
  for (const address of ['ftp://x', '', null])
    expect(await testServer(address)).toEqual({ ok: false, status: 0, missing: [] });
});
