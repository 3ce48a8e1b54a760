// By which two people who write a thing differently mean the same. What counts as the same differs on purpose.
import { fold } from '../search.ts';

/** A region of a weld that was repaired: "120 – 180 mm" is "120-180mm". */
export const regionKey = (location: string | undefined): string =>
  fold(location ?? '')
    .replace(/\s/g, '')
    .replace(/[–—]/g, '-');
