/*
 * Drives followServer and Peers with a small hand-made manager, with the network mocked and the
 * clock moved by hand. followServer hears states through lan.news and is judged by the config and
 * notices it leaves; Peers is called directly and judged by its queries, its messages and the
 * responders still running. Nothing here resets the shared mocks, so each test counts the calls of
 * a search that the other does not count.
 */
import { EventEmitter } from 'node:events';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ClientState } from '#bridge/lan.ts';
import type { DiscoveredServer, PeerPresence } from '#bridge/lanPeers.ts';
import { DEFAULT_PEER_PREFS } from './discovery/peerPrefs.ts';
import { followServer } from './followServer.ts';
import type { LanManager } from './LanManager.ts';
import { type LanConfig, readConfig } from './lanConfig.ts';
import { Peers } from './Peers.ts';

/**
 * vi.mock is lifted above the imports, so its factories can use only what vi.hoisted has made
 * before them.
 */
const discoverServers = vi.hoisted(() => vi.fn<() => Promise<DiscoveredServer[]>>());
const udpQuery = vi.hoisted(() => vi.fn<() => Promise<PeerPresence[]>>());
/**
 * The responders that were started and not stopped.
 */
const answering = vi.hoisted(() => new Set<object>());
/**
 * One object for every probe: a test changes its fingerprint to give the server another
 * certificate.
 */
const probe = vi.hoisted(() => ({ certPem: '', fingerprint: 'AA:BB' }));
vi.mock('./discovery/discoverServers.ts', () => ({ discoverServers }));
vi.mock('./discovery/udpQuery.ts', () => ({ udpQuery }));
vi.mock('./discovery/firewall.ts', () => ({ mayBeReached: async () => true }));
vi.mock('./wire/probeCertificate.ts', () => ({ probeCertificate: async () => probe }));
vi.mock('./discovery/UdpResponder.ts', () => ({
  UdpResponder: class {
    async start() {
      answering.add(this);
      return true;
    }
    stop() {
      answering.delete(this);
    }
  },
}));

/** The manager, as far as these two ask it. */
function manager(stored: Partial<LanConfig>) {
  // change and settings.set both write into this same config, so a test reads the outcome from
  // lan.config.
  const lan = {
    config: { ...readConfig({}, 'Saha', 'setup'), ...stored },
    found: [],
    news: new EventEmitter(),
    status: { server: null },
    change: vi.fn(async (patch: Partial<LanConfig>) => Object.assign(lan.config, patch)),
    parts: {
      appVersion: '1.0.0',
      channel: 'setup',
      data: { demoActive: false, notify: vi.fn() },
      notify: vi.fn(),
      settings: { set: async (patch: Partial<LanConfig>) => void Object.assign(lan.config, patch) },
    },
  };
  return lan;
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const pinned = { serverId: 's', name: 'Büro', host: '10.0.0.1', port: 47_615, certPem: '', fingerprint: 'aa-bb' };
const moved = { ...pinned, host: '10.0.0.7', fp: '', app: '', proto: 1, via: 'udp', lastSeen: 0 } as const;

test('a server that has another address is found again; one with another certificate is only told, and once', async () => {
  const lan = manager({ mode: 'client', client: pinned });
  followServer(lan as unknown as LanManager);
  discoverServers.mockResolvedValue([moved]);
  // Waits, reports the state, then advances by 0 ms so that promises started by the handler can
  // settle before the next check.
  const hear = async (state: ClientState, after: number) => {
    await vi.advanceTimersByTimeAsync(after);
    lan.news.emit('client', { state });
    await vi.advanceTimersByTimeAsync(0);
  };
  await hear('online', 0);
  await hear('reconnecting', 0);
  // 19 s after the break it is too early to search; the next report, at 21 s, starts the first
  // search.
  await hear('offline', 19_000);
  expect(discoverServers).not.toHaveBeenCalled();
  probe.fingerprint = 'CC:DD';
  await hear('offline', 2000);
  await hear('offline', 15_000);
  const { notify } = lan.parts.data;
  // The searches at 21 s and 36 s both met the wrong fingerprint: one notice, and the pinned
  // server stays as it was.
  expect([discoverServers.mock.calls.length, notify.mock.calls.length, lan.config.client]).toEqual([2, 1, pinned]);
  expect(notify).toHaveBeenCalledWith({ text: expect.stringContaining('sertifikası DEĞİŞMİŞ'), error: true });
  // Counts as equal to the pinned aa-bb despite case and separators, so the new host is taken, and
  // nothing else of the answer.
  probe.fingerprint = 'AA:BB';
  await hear('offline', 15_000);
  expect(lan.config.client).toEqual({ ...pinned, host: '10.0.0.7' });
  expect(notify).toHaveBeenLastCalledWith({ text: expect.stringContaining('(10.0.0.7:47615)') });
});

test('it looks around, leaves itself out, and proposes once to work together', async () => {
  const lan = manager({ installId: 'me' });
  const peers = new Peers(lan as unknown as LanManager);
  const others = ['me', 'other'].map((id) => ({ id, name: id, app: '', server: null, host: '', lastSeen: 0 }));
  udpQuery.mockResolvedValue(others);
  expect(await peers.scan()).toMatchObject([{ id: 'other' }]);
  await vi.advanceTimersByTimeAsync(600_000);
  const told = lan.parts.notify.mock.calls.map(([name]) => name);
  // The scan above and one more within ten minutes make two queries, but only one suggestion.
  expect(told).toEqual(['lan:peers', 'lan:suggest', 'lan:peers']);
  expect([udpQuery.mock.calls.length, answering.size]).toEqual([2, 1]);

  await peers.setPrefs({ visible: false, suggest: false });
  await vi.advanceTimersByTimeAsync(3_600_000);
  expect([udpQuery.mock.calls.length, answering.size]).toEqual([2, 0]);
  // Written past setPrefs: switching suggestions on again must lift both the lasting refusal and
  // the snooze.
  lan.config.peer = { ...DEFAULT_PEER_PREFS, dismissedForever: true, snoozeUntil: '2090-01-01' };
  expect((await peers.setPrefs({ suggest: true })).prefs).toMatchObject({ dismissedForever: false, snoozeUntil: null });
  peers.end();
  expect([vi.getTimerCount(), answering.size]).toEqual([0, 0]);
});
