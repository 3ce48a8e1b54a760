import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { LanNotifications, LanStatus, RemoteChange } from '#bridge/lan.ts';
import { showToastsBy } from '#ui/feedback/toast.ts';
import { testStatus } from '#ui/records/access/lanStatus.fixture.ts';

type Callbacks = { [Name in keyof LanNotifications]: (...payload: LanNotifications[Name]) => void };

const heard = new Map<string, unknown>();
/**
 * Runs the callback at once and within the test, so an error thrown in it fails the test. A
 * channel that nobody listens to throws as well.
 */
const tell = <Name extends keyof LanNotifications>(name: Name, ...payload: LanNotifications[Name]) =>
  (heard.get(name) as Callbacks[Name])(...payload);
const answers = new Map<string, unknown>();
/**
 * A channel without an entry in `answers` resolves to undefined instead of failing.
 */
const request = vi.fn(async (channel: string, ..._: unknown[]) => answers.get(channel));
const starting = testStatus({ readOnly: true, state: 'starting' });
vi.stubGlobal('bridge', {
  boot: { demo: { active: false, startedAt: null }, lan: starting },
  request,
  // One callback for each channel: a second listener would replace the first, and ending either
  // would remove the entry.
  on: (channel: string, callback: unknown) => {
    heard.set(channel, callback);
    return () => heard.delete(channel);
  },
});
vi.stubGlobal('document', { documentElement: { lang: 'tr' }, body: { classList: { toggle: () => {} } } });
/**
 * Loaded only now, as static imports would run before the globals are stubbed, and the store takes
 * its first status from `bridge.boot`.
 */
const { installLanBridge } = await import('./lanBridge.ts');
const { setLanguage } = await import('#ui/text/language.ts');
await import('#ui/text/lookup.ts');
const { quietMoment } = await import('#ui/page/quietMoment.ts');
const { useLan, DELETED } = await import('#ui/records/access/lanStore.ts');
const { allocNumber } = await import('#ui/records/store/lanNumbers.ts');
const { RELOAD } = await import('#ui/records/store/recordStore.ts');

const lan = useLan.getState;
const told = vi.fn();
showToastsBy(told);
let end: () => void;
beforeEach(async () => {
  answers.set('lan:status', starting);
  for (const list of ['lan:conflicts', 'lan:presenceList', 'lan:locks']) answers.set(list, []);
  end = installLanBridge();
  await vi.waitFor(() => expect(lan().locks).toEqual([]));
});
afterEach(() => {
  end();
  lan().set({ loginOpen: false, conflictOpen: false, pendingDevices: [], remote: new Map() });
  told.mockClear();
  request.mockClear();
});

test('the page knows how the LAN stands before anything else', () => {
  expect(useLan.getInitialState().status).toEqual(starting);
});

test('it listens once, until it ends', () => {
  const count = heard.size;
  installLanBridge()();
  // The second installation is ended at once. Had its end removed listeners, fewer than 11 would
  // be left.
  expect([count, heard.size]).toEqual([11, 11]);
  end();
  expect(heard.size).toBe(0);
});

const login = { state: 'login', readOnly: true } as const;
test.each<[string, Partial<LanStatus>, boolean]>([
  ['a member', {}, true],
  ['the server computer', { mode: 'server' }, true],
  ['who has not joined', { joined: false }, false],
  ['the demo', { demo: true }, false],
])('%s is asked to sign in once: %o', async (_, patch, asked) => {
  tell('lan:status', testStatus(patch));
  tell('lan:status', testStatus({ ...login, ...patch }));
  // The dialog opens with a delay. Without this wait, the cases that expect false would pass
  // before anything could have opened.
  await quietMoment();
  expect(lan().loginOpen).toBe(asked);
  lan().set({ loginOpen: false });
  // The user has closed the dialog; the same state with an error must not open it again.
  tell('lan:status', testStatus({ ...login, ...patch, error: 'Parola yanlış.' }));
  await quietMoment();
  expect(lan().loginOpen).toBe(false);
});

test('who is signed in meanwhile, as after the set-up of a server, is not asked any more', async () => {
  tell('lan:status', testStatus({ ...login, mode: 'server' }));
  await vi.waitFor(() => expect(lan().loginOpen).toBe(true));
  tell('lan:status', testStatus({ mode: 'server' }));
  expect(lan().loginOpen).toBe(false);
});

test('only another conflict opens the list of them', async () => {
  const opened: boolean[] = [];
  for (const ids of [['a', 'b'], ['b', 'c'], ['c']]) {
    lan().set({ conflictOpen: false });
    tell(
      'lan:conflicts',
      ids.map((id) => ({ id }) as never),
    );
    await quietMoment();
    opened.push(lan().conflictOpen);
  }
  expect(opened).toEqual([true, false, false]);
});

