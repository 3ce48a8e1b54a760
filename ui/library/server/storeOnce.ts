import type { Stored } from '#model/read.ts';
import { LibraryError } from '../provider/errors.ts';
import { type RestRequest, recordsPath } from '../rest.ts';
import type { ServerLink } from './ServerLink.ts';

/**
 * Stores a new record under the id in its body. Sent again because the answer was lost, by the user or by the browser
 * itself, it is there once.
 */
export async function storeOnce(
  link: ServerLink,
  collection: string,
  id: string,
  request: Pick<RestRequest, 'body' | 'query'>,
): Promise<Stored> {
  try {
    return await link.json(recordsPath(collection), { method: 'POST', ...request });
  } catch (error) {
    if (!(error instanceof LibraryError) || error.status !== 400) throw error;
    return link.json(recordsPath(collection, id), { query: request.query }).catch(() => {
      throw error;
    });
  }
}
