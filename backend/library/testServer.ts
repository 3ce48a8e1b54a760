// Whether an address leads to a library server that is complete. The page can't find out: it may reach only the
// configured server.
import type { ServerTest } from '#bridge/library.ts';
import { isServerUrl, trimmedUrl } from './serverUrl.ts';
import { trustAsTheBrowserDoes } from './systemCertificates.ts';

const COLLECTIONS = ['drawings', 'revisions', 'templates', 'favorites'];
const PATIENCE = 15_000; // ms, for each answer

export async function testServer(address: unknown): Promise<ServerTest> {
  const base = trimmedUrl(address);
  if (!isServerUrl(base)) return { ok: false, status: 0, missing: [] };
  trustAsTheBrowserDoes();
  try {
    const status = await statusOf(`${base}/api/health`);
    if (status < 200 || status > 299) return { ok: false, status, missing: [] };
    const missing: string[] = [];
    for (const name of COLLECTIONS)
      if ((await statusOf(`${base}/api/collections/${name}/records?perPage=1`)) === 404) missing.push(name);
    if ((await statusOf(`${base}/api/library-hooks`)) === 404) missing.push('pb_hooks');
    return { ok: true, status, missing };
  } catch (error) {
    const reason = reasonOf(error);
    const untrusted = /CERT|UNABLE_TO_VERIFY/.test((reason as NodeJS.ErrnoException).code ?? '');
    return {
      ok: false,
      status: 0,
      missing: [],
      ...(untrusted ? { untrusted } : { offline: true, message: reason.message }),
    };
  }
}

async function statusOf(url: string): Promise<number> {
  const { status, body } = await fetch(url, { signal: AbortSignal.timeout(PATIENCE) });
  await body?.cancel();
  return status;
}

/** "fetch failed" says nothing; what it was caused by does. */
function reasonOf(error: unknown): Error {
  const { cause } = error as Error;
  const { errors: [first] = [cause] } = (cause ?? {}) as { errors?: unknown[] };
  return first instanceof Error && first.message ? first : (error as Error);
}
