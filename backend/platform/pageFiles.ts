// Answers what the window asks for: the page's own files, the bridge's addresses and whether it may go somewhere.
import { readFile } from 'node:fs/promises';
import path from 'node:path';
import type { Protocol } from 'devtools-protocol';
import type { Command } from './devtools.ts';
import { SMALLEST } from './windowSize.ts';

export interface PageFile {
  type: string;
  body: Uint8Array;
}

export interface Site {
  /** Scheme and host of the page; every address below it is answered here. */
  origin: string;
  /** The page comes from a development server at the origin: only its documents and /~/ pass through here. */
  development?: boolean;
  /** The content-security policy of the documents. */
  policy(): string | Promise<string>;
  file(path: string): Promise<PageFile | undefined>;
  /** What happens to an address that the window is asked to show. */
  decide(url: string): 'allow' | 'external' | 'deny';
  /** Takes an "external" address. */
  leave(url: string): void;
}

// Each calls itself; the first one makes what the others build on.
const SCRIPTS = ['bridge.js', 'window.js', 'leaving.js', 'drop.js', 'ask.js'];
const script = Buffer.concat(
  await Promise.all(SCRIPTS.map((name) => readFile(path.join(import.meta.dirname, 'page', name)))),
);

export type Fate = 'refuse' | 'hand out' | 'own' | 'file' | 'pass' | 'pass with policy';

/** What becomes of a request that the window holds back. */
export function fateOf(
  url: string,
  kind: 'page' | 'frame' | 'part',
  site: Pick<Site, 'origin' | 'development' | 'decide'>,
): Fate {
  if (kind !== 'part') {
    const decision = site.decide(url);
    if (decision !== 'allow') return decision === 'external' && kind === 'page' ? 'hand out' : 'refuse';
  }
  const to = URL.parse(url);
  if (to?.origin !== site.origin) return 'pass';
  if (to.pathname.startsWith('/~/')) return 'own';
  if (!site.development) return 'file';
  return kind === 'part' ? 'pass' : 'pass with policy';
}

/** The page's half of the bridge. The value is there from the page's first line on, as bridge.boot. */
export function bridgeScript(value: unknown, development = false): PageFile {
  const boot = { value, development, smallest: [SMALLEST.width, SMALLEST.height] };
  const body = Buffer.concat([Buffer.from(`globalThis.__boot=${JSON.stringify(boot)};\n`), script]);
  return { type: 'text/javascript; charset=utf-8', body };
}

/** Answers a request that the window holds back, whatever happens: an unanswered one would wait for ever. */
export async function serve(
  page: Command,
  event: Protocol.Fetch.RequestPausedEvent,
  mainFrame: string,
  site: Site,
  own: (address: string) => Promise<PageFile> | undefined,
): Promise<void> {
  const { requestId, request } = event;
  const kind = event.resourceType !== 'Document' ? 'part' : event.frameId === mainFrame ? 'page' : 'frame';
  try {
    if (event.responseStatusCode !== undefined || event.responseErrorReason !== undefined)
      return await replacePolicy(page, event, await site.policy());
    const fate = fateOf(request.url, kind, site);
    if (fate === 'pass' || fate === 'pass with policy') {
      await page('Fetch.continueRequest', { requestId, interceptResponse: fate === 'pass with policy' });
      return;
    }
    const address = new URL(request.url).pathname;
    const found =
      fate === 'own'
        ? await own(address)
        : fate === 'file'
          ? await site.file(address).catch(() => undefined)
          : undefined;
    if (found || kind === 'part') {
      await page('Fetch.fulfillRequest', {
        requestId,
        responseCode: found ? 200 : 404,
        responseHeaders: [
          { name: 'Content-Type', value: found?.type ?? 'text/plain' },
          { name: 'Cache-Control', value: 'no-store' },
          ...(kind === 'part' ? [] : [{ name: POLICY, value: await site.policy() }]),
        ],
        body: Buffer.from(found?.body ?? '').toString('base64'),
      });
    } else {
      // The page stays as it is; any other reason shows an error page.
      await page('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
      if (fate === 'hand out') site.leave(request.url);
    }
  } catch {
    await page('Fetch.failRequest', { requestId, errorReason: 'Failed' }).catch(() => {}); // the page is gone
  }
}

const POLICY = 'Content-Security-Policy';

/** A development server's document gets the policy here; the headers come too late for it any other way. */
async function replacePolicy(page: Command, event: Protocol.Fetch.RequestPausedEvent, policy: string): Promise<void> {
  const { requestId, responseStatusCode = 0, responseHeaders = [] } = event;
  const redirected = responseStatusCode >= 300 && responseStatusCode < 400;
  if (responseStatusCode === 0 || redirected) return page('Fetch.continueRequest', { requestId });
  const { body, base64Encoded } = await page('Fetch.getResponseBody', { requestId });
  await page('Fetch.fulfillRequest', {
    requestId,
    responseCode: responseStatusCode,
    responseHeaders: [
      ...responseHeaders.filter(({ name }) => !/^content-(security-policy|encoding|length)$/i.test(name)),
      { name: POLICY, value: policy },
    ],
    body: base64Encoded ? body : Buffer.from(body).toString('base64'),
  });
}
