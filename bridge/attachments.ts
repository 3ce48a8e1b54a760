// Certificates, reports and photos that are attached to the records.
import type { AttachmentRef } from '#model/archive/attachmentRef.ts';
import type { Words } from '#model/language.ts';

/** What a dialog for files offers. */
export interface AttachmentFilter {
  name: Words;
  /** Without their points; "*" stands for every file. */
  extensions: string[];
}

export interface ImportedAttachments {
  added: AttachmentRef[];
  /** Files that could not be taken, and why. */
  skipped: { name: string; error: string; en?: string }[];
}

interface FromDialog {
  /** The kind of record that the files belong to. */
  scope: string;
  filters?: AttachmentFilter[];
}

export interface AttachmentRequests {
  /** Null when the user cancelled, here and in "attach:importMany". */
  'attach:import'(from: FromDialog): AttachmentRef | null;
  'attach:importMany'(from: FromDialog): ImportedAttachments | null;
  /** Takes files that the user has dropped on this window or chosen in one of its dialogs, and no others. */
  'attach:importPaths'(from: { scope: string; paths: string[] }): ImportedAttachments;
  /** Answers the failure in words, or an empty text. */
  'attach:open'(ref: string): string;
  'attach:reveal'(ref: string): void;
  /** Puts it aside; nothing is deleted. */
  'attach:remove'(ref: string): void;
  /** Brings a removed one back. */
  'attach:restore'(ref: string): void;
}
