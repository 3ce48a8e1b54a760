import type { Stored } from '#model/read.ts';

/** Records are replaced, never changed in place. */
const known = new WeakMap<Stored, Buffer>();

/** The JSON of a record. It is kept as long as the record is. */
export function jsonBytes(record: Stored): Buffer {
  let bytes = known.get(record);
  if (!bytes) {
    bytes = Buffer.from(JSON.stringify(record));
    known.set(record, bytes);
  }
  return bytes;
}

/** Long JSON, written piece by piece. What was written to the disk is not made again for those who are told of it. */
export class JsonBytes {
  /** A text and a record by turns. */
  #parts: (string | Buffer)[] = [];
  /** Since the last record. */
  #text = '';
  /** In bytes: up to the last record it takes no more. */
  #most = 0;

  text(text: string): void {
    this.#text += text;
  }

  /** At most so many bytes wait to be taken. */
  get size(): number {
    return this.#most;
  }

  record(record: Stored): void {
    const bytes = jsonBytes(record);
    this.#most += mostBytes(this.#text) + bytes.length;
    this.#parts.push(this.#text, bytes);
    this.#text = '';
  }

  /** All since the last time. */
  take(): Buffer {
    // One buffer for all: thousands of short texts would cost more as buffers of their own.
    const all = Buffer.allocUnsafe(this.#most + mostBytes(this.#text));
    let size = 0;
    for (const part of this.#parts) size += typeof part === 'string' ? all.write(part, size) : part.copy(all, size);
    size += all.write(this.#text, size);
    this.#parts = [];
    this.#text = '';
    this.#most = 0;
    return all.subarray(0, size);
  }
}

const mostBytes = (text: string): number => 3 * text.length;
