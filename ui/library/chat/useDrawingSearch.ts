import { useEffect, useState } from 'react';
import type { LibraryProvider } from '../provider/provider.ts';
import type { DrawingMeta } from '../provider/records.ts';

/** From the last letter to the search (ms). */
const PAUSE = 180;
const FOUND_MAX = 8;

/** Drawings that may be meant, one of them marked. Without a text nothing is searched, and the last ones stay. */
export function useDrawingSearch(provider: LibraryProvider, query: string | undefined) {
  const [found, setFound] = useState<readonly DrawingMeta[] | null>(null);
  const [place, setPlace] = useState(0);
  useEffect(() => {
    if (query === undefined) return;
    let isOver = false;
    const pause = setTimeout(async () => {
      const page = await provider.list({ query: query.trim() || undefined, perPage: FOUND_MAX }).catch(() => null);
      if (isOver) return;
      setFound(page?.items.filter(({ deleted }) => !deleted) ?? []);
      setPlace(0);
    }, PAUSE);
    return () => {
      isOver = true;
      clearTimeout(pause);
    };
  }, [provider, query]);
  return {
    found,
    marked: found?.[place],
    /** Marks the next one, or the one before; after the last comes the first. */
    move: (step: 1 | -1) => found && setPlace((place + step + found.length) % found.length),
    forget: () => setFound(null),
  };
}
