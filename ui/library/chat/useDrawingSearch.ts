import { useEffect, useState } from 'react';
import type { LibraryProvider } from '../provider/provider.ts';
import type { DrawingMeta } from '../provider/records.ts';

/** From the last letter to the search (ms). */
const PAUSE = 180;
const FOUND_MAX = 8;

/**
 * Drawings that may be meant. The last ones stay in sight until the present text has its answer, and only then one of them is
 * marked. Without a text nothing is searched.
 */
export function useDrawingSearch(provider: LibraryProvider, query: string | undefined) {
  const [answer, setAnswer] = useState<{ to: string; found: readonly DrawingMeta[] } | null>(null);
  const [place, setPlace] = useState(0);
  useEffect(() => {
    if (query === undefined) return setAnswer(null);
    let isOver = false;
    const pause = setTimeout(async () => {
      const page = await provider.list({ query: query.trim() || undefined, perPage: FOUND_MAX }).catch(() => null);
      if (isOver) return;
      setAnswer({ to: query, found: page?.items.filter(({ deleted }) => !deleted) ?? [] });
      setPlace(0);
    }, PAUSE);
    return () => {
      isOver = true;
      clearTimeout(pause);
    };
  }, [provider, query]);
  const found = answer?.found ?? null;
  const isAnswered = answer?.to === query;
  return {
    found,
    isAnswered,
    marked: isAnswered ? found?.[place] : undefined,
    /** Marks the next one, or the one before; after the last comes the first. */
    move: (step: 1 | -1) => found && setPlace((place + step + found.length) % found.length),
  };
}
