// What a click opens shall be there at once, without waiting whether a second click makes it a double one. The second then
// falls on what has opened meanwhile.

/** So long two clicks are a double one (ms), as on Windows. */
export const DOUBLE_CLICK = 500;
const NEAR = 4; // px

const EVENTS = ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click', 'dblclick'] as const;

/** After the first click: the second one reaches nothing but `act`. */
export function followClick(first: Pick<MouseEvent, 'clientX' | 'clientY'>, act: () => void): void {
  const { clientX, clientY } = first;
  const stop = new AbortController();
  setTimeout(() => stop.abort(), DOUBLE_CLICK);
  function take(event: MouseEvent): void {
    const isNear = Math.hypot(event.clientX - clientX, event.clientY - clientY) < NEAR;
    if (!isNear || event.button !== 0) {
      stop.abort();
      return;
    }
    event.preventDefault();
    event.stopImmediatePropagation();
    if (event.type === 'click') act();
    if (event.type === 'dblclick') stop.abort();
  }
  for (const type of EVENTS) addEventListener(type, take, { capture: true, signal: stop.signal });
}
