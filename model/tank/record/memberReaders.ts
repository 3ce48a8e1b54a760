// What the members of a tank are read with. Unlike in other records, a number written as a text counts as missing.
import { isFiniteNumber, isRecord } from '#model/read.ts';
import { numeric, type Reader } from '#model/record.ts';

export const positiveOr =
  <const Missing>(missing: Missing): Reader<number | Missing> =>
  (stored) =>
    isFiniteNumber(stored) && stored > 0 ? stored : missing;

/** Below 0 it is 0. */
export const notNegativeOr =
  (missing: number): Reader<number> =>
  (stored) =>
    isFiniteNumber(stored) ? Math.max(0, stored) : missing;

/** A whole number, at least 3: fewer plates make no ring. */
export const ringCountOr =
  (missing: number): Reader<number> =>
  (stored) =>
    Math.max(3, Math.round(positiveOr(missing)(stored)));

export const wholeOrZero: Reader<number> = (stored) => Math.round(notNegativeOr(0)(stored));

export const optionalNumber: Reader<number | undefined> = (stored) => (isFiniteNumber(stored) ? stored : undefined);

/** People have typed it: "12.5" counts too. */
export const typedPositiveOr =
  <const Missing>(missing: Missing): Reader<number | Missing> =>
  (stored) =>
    positiveOr(missing)(numeric(stored));

/** Anything but a text counts as missing. */
export const ownText: Reader<string | undefined> = (stored) => (typeof stored === 'string' ? stored : undefined);
export const ownTextOr =
  (missing: string): Reader<string> =>
  (stored) =>
    typeof stored === 'string' ? stored : missing;
/** A blank text counts as missing too. */
export const filledTextOr =
  (missing: string): Reader<string> =>
  (stored) =>
    typeof stored === 'string' && stored.trim() !== '' ? stored : missing;
export const trimmedTextOr =
  (missing: string): Reader<string> =>
  (stored) =>
    ownText(stored)?.trim() || missing;

/** Absent unless it is stored as true. */
export const mark: Reader<true | undefined> = (stored) => (stored === true ? true : undefined);

/** Absent unless a record is stored. */
export const optionalRecord =
  <Value extends object>(read: Reader<Value>): Reader<Value | undefined> =>
  (stored) =>
    isRecord(stored) ? read(stored) : undefined;

/** The records of a stored list; each is read with its place in it, from 1. */
export const numberedList =
  <Entry extends object>(read: (place: number) => Reader<Entry>): Reader<readonly Entry[]> =>
  (stored) => {
    const found = Array.isArray(stored) ? stored : [];
    const entries = found.flatMap((one, at) => (isRecord(one) ? read(at + 1)(one) : []));
    return entries.length === found.length && entries.every((entry, at) => entry === found[at]) ? found : entries;
  };
