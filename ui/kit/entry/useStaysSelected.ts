import { type SyntheticEvent, useLayoutEffect, useRef } from 'react';

/**
 * For a field whose value others may change, or an undo, while the keyboard is in it. The browser then drops the selection,
 * and what is typed next would be added to the new text in place of replacing it.
 */
export function useStaysSelected(text: string) {
  /** The field while all of its text is selected. */
  const whole = useRef<HTMLInputElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: when the text has become another one
  useLayoutEffect(() => {
    if (whole.current === document.activeElement) whole.current?.select();
  }, [text]);
  return {
    whole,
    handlers: {
      onSelect({ currentTarget: field }: SyntheticEvent<HTMLInputElement>) {
        whole.current = field.selectionStart === 0 && field.selectionEnd === field.value.length ? field : null;
      },
      onInput() {
        whole.current = null;
      },
    },
  };
}
