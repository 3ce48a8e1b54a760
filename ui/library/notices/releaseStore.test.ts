/*
 * Tests the release store against a faked back end and a faked fetch, so no request leaves the
 * machine. Each test sets what the server announces, runs a check and reads the state of the
 * store. The store is shared by the whole module, which is why it is reset before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { api } from '#bridge/api.ts';
import { releaseFromRecord, startReleaseChecks, useRelease } from './releaseStore.ts';

/**
 * Hoisted because vi.mock is moved above the imports, and its factory needs this object by then.
 */
const backEnd = vi.hoisted(() => ({
  demo: { initial: { active: false } },
  library: { getConfig: vi.fn<typeof api.library.getConfig>() },
  appVersion: vi.fn(async () => '1.2.0'),
  appChannel: vi.fn(async () => 'setup'),
}));
vi.mock('#bridge/api.ts', () => ({ api: backEnd }));

/** What the server announces; null where it has no place for it. */
let announced: object[] | null = [];
const fetched = vi.fn(async (_address: string) =>
  announced ? Response.json({ items: announced }) : new Response('{}', { status: 404 }),
);
vi.stubGlobal('fetch', fetched);
const release = () => useRelease.getState();

beforeEach(() => {
  announced = [];
  const config = { mode: 'pocketbase', folderPath: '', serverUrl: 'https://a/', userName: '' } as const;
  backEnd.library.getConfig.mockResolvedValue(config);
  useRelease.setState({ current: '', state: 'idle', latest: null, error: null, dismissed: '' });
});

test('the highest version counts, and its notice comes back when the user asks', async () => {
  // Numbers count, not letters: 1.10.0 is above 1.9.0, though as text it would sort below. The
  // blank and the missing version are passed over.
  announced = [{ version: 'v1.9.0' }, { version: '1.10.0', notes: 'new' }, { version: ' ' }, {}];
  await release().check();
  expect(release()).toMatchObject({
    state: 'available',
    current: '1.2.0',
    latest: { version: '1.10.0', notes: 'new' },
  });
  release().dismiss('1.10.0');
  await release().check();
  expect(release().dismissed).toBe('1.10.0');
  // Only a check with true, as the settings button makes it, clears the dismissal.
  await release().check(true);
  expect(release().dismissed).toBe('');
});

test('the running version is the latest one, also on a server that announces none', async () => {
  await release().check();
  expect(release().state).toBe('latest');
  // A missing part counts as zero: 1.2 is no newer than the running 1.2.0.
  announced = [{ version: '1.2' }];
  await release().check();
  expect(release().state).toBe('latest');
});

test('a check that fails says why, and keeps what was found', async () => {
  announced = [{ version: '2.0.0' }];
  // Drops the calls of earlier tests, as the addresses are compared as a whole list.
  fetched.mockClear();
  await Promise.all([release().check(), release().check()]); // the second one has nothing to do
  expect(fetched.mock.calls.map(([address]) => address)).toEqual([
    'https://a/api/collections/releases/records?sort=-created&perPage=20',
  ]);
  announced = null;
  await release().check();
  expect(release()).toMatchObject({
    state: 'error',
    error: 'Sunucuda releases tablosu yok.',
    latest: { version: '2.0.0' },
  });
});

test('what a store has installed is brought up to date by the store', async () => {
  // The fake clock has to be in place before the checks start, or their timer would run in real
  // time.
  vi.useFakeTimers();
  backEnd.appChannel.mockResolvedValue('store');
  const stop = startReleaseChecks();
  await vi.advanceTimersByTimeAsync(8000);
  expect(release().state).toBe('idle');
  stop();
  vi.useRealTimers();
});

test('an uploaded file is downloaded from the server', () => {
  const record = { id: 'r1', version: '2', file: 'Trivane 2.exe', collectionId: 'library_releases' };
  // The slash at the end of the server address is not doubled, and the space in the file name
  // becomes %20.
  expect(releaseFromRecord('https://a/', record)?.url).toBe('https://a/api/files/library_releases/r1/Trivane%202.exe');
  // An address in the record itself wins over the uploaded file.
  expect(releaseFromRecord('https://a', { ...record, url: 'https://b/x' })?.url).toBe('https://b/x');
});
