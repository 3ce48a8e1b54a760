// What the local network says, here or in the page, has its English in `model/sync/toldText.ts`.
import { globSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { expect, test } from 'vitest';
import { SENTENCES, toldText } from '#model/sync/toldText.ts';

const cwd = path.join(import.meta.dirname, '../..');
const files = globSync(['backend/lan/**/*.ts', 'bridge/lan.ts', 'ui/lan/**/*.ts'], {
  cwd,
  exclude: ['**/*.{test,fixture}.ts'],
});
/**
 * The files are joined into one string, so a sentence counts as said wherever its pieces stand.
 */
const code = files.map((file) => readFileSync(path.join(cwd, file), 'utf8')).join('');

test('each sentence is still said, and only once in the book', () => {
  // Code may put a sentence together from pieces, so it is looked for piece by piece, cut at
  // placeholders such as `{name}` and between clauses. Backslashes are doubled because the search
  // runs over source text, where they are written escaped.
  const parts = SENTENCES.flatMap(([tr]) => tr.replaceAll('\\', '\\\\').split(/…|\{\w+\}|[.:;] | — /));
  expect(parts.filter((part) => !code.includes(part.trim()))).toEqual([]);
  expect(new Set(SENTENCES.map(([tr]) => tr)).size).toBe(SENTENCES.length);
});

test('every failure that the local network throws has its English', () => {
  const thrown = code.matchAll(/\b(?:\w*Error|refusal)\(\s*(?:\d+, )?(?:'([^']+ [^']*)'|`([^`]+ [^`]*)`)/g);
  const said = Array.from(thrown, ([, plain = '', filled = '']) => plain || filled.replace(/\$\{.*?\}(?!\})/g, 'x'));
  // Guards the pattern itself: if it matched nothing, the next check would pass on an empty list.
  expect(said.length).toBeGreaterThan(40);
  expect(said.filter((text) => /[çğışöüÇĞİŞÖÜ]| yok/.test(text) && toldText(text).en === text)).toEqual([]);
});
