// Spots that are added beside a rejected film have its key and the side on which they lie: ":xL", ":xR"; at a junction
// ":jxL", ":jxR" along the horizontal seam and ":jxV" along the vertical one. Those beside a rejected extra go on from there.
const EXTRAS = /(?::j?x[LRV])+$/;

/** The key of the mark beside which all extra ones were added; any other mark has its own. */
export const rootKey = (key: string): string => key.replace(EXTRAS, '');

/** The key of the mark beside which this one was added. */
export const parentKey = (key: string): string => key.replace(/:j?x[LRV]$/, '');

/** How many rejects have led to it. */
export const generationOf = (key: string): number => EXTRAS.exec(key)?.[0].split(':').slice(1).length ?? 0;
