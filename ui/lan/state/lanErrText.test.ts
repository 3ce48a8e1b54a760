import { afterEach, expect, test } from 'vitest';
import '../../text/lookup.ts';
import { setLanguage } from '../../text/language.ts';
import { lanErrText, SENTENCES } from './lanErrText.ts';

afterEach(() => setLanguage('tr'));

test('an English page says in English what the server says in Turkish', () => {
  const said = [
    'Kullanıcı adı veya parola yanlış.',
    'Çok fazla hatalı deneme: 28 sn sonra yeniden deneyin.',
    'HTTP 500',
  ];
  const shown = () => said.map((message) => lanErrText(new Error(message)));
  expect(shown()).toEqual(said);
  setLanguage('en');
  expect(shown()).toEqual(['Wrong username or password.', 'Too many wrong attempts: try again in 28 s.', 'HTTP 500']);
});

test('each sentence is still said', () => {
  const files = import.meta.glob<string>(['../../../backend/lan/**/*.ts', '../../../bridge/lan.ts', '!**/*.test.ts'], {
    ...{ eager: true, query: '?raw', import: 'default' },
  });
  const code = Object.values(files).join('');
  const parts = SENTENCES.flatMap(([tr]) => tr.split('…'));
  expect(parts.filter((part) => !code.includes(part))).toEqual([]);
});
