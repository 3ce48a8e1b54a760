// The text that is typed over the drawing for the next dimension or note.

/** A character, not the name of a key such as "Enter". */
const isTypedKey = (key: string): boolean => [...key].length === 1;

/** The text with the key's character; null when the key adds none. It never begins with a space. */
export function typeKey(typed: string, key: string): string | null {
  return isTypedKey(key) && (key !== ' ' || typed !== '') ? typed + key : null;
}

/** The text without its last character; null when there is none. */
export function backspaceBuffer(typed: string): string | null {
  return typed === '' ? null : [...typed].slice(0, -1).join('');
}
