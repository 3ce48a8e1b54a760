// The drawing library's other half: where its drawings are shared, and what the page keeps for it between runs.

/** The library server of everybody who has not chosen another. */
export const DEFAULT_SERVER_URL = 'https://library.trivane.example';

export const LIBRARY_MODES = ['none', 'folder', 'pocketbase'] as const;

export interface LibraryConfig {
  /** A folder that several people reach, or a library server. */
  mode: (typeof LIBRARY_MODES)[number];
  folderPath: string;
  serverUrl: string;
  /** How this user is named in a shared folder. */
  userName: string;
  /** The demo's own library stands in for the configured one. */
  demo?: true;
}

export interface ServerTest {
  ok: boolean;
  /** The HTTP status of the answer; 0 when there was none. */
  status: number;
  /** Collections that the server lacks, and "pb_hooks" without its hooks. */
  missing: string[];
  offline?: true;
  /** It answers, with a certificate that this computer doesn't trust. */
  untrusted?: true;
  message?: string;
}

/** Paths are whole ones. They have to lie in the shared folder, wherever its links lead. */
export type FolderRequest =
  | { op: 'readFile' | 'readdir' | 'remove'; path: string }
  /** With `exclusive` it fails when the file exists. */
  | { op: 'writeFile'; path: string; data: string | Uint8Array; exclusive?: boolean }
  | { op: 'mkdir'; path: string; recursive?: boolean }
  | { op: 'rename'; from: string; to: string };

/** Bytes of a file, names in a folder, nothing otherwise. The code is the system's. */
export type FolderAnswer =
  { ok: true; value?: Uint8Array | string[] } | { ok: false; error: { code: string; message: string } };

export interface LibraryRequests {
  'lib:config:get'(): LibraryConfig;
  /** Takes what is sound of the update; of folders only one that the user picked. */
  'lib:config:set'(next: Partial<LibraryConfig>): LibraryConfig;
  /** Null when the user cancelled. */
  'lib:pickFolder'(): string | null;
  'lib:testServer'(url: string): ServerTest;
  'lib:fs'(request: FolderRequest): FolderAnswer | undefined;
  /** Whether the operating system can keep a secret here. */
  'lib:secret:available'(): boolean;
  'lib:secret:get'(): string | null;
  /** False when the secret can't be kept. */
  'lib:secret:set'(value: string): boolean;
  'lib:secret:clear'(): void;
  'lib:kv:get'(key: string): string | null;
  /** Values of the queue of unsent saves are on the disk when this answers, the others soon after. */
  'lib:kv:set'(key: string, value: string): void;
  'lib:kv:remove'(key: string): void;
}
