// Another screen asks the tank map to show an element. The request waits until the map is there.

export const TANK_FOCUS = 'vnl:tank-focus';

let pendingFocus: string | null = null;

/** The key of a seam, a segment or a plate. */
export function requestTankFocus(key: string): void {
  pendingFocus = key;
  window.dispatchEvent(new Event(TANK_FOCUS));
}

/** The map asks when it comes into sight and at each `TANK_FOCUS`. Each request is served once. */
export function takeTankFocus(): string | null {
  const key = pendingFocus;
  pendingFocus = null;
  return key;
}
