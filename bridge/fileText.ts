// The text of a file, as page and back end both take it.

/** UTF-8; some editors begin it with a byte order mark, or write UTF-16 after one. */
export function decodeText(bytes: Uint8Array): string {
  const mark = (bytes[0] ?? 0) * 256 + (bytes[1] ?? 0);
  const encoding = mark === 0xfffe ? 'utf-16le' : mark === 0xfeff ? 'utf-16be' : 'utf-8';
  return new TextDecoder(encoding).decode(bytes);
}

/** Tells whether a file still holds what somebody has read or written there. */
export async function contentVersion(content: Uint8Array<ArrayBuffer>): Promise<string> {
  const hash = await crypto.subtle.digest('SHA-256', content);
  return btoa(String.fromCharCode(...new Uint8Array(hash)));
}

export const textVersion = (text: string): Promise<string> => contentVersion(new TextEncoder().encode(text));
