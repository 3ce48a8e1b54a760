import { type SyntheticEvent, useCallback, useEffect, useRef, useState } from 'react';

/**
 * The rows that must stay in sight whatever their state: the one in which the user works, and until the press that goes
 * on elsewhere is over, also the one before. A click would miss its target if that moved away from under it.
 */
export function useWorkedIn() {
  const [rows, setRows] = useState<readonly string[]>([]);
  /** The latest press or focus in a row. A list that the row has opened belongs to it, wherever it lies in the page. */
  const latest = useRef<{ event: Event; row: string }>(undefined);

  useEffect(() => {
    let isPressed = false;
    function settle() {
      const row = latest.current?.row;
      if (!isPressed) setRows((before) => before.filter((one) => one === row));
    }
    const listeners = {
      pointerdown(event: Event) {
        isPressed = true;
        if (latest.current?.event !== event) latest.current = undefined;
      },
      focusin(event: Event) {
        if (latest.current?.event !== event) latest.current = undefined;
        settle();
      },
      pointerup() {
        isPressed = false;
        setTimeout(settle); // the click comes first
      },
      pointercancel() {
        isPressed = false;
        settle();
      },
    };
    for (const [name, listener] of Object.entries(listeners)) addEventListener(name, listener);
    return () => {
      for (const [name, listener] of Object.entries(listeners)) removeEventListener(name, listener);
    };
  }, []);

  /** The handler for `onFocus` and `onPointerDown` of a row. */
  const work = useCallback((row: string, { nativeEvent }: SyntheticEvent) => {
    latest.current = { event: nativeEvent, row };
    setRows((before) => (before.includes(row) ? before : [...before, row]));
  }, []);
  return { rows, work };
}
