import { useSyncExternalStore } from 'react';
import { oncePerText } from '#model/perRecord.ts';

// The very same functions each time: with new ones React would listen anew whenever the screen is drawn.
const watch = oncePerText((query) => {
  const media = matchMedia(query);
  return {
    holds: () => media.matches,
    listen(changed: () => void) {
      media.addEventListener('change', changed);
      return () => media.removeEventListener('change', changed);
    },
  };
});

/** Whether a media query holds now. */
export function useMedia(query: string): boolean {
  const { listen, holds } = watch(query);
  return useSyncExternalStore(listen, holds);
}
