// Finds the records that a row of a table means, also while earlier rows change them.
import { normKey } from '#model/search.ts';
import type { ImportKey } from './adapter.ts';

const BLANKS = /\s+/g;
const BETWEEN_DIGITS = /(?<=\d)[-_./\\\u2010-\u2015]+(?=\d)/g;

/** Welds 1-11 and 11-1 differ. Blanks part nothing: an ID number is the same with and without them. */
const keyPart = (text: string, options: { ignoreLeadingZeros: boolean }): string =>
  normKey(text.replace(BLANKS, '').replace(BETWEEN_DIGITS, '|'), options);

export interface RecordKey {
  exact: string;
  /** Without the fields that may be empty on either side. */
  loose: string;
  /** Whether all of those are empty. */
  isOpen: boolean;
}

/** Null when a field is empty that must not be. */
export function recordKey(
  { fields, relaxed = [] }: ImportKey,
  textOf: (field: string) => string,
  options: { ignoreLeadingZeros: boolean },
): RecordKey | null {
  const parts = fields.map((field) => keyPart(textOf(field), options));
  const isRelaxed = (place: number) => relaxed.includes(fields[place] ?? '');
  const strict = parts.filter((_, place) => !isRelaxed(place));
  if (strict.includes('')) return null;
  const isOpen = relaxed.length > 0 && parts.every((part, place) => part === '' || !isRelaxed(place));
  return { exact: joinKey(parts), loose: joinKey(strict), isOpen };
}

const joinKey = (parts: readonly string[]): string => parts.join('\u0001');

/** Records by their places in a list that grows. */
export class RecordIndex {
  readonly #exact = new Map<string, Set<number>>();
  readonly #open = new Map<string, Set<number>>();
  readonly #keys = new Map<number, RecordKey>();
  readonly #loose = new Set<string>();

  /** Lists a new record, or one that has changed, under this key only. */
  put(place: number, key: RecordKey | null): void {
    const before = this.#keys.get(place);
    if (before && before.exact === key?.exact) return;
    if (before) {
      this.#exact.get(before.exact)?.delete(place);
      this.#open.get(before.loose)?.delete(place);
      this.#keys.delete(place);
    }
    if (!key) return;
    this.#keys.set(place, key);
    this.#loose.add(key.loose);
    listed(this.#exact, key.exact).add(place);
    if (key.isOpen) listed(this.#open, key.loose).add(place);
  }

  /** Whether a record may be meant, also one of which the key leaves something open. */
  has(key: RecordKey): boolean {
    return this.find(key).length > 0 || (key.isOpen && this.#loose.has(key.loose));
  }

  find({ exact, loose }: RecordKey): readonly number[] {
    const found = this.#exact.get(exact);
    return [...(found?.size ? found : (this.#open.get(loose) ?? []))];
  }
}

function listed(map: Map<string, Set<number>>, key: string): Set<number> {
  const places = map.get(key) ?? new Set();
  map.set(key, places);
  return places;
}
