import { expect, test } from 'vitest';
import { collectBoundPaths, sessionPath } from './boundPaths.ts';

const binding = (path: unknown) => ({ kind: 'file', path });
const nested = (levels: number): unknown => (levels === 0 ? binding('deep') : [nested(levels - 1)]);

test.each([
  [
    'in the order met, the outer one first',
    { a: { ...binding('1'), in: binding('2') }, b: [binding('1')] },
    ['1', '2', '1'],
  ],
  ['only files with a path', [binding(''), binding(7), { kind: 'library', path: 'x' }, null], []],
  ['twelve levels deep', nested(12), ['deep']],
  ['no deeper', nested(13), []],
])('%s', (_, record, paths) => {
  expect(collectBoundPaths(JSON.stringify(record))).toEqual(paths);
});

test('no record and a damaged one bind nothing', () => {
  expect([collectBoundPaths(null), collectBoundPaths('{"kind":')]).toEqual([[], []]);
});

test.each([
  ['{"doc":{},"filePath":"/d/a.velkor","dirty":true}', '/d/a.velkor'],
  ['{"doc":{},"filePath":null}', ''],
  ['{"discarded":true}', ''],
  ['{"half', ''],
  [null, ''],
])('the session %s holds the drawing "%s"', (text, path) => {
  expect(sessionPath(text)).toBe(path);
});
