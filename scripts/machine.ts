// What the window needs of this machine: a browser, and a display.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { browsers, missingBrowser } from '#backend/platform/browser.ts';

/** Installs a browser where that is possible, else ends with the way to get one. */
export function needBrowser(): void {
  if (browsers().length > 0) return;
  const isUbuntu = existsSync('/etc/os-release') && /^ID=ubuntu$/m.test(readFileSync('/etc/os-release', 'utf8'));
  if (existsSync('/usr/bin/apt-get') && process.getuid?.() === 0) {
    console.log('Installing Chromium, in which the window opens …');
    if (isUbuntu) install('snap', 'install', 'chromium');
    else {
      install('apt-get', '-qq', 'update');
      install('apt-get', '-qq', '-y', '--no-install-recommends', 'install', 'chromium');
    }
  }
  if (browsers().length > 0) return;
  const onUbuntu = 'Trivane needs a browser for its window: "snap install chromium", or the package of Google Chrome.';
  console.error(isUbuntu ? onUbuntu : missingBrowser());
  process.exit(1);
}

function install(command: string, ...args: string[]): void {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  spawnSync(command, args, { stdio: ['ignore', 'ignore', 'inherit'], env });
}

/** Without a display the application runs all the same, but nobody sees it. */
export function checkDisplay(): void {
  if (process.platform !== 'linux' || process.env.WAYLAND_DISPLAY || hasXDisplay(process.env.DISPLAY)) return;
  console.log(
    'There is no display, so Trivane runs without a window; Ctrl+C ends it.\n' +
      'For a window start it in a desktop session, over "ssh -X", or with "xvfb-run npm start".',
  );
  process.env.TRIVANE_BROWSER_ARGS = `${process.env.TRIVANE_BROWSER_ARGS ?? ''} --headless=new`.trim();
}

/** The name of one that has ended may still stand in the environment. */
function hasXDisplay(name = ''): boolean {
  const [, local] = /^:(\d+)/.exec(name) ?? [];
  return local === undefined ? name !== '' : existsSync(`/tmp/.X11-unix/X${local}`);
}
