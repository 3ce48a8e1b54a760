import { isRecord } from '#model/read.ts';
import { numberOr, type Reader, type RecordOf, record, text } from '#model/record.ts';

const attachment = record({
  /** Scope, a random id and the name, joined with "/". */
  ref: text,
  name: text,
  /** In bytes. */
  size: numberOr(0),
  /** ISO time. */
  addedAt: text,
});
/** A file that was copied to the records. They hold the reference, and nothing else knows of it. */
export interface AttachmentRef extends RecordOf<typeof attachment> {}

export const optionalAttachment: Reader<AttachmentRef | undefined> = (stored) =>
  isRecord(stored) ? attachment(stored) : undefined;

const MB = 1024 * 1024;

/** The size of a file in people's writing: "12 KB", "1.5 MB". */
export const fileSizeText = (bytes: number): string =>
  bytes < MB ? `${Math.max(1, Math.round(bytes / 1024))} KB` : `${(bytes / MB).toFixed(1)} MB`;
