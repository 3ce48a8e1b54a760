import { expect, test } from 'vitest';
import { navigationDecision } from './navigation.ts';

const FILE = 'file:///C:/App/renderer/index.html';
const PAGE = 'http://trivane.localhost';

// biome-ignore format: a table is read by columns
test.each([
  [PAGE, 'http://trivane.localhost/any/place?x#y', 'allow'],
  [PAGE, 'http://trivane.localhost/%E0%A4%A',      'deny'], // broken percent-encoding
  [PAGE, 'http://trivane.localhost:8080/',         'deny'],
  [PAGE, 'http://trivane.localhost.example/',      'deny'],
  [PAGE, 'blob:http://trivane.localhost/1-2-3',    'deny'],
  [PAGE, 'https://trivane.localhost/',             'external'],
  [PAGE, 'mailto:a@b.example',                     'external'],
  [PAGE, 'javascript:alert(1)',                    'deny'],
  [PAGE, 'data:text/html,x',                       'deny'],
  [PAGE, FILE,                                     'deny'],
  [PAGE, 'no address',                             'deny'],
  ['',   'https://example.com/',                   'deny'],
  [FILE, 'file:///c:/app/renderer/INDEX.html#x',   'allow'],
  [FILE, 'file:///C:/App/renderer/other.html',     'deny'],
  [FILE, 'file:///C:/App/%E0%A4%A',                'deny'],
  [FILE, 'https://example.com/%FC',                'external'], // an old server's own encoding
] as const)('%s → %s: %s', (app, url, decision) => {
  expect(navigationDecision(url, app)).toBe(decision);
});
