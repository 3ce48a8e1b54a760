/** A file that was copied to the records. They hold the reference, and nothing else knows of it. */
export interface AttachmentRef {
  /** Scope, a random id and the name, joined with "/". */
  ref: string;
  name: string;
  /** In bytes. */
  size: number;
  /** ISO time. */
  addedAt: string;
}
