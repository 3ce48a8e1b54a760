/*
 * Checks the edges of three small helpers: which addresses count as local, how a bucket refills,
 * and how versions are ordered.
 */
import { expect, test } from 'vitest';
import { cmpVersion } from './cmpVersion.ts';
import { isPrivateAddress } from './privateAddress.ts';
import { TokenBucket } from './TokenBucket.ts';

const PRIVATE =
  '::ffff:192.168.1.20 ::FFFF:10.1.1.1 10.0.0.1 127.0.0.2 172.16.0.1 172.31.9.9 169.254.3.4 ::1 fd12:3456::1 fe80::1 fe80::1%eth0';
const PUBLIC = '172.32.0.1 8.8.8.8 ::ffff:8.8.8.8 2001:db8::1 fec0::1 10.0.0 10.0.0.1.example 1000::fd12:1 x';

test('only addresses of the local network take part', () => {
  expect(PRIVATE.split(' ').filter((address) => !isPrivateAddress(address))).toEqual([]);
  expect([...PUBLIC.split(' '), '', undefined].filter(isPrivateAddress)).toEqual([]);
});

test('each key has its own limit', () => {
  let now = 0;
  // Ten a minute, so the 6 s below give back one token.
  const bucket = new TokenBucket(10 / 60, 10, () => now);
  const granted = (key: string) => Array.from({ length: 12 }, () => bucket.take(key)).filter(Boolean).length;
  expect([granted('a'), granted('b')]).toEqual([10, 10]);
  now += 6000;
  expect(granted('a')).toBe(1);
  // A step back adds nothing, and the bucket then counts from the earlier time: two hours later it
  // holds its most, 10, not 1200.
  now -= 3_600_000; // the clock was set back
  expect(granted('a')).toBe(0);
  now += 7_200_000;
  expect(granted('a')).toBe(10);
});

test.each([
  ['2.0', '1.99.99', 1],
  ['1.10', '1.9', 1],
  ['1.0.0', '1', 0],
  ['1.2.3-beta', '1.2.3', 0],
  ['1.2', '1.2.1', -1],
])('%s against %s', (a, b, order) => {
  expect(cmpVersion(a, b)).toBe(order);
  // For equal versions -order would be -0, which toBe tells apart from 0.
  expect(cmpVersion(b, a)).toBe(order === 0 ? 0 : -order);
});
