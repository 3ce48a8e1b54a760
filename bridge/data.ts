// The data root: where it lies, its backups, and what the back end has to tell about the records.
import type { SavedZip } from './archive.ts';
import type { DataKind } from './records.ts';

export interface DataNotice {
  /** In Turkish, for a page that doesn't know the key. */
  text: string;
  error?: boolean;
  /** When there is no need for it any more: once all changes are sent, or all conflicts decided. */
  until?: 'sent' | 'decided';
  key?: string;
  params?: Record<string, string | number>;
}

export interface DataStatus {
  root: string;
  dataDir: string;
  isDefault: boolean;
  /** An environment variable names the root, so it can't be changed here. */
  envOverride: boolean;
  /** ISO time of this run's last save. */
  lastSave: string | null;
  /** Stamp of the newest backup set. */
  lastBackup: string | null;
  backupToday: boolean;
  backupCount: number;
}

/** The backups that were taken in one second. */
export interface BackupSet {
  /** YYYY-MM-DD_hh-mm-ss */
  stamp: string;
  day: string;
  files: { kind: DataKind; name: string; size: number }[];
}

export interface ChangedRoot {
  root: string;
  changed: boolean;
  /** Number of files. */
  copied?: number;
}

export interface DataRequests {
  /** Takes every waiting notice. */
  'data:notices'(): DataNotice[];
  'data:status'(): DataStatus;
  /** Answers the failure in words, or an empty text. */
  'data:openFolder'(which: 'backups' | 'data' | 'root'): string;
  'data:backupNow'(): { count: number; status: DataStatus };
  'data:listBackups'(): BackupSet[];
  /** The page is loaded anew afterwards. */
  'data:restore'(stamp: string): DataKind[];
  /** Null when the user cancelled; after a change the page is loaded anew. */
  'data:changeRoot'(): ChangedRoot | null;
  /** Ends the copy or the zip that is being made; who asked for it gets null. */
  'data:endFiles'(): void;
  /** Null when the user cancelled. */
  'data:zipAll'(content: { includeBackups: boolean }): SavedZip | null;
}

export interface DataNotifications {
  'data:notice': [];
  /** How far a copy or a zip is that takes long. */
  'data:files': [{ done: number; count: number }];
}
