/*
 * Reads the stored lists of plate sizes, replacing a list without a usable size by its default.
 */
import { numeric, type Reader, type RecordOf, record } from '#model/record.ts';

/**
 * Keeps positive sizes, once each and ascending: [2000, 1500, 1500, -5] becomes [1500, 2000].
 */
const sizes =
  (missing: readonly number[]): Reader<readonly number[]> =>
  (stored) => {
    if (!Array.isArray(stored)) return missing;
    const found = stored.map(numeric).filter((size) => size !== undefined && size > 0) as number[];
    const sound = [...new Set(found)].sort((a, b) => a - b);
    if (sound.length === 0) return missing;
    // A list that is already in order is returned as the same array, so reading it again makes no
    // new object.
    return sound.length === stored.length && sound.every((size, at) => size === stored[at]) ? stored : sound;
  };

const catalog = record({
  widths: sizes([1500, 1800, 2000, 2200, 2400, 2500, 3000]),
  lengths: sizes([6000, 8000, 9000, 10000, 12000]),
  thicknesses: sizes([5, 6, 8, 10, 12, 14, 16, 18, 20, 22, 25, 28, 30, 32, 36, 40, 45]),
});
/** The plates to choose from. Each list ascends. */
export interface PlateCatalog extends RecordOf<typeof catalog> {}
export const normalizeCatalog: Reader<PlateCatalog> = catalog;
export const DEFAULT_CATALOG: PlateCatalog = catalog(undefined);
