import { useEffect, useEffectEvent } from 'react';
import { cellsOf, isBlock } from '#ui/kit/entry/pastedCells.ts';

const ELSEWHERE = 'input, textarea, [role=dialog], [role=alertdialog]';

/** Ctrl+V with a list while the log is empty: there is no table yet that could take it. */
export function usePastedList(isEmpty: boolean, paste: (lines: string[][]) => void): void {
  const onPaste = useEffectEvent((event: ClipboardEvent) => {
    const text = event.clipboardData?.getData('text/plain') ?? '';
    if (event.defaultPrevented || !isBlock(text) || document.activeElement?.closest(ELSEWHERE)) return;
    event.preventDefault();
    paste(cellsOf(text, 0));
  });
  useEffect(() => {
    if (!isEmpty) return;
    const pasted = (event: ClipboardEvent) => onPaste(event);
    document.addEventListener('paste', pasted);
    return () => document.removeEventListener('paste', pasted);
  }, [isEmpty]);
}
