/*
 * Checks that a release version reported later replaces the running one in the address, its
 * slashes and question mark encoded into one path segment.
 */
import { expect, test } from 'vitest';
import { latestReleaseBy, setupDownloadUrl } from './setupDownload.ts';

test('the version of a release leads nowhere else', () => {
  const site = 'https://example.com/setup';
  expect(setupDownloadUrl('1.0.0', site)).toBe(`${site}/1.0.0/Trivane-Setup.exe`);
  latestReleaseBy(() => '../../x?y');
  expect(setupDownloadUrl('1.0.0', site)).toBe(`${site}/..%2F..%2Fx%3Fy/Trivane-Setup.exe`);
});
