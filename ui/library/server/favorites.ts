/*
 * Keeps the user's favourite drawings, each as a record of its own that links a user and a
 * drawing. Lists of drawings use the set of ids, to mark favourites or to show nothing else.
 */
import { recordsOf, textOf } from '#model/read.ts';
import { LibraryError } from '../provider/errors.ts';
import { recordsPath } from '../rest.ts';
import { q } from './filter.ts';
import { listAll } from './listAll.ts';
import type { ServerLink } from './ServerLink.ts';

const FAVORITES = recordsPath('favorites');

/** The server answers only those of the user who asks. */
export async function favoriteIds(link: ServerLink): Promise<ReadonlySet<string>> {
  // A guest has none, so no request is made.
  if (!link.session) return new Set();
  const records = await listAll(link, FAVORITES, { fields: 'drawing', sort: 'id' }, { perPage: 500, most: 20 });
  return new Set(records.map(({ drawing }) => textOf(drawing)));
}

export const favoritesOf = (link: ServerLink) => ({
  async addFavorite(drawing: string): Promise<void> {
    const body = { user: link.needUser().id, drawing };
    await link.request(FAVORITES, { method: 'POST', body }).catch((error) => {
      if (!(error instanceof LibraryError && error.status === 400)) throw error; // it is one already
    });
  },
  async removeFavorite(drawing: string): Promise<void> {
    const query = { perPage: 5, filter: `drawing = ${q(drawing)}`, fields: 'id' };
    // A favourite is deleted by its own id, not the drawing's, so it has to be looked up first.
    // When there is none, nothing happens.
    const { items } = await link.json(FAVORITES, { query });
    for (const { id } of recordsOf(items))
      await link.request(recordsPath('favorites', textOf(id)), { method: 'DELETE' });
  },
});
