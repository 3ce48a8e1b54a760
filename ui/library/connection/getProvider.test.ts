/*
 * Tests how a library is chosen from the configuration and how a sign-in is kept, with the
 * application's back end replaced by mocks. getProvider and the session functions share state
 * between calls, so each test starts with resetProvider and the default answers, and the order of
 * calls within a test matters.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { LibraryConfig } from '#bridge/library.ts';
import { usePending } from '../offline/pendingSaves.ts';
import { getProvider, resetProvider } from './getProvider.ts';
import { readSession, storeSecret } from './librarySession.ts';

/**
 * Vitest moves vi.mock above the imports; vi.hoisted moves this object up too, so that the mock
 * can use it.
 */
const backEnd = vi.hoisted(() => ({
  demo: { initial: { active: false } },
  library: {
    getConfig: vi.fn<() => Promise<LibraryConfig>>(),
    secretGet: vi.fn<() => Promise<string | null>>(),
    secretSet: vi.fn(async (_: string) => true),
    secretClear: vi.fn(async () => {}),
    kvGet: vi.fn(async (_: string): Promise<string | null> => null),
    kvSet: async () => {},
    kvRemove: async () => {},
  },
}));
vi.mock('#bridge/api.ts', () => ({ api: backEnd }));

const config: LibraryConfig = { mode: 'pocketbase', folderPath: '', serverUrl: 'http://127.0.0.1:9', userName: '' };
const user = { id: 'u', name: 'Ada', email: '', role: 'editor' };
beforeEach(() => {
  resetProvider();
  backEnd.library.getConfig.mockResolvedValue(config);
  backEnd.library.secretGet.mockResolvedValue(null);
});

test('all who ask at the same time get the same library, and a new one after a change', async () => {
  const [bell, chat, dialog] = await Promise.all([getProvider(), getProvider(), getProvider(config)]);
  expect(bell?.kind).toBe('pocketbase');
  expect([chat, dialog]).toEqual([bell, bell]);
  // One reading of the secret for three callers shows that they shared the work. beforeEach sets
  // answers but clears no call counts.
  expect(backEnd.library.secretGet).toHaveBeenCalledOnce();
  // Another user name alone is enough for a new library.
  expect(await getProvider({ ...config, userName: 'Ada' })).not.toBe(bell);
  const folder = { ...config, mode: 'folder' as const, userName: 'Ada' };
  // A folder library whose path is empty is none at all.
  expect(await getProvider(folder)).toBeNull();
  const shared = await getProvider({ ...folder, folderPath: '/ortak' });
  expect([shared?.kind, shared?.currentUser()?.name]).toEqual(['folder', 'Ada']);
  expect((await getProvider({ ...folder, folderPath: '/demo', demo: true }))?.sendChat).toBeDefined();
  expect(await getProvider({ ...config, mode: 'none' })).toBeNull();
});

test('what waits for a server is shown in a shared folder too', async () => {
  const waiting = { localId: 'a', title: 'Flanş', vnl: '{}', server: 'https://one.example/' };
  backEnd.library.kvGet.mockImplementation(async (key) => (key === 'vnl:queue' ? JSON.stringify([waiting]) : null));
  await getProvider({ ...config, mode: 'folder', folderPath: '/ortak' });
  // Polled, because the waiting items may arrive after getProvider has answered.
  await expect.poll(() => usePending.getState().items).toMatchObject([{ title: 'Flanş', elsewhere: waiting.server }]);
  // beforeEach doesn't reset kvGet, so the queue would otherwise reach later tests.
  backEnd.library.kvGet.mockResolvedValue(null);
});

test('a failure to look is none for ever', async () => {
  backEnd.library.secretGet.mockRejectedValueOnce(new Error('EBUSY'));
  backEnd.library.getConfig.mockRejectedValueOnce(new Error('EBUSY'));
  await expect(getProvider()).rejects.toThrow();
  // toBeNull also proves that there is a provider now: without one, "?." would give undefined.
  expect((await getProvider())?.currentUser()).toBeNull();
});

test('a sign-in is used at its own server only; an older one belongs to the present server from then on', async () => {
  // An older entry, which names no server. The first reading binds it to the server asked for and
  // stores it again with that address.
  backEnd.library.secretGet.mockResolvedValue(JSON.stringify({ token: 't', user }));
  expect(await readSession('https://one.example')).toEqual({ token: 't', user });
  const [stored] = backEnd.library.secretSet.mock.lastCall ?? [];
  expect(JSON.parse(stored ?? '')).toEqual({ token: 't', user, server: 'https://one.example/' });
  // secretGet still returns the entry without a server, so this null depends on the binding being
  // remembered.
  expect(await readSession('https://two.example')).toBeNull();
  // Upper case in scheme and host, or a slash at the end, doesn't make it another server.
  expect(await readSession('HTTPS://One.example/')).toEqual({ token: 't', user });
  // The store refuses to keep the secret, yet the new sign-in must work until the application
  // ends.
  backEnd.library.secretSet.mockResolvedValueOnce(false);
  await storeSecret({ token: 'new', user }, 'https://two.example');
  expect(await readSession('https://two.example')).toMatchObject({ token: 'new' }); // for this run
  await storeSecret(null, 'https://two.example');
  // Empties the store as well, so that the old entry can't be taken up again after signing out.
  backEnd.library.secretGet.mockResolvedValue(null);
  expect(await readSession('https://two.example')).toBeNull();
});
