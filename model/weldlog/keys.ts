// By which two people who write a thing differently mean the same. What counts as the same differs on purpose.
import { fold, withoutLeadingZeros } from '#model/search.ts';

/** A region of a weld that was repaired: "120 – 180 mm" is "120-180mm". */
export const regionKey = (location: string | undefined): string =>
  fold(location ?? '')
    .replace(/\s/g, '')
    .replace(/[–—]/g, '-');

/** Weld numbers and welder codes: "w-1 " is "W-1". */
export const weldNoKey = (no: string): string => no.trim().toUpperCase();

/** Standards: letters differ by their marks, but i, ı, I and İ are one. */
export const standardKey = (text: string): string => text.toLocaleLowerCase('tr').replaceAll('ı', 'i');

const APART = /[\s\-_./\\\u2010-\u2015]+/g;
const NOT_BETWEEN_DIGITS = /(?<!\d)-|-(?!\d)/g;

const writtenKey = (no = ''): string =>
  withoutLeadingZeros(fold(no.trim()).replace(APART, '-').replace(NOT_BETWEEN_DIGITS, ''));

/** Report numbers of one weld, as people write them: "R-01" is "r1", but "R1-1" isn't "R11". */
export const isSameNo = (no: string | undefined, other: string | undefined): boolean =>
  Boolean(writtenKey(no)) && writtenKey(no) === writtenKey(other);

/** Files are linked by the report numbers of all welds: those are compared as standards are. */
export const reportKey = (no: string | undefined): string => standardKey((no ?? '').trim());

/** So are the names of projects. */
export const projectNameKey = (name: string): string => standardKey(name.trim());
