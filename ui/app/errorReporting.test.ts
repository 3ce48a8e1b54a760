import { beforeEach, expect, test, vi } from 'vitest';
import type { PageError } from '#bridge/telemetry.ts';

const sent: PageError[] = [];
let page: EventTarget;
let reporting: typeof import('./errorReporting.ts');
let store: typeof import('#ui/drawing/store.ts');

beforeEach(async () => {
  sent.length = 0;
  page = new EventTarget();
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
  vi.stubGlobal('ErrorEvent', Object.assign(class extends Event {}, {}));
  vi.resetModules();
  reporting = await import('./errorReporting.ts');
  store = await import('#ui/drawing/store.ts');
  reporting.sendReportsTo((report) => sent.push(report));
});

test('only the first 30 failures of a page load count, the ignored ones among them', () => {
  reporting.reportError(new Error('ResizeObserver loop completed with undelivered notifications.'));
  reporting.reportError('script error.');
  for (let i = 0; i < 30; i++) reporting.reportError({ i });
  expect(sent).toHaveLength(28);
  expect(sent[0]).toMatchObject({ message: '{"i":0}', view: '1' });
});

test('installed twice, a failure is reported once', () => {
  reporting.installErrorReporting();
  reporting.installErrorReporting();
  page.dispatchEvent(Object.assign(new ErrorEvent('error'), { error: new TypeError('x is null') }));
  page.dispatchEvent(new Event('error')); // an image that did not load
  page.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason: 'gone' }));
  expect(sent.map(({ message }) => message)).toEqual(['TypeError: x is null', 'gone']);
});

test.each([
  [null, []],
  ['C:\\Veri\\Köprü 3.2.velkor', ['Köprü 3.2.velkor', 'Köprü 3.2']],
  ['/veri/a1.velkor', ['a1.velkor']],
])('of the path %s the names are blanked out', (filePath, names) => {
  store.useStore.setState({ filePath });
  reporting.reportError(new Error('x'), 'at App');
  expect(sent[0]?.redact).toEqual(names);
  expect(sent[0]?.stack).toMatch(/\n--\nat App$/);
});
