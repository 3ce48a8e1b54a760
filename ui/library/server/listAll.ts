import { recordsOf, type Stored } from '#model/read.ts';
import type { RestRequest } from '../rest.ts';
import type { ServerLink } from './ServerLink.ts';

interface Pages {
  perPage: number;
  /** Whatever the server says, it is not asked for more. */
  most: number;
}

/** The records of all pages, as far as there are not too many. */
export async function listAll(
  link: ServerLink,
  path: string,
  query: RestRequest['query'],
  { perPage, most }: Pages,
): Promise<Stored[]> {
  const records: Stored[] = [];
  for (let page = 1; page <= most; page++) {
    const { items, totalPages } = await link.json(path, { query: { ...query, page, perPage } });
    const found = recordsOf(items);
    records.push(...found);
    if (found.length < perPage || page === totalPages) break;
  }
  return records;
}
