import type { Ends } from '#model/bands.ts';
import { npsValue } from '../../check/numbers.ts';

/** A row that holds for some nominal pipe sizes, both ends included. */
export interface NpsBand extends Ends {
  /** The sizes as they are printed: "1/2 – 2 1/2". */
  nps: string;
}

export const npsBand = (first: string, last = first): NpsBand => ({
  nps: first === last ? first : `${first} – ${last}`,
  from: npsValue(first),
  upTo: npsValue(last),
});
