/*
 * Checks the translated network messages against the raw source that says them, so rewording a
 * message on one side only makes a test fail.
 */
import { expect, test } from 'vitest';
import { SENTENCES, toldText } from '../../../model/sync/toldText.ts';

const files = import.meta.glob<string>(
  ['../../../backend/lan/**/*.ts', '../../../bridge/lan.ts', '../**/*.ts', '!**/*.test.ts', '!**/test*.ts'],
  { eager: true, query: '?raw', import: 'default' },
);
const code = Object.values(files).join('');

test('each sentence is still said', () => {
  // Slots and punctuation split a sentence into fixed parts, since the source may build it from
  // pieces. Backslashes are doubled because raw source has them escaped.
  const parts = SENTENCES.flatMap(([tr]) => tr.replaceAll('\\', '\\\\').split(/…|\{\w+\}|[.:;] | — /));
  expect(parts.filter((part) => !code.includes(part.trim()))).toEqual([]);
});

test('every failure that the local network throws has its English', () => {
  const thrown = code.matchAll(/\b(?:\w*Error|refusal)\(\s*(?:\d+, )?(?:'([^']+ [^']*)'|`([^`]+ [^`]*)`)/g);
  // Each `${…}` becomes x, so a template can be matched like a finished message.
  const said = Array.from(thrown, ([, plain = '', filled = '']) => plain || filled.replace(/\$\{.*?\}(?!\})/g, 'x'));
  // Guards against a pattern that finds nothing and passes.
  expect(said.length).toBeGreaterThan(40);
  expect(said.filter((text) => /[çğışöüÇĞİŞÖÜ]| yok/.test(text) && toldText(text).en === text)).toEqual([]);
});
