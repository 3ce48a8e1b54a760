// Text files of unknown encoding. Old Turkish programs write windows-1254.

// Pages and Node both have it, but model/ has the types of neither.
declare class TextDecoder {
  constructor(encoding: string, options?: { fatal?: boolean });
  decode(bytes: Uint8Array): string;
}

export type TextEncoding = 'utf-8' | 'windows-1254' | 'utf-16le' | 'utf-16be';

/** A mark at the start is left out where it is that of the encoding. */
export function decodeBytes(bytes: Uint8Array, forced?: TextEncoding): { text: string; encoding: TextEncoding } {
  const encoding = forced ?? markedEncoding(bytes) ?? encodingByZeros(bytes);
  if (encoding) return { text: new TextDecoder(encoding).decode(bytes), encoding };
  try {
    return { text: new TextDecoder('utf-8', { fatal: true }).decode(bytes), encoding: 'utf-8' };
  } catch {
    return decodeBytes(bytes, 'windows-1254'); // no UTF-8; it knows every byte
  }
}

function markedEncoding([first, second, third]: Uint8Array): TextEncoding | undefined {
  if (first === 0xef && second === 0xbb && third === 0xbf) return 'utf-8';
  if (first === 0xff && second === 0xfe) return 'utf-16le';
  if (first === 0xfe && second === 0xff) return 'utf-16be';
  return undefined;
}

const SAMPLE = 400; // bytes

/** Guesses UTF-16: one of two bytes is nearly always zero in European texts. */
function encodingByZeros(bytes: Uint8Array): TextEncoding | undefined {
  if (bytes.length < 4) return undefined;
  const sample = bytes.subarray(0, SAMPLE);
  const zeros = [0, 0];
  for (const [at, byte] of sample.entries()) if (byte === 0) zeros[at % 2] = (zeros[at % 2] ?? 0) + 1;
  const [even = 0, odd = 0] = zeros.map((count) => count / sample.length);
  if (odd > 0.3 && even < 0.02) return 'utf-16le';
  if (even > 0.3 && odd < 0.02) return 'utf-16be';
  return undefined;
}
