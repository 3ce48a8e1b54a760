// The example in the smallest window, by keyboard alone: the focus is always to be seen.
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startFullPage } from '../app/fullPage.ts';
import { until } from '../app/until.ts';

let app: Awaited<ReturnType<typeof startFullPage>>;
beforeAll(async () => {
  app = await startFullPage(undefined, undefined, true);
  await app.resize(1024, 600);
  await app.click('button', 'Deneme veri setiyle keşfet');
  await until(() => app.js(`document.querySelector('[aria-label="Demo modu"]') !== null`).catch(() => false));
  await app.js('loadAhead()');
});
afterAll(() => app.end());

/** What has the focus, and whether its beginning lies in the window with nothing above it. */
const FOCUS = `(() => {
  const at = document.activeElement;
  const { x, y, width, height } = at.getBoundingClientRect();
  const above = document.elementFromPoint(x + Math.min(width, 20) / 2, y + Math.min(height, 20) / 2);
  globalThis.begun ??= at;
  return [at === begun || !begun.isConnected, at.ariaLabel ?? (at.labels?.[0] ?? at).textContent, above !== null && (at.contains(above) || above.contains(at))];
})()`;

/** The names of what the Tab key leads to out of sight, in one round through the page, or until what is open closes. */
async function unseen(): Promise<string[]> {
  const names = [];
  await app.js('void (globalThis.begun = undefined)');
  for (let step = 0; step < 300; step++) {
    await app.key('Tab');
    const [isRound, name, isSeen] = await app.js<[boolean, string, boolean]>(FOCUS);
    if (isRound && step > 0) return names;
    if (!isSeen) names.push(name);
  }
  throw new Error('The keyboard never comes back to where it began.');
}

const weldLog = (view: string) =>
  app.js(`useStore.getState().setView('tools'); void useWeldLog.getState().setView('${view}')`);

test.each<[string, () => Promise<unknown>]>([
  ['a procedure', () => app.js(`useStore.getState().setView('wps')`).then(() => app.key('Tab'))],
  ['a field test', () => app.js(`useStore.getState().setView('field')`).then(() => app.key('Tab'))],
  ['the columns of the weld log', () => weldLog('log').then(() => app.click('main button', 'Sütunlar'))],
  ['the form of a request', () => weldLog('requests').then(() => app.click('button', 'Form başlığı (bu talep)'))],
  [
    'the drawing below the chat',
    async () => {
      await app.js('useStore.getState().setView(1)');
      await app.click('button[aria-label^="Sohbeti aç"]');
    },
  ],
])('%s', async (_, open) => {
  await open();
  await until(() => app.js('document.activeElement !== document.body'));
  expect(await unseen()).toEqual([]);
  await app.key('Escape');
});

test('a long text scrolls while the keyboard is at the button beside it', async () => {
  await app.js('useStore.getState().setSettingsOpen(true)');
  await app.click('[role=dialog] button', 'Gönderilenleri göster');
  await until(() => app.js(`document.activeElement.ariaLabel === 'Kapat'`));
  await app.key('PageDown');
  const scrolled = `[...document.querySelectorAll('[role=dialog] *')].some(({ scrollTop }) => scrollTop > 100)`;
  await expect.poll(() => app.js(scrolled)).toBe(true);
  await app.key('Escape', 'Escape');
});
