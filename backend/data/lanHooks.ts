import type { MarkedText, SaveNumber, SaveRefusal, SharedRecords } from '#bridge/records.ts';
import type { SyncKind } from '#model/sync/schema.ts';

/**
 * How the LAN mode takes part in the data. Installed when it starts; asked only outside a demo. While it changes its mode,
 * all of this waits. What fails must not be done with the computer's own files instead.
 */
export interface LanDataHooks {
  /** Whether the records are the LAN's now. The drawing session never is. */
  isActive(): Promise<boolean>;
  load(kind: SyncKind, has?: SharedRecords): Promise<MarkedText>;
  /** Reads for the back end itself: the page goes on with what it has. */
  peek(kind: SyncKind): Promise<string | null>;
  save(kind: SyncKind, text: string, mark?: string, save?: SaveNumber): Promise<SaveRefusal>;
  /** Where new attachments go, when not into the data root. */
  attachDir(): Promise<string | null>;
  afterAttachImport(ref: string, file: string): Promise<void>;
  /** The local file of an attachment that the LAN knows. */
  attachPath(ref: string): Promise<string | null>;
  /** True when the LAN has removed it. */
  attachRemove(ref: string): Promise<boolean>;
  /** True when the LAN has brought it back. */
  attachRestore(ref: string): Promise<boolean>;
  flush(): Promise<void>;
  /** A demo on the server computer pauses the server for everybody. Fails for a user who may not do that. */
  beforeDemo(): Promise<void>;
  onDemo(on: boolean): void;
  /**
   * Before other record files take the place of these. Fails where the records lie elsewhere. The answered function takes
   * the files over, and has to be called in any case.
   */
  beforeRestore(): Promise<() => Promise<void>>;
  /** True unless LAN mode is off. */
  blocksRootChange(): Promise<boolean>;
}
