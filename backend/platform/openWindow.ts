// Opens the application's window in the first browser that works. The code behind the window is loaded while a browser
// starts, so nothing here may import it.
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { firstPage } from './attach.ts';
import { missingBrowser, refusedByBrowsers } from './browser.ts';
import { startBrowser } from './launch.ts';
import { OwnFolderError } from './ownFolder.ts';
import type { AppWindow, WindowOptions } from './window.ts';

/** How long a browser may take to open the window, in ms. */
const LIMIT = 20_000;
/** After which a browser that has ended by itself is tried again, in ms. */
const NEXT_ATTEMPT = 2500;

export async function openWindow(options: WindowOptions): Promise<AppWindow> {
  if (options.browsers.length === 0) throw new Error(missingBrowser());
  const page = new URL(options.start, options.origin).pathname;
  if (!options.development && !(await options.file(page).catch(() => undefined)))
    throw new Error(`Trivane'ın sayfası bulunamadı. Trivane's page is missing: ${page}`);
  const failures: string[] = [];
  for (const file of options.browsers) {
    try {
      return await openIn(file, options);
    } catch (cause) {
      if (cause instanceof OwnFolderError) throw cause; // no other browser would help
      failures.push(`${file}: ${cause instanceof Error ? cause.message : cause}`);
    }
  }
  throw new Error(refusedByBrowsers(failures));
}

/**
 * A browser ends at once when another process of it has the profile: one that is still closing, or the one as which it
 * has begun itself anew after an update. So it is tried a second time.
 */
async function openIn(file: string, options: WindowOptions, isLast = false): Promise<AppWindow> {
  const profile = path.join(options.profiles, path.parse(file).name);
  const browser = await startBrowser(file, profile, options.args);
  const ended = new Promise<true>((resolve) => browser.process.once('exit', () => resolve(true)));
  const loading = import('./window.ts');
  options.starting?.();
  const late = sleep(LIMIT, undefined, { ref: false }).then(() => {
    throw new Error(`no answer within ${LIMIT / 1000} s`);
  });
  try {
    const page = await Promise.race([firstPage(browser.tools), late]);
    const { AppWindow } = await loading;
    const window = new AppWindow(options, browser, page);
    await Promise.race([window.begin(), late]);
    return window;
  } catch (cause) {
    const hasEnded = await Promise.race([ended, sleep(500, false)]);
    browser.process.kill('SIGKILL');
    if (!hasEnded || isLast) throw cause;
  }
  await sleep(NEXT_ATTEMPT);
  return openIn(file, options, true);
}
