import { useEffect } from 'react';

/** Files that are dropped beside a place for them reach nothing behind the dialog: a drawing would be opened there. */
export function useKeptDrops(): void {
  useEffect(() => {
    function refuse(event: DragEvent) {
      const isTaken = event.target instanceof Element && event.target.closest('[data-drop-place]');
      if (isTaken || !event.dataTransfer?.types.includes('Files')) return;
      event.preventDefault();
      event.stopPropagation();
      event.dataTransfer.dropEffect = 'none';
    }
    const types = ['dragenter', 'dragover', 'drop'] as const;
    for (const type of types) addEventListener(type, refuse, true);
    return () => {
      for (const type of types) removeEventListener(type, refuse, true);
    };
  }, []);
}
