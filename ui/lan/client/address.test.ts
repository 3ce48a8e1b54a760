/*
 * Runs readAddress over accepted forms, with the default port and trimmed spaces, and over texts
 * that must give undefined, such as unbracketed IPv6.
 */
import { expect, test } from 'vitest';
import { readAddress } from './address.ts';

test.each([
  ['192.168.1.20', ['192.168.1.20', 47615]],
  [' büro:5000 ', ['büro', 5000]],
  ['[fe80::1]:47616', ['fe80::1', 47616]],
  ['fe80::1', undefined],
  ['10.0.0.5:abc', undefined],
  ['10.0.0.5 x', undefined],
  [' ', undefined],
])('%j', (text, read) => {
  const address = readAddress(text);
  expect(address && [address.host, address.port]).toEqual(read);
});
