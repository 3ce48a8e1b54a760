import type { TakenFilm } from '../record/seamEntry.ts';

// Spots that are added beside a rejected film have its key and the side on which they lie: ":xL", ":xR"; at a junction
// ":jxL", ":jxR" along the horizontal seam and ":jxV" along the vertical one. Those beside a rejected extra go on from there.
const EXTRAS = /(?::j?x[LRV])+$/;

/** The key of the mark beside which all extra ones were added; any other mark has its own. */
export const rootKey = (key: string): string => key.replace(EXTRAS, '');

/** How many rejects have led to it. */
export const generationOf = (key: string): number => EXTRAS.exec(key)?.[0].split(':').slice(1).length ?? 0;

/** The key of the film for which the record of a weld asks itself. */
export const recordKey = (seam: string, method: string, weldId: string, cycle: number): string =>
  `auto:${seam}:${method}:weld:${weldId}:${cycle}`;
export const isRecordKey = (key: string): boolean => /^auto:.+:weld:/.test(key);

/** The key of a film that lies on no mark that anybody has asked for. */
export const ownKey = (seam: string, { result, method = 'RT' }: Pick<TakenFilm, 'result' | 'method'>): string =>
  `auto:${seam}:${method}:film:${result}`;
