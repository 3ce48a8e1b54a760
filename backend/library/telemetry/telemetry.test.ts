import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { DEFAULT_SERVER_URL } from '#bridge/library.ts';
import { endpoint, Telemetry } from './telemetry.ts';

let dir = '';
beforeEach(async () => {
  dir = await mkdtemp(path.join(tmpdir(), 'trivane-telemetry-'));
});
afterEach(() => rm(dir, { recursive: true }));

test.each([
  [true, {}, DEFAULT_SERVER_URL],
  [false, {}, null],
  [false, { TRIVANE_TELEMETRY_URL: 'http://here' }, 'http://here'],
  [true, { TRIVANE_TELEMETRY_URL: 'http://here', TRIVANE_TELEMETRY: '0' }, null],
])('packaged %s with %o reports to %s', (packaged, env, address) => {
  expect(endpoint(packaged, env)).toBe(address);
});

test('a page that fails in a loop is heard 30 times, and one that was ended on purpose not at all', async () => {
  const telemetry = new Telemetry({
    dir,
    own: { folder: dir, origin: 'http://trivane.localhost' },
    version: async () => '1.0.0',
    packaged: false,
    userName: async () => '',
  });
  await telemetry.client.init();
  const messages = Array.from({ length: 31 }, (_, i) => 'x'.repeat(i + 1));
  const report = telemetry.handlers['telemetry:error'];
  for (const message of messages) await report({ message, stack: '', view: '1', redact: [] });
  await report('damaged' as never);
  expect((await telemetry.client.state()).pendingErrors).toBe(30);
  telemetry.pageEnded({ reason: 'killed', code: 9 });
  telemetry.pageEnded({ reason: 'crashed', code: 15 });
  telemetry.pageEnded({ reason: 'crashed', code: 11 });
  expect((await telemetry.client.state()).pendingErrors).toBe(31);
});
