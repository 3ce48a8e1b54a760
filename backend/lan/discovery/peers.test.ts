/*
 * Tests how other installations are found and when the user is asked to work with them. Presence
 * messages are written and read back, also damaged ones; the lists from mDNS and UDP are merged;
 * and the preferences decide, at a fixed time, whether a proposal is due. The functions get the
 * time and the lists as arguments, so neither a network nor a clock has to be replaced.
 */
import { expect, test } from 'vitest';
import type { DiscoveredServer, PeerPrefs } from '#bridge/lanPeers.ts';
import { mergeServers } from './discoverServers.ts';
import {
  applySuggestAction,
  DEFAULT_PEER_PREFS,
  normalizePeerPrefs,
  type SuggestContext,
  shouldSuggest,
} from './peerPrefs.ts';
import { parsePresence, presencePayload } from './presence.ts';

const SERVER = { serverId: 's1', name: 'Sunucu', port: 47_615, fp: 'AAAA-BBBB-CCCC-DDDD' };
/**
 * A valid answer without a server; the given change overrides or adds single fields.
 */
const answer = (change: object) => JSON.stringify({ t: 'trivane', v: 1, id: 'i1', name: 'Büro', ...change });

test('an installation is understood as it has told of itself', () => {
  // The name is cut from 50 to 40 characters, not bytes: each ğ takes two bytes in UTF-8.
  const told = presencePayload({ id: 'i1', name: 'ğ'.repeat(50), app: '1.2.3', server: SERVER });
  const server = { ...SERVER, proto: 1 };
  // This time is neither told nor passed in, so only its type can be checked.
  const lastSeen = expect.any(Number);
  expect(parsePresence(told, '10.0.0.2')).toEqual({
    id: 'i1',
    name: 'ğ'.repeat(40),
    app: '1.2.3',
    server,
    host: '10.0.0.2',
    lastSeen,
  });
});

// biome-ignore format: a table is read by columns
test.each([
  ['no JSON',              '{',                                                     undefined],
  ['of another program',   answer({ t: 'x' }),                                      undefined],
  ['without an id',        answer({ id: 7 }),                                       undefined],
  ['of a newer version',   answer({ v: 9, more: 1 }),                               null],
  ['a port as a text',     answer({ server: { ...SERVER, port: '47615' } }),        null],
  ['a port of none',       answer({ server: { ...SERVER, port: 70_000 } }),         null],
  ['a bare server',        answer({ server: { serverId: 's', port: 5 } }),          { serverId: 's', name: '', port: 5, fp: '', proto: 1 }],
])('an answer that is %s', (_, text, server) => {
  // Three outcomes are kept apart: undefined when the answer is not understood at all, null when
  // the installation is known but offers no usable server, and otherwise the server with its gaps
  // filled.
  expect(parsePresence(text, '10.0.0.2')?.server).toEqual(server);
});

test('a server that was found in both ways is listed once, in Turkish order, and beside who passes for it', () => {
  // Both helpers use the same host and port, so entries with equal ids count as the same server
  // unless a row changes the host.
  const mdns = (serverId: string, name: string): DiscoveredServer => ({
    ...SERVER,
    serverId,
    name,
    host: 'h',
    app: '1',
    proto: 1,
    via: 'mdns',
    lastSeen: 1,
  });
  const peer = (serverId: string, name: string) => ({
    id: serverId,
    name: 'Büro',
    app: '1',
    host: 'h',
    lastSeen: 1,
    server: { ...SERVER, serverId, name, proto: 1 },
  });
  // An installation that runs no server must not appear in the list.
  const lone = { ...peer('x', ''), server: null };
  // Peer 1 is already known by mDNS, so “Eski ad” is ignored. Peer 3 has no server name and takes
  // the installation's, “Büro”. Server 2 at host x is a second entry, because the address is part
  // of what makes a server the same.
  const found = mergeServers(
    [mdns('1', 'Depo'), mdns('2', 'Çelik')],
    [peer('1', 'Eski ad'), peer('3', ''), peer('4', 'Cam'), lone, { ...peer('2', 'Çelik'), host: 'x' }],
  );
  // Ç sorts after C and before D. The two named “Çelik” keep the order in which they were added,
  // mDNS first, as sorting is stable.
  expect(found.map(({ name, via }) => [name, via])).toEqual([
    ['Büro', 'udp'],
    ['Cam', 'udp'],
    ['Çelik', 'mdns'],
    ['Çelik', 'udp'],
    ['Depo', 'mdns'],
  ]);
});

const NOW = Date.parse('2025-03-01T12:00:00Z');
type Case = [when: string, Partial<PeerPrefs>, Partial<SuggestContext> & { peers?: number[] }, isDue: boolean];
/**
 * Negative hours lie ahead: ago(-24) is a day after NOW.
 */
const ago = (hours: number) => new Date(NOW - hours * 3_600_000).toISOString();

// biome-ignore format: a table is read by columns
test.each<Case>([
  ['at first',                 {},                             {},                          true],
  ['without a colleague',      {},                             { peers: [] },               false],
  ['switched off',             { suggest: false },             {},                          false],
  ['never again',              { dismissedForever: true },     {},                          false],
  ['in the demo',              {},                             { demo: true },              false],
  ['as a server',              {},                             { mode: 'server' }         , false],
  ['twice in one run',         {},                             { shownThisSession: true },  false],
  ['while it is put off',      { snoozeUntil: ago(-24) },      {},                          false],
  ['after that',               { snoozeUntil: ago(1) },        {},                          true],
  ['23 hours after the last',  { lastShown: ago(23) },         {},                          false],
  ['25 hours after the last',  { lastShown: ago(25) },         {},                          true],
  ['with a damaged time',      { lastShown: 'dün' },           {},                          true],
])('working together is proposed %s', (_, prefs, { peers = [1], ...context }, isDue) => {
  // These values would all allow a proposal, so a false result comes from what the row changes.
  const now = { mode: 'off' as const, demo: false, now: NOW, shownThisSession: false, ...context };
  // Normalizing fills in the preferences that a row leaves out. The damaged time stays a text here
  // and counts as long ago only when it is compared.
  expect(shouldSuggest(normalizePeerPrefs(prefs), peers, now)).toBe(isDue);
});

test('what the user makes of a proposal is kept', () => {
  // Each action starts from the defaults, so no result depends on the one before; 'howto' changes
  // nothing.
  const after = (action: 'shown' | 'later' | 'never' | 'howto') => applySuggestAction(DEFAULT_PEER_PREFS, action, NOW);
  expect(after('shown').lastShown).toBe('2025-03-01T12:00:00.000Z');
  expect(after('later').snoozeUntil).toBe('2025-03-08T12:00:00.000Z');
  expect(after('never').dismissedForever).toBe(true);
  expect(after('howto')).toEqual(DEFAULT_PEER_PREFS);
  // firewallOffered is not among the defaults and has to survive being written as JSON and read
  // again.
  const kept = { ...after('later'), name: 'Ofis', firewallOffered: true as const };
  expect(normalizePeerPrefs(JSON.parse(JSON.stringify(kept)))).toEqual(kept);
  // Null and a text give the defaults outright, while the empty object reaches the same values
  // field by field.
  expect([null, 'x', {}].map(normalizePeerPrefs)).toEqual(Array(3).fill(DEFAULT_PEER_PREFS));
});
