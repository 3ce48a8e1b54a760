import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LibraryCache } from './LibraryCache.ts';

let home = '';
let file = '';
const damaged = vi.fn();
const start = () => new LibraryCache(file, damaged);
const stored = async () => JSON.parse(await readFile(file, 'utf8'));

beforeEach(async () => {
  home = await mkdtemp(path.join(tmpdir(), 'trivane-cache-'));
  file = path.join(home, 'library', 'cache.json');
  damaged.mockClear();
});
afterEach(() => rm(home, { recursive: true }));

test('unsent saves are on the disk when the request answers, the rest soon after', async () => {
  const cache = start();
  await cache.set('vnl:d:1', 'drawing');
  await expect(readFile(file)).rejects.toThrow();
  await expect.poll(() => stored().catch(() => null)).toEqual({ 'vnl:d:1': 'drawing' });
  await Promise.all([cache.set('vnl:queue', '[1]'), cache.set('vnl:queue', '[1,2]')]);
  expect(await stored()).toEqual({ 'vnl:d:1': 'drawing', 'vnl:queue': '[1,2]' });
  await cache.set('vnl:d:1', null);
  await cache.flush(); // as at the application's end
  expect(await stored()).toEqual({ 'vnl:queue': '[1,2]' });
  expect([await start().get('vnl:queue'), await start().get('vnl:d:1')]).toEqual(['[1,2]', null]);
});

test('a save that can’t be kept is told, and kept as soon as that is possible', async () => {
  await writeFile(path.join(home, 'library'), 'no folder');
  const cache = start();
  await expect(cache.set('vnl:queue', '[1]')).rejects.toThrow();
  await rm(path.join(home, 'library'));
  await cache.flush();
  expect(await stored()).toEqual({ 'vnl:queue': '[1]' });
});

test('unsent saves of a file that can’t be read now are there later', async () => {
  await mkdir(file, { recursive: true });
  const cache = start();
  await expect(cache.get('vnl:queue')).rejects.toThrow();
  await expect(cache.set('vnl:queue', '[2]')).rejects.toThrow();
  await rm(file, { recursive: true });
  await writeFile(file, '{"vnl:queue":"[1]"}');
  expect(await cache.get('vnl:queue')).toBe('[1]');
});

test('a value that is no text stands in the way of no save, and is one from then on', async () => {
  await mkdir(path.dirname(file));
  await writeFile(file, '{"vnl:list:":null,"vnl:d:1":7,"vnl:queue":[{"localId":"1"}]}');
  const cache = start();
  expect(await cache.get('vnl:queue')).toBe('[{"localId":"1"}]');
  await cache.set('vnl:templates', undefined as never);
  await cache.set('vnl:queue', '[]');
  expect(await stored()).toEqual({ 'vnl:list:': 'null', 'vnl:d:1': '7', 'vnl:queue': '[]' });
});

test('the bytes of a damaged file are kept, and the user is told where', async () => {
  await mkdir(path.dirname(file));
  await writeFile(file, '{"vnl:queue":"[1]","vnl:d');
  await start().set('vnl:queue', '[2]');
  expect(damaged).toHaveBeenCalledOnce();
  expect(await readFile(damaged.mock.calls[0]?.[0], 'utf8')).toBe('{"vnl:queue":"[1]","vnl:d');
});

test('the file stays small: the oldest answers go, never what waits', async () => {
  const cache = start();
  const large = 'ş"'.repeat(1_000_000); // 4 MB in the file
  await cache.set('vnl:queue', large);
  for (const id of [1, 2, 3, 4]) await cache.set(`vnl:d:${id}`, large);
  await cache.set('vnl:queue:sent', '{}');
  expect((await readFile(file)).length).toBeLessThan(16_000_000);
  expect(Object.keys(await stored())).toEqual(['vnl:queue', 'vnl:d:3', 'vnl:d:4', 'vnl:queue:sent']);
  for (const more of [1, 2, 3, 4]) await cache.set(`vnl:queue:${more}`, large);
  expect(Object.keys(await stored())).toHaveLength(6);
  expect(await start().get('vnl:queue')).toBe(large);
});
