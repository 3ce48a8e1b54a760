// What keeps a certificate alive: a dated entry of its list.
import { codeOr, day, idBy, optional, optionalText, type RecordOf, record, text } from '#model/record.ts';
import { uid } from '#model/uid.ts';

/** The way of revalidation by ISO 9606-1, 9.3 (ISO 14732, 6.3). */
export type RevalidationMethod = 'a' | 'b' | 'c';

export const continuityEntry = record({
  id: idBy(() => uid('c')),
  date: day,
  /** The six-monthly confirmation of the ISO family; use of the process for ASME IX and AWS D1.1; a renewal. */
  kind: codeOr<'confirm' | 'use' | 'revalidation' | ''>(''),
  /** The method of a revalidation in the ISO family; without it the certificate's own counts. */
  method: optional(codeOr<RevalidationMethod | ''>('')),
  /** Who confirmed or signed. */
  by: text,
  project: optionalText,
  /** Number of a weld, of a report or the like. */
  evidence: optionalText,
});
export interface ContinuityEntry extends RecordOf<typeof continuityEntry> {}
