import { mkdir, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type LibraryServer, startLibraryServer } from '../../../test/app/libraryServer.ts';
import { TelemetryClient } from './TelemetryClient.ts';

let dir = '';
let server: LibraryServer;
let now = new Date();
const day = (n: number) => new Date(2025, 2, n, 12);

beforeEach(async () => {
  dir = await mkdtemp(path.join(tmpdir(), 'trivane-telemetry-'));
  server = await startLibraryServer();
  now = day(1);
});
afterEach(async () => {
  await server.end();
  await rm(dir, { recursive: true });
});

const newClient = (endpoint: string | null = `${server.url}/`) =>
  new TelemetryClient({
    dir,
    endpoint,
    info: async () => ({ version: '1.2.0', os: 'linux 6.1 x64', packaged: true, locale: 'tr-TR' }),
    isDemo: () => Promise.reject(new Error('no demo')),
    redact: () => ['Ayşe'],
    own: { folder: '/opt/trivane', origin: 'http://trivane.localhost' },
    now: () => now,
  });
async function started() {
  const client = newClient();
  await client.init();
  return client;
}
const file = (name: string) => path.join(dir, name);
const installFile = async () => JSON.parse(await readFile(file('install.json'), 'utf8'));
const stored = (collection: string) => [...server.database.records(collection).values()];
const failure = (message: string, at = 1) => ({
  process: 'renderer' as const,
  message,
  stack: `Error: ${message}\n    at f (http://trivane.localhost/assets/index-AbCd${at}fgh.js:${at}:1)`,
});

test('an installation is counted once a day, on one record, whatever the server has lost', async () => {
  const client = await started();
  expect([await client.heartbeat(), await client.heartbeat()]).toEqual(['sent', 'already']);
  now = day(2);
  const again = await started();
  expect(await again.heartbeat()).toBe('sent');
  expect(stored('installs')).toMatchObject([{ opens: 2, activeDays: ['2025-03-01', '2025-03-02'], demo: false }]);
  expect(Object.values(await installFile()).join()).not.toContain(stored('installs')[0]?.secret);

  server.database.records('installs').clear();
  now = day(3);
  expect(await again.heartbeat()).toBe('sent');
  expect(stored('installs')).toMatchObject([{ id: (await installFile()).recordId }]);
  await writeFile(file('install.json'), JSON.stringify({ ...(await installFile()), registered: false }));
  now = day(4);
  expect(await (await started()).heartbeat()).toBe('sent'); // its answer had been lost
  expect(stored('installs')).toHaveLength(1);
  expect((await again.state()).lastAttempt).toMatchObject({ result: 'sent', status: 200 });
});

test('equal errors are one report with a count, sent once a day', async () => {
  const client = await started();
  await client.report(failure('Row 7 of Ayşe', 1));
  await client.report(failure('Row 8 of Ayşe', 2));
  expect((await client.state()).pendingErrors).toBe(1);
  expect(await client.flush()).toBe('sent');
  expect(stored('error_reports')).toMatchObject([{ message: 'Row 7 of <ad>', count: 2, process: 'renderer' }]);
  await client.report(failure('Row 9 of Ayşe'));
  expect(await client.flush()).toBe('already');
  now = day(2);
  expect(await (await started()).flush()).toBe('sent');
  expect(stored('error_reports')).toHaveLength(2);
});

test('what the server refuses goes, what it can not take now stays', async () => {
  const client = await started();
  await client.report(failure('first'));
  server.connection = 'none';
  expect([await client.heartbeat(), await client.flush()]).toEqual(['failed', 'failed']);
  expect((await client.state()).lastAttempt?.message).toBe('Sunucuya ulaşılamadı');
  server.connection = 'good';
  const field = server.database.collection('error_reports')?.fields.find(({ name }) => name === 'message');
  if (field) field.max = 5;
  await client.report(failure('too long'));
  expect([await client.flush(), (await client.state()).pendingErrors]).toEqual(['sent', 0]);
  expect(stored('error_reports')).toHaveLength(1);
  server.database.collections.delete('installs');
  expect(await client.heartbeat()).toBe('missing');
});

test('switched off, nothing is kept or sent, also after a restart', async () => {
  const client = await started();
  await client.report(failure('x'));
  await client.setEnabled(false);
  await client.report(failure('y'));
  client.reportSync(failure('z'));
  const restarted = await started();
  expect([await restarted.heartbeat(), await restarted.flush(), server.requests]).toEqual(['skipped', 'skipped', []]);
  expect(await readdir(dir)).toEqual(['install.json']);
  await restarted.setEnabled(true);
  expect(await restarted.heartbeat()).toBe('sent');
});

test('while nobody can read whether the reports are off, they are', async () => {
  await mkdir(file('install.json')); // as unreadable as a locked file
  const client = newClient();
  await expect(client.init()).rejects.toThrow();
  await client.report(failure('x'));
  expect([await client.heartbeat(), await client.flush()]).toEqual(['skipped', 'skipped']);
  await expect(client.state()).rejects.toThrow('Kullanım bilgisi ayarı okunamadı.');
  expect(await readdir(dir)).toEqual(['install.json']);
});

test('a damaged file still tells that the reports are off', async () => {
  await writeFile(file('install.json'), '{"id": "a", "optOut": true, "noti');
  expect((await (await started()).state()).enabled).toBe(false);
});

test('the last error of the back end is on the disk at once, and goes out with the next start', async () => {
  const client = await started();
  client.reportSync({ process: 'main', message: 'gone', view: 'main' });
  expect(JSON.parse(await readFile(file('telemetry-queue.json'), 'utf8')).items).toMatchObject([{ message: 'gone' }]);
  expect(await (await started()).flush()).toBe('sent');
});

test('without an address nothing is sent, and the user can see what would be', async () => {
  const client = newClient(null);
  await client.init();
  expect(await client.heartbeat()).toBe('skipped');
  expect(await client.state()).toMatchObject({ endpoint: false, sent: false, payload: { opens: 1, locale: 'tr-TR' } });
});
