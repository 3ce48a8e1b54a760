// What the page keeps from one start to the next. The storage may be full or closed to us: then a value holds for the run.

export function storedText(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

/** Null removes it. */
export function storeText(key: string, text: string | null): void {
  try {
    if (text === null) localStorage.removeItem(key);
    else localStorage.setItem(key, text);
  } catch {
    // As above.
  }
}

/** Null when there is no value, or none that can be read. */
export function readStored(key: string): unknown {
  try {
    return JSON.parse(storedText(key) ?? 'null');
  } catch {
    return null; // the next change replaces it
  }
}

export const writeStored = (key: string, value: unknown): void => storeText(key, JSON.stringify(value));
