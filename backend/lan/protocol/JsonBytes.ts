import type { Stored } from '../../../model/read.ts';

const NONE = Buffer.alloc(0);

/** Records are replaced, never changed in place. */
const known = new WeakMap<Stored, Buffer>();

/**
 * Long JSON, written piece by piece. The bytes of a record are kept as long as the record is: what was written to the
 * disk need not be made again for those who are told of it.
 */
export class JsonBytes {
  #bytes = NONE;
  #end = 0;

  text(text: string): void {
    this.#reserve(3 * text.length);
    this.#end += this.#bytes.write(text, this.#end);
  }

  record(record: Stored): void {
    const bytes = known.get(record);
    if (bytes) {
      this.#reserve(bytes.length);
      this.#bytes.set(bytes, this.#end);
      this.#end += bytes.length;
    } else {
      const start = this.#end;
      this.text(JSON.stringify(record));
      known.set(record, Buffer.from(this.#bytes.subarray(start, this.#end)));
    }
  }

  /** All since the last time. */
  take(): Buffer {
    const taken = this.#bytes.subarray(0, this.#end);
    this.#bytes = NONE;
    this.#end = 0;
    return taken;
  }

  #reserve(size: number): void {
    if (this.#end + size <= this.#bytes.length) return;
    const larger = Buffer.allocUnsafe(Math.max(4096, 2 * (this.#end + size)));
    larger.set(this.#bytes.subarray(0, this.#end));
    this.#bytes = larger;
  }
}
