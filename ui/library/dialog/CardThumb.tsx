import { useEffect, useRef, useState } from 'react';
import { useTexts } from '#ui/text/texts.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { DrawingMeta } from '../provider/records.ts';
import { Thumb } from '../templates/Thumb.tsx';
import { STRINGS } from '../texts/strings.ts';

/** A drawing's small picture. Where the library has no address for it, it is read when the card comes into view. */
export function CardThumb({ provider, meta }: { provider: LibraryProvider; meta: DrawingMeta }) {
  const text = useTexts(STRINGS);
  const { id, updatedAt, thumbUrl } = meta;
  /** The demo's come with the list; the path of another folder's picture is no address. */
  const isPicture = thumbUrl?.startsWith('data:');
  const place = useRef<HTMLDivElement>(null);
  const [read, setRead] = useState<string>();
  // biome-ignore lint/correctness/useExhaustiveDependencies(updatedAt): a later save has another picture
  useEffect(() => {
    if (!place.current || !provider.getThumb) return;
    let made: string | undefined;
    let isOver = false;
    const sight = new IntersectionObserver(async (entries) => {
      if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
      sight.disconnect();
      const bytes = await provider.getThumb?.(id).catch(() => null); // the card shows its placeholder
      if (!bytes || isOver) return;
      made = URL.createObjectURL(new Blob([bytes], { type: 'image/png' }));
      setRead(made);
    });
    sight.observe(place.current);
    return () => {
      isOver = true;
      sight.disconnect();
      if (made) URL.revokeObjectURL(made);
    };
  }, [provider, id, updatedAt]);
  return (
    <div ref={place}>
      <Thumb url={provider.getThumb && !isPicture ? read : thumbUrl} missing={text.noThumb} />
    </div>
  );
}
