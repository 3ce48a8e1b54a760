// Takes hold of the browser's page before it shows the application.
import { setTimeout as sleep } from 'node:timers/promises';
import type { Protocol } from 'devtools-protocol';
import type { Command, DevTools } from './devtools.ts';
import type { Site } from './pageFiles.ts';

export interface PageHandle {
  target: string;
  session: string;
}

/** Granted in advance, so that nothing ever prompts; an older browser does not know them all. */
const PERMISSIONS = [
  'local-network-access',
  'local-network',
  'loopback-network',
  'local-fonts',
  'clipboard-read',
  'clipboard-write',
  'notifications',
  'persistent-storage',
];

export async function firstPage(tools: DevTools): Promise<PageHandle> {
  for (;;) {
    const { targetInfos } = await tools.send('Target.getTargets');
    const page = targetInfos.find(({ type }) => type === 'page');
    if (page) {
      const { sessionId } = await tools.send('Target.attachToTarget', { targetId: page.targetId, flatten: true });
      return { target: page.targetId, session: sessionId };
    }
    await sleep(5); // it comes a moment after the browser's first answer
  }
}

/** The requests that wait for the back end's answer. */
export const heldBack = ({ origin, development }: Site): Protocol.Fetch.RequestPattern[] => [
  { urlPattern: `${origin}${development ? '/~' : ''}/*` },
  { urlPattern: '*', resourceType: 'Document' },
];

/** From here on the back end answers the page's requests and hears its events. */
export async function prepare(tools: DevTools, page: Command, site: Site): Promise<void> {
  const { origin } = site;
  for (const name of PERMISSIONS)
    tools.send('Browser.setPermission', { origin, permission: { name }, setting: 'granted' }).catch(() => {});
  await Promise.all([
    tools.send('Browser.setDownloadBehavior', { behavior: 'deny' }), // the page hands files over the bridge
    tools.send('Target.setDiscoverTargets', { discover: true, filter: [{ type: 'page' }] }),
    page('Page.enable'),
    page('Runtime.enable'), // before addBinding, else a navigation drops the binding
    page('Runtime.setMaxCallStackSizeToCapture', { size: 0 }), // else every new Error reads its whole script anew
    page('Runtime.addBinding', { name: '__shell' }),
    page('Fetch.enable', { patterns: heldBack(site) }),
  ]);
}

/** A second window, which the application never has. */
export function isForeign({ targetId, url }: Protocol.Target.TargetInfo, own: string, development = false): boolean {
  return targetId !== own && !(development && url.startsWith('devtools:'));
}
