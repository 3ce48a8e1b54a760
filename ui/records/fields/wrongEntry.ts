/**
 * A text that can't be read stays in its box, marked, and what stood there before would be stored in its place. Who takes
 * several boxes at one press asks first: then the keyboard is back in the first marked one.
 */
export function toWrongEntry(part: Element | null): boolean {
  const box = part?.querySelector<HTMLElement>('[aria-invalid]');
  box?.focus();
  return box !== null && box !== undefined;
}
