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
  let page: PageHandle | undefined;
  const stop = tools.on(({ method, params }) => {
    if (method === 'Target.attachedToTarget')
      page ??= { target: params.targetInfo.targetId, session: params.sessionId };
  });
  const filter = [{ type: 'page' }];
  await tools.send('Target.setAutoAttach', { autoAttach: true, waitForDebuggerOnStart: false, flatten: true, filter });
  stop();
  return page ?? askForPage(tools);
}

/** It comes a moment after the browser's first answer, or a policy forbids to take hold of it, which fails here. */
async function askForPage(tools: DevTools): Promise<PageHandle> {
  for (;;) {
    const { targetInfos } = await tools.send('Target.getTargets');
    const page = targetInfos.find(({ type }) => type === 'page');
    if (page) {
      const { sessionId } = await tools.send('Target.attachToTarget', { targetId: page.targetId, flatten: true });
      return { target: page.targetId, session: sessionId };
    }
    await sleep(5);
  }
}

/** The requests that wait for the back end's answer. */
export const heldBack = ({ origin, development }: Site): Protocol.Fetch.RequestPattern[] => [
  { urlPattern: `${origin}${development ? '/~' : ''}/*` },
  { urlPattern: '*', resourceType: 'Document' },
];

/**
 * Shows the site's page, and answers its requests and hears its events from then on. The address goes out first: it
 * overtakes the start page, and the browser needs no second process for ours. The page's first script has to wait until
 * all is prepared.
 */
export function show(tools: DevTools, page: Command, site: Site, start: string) {
  const { origin } = site;
  const held = page('Fetch.enable', { patterns: heldBack(site) });
  const shown = page('Page.navigate', { url: origin + start });
  const prepared = Promise.all([
    held,
    page('Page.enable'),
    page('Runtime.enable'), // before addBinding, else a navigation drops the binding
    page('Runtime.setMaxCallStackSizeToCapture', { size: 0 }), // else every new Error reads its whole script anew
    page('Runtime.addBinding', { name: '__shell' }),
    tools.send('Browser.setDownloadBehavior', { behavior: 'deny' }), // the page hands files over the bridge
    tools.send('Target.setDiscoverTargets', { discover: true, filter: [{ type: 'page' }] }),
    ...PERMISSIONS.map((name) =>
      tools.send('Browser.setPermission', { origin, permission: { name }, setting: 'granted' }).catch(() => {}),
    ),
  ]);
  return { shown, prepared };
}

/** A second window, which the application never has. */
export function isForeign({ targetId, url }: Protocol.Target.TargetInfo, own: string, development = false): boolean {
  return targetId !== own && !(development && url.startsWith('devtools:'));
}
