import { expect, test } from 'vitest';
import { browsers, registeredPath, usualPlaces } from './browser.ts';

test('a browser that is named is the only one', () => {
  expect(browsers({ TRIVANE_BROWSER: '/opt/own', PATH: '/usr/bin' })).toEqual(['/opt/own']);
});

test('Edge comes first on Windows, and a folder that is not set is no place', () => {
  const places = usualPlaces({ 'ProgramFiles(x86)': 'C:\\Program Files (x86)', LOCALAPPDATA: 'C:\\L' }, 'win32');
  expect(places).toEqual([
    'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
    'C:\\L\\Microsoft\\Edge\\Application\\msedge.exe',
    'C:\\Program Files (x86)\\Google\\Chrome\\Application\\chrome.exe',
    'C:\\L\\Google\\Chrome\\Application\\chrome.exe',
  ]);
});

test('macOS and Linux are searched in their own places', () => {
  expect(usualPlaces({ HOME: '/Users/a' }, 'darwin')).toContain(
    '/Users/a/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
  );
  expect(usualPlaces({ PATH: '/a::/b:/a' }, 'linux').slice(0, 3)).toEqual([
    '/a/google-chrome-stable',
    '/b/google-chrome-stable',
    '/a/google-chrome',
  ]);
});

// biome-ignore format: a table is read by columns
test.each([
  ['\r\nHKEY_LOCAL_MACHINE\\…\\msedge.exe\r\n    (Varsayılan)    REG_SZ    C:\\Program Files\\Edge\\msedge.exe\r\n\r\n', ['C:\\Program Files\\Edge\\msedge.exe']],
  ['    (Default)    REG_SZ    "D:\\Apps\\chrome.exe"\r\n', ['D:\\Apps\\chrome.exe']],
  ['    (Default)    REG_SZ    (value not set)\r\n',        []],
])('the registry names %j', (answer, file) => {
  expect(registeredPath(answer)).toEqual(file);
});