// Ali is heard of at 10, 14, 65 and 80 seconds; even the gap of 51 seconds is no pause, so he is
// announced once. Ece is held back at 13.9, only 3.9 seconds after Ali's message, and announced at
// 14. Her next sign is at 80, and those 66 seconds are a pause.
test('who goes on working is told of once, and nobody sooner than four seconds after another', () => {
  const clock = vi.spyOn(performance, 'now');
  // biome-ignore format: one line is one change
  for (const [now, ...users] of [
    [10_000, 'Ali'],
    [13_900, 'Ece'], // too soon
    [14_000, 'Ali', 'Ece'],
    [65_000, 'Ali'],
    [80_000, 'Ali', 'Ece'], // she has made a pause
  ] as const) {
    clock.mockReturnValue(now);
    tell('lan:updatedBy', { kind: 'inspection', users: [...users] });
  }
  clock.mockRestore();
  const message = (user: string) => [`${user} şimdi güncelledi (Malzeme muayene).`];
  expect(told.mock.calls).toEqual([message('Ali'), message('Ece'), message('Ece')]);
});

test('the latest changes of others are remembered by record and field', () => {
  const change = (rk: string, fields: string[], user: string) =>
    ({ kind: 'weldlog', rk, fields, user, at: '2020-01-01' }) as const;
  tell('lan:remoteChanges', [change('0', ['wps'], 'Ali'), { ...change('0', ['line'], 'Ece'), deleted: true }]);
  const edits = [...(lan().remote.get('0') ?? [])];
  // The deletion is kept under DELETED beside the field it came with, and Ali's earlier edit of
  // another field stays.
  expect(edits.map(([field, { user }]) => `${field} ${user}`)).toEqual(['wps Ali', 'line Ece', `${DELETED} Ece`]);
  tell(
    'lan:remoteChanges',
    Array.from({ length: 2001 }, (_, at) => change(String(at), [], 'Ali')),
  );
  // The records run from 0 to 2000. Only 1500 are kept and the oldest go first: 2001 less 1500
  // makes 501 the first one left. Changes without fields take up a place, too.
  expect([lan().remote.size, [...lan().remote.keys()][0]]).toEqual([1500, '501']);
});

test('English readers are told in English what has changed the records', () => {
  setLanguage('en');
  // Well past the 80 seconds used above, so that the gap between two messages cannot hold this one
  // back.
  const clock = vi.spyOn(performance, 'now').mockReturnValue(200_000);
  tell('lan:updatedBy', { kind: 'welders', users: ['Geri yüklenen yedek'] });
  clock.mockRestore();
  const change: RemoteChange = { kind: 'welders', rk: 'backup', fields: ['name'], user: 'Geri yüklenen yedek', at: '' };
  tell('lan:remoteChanges', [change]);
  // Set back before the checks: a failed one would otherwise leave the later tests in English.
  setLanguage('tr');
  expect(told).toHaveBeenLastCalledWith('Restored backup just updated (Welders).');
  expect(lan().remote.get('backup')?.get('name')?.user).toBe('Restored backup');
});

test('records that changed elsewhere are loaded again', async () => {
  const reload = vi.fn(async () => {});
  RELOAD.welders = reload;
  delete RELOAD.field; // no page has opened them
  // `field` has no loader, and its notification must pass without an error.
  for (const kind of ['welders', 'field'] as const) tell('data:remote', kind);
  expect(reload).toHaveBeenCalledOnce();
});

test('a device keeps its place in the queue, and shows who has tried last', () => {
  const attempt = (id: string, username: string) => tell('lan:pendingDevice', { id, username, name: '', ip: '' });
  attempt('a', 'ali');
  attempt('b', 'can');
  // The second attempt of `a` replaces the first one where it stands, instead of joining the end
  // behind `b`.
  attempt('a', 'ece');
  expect(lan().pendingDevices).toMatchObject([{ username: 'ece' }, { username: 'can' }]);
});

test.each<[string, Partial<LanStatus>, boolean]>([
  ['online', {}, true],
  ['offline', { state: 'offline' }, false],
  ['not joined', { active: false }, false],
  ['off', { mode: 'off' }, false],
  ['demo', { demo: true }, false],
])('%s: the server gives the numbers: %o', async (_, patch, asks) => {
  // Only a joined member who is online asks the server. The others get undefined, and no request
  // is sent on that channel.
  tell('lan:status', testStatus(patch));
  answers.set('lan:alloc', 'KK-2026-0007');
  const counter = { kind: 'card', year: '2026' } as const;
  expect(await allocNumber(counter)).toBe(asks ? 'KK-2026-0007' : undefined);
  // When the server should give the number but has none, the call is rejected, so the caller
  // cannot mistake this for the undefined of working alone.
  answers.set('lan:alloc', null);
  if (asks) await expect(allocNumber(counter)).rejects.toThrow('Sunucu numara vermedi.');
  else expect(request).not.toHaveBeenCalledWith('lan:alloc', counter);
});
