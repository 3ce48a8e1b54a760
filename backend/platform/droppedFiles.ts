// The disk paths of files that lie in the page, which only the browser's DevTools can tell.
import type { Protocol } from 'devtools-protocol';
import type { Command } from './devtools.ts';

/** Takes the page's array of files; a file that the page itself made has the path "". */
export async function pathsOf(page: Command, { objectId }: Protocol.Runtime.RemoteObject): Promise<string[]> {
  if (objectId === undefined) return [];
  const { result } = await page('Runtime.getProperties', { objectId, ownProperties: true });
  const files = result.filter(({ name }) => /^\d+$/.test(name)).sort((a, b) => Number(a.name) - Number(b.name));
  const paths = await Promise.all(
    files.map(async ({ value }) => (await page('DOM.getFileInfo', { objectId: value?.objectId ?? '' })).path),
  );
  await page('Runtime.releaseObject', { objectId });
  return paths;
}
