// What the administrator of a library server can learn from it.
import { api } from '#bridge/api.ts';
import { isFiniteNumber } from '#model/read.ts';
import { loadConfig } from '../connection/libraryConfig.ts';
import { readSession } from '../connection/librarySession.ts';
import { recordsPath } from '../rest.ts';
import { listAll } from '../server/listAll.ts';
import { ServerLink } from '../server/ServerLink.ts';
import { type ErrorGroup, groupErrors } from './groupErrors.ts';
import { type InstallSummary, summarizeInstalls } from './summarizeInstalls.ts';

export interface StatsData {
  installs: InstallSummary;
  errors: ErrorGroup[];
  /** Null when the server doesn't tell. */
  users: number | null;
  drawings: number | null;
}

/**
 * Rows per request for both lists.
 */
const PER_PAGE = 200;
/**
 * Upper limits for `listAll`: at 200 rows a page, 50 pages are 10,000 installations and 10 pages
 * are 2,000 error reports.
 */
const [MAX_PAGES, ERROR_PAGES] = [50, 10];

/** Fails with a `NotFoundError` when the server has no place for the reports. */
export async function loadStats(): Promise<StatsData> {
  const { serverUrl: baseUrl } = await loadConfig();
  const link = new ServerLink({ baseUrl, session: await readSession(baseUrl) });
  // The two lists have no fallback, so if either fails, the whole load fails. The counts and the
  // app's version are extras: a failed count becomes null, and without a version
  // `summarizeInstalls` starts from '0.0.0'.
  const [installs, errors, users, drawings, version] = await Promise.all([
    listAll(link, recordsPath('installs'), { sort: '-lastSeen' }, { perPage: PER_PAGE, most: MAX_PAGES }),
    listAll(link, recordsPath('error_reports'), { sort: '-lastAt' }, { perPage: PER_PAGE, most: ERROR_PAGES }),
    countOf(link, 'users'),
    countOf(link, 'drawings', 'deleted != true'),
    api.appVersion().catch(() => undefined),
  ]);
  return { installs: summarizeInstalls(installs, new Date(), version), errors: groupErrors(errors), users, drawings };
}

async function countOf(link: ServerLink, collection: string, filter?: string): Promise<number | null> {
  // One row is enough, as only the total that comes with the page is read.
  const query = { page: 1, perPage: 1, filter };
  // A failed request is turned into a null total, which the check below passes on as null.
  const { totalItems } = await link.json(recordsPath(collection), { query }).catch(() => ({ totalItems: null }));
  return isFiniteNumber(totalItems) ? totalItems : null;
}
