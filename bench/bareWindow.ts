// A window with nothing but the bridge, for what costs less than the application.
import { browsers } from '#backend/platform/browser.ts';
import { openWindow } from '#backend/platform/openWindow.ts';

export async function openBareWindow(folder: string, request: (channel: string, args: unknown[]) => unknown) {
  const window = await openWindow({
    browsers: browsers(),
    profiles: folder,
    args: ['--headless=new'],
    origin: 'http://trivane.localhost',
    start: '/',
    policy: () => "default-src 'self'",
    boot: () => null,
    file: async () => ({ type: 'text/html', body: Buffer.from('<script src="/~/bridge.js"></script>') }),
    request,
    decide: () => 'allow',
    leave: () => {},
  });
  const js = (expression: string) =>
    window.page('Runtime.evaluate', { expression, awaitPromise: true, returnByValue: true });
  await js(`new Promise((done) => { const look = () => globalThis.bridge ? done() : setTimeout(look); look(); })`);
  return { window, js };
}

/** The longest time in which the page came to nothing else, in ms. A timer alone takes up to 4. */
export const STANDSTILL = `async (run) => {
  let [longest, last, goesOn] = [0, performance.now(), true];
  const look = () => {
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
    if (goesOn) setTimeout(look);
  };
  look();
  await run();
  goesOn = false;
  return longest;
}`;
