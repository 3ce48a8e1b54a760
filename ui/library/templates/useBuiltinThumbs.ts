import { useEffect, useState } from 'react';
import { useLanguage } from '#ui/text/language.ts';
import { builtinThumb, cachedBuiltinThumb } from './builtinThumb.ts';

/** The page draws its cards first (ms). */
const FIRST = 30;

/** The pictures of the ready-made joints, by their ids. They come one by one, so that the page can be used meanwhile. */
export function useBuiltinThumbs(ids: readonly string[]): ReadonlyMap<string, string | null> {
  const [, setDrawn] = useState(0);
  const language = useLanguage();
  const all = ids.join();
  useEffect(() => {
    const missing = all.split(',').filter((id) => cachedBuiltinThumb(id, language) === undefined);
    const drawNext = () => {
      const id = missing.shift();
      if (id === undefined) return;
      builtinThumb(id, language);
      setDrawn((count) => count + 1);
      timer = setTimeout(drawNext);
    };
    let timer = setTimeout(drawNext, FIRST);
    return () => clearTimeout(timer);
  }, [all, language]);
  return new Map(ids.map((id) => [id, cachedBuiltinThumb(id, language) ?? null]));
}
