import type { Stored } from '../../../model/read.ts';

/** Records are replaced, never changed in place. */
const known = new WeakMap<Stored, Buffer>();

/**
 * Long JSON, written piece by piece. The bytes of a record are kept as long as the record is: what was written to the
 * disk need not be made again for those who are told of it.
 */
export class JsonBytes {
  #parts: Buffer[] = [];
  /** Since the last record. */
  #text = '';

  text(text: string): void {
    this.#text += text;
  }

  record(record: Stored): void {
    let bytes = known.get(record);
    if (!bytes) {
      bytes = Buffer.from(JSON.stringify(record));
      known.set(record, bytes);
    }
    this.#parts.push(Buffer.from(this.#text), bytes);
    this.#text = '';
  }

  /** All since the last time. */
  take(): Buffer {
    const bytes = Buffer.concat([...this.#parts, Buffer.from(this.#text)]);
    this.#parts = [];
    this.#text = '';
    return bytes;
  }
}
