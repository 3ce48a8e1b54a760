import type { DataKind } from '../../bridge/records.ts';

/** How the LAN mode takes part in the data. Installed when it starts; asked only outside a demo. */
export interface LanDataHooks {
  /** Whether the LAN owns the kind now; never the drawing session. */
  handles(kind: DataKind): boolean;
  load(kind: DataKind): Promise<string | null>;
  save(kind: DataKind, text: string): Promise<void>;
  /** Where new attachments go, when not into the data root. */
  attachDir(): string | null;
  afterAttachImport(ref: string, file: string): Promise<void>;
  /** The local file of an attachment that the LAN knows. */
  attachPath(ref: string): Promise<string | null>;
  /** True when the LAN has removed it. */
  attachRemove(ref: string): Promise<boolean>;
  /** True when the LAN has brought it back. */
  attachRestore(ref: string): Promise<boolean>;
  flush(): Promise<void>;
  onDemo(on: boolean): void;
  /** The record files are other ones now. It takes the `realDataStore()`: the other one waits until this is done. */
  afterRestore(): Promise<void>;
  /** True unless LAN mode is off. */
  blocksRootChange(): boolean;
}
