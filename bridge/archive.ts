// The archive of all that the user has put out, and the zips that carry data to other computers. A "rel" is a path of
// the archive, as model/archive builds it.
import type { ArchivedProject } from '#model/archive/archivePaths.ts';
import type { AttachmentRef } from '#model/archive/attachmentRef.ts';

export interface SavedZip {
  path: string;
  /** Number of files. */
  written: number;
  /** Files that could not be read, by their paths in the zip. */
  skipped: string[];
}

export interface ZippedProject {
  project: ArchivedProject;
  defaultName: string;
  /** The text of the file that another installation imports. */
  projectJson: string;
  /** The folders of its welders. */
  welderDirs: string[];
}

export interface ImportedZip {
  name: string;
  /** The project files in it. */
  files: { path: string; text: string }[];
}

/** A document of a zip, and what the record of the other installation says of it. */
export interface ZippedDocument {
  path: string;
  /** The kind of record that it belongs to. */
  scope: string;
  name: string;
  size: number;
}

export interface MadeFile {
  rel: string;
  /** A digest of all that stands in it. */
  madeFrom: string;
}

export interface ArchiveRequests {
  /** Without `madeFrom` nobody will know whether it is up to date. */
  'archive:write'(file: { rel: string; data: Uint8Array; madeFrom?: string }): { path: string };
  /** Whether the file is there, untouched, as it was made from this content. */
  'archive:isMadeFrom'(file: MadeFile): boolean;
  /** Opens a folder of the archive, or the data root. Answers the failure in words, or an empty text. */
  'archive:reveal'(rel?: string): string;
  /** Null when the attachment is not there any more. */
  'archive:copyAttachment'(copy: { ref: string; rel: string }): { path: string } | null;
  /** Null when the user cancelled, here and in "archive:importZip". */
  'archive:zipProject'(project: ZippedProject): SavedZip | null;
  'archive:importZip'(): ImportedZip | null;
  /** Attaches documents of the zip that was imported last. Null for each that it doesn't hold, or that can't be taken. */
  'archive:importDocuments'(documents: ZippedDocument[]): (AttachmentRef | null)[];
}
