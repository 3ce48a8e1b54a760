import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { errText } from '#model/errText.ts';
import { idQuery } from '../provider/idQuery.ts';
import type { DrawingMeta, DrawingPage } from '../provider/records.ts';
import type { LibraryScreen } from './libraryScreen.ts';

const PER_PAGE = 12;
/** An owner whom no drawing has: a user without a name has no drawings. */
const NOBODY = ' ';

export type DrawingsTabId = 'mine' | 'all' | 'favorites';

/** Which drawings of the tab the user looks for. */
export interface Wanted {
  query: string;
  standard: 'all' | 'ISO' | 'AWS';
  tag: string | null;
  page: number;
}
export const EVERYTHING: Wanted = { query: '', standard: 'all', tag: null, page: 1 };

export const isFiltered = ({ query, standard, tag }: Wanted): boolean =>
  query !== '' || standard !== 'all' || tag !== null;

/** One page of drawings. The last one stays until the next is there. `toPage` is asked for one that still exists. */
export function useDrawings(
  screen: LibraryScreen,
  tab: DrawingsTabId,
  { query, standard, tag, page }: Wanted,
  toPage: (page: number) => void,
) {
  const { provider, user, reloads } = screen;
  const [result, setResult] = useState<DrawingPage | null>(null);
  /** What the result answers, whichever of its pages. */
  const [answered, setAnswered] = useState('');
  const [failure, setFailure] = useState('');
  const [loading, setLoading] = useState(true);
  const starring = useRef<Promise<unknown>>(Promise.resolve());
  const { handleError, setOffline, reload, addTags } = screen;
  const owner = user?.id ?? NOBODY;
  const question = JSON.stringify([tab, query, standard, tag]);

  const apply = useEffectEvent((next: DrawingPage) => {
    if (next.items.length === 0 && page > Math.max(1, next.totalPages)) return toPage(Math.max(1, next.totalPages));
    setResult(next);
    setAnswered(question);
    setFailure('');
    setOffline(next.fromCache === true);
    addTags(next.items.flatMap(({ tags }) => tags));
  });
  const failed = useEffectEvent((error: unknown) => {
    // Other drawings must not stand there as if they were those that are asked for.
    const stays = answered === question;
    if (!stays) setResult(null);
    setFailure(errText(error));
    handleError(error, !stays);
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies(reloads): each one asks again
  useEffect(() => {
    let isOver = false;
    setLoading(true);
    const asked = {
      query: query || undefined,
      tags: tag === null ? undefined : [tag],
      standard: standard === 'all' ? undefined : standard,
      ownerId: tab === 'mine' ? owner : undefined,
      favoritesOnly: tab === 'favorites' || undefined,
      page,
      perPage: PER_PAGE,
    };
    // The star that was just pressed is to be among them.
    starring.current
      .then(() => provider.list(asked))
      .then(
        (next) => isOver || apply(next),
        (error) => isOver || failed(error),
      )
      .finally(() => isOver || setLoading(false));
    return () => {
      isOver = true;
    };
  }, [provider, owner, tab, query, standard, tag, page, reloads]);

  /** Shows before the library has answered. */
  function star({ id, favorite = false }: DrawingMeta) {
    const next = (item: DrawingMeta) => (item.id === id ? { ...item, favorite: !favorite } : item);
    const stays = (item: DrawingMeta) => tab !== 'favorites' || item.favorite !== false;
    setResult((page) => page && { ...page, items: page.items.map(next).filter(stays) });
    const job = (favorite ? provider.removeFavorite(id) : provider.addFavorite(id)).catch((error) => {
      handleError(error);
      reload();
    });
    starring.current = Promise.all([starring.current, job]);
  }
  return { result, failure, loading, star };
}

/** The drawing whose whole id is searched for comes first. */
export function shownDrawings({ items }: DrawingPage, query: string): { items: DrawingMeta[]; exact?: DrawingMeta } {
  const asked = idQuery(query);
  const exact = asked?.exact ? items.find(({ id }) => id === asked.id) : undefined;
  return { exact, items: exact ? [exact, ...items.filter((item) => item !== exact)] : items };
}
