/*
 * Checks whose names the suggestion shows and which role it prepares.
 */
import { expect, test } from 'vitest';
import { suggestSetupTarget, suggestText } from './suggestion.ts';

const peer = (name: string, server?: string) => ({
  id: name,
  name,
  app: '1.0.0',
  server: server === undefined ? null : { serverId: `s-${name}`, name: server },
});

// The rest is all peers less the names shown: A, B, A shows two of three and leaves one. A peer
// without a name is counted only there.
test.each([
  [['Büro'], '(Büro)'],
  [['A', 'B', 'C', 'D', 'E', 'F'], '(A, B, C, D ve 2 bilgisayar daha)'],
  [['A', 'B', 'A'], '(A, B ve 1 bilgisayar daha)'],
  [['A', ''], '(A ve 1 bilgisayar daha)'],
])('names of %j', (names, shown) => {
  expect(suggestText(names.map((name) => peer(name)))).toContain(shown);
});

test('the first server is proposed, even one without a name', () => {
  // B's server has an empty name, so the peer's own name is used.
  expect(suggestSetupTarget([peer('A'), peer('B', ''), peer('C', 'Saha')])).toEqual({
    mode: 'client',
    serverId: 's-B',
    serverName: 'B',
  });
  expect(suggestSetupTarget([peer('A')])).toEqual({ mode: 'server' });
});
