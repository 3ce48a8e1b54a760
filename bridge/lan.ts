// What the page and the back end say to each other about the local network.
import type { Stored } from '#model/read.ts';
import type { MergeConflict } from '#model/sync/merge.ts';
import type { PermissionSet } from '#model/sync/modules.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import type { Channel } from './app.ts';
import type { DiscoveredServer, PeerAction, PeerPrefs, PeerPresence, PeerView, ProbeResult } from './lanPeers.ts';

/** Where a server listens unless the user chose another port. */
export const DEFAULT_PORT = 47_615;

/** Characters of the shortest PIN. */
export const MIN_PIN = 4;

/** The answer of a server whose computer runs the demo: it gives out no records meanwhile. */
export const SERVER_IN_DEMO = 'Sunucu demo modunda.';

/** Who has signed in, and what the role allows. */
export interface SessionUser {
  userId: string;
  username: string;
  /** The name that others see. */
  name: string;
  /** The role's id. */
  role: string;
  roleName: string;
  perms: PermissionSet;
  admin: boolean;
}

/**
 * How the client stands to its server. It tries again in "reconnecting" and "offline" only; in "login" it waits for the
 * user, in "error" for another server or version.
 */
export type ClientState = 'connecting' | 'online' | 'reconnecting' | 'offline' | 'login' | 'error';

export interface LanStatus {
  mode: 'off' | 'server' | 'client';
  /** The record files are the server's now, not this computer's. */
  active: boolean;
  /** The demo runs; it never takes part. */
  demo: boolean;
  channel: Channel;
  state: ClientState | 'off' | 'starting';
  /** Nothing can be changed now: not connected, not signed in, or not joined. */
  readOnly: boolean;
  serverId: string | null;
  serverName: string | null;
  me: SessionUser | null;
  /** Number of changes that the server does not have yet. */
  unsent: number;
  /** Number of conflicts that wait for a decision. */
  conflicts: number;
  error: string | null;
  joined: boolean;
  /** Signed in, but the user has yet to say what happens to the computer's own records. */
  needsJoin: boolean;
  /** ISO time. */
  lastSync: string | null;
  /** Only on the server computer. */
  server: ServerStatus | null;
  /** The server that the user has chosen. */
  client: { host: string; port: number; short: string } | null;
  /** The device as it stands in presence and locks. Empty while nothing runs. */
  deviceId: string;
  deviceName: string;
  appVersion: string;
}

export type FirewallState = 'unknown' | 'n/a' | 'ok' | 'missing';

export interface ServerStatus {
  /** Others can reach it. Without that this computer still works on the records. */
  running: boolean;
  port: number;
  addresses: string[];
  fingerprint: string;
  /** The fingerprint as people compare it. */
  short: string;
  /** Number of connected clients. */
  clients: number;
  error: string | null;
  firewall: FirewallState;
  /** Addresses in networks that Windows takes for public ones: there the firewall's rule does not hold. */
  publicAddresses: string[];
  /** Then only an administrator may switch the server off or change it. */
  hasAdmin: boolean;
  /** The store's package can't be a server here: offer the one for set-up. */
  storeHelp: boolean;
}

/** A change of this user that met one of somebody else's. */
export interface SyncConflict {
  id: string;
  kind: SyncKind;
  rk: string;
  /** The record's name, in Turkish. */
  label: string;
  /** Both changed the same fields, or one deleted what the other changed. */
  conflictKind: 'fields' | 'modified' | 'deleted';
  fields: MergeConflict[];
  /** Null for a record that this user has deleted. */
  mine: Stored | null;
  /** Null for a record that the server does not have. */
  server: Stored | null;
  serverRev: number;
  /** ISO time. */
  at: string;
  reason?: string;
}

/** Who has a record open. One for each device. */
export interface PresenceEntry {
  rk: string;
  user: string;
  deviceId: string;
  /** ISO time of the last report. */
  at: string;
}

/** A record that one device holds for itself, for a while. */
export interface SoftLock {
  rk: string;
  user: string;
  deviceId: string;
  /** ISO times. */
  since: string;
  until: string;
}

export const LOCK_ACTIONS = ['acquire', 'release', 'takeover', 'renew'] as const;
export type LockAction = (typeof LOCK_ACTIONS)[number];

export interface LockAnswer {
  ok: boolean;
  /** The lock of another device, when it stands in the way. */
  held?: SoftLock;
}

/** What somebody else has changed in a record. */
export interface RemoteChange {
  kind: SyncKind;
  rk: string;
  /** Names of the record's members. */
  fields: string[];
  user: string;
  /** ISO time. */
  at: string;
  deleted?: true;
}

