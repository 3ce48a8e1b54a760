/*
 * Runs every row through fateOf twice, for one site without and with the development flag, and
 * compares both fates at once. The decide below supplies the verdicts for pages and frames.
 */
import { expect, test } from 'vitest';
import { fateOf } from './pageFiles.ts';

const decide = (url: string) =>
  url.startsWith('http://app/') ? 'allow' : url.startsWith('https:') ? 'external' : 'deny';

// biome-ignore format: a table is read by columns
test.each([
  ['page',  'http://app/',             'file',     'pass with policy'],
  ['part',  'http://app/a.js',         'file',     'pass'],
  ['part',  'http://app/~/bridge.js',  'own',      'own'],
  ['part',  'http://app/%E0%A4%A',     'file',     'pass'],
  ['page',  'https://else/',           'hand out', 'hand out'],
  ['frame', 'https://else/',           'refuse',   'refuse'],
  ['page',  'http://else/',            'refuse',   'refuse'],
  ['page',  'http://app.else/',        'refuse',   'refuse'],
] as const)('a %s at %s: %s, from a development server %s', (kind, url, built, development) => {
  const site = { origin: 'http://app', decide };
  expect([fateOf(url, kind, site), fateOf(url, kind, { ...site, development: true })]).toEqual([built, development]);
});
