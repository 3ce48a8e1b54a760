import { expect, test } from 'vitest';
import { buildReport, cutBytes, enqueue, errParts, QUEUE_MAX } from './errorReport.ts';

const context = {
  installId: 'i',
  version: '1.0.0',
  now: new Date(0),
  names: [],
  own: { folder: '/opt/trivane', origin: 'http://trivane.localhost' },
};
const reportOf = (message: unknown, stack = '') => buildReport({ process: 'main', message, stack }, context);

test('a text is cut to so many bytes', () => {
  expect(cutBytes('a'.repeat(500), 500)).toHaveLength(500);
  expect(cutBytes('a'.repeat(600), 500)).toBe(`${'a'.repeat(484)}…`);
  expect(Buffer.byteLength(cutBytes('😀ş'.repeat(400), 500))).toBeLessThanOrEqual(500);
});

test('a report without a message has one, and the names that came with it go', () => {
  expect(reportOf('  ').message).toBe('Bilinmeyen hata');
  const raw = { process: 'renderer' as const, message: 'Köprü 3 açılamadı', view: 'köprü 3', redact: ['Köprü 3'] };
  expect(buildReport(raw, context)).toMatchObject({ message: '<ad> açılamadı', view: '<ad>' });
});

test('the oldest reports make room for the newest', () => {
  const letters = Array.from({ length: QUEUE_MAX + 1 }, (_, i) => 'x'.repeat(i + 1));
  const reports = letters.map((message) => reportOf(message)).reduce(enqueue, []);
  expect([reports.length, reports[0]?.message]).toEqual([QUEUE_MAX, 'xx']);
});

test('whatever was thrown can be told', () => {
  const endless: Record<string, unknown> = {};
  endless.self = endless;
  expect([new TypeError('a'), 'b', { c: 1 }, undefined, endless].map((thrown) => errParts(thrown).message)).toEqual([
    'TypeError: a',
    'b',
    '{"c":1}',
    'undefined',
    '[object Object]',
  ]);
});
