import { chmod, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { appData, openExternal, openPath } from './desktop.ts';

let folder = '';
beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-desktop-'));
});
afterEach(async () => {
  vi.unstubAllEnvs();
  await rm(folder, { recursive: true });
});

test.each([
  ['win32', { APPDATA: 'C:\\Users\\a\\AppData\\Roaming' }, 'C:\\Users\\a\\AppData\\Roaming\\Trivane'],
  ['darwin', {}, '/home/a/Library/Application Support/Trivane'],
  ['linux', { XDG_CONFIG_HOME: '' }, '/home/a/.config/Trivane'],
  ['linux', { XDG_CONFIG_HOME: '/c' }, '/c/Trivane'],
] as const)('application data on %s', (platform, env, expected) => {
  expect(appData(platform, env, '/home/a')).toBe(path.normalize(expected));
});

test.runIf(process.platform === 'linux')(
  'only web and mail addresses are handed out, and a failure is told',
  async () => {
    // In the place of the desktop's own opener one that writes down what it gets.
    const opener = path.join(folder, 'xdg-open');
    await writeFile(opener, `#!/bin/sh\necho "$1" >> ${folder}/opened\ncase "$1" in *.bad) exit 4;; esac\n`);
    await chmod(opener, 0o755);
    vi.stubEnv('PATH', `${folder}:${process.env.PATH}`);
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const addresses = ['https://example.com/a b', 'mailto:a@b.c', 'http://example.com', 'file:///etc/passwd', '--help'];
    for (const address of addresses) await openExternal(address);

    await writeFile(path.join(folder, 'a.bad'), '');
    expect(await openPath(path.join(folder, 'a.bad'))).toMatchObject({ en: 'The file could not be opened.' });
    expect(await openPath(path.join(folder, 'gone.pdf'))).toMatchObject({ en: 'The file was not found.' });
    expect(await openPath(folder)).toBe('');
    const opened = ['https://example.com/a%20b', 'mailto:a@b.c', path.join(folder, 'a.bad'), `${folder}/`, ''];
    expect(await readFile(path.join(folder, 'opened'), 'utf8')).toBe(opened.join('\n'));
  },
);
