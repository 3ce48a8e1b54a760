// A save that waits for the library's server, and what became of it.
import { isRecord } from '#model/read.ts';
import { choice, idBy, list, numberOr, optional, optionalText, type RecordOf, record, text } from '#model/record.ts';
import { fromBase64 } from '../provider/base64.ts';
import { newDrawingId } from '../provider/idQuery.ts';
import type { SaveInput } from '../provider/records.ts';
import { readMeta, readStandard, texts } from '../provider/storedMeta.ts';

const pendingSave = record({
  /** Its key in the queue, and the drawing's id for this installation. */
  localId: text,
  /** The drawing's id on the server, if it was ever there. */
  id: optionalText,
  /** The id under which the server stores it as a new drawing. It stays the same however often it is sent. */
  newId: idBy(newDrawingId),
  /** The address that it waits for. */
  server: text,
  /** Who has saved it: on a shared computer nobody else's account sends it. */
  savedBy: optional(record({ id: text, name: text })),
  title: text,
  tags: texts,
  standard: readStandard,
  vnl: text,
  thumbB64: optionalText,
  /** The version of the server's drawing on which the first of these saves was based. */
  baseUpdatedAt: optionalText,
  note: optionalText,
  /** In ms. */
  queuedAt: numberOr(0),
  /** What this installation's screens know of the drawing. */
  meta: readMeta,
  /** The versions of its earlier texts: any of them may have reached the server without an answer. */
  earlier: texts,
  /** The drawing has changed on the server since. */
  conflict: optional(record({ serverUpdatedAt: text })),
  failed: optional(record({ kind: choice(['permission'], 'other'), message: text, at: numberOr(0) })),
});
export interface PendingSave extends RecordOf<typeof pendingSave> {}

/** What an earlier version has queued belongs to the present server. */
export const readQueue = (stored: unknown, server: string): PendingSave[] =>
  list(pendingSave)(stored)
    .filter(({ localId, vnl }) => localId !== '' && vnl !== '')
    .map((entry) => (entry.server && entry.meta.id ? entry : complete(entry, server)));

function complete(entry: PendingSave, server: string): PendingSave {
  const { localId: id, title, tags, standard, baseUpdatedAt, queuedAt } = entry;
  const createdAt = new Date(queuedAt).toISOString();
  const meta = { ...entry.meta, id, title, tags, standard, createdAt, updatedAt: baseUpdatedAt || createdAt };
  return { ...entry, server: entry.server || server, meta };
}

export function inputOf(entry: PendingSave): SaveInput {
  const { id, newId, title, tags, standard, vnl, thumbB64, baseUpdatedAt, note } = entry;
  const thumbPng = thumbB64 === undefined ? undefined : fromBase64(thumbB64);
  return { id, newId, title, tags, standard, vnl, thumbPng, baseUpdatedAt, note };
}

const sentSave = record({
  /** The drawing's id on the server. */
  id: text,
  /** The versions that this installation's screens may still know, and the server's own. */
  from: texts,
  to: text,
  /** It was never on the server before. */
  isNew: choice([true], false),
});
export interface SentSave extends RecordOf<typeof sentSave> {}

/** What was sent for each drawing, by its id for this installation. */
export const readSent = (stored: unknown): Map<string, SentSave> =>
  new Map(
    Object.entries(isRecord(stored) ? stored : {})
      .map(([localId, sent]) => [localId, sentSave(sent)] as const)
      .filter(([, { id }]) => id !== ''),
  );
