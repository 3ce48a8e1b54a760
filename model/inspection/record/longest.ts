// How long the texts of an inspection get. The reader cuts what is longer, so the fields take no more.
import { type Reader, text } from '#model/record.ts';

/** In characters; `rows` are the defects of one check. */
export const LONGEST = {
  text: 400,
  no: 40,
  day: 10,
  quantity: 20,
  mtcType: 10,
  note: 4000,
  checkNote: 1000,
  value: 200,
  ncrNo: 60,
  ncrText: 2000,
  person: 120,
  lotId: 40,
  rows: 200,
} as const;

export const upTo =
  (longest: number): Reader<string> =>
  (stored) =>
    text(stored).slice(0, longest);

/** Absent rather than empty. */
export const filled =
  (longest: number): Reader<string | undefined> =>
  (stored) =>
    upTo(longest)(stored) || undefined;
