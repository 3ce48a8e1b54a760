/*
 * Keeps the comments of one drawing in step with the library. Loading, adding and removing all end
 * in show, which replaces the list, clears the hindrance and reports the new count. Loading and
 * adding send their errors through fail, which turns two known kinds into a hindrance and passes
 * on the rest.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { FeatureUnavailableError, OfflineError } from '../provider/errors.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { LibraryComment } from '../provider/records.ts';

/** Why the library can't show its comments, or take one. */
export type Hindrance = 'unavailable' | 'offline' | null;

interface CommentEvents {
  onCount(drawingId: string, count: number): void;
  onError(error: unknown): void;
}

/** The comments on one drawing, the oldest first; null until the library has answered. */
export function useComments(provider: LibraryProvider, drawingId: string, { onCount, onError }: CommentEvents) {
  const [comments, setComments] = useState<readonly LibraryComment[] | null>(null);
  const [hindrance, setHindrance] = useState<Hindrance>(null);
  const [loading, setLoading] = useState(true);

  function show(next: readonly LibraryComment[]) {
    setComments(next);
    setHindrance(null);
    onCount(drawingId, next.length);
  }
  function fail(error: unknown) {
    if (error instanceof FeatureUnavailableError) setHindrance('unavailable');
    else if (error instanceof OfflineError) setHindrance('offline');
    else onError(error);
  }

  // Keeps an answer that comes after the drawer has closed from being shown or reported. The
  // effect sets it again, since React may clean up and rerun an effect on the same component.
  const isShown = useRef(true);
  async function load(): Promise<void> {
    if (!provider.listComments) return setHindrance('unavailable');
    setLoading(true);
    try {
      const found = await provider.listComments(drawingId);
      if (isShown.current) show(found);
    } catch (error) {
      if (isShown.current) fail(error);
    } finally {
      setLoading(false);
    }
  }
  const begin = useEffectEvent(load);
  // Runs once for each mounting, so another drawing needs a newly mounted component.
  useEffect(() => {
    isShown.current = true;
    void begin();
    return () => {
      isShown.current = false;
    };
  }, []);

  /** Answers whether the library has it now. */
  async function add(text: string, newId: string): Promise<boolean> {
    if (!provider.addComment) return false;
    try {
      const added = await provider.addComment(drawingId, text, newId);
      // Only a list without a hindrance is extended in place. load handles its own errors, so the
      // answer stays true for a stored comment even if reloading fails.
      if (comments && !hindrance) show([...comments, added]);
      else await load(); // there may be others by now
      return true;
    } catch (error) {
      fail(error);
      return false;
    }
  }

  async function remove(id: string): Promise<boolean> {
    try {
      await provider.deleteComment?.(id);
      show((comments ?? []).filter((comment) => comment.id !== id));
      return true;
    } catch (error) {
      onError(error);
      return false;
    }
  }
  return { comments, loading, hindrance, load, add, remove };
}