/** A number that no two installations may give. */
export type CounterRequest =
  /** The number of a welder's card, an inspection, or a lot of inspected items. */
  | { kind: 'card' | 'insp' | 'lot'; year: string }
  /** The number of an NDT request, on its day. */
  | { kind: 'ndtreq'; projectId: string; date: string };

/** A device that wants in and needs an administrator's approval. */
export interface PendingDevice {
  id: string;
  name: string;
  username: string;
  ip: string;
}

export interface Credentials {
  username: string;
  password: string;
  remember: boolean;
}

export type LanAnswer = { ok: true } | { ok: false; error: string };

export type LoginAnswer =
  /** With `needsJoin` the user has yet to say what happens to the computer's own records. */
  | { ok: true; needsJoin?: true }
  /** With `pending` the device waits for an administrator's approval. */
  | { ok: false; pending?: true; error: string };

export interface Counts {
  added: number;
  conflicts: number;
  same: number;
}

/** What sending the computer's own records to the server does, or would do. */
export interface ImportCounts extends Counts {
  kinds: Partial<Record<SyncKind, Counts>>;
}

export interface FirewallAnswer {
  ok: boolean;
  message?: string;
  /** The commands for administrators who would rather type them. */
  commands: string[];
}

export interface ServerSetup {
  serverName: string;
  port: number;
  /** The first administrator. */
  username: string;
  name: string;
  password: string;
}

/** Before the LAN has started, every request but the status fails. */
export interface LanRequests {
  /** Null before the LAN has started. */
  'lan:status'(): LanStatus | null;
  'lan:conflicts'(): SyncConflict[];
  'lan:resolve'(id: string, choice: 'mine' | 'theirs'): LanAnswer;
  'lan:resend'(): { sent: number; error?: string };
  /** Keeps them in a file. */
  'lan:discardUnsent'(): void;
  /** Null when no record is open any more. */
  'lan:presence'(rk: string | null): void;
  'lan:presenceList'(): PresenceEntry[];
  'lan:reconnect'(): void;
  'lan:discover'(): DiscoveredServer[];
  'lan:probe'(host: string, port?: number): ProbeResult;
  /** The fingerprint is the one that the user has compared. */
  'lan:trust'(host: string, port: number, fingerprint: string): void;
  'lan:login'(credentials: Credentials): LoginAnswer;
  'lan:logout'(): void;
  /** Works with the server's records from now on. The backup is that of the computer's own, when it had any. */
  'lan:join'(): { backup: string | null };
  'lan:joinPreview'(): ImportCounts;
  /** Sends the computer's own records, too. */
  'lan:joinWithLocal'(): Counts & { backup: string | null };
  /** Null when there is no server to ask: then the number is worked out here. */
  'lan:alloc'(counter: CounterRequest): string | null;
  'lan:lock'(rk: string, action?: LockAction): LockAnswer;
  'lan:locks'(): SoftLock[];
  'lan:changePassword'(old: string, next: string): true;
  /** Only switches off. */
  'lan:setMode'(mode: 'off'): LanStatus;
  'lan:serverSetup'(setup: ServerSetup): LanAnswer;
  'lan:serverOptions'(options: { serverName?: string; port?: number }): LanStatus;
  'lan:firewallCheck'(): FirewallState;
  'lan:firewallAdd'(): FirewallAnswer;
  'lan:peers'(): PeerView;
  'lan:peerPrefs'(patch: Partial<Pick<PeerPrefs, 'suggest' | 'visible' | 'name'>>): PeerView;
  'lan:peerAction'(action: PeerAction): void;
  'lan:peerScan'(): PeerPresence[];
}

/** Lists come whole. */
export interface LanNotifications {
  'lan:status': [status: LanStatus];
  'lan:conflicts': [conflicts: SyncConflict[]];
  'lan:presence': [entries: PresenceEntry[]];
  'lan:locks': [locks: SoftLock[]];
  'lan:remoteChanges': [changes: RemoteChange[]];
  'lan:updatedBy': [by: { kind: SyncKind; users: string[] }];
  /** The records of this kind are other ones now: load them again. */
  'data:remote': [kind: SyncKind];
  'lan:peers': [view: PeerView];
  /** Others on this network use the application, too: propose to work together. */
  'lan:suggest': [view: PeerView];
  'lan:pendingDevice': [device: PendingDevice];
  'lan:firewallOffer': [offer: { commands: string[] }];
}
