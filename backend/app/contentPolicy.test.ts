import { expect, test } from 'vitest';
import { buildCsp } from './contentPolicy.ts';

test('the page reaches each given server once and nothing else', () => {
  const servers = ['https://lib.example/api', 'https://lib.example/', 'ftp://lib.example', '', 'http://lan:8090'];
  expect(buildCsp(servers, false)).toBe(
    "default-src 'self'; script-src 'self'; style-src 'self' 'unsafe-inline'; " +
      "img-src 'self' data: blob: https://lib.example http://lan:8090; font-src 'self' data:; " +
      "connect-src 'self' https://lib.example http://lan:8090; " +
      "object-src 'none'; base-uri 'self'; form-action 'none'; frame-src 'none'",
  );
});

test('a development server may also replace modules', () => {
  const policy = buildCsp([], true).split('; ');
  expect(policy[1]).toBe("script-src 'self' 'unsafe-inline'");
  expect(policy[5]).toBe("connect-src 'self' ws://localhost:* http://localhost:* ws://127.0.0.1:* http://127.0.0.1:*");
});
