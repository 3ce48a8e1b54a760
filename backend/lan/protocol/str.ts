import { textOf } from '#model/read.ts';

/** A text from outside: whatever else it is counts as empty, and what is too long is cut. */
export const str = (value: unknown, max = 200): string => textOf(value).slice(0, max);
