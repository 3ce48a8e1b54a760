// Changes of records on their way to the server, and what became of them.
import type { Stored } from '#model/read.ts';
import type { MergeConflict } from '#model/sync/merge.ts';
import type { WireRecord } from '#model/sync/wireRecord.ts';

export interface SyncOp {
  /** One that was applied is never applied again. */
  opId: string;
  rk: string;
  action: 'put' | 'delete';
  /** The revision from which the change starts; 0 for a new record. */
  baseRev: number;
  set?: Stored;
  unset?: string[];
  /** What the changed members were before. */
  base?: Stored;
  /** Names of the changed members that did not exist before. */
  baseAbsent?: string[];
  /** The user has decided a conflict for this side. */
  force?: true;
  /** The inspection has a new lot: the server may give it another number. */
  newNumbers?: { lot: true };
  /** For a tank, its seams and plates: the last change of the server that the sender has heard of. */
  seen?: number;
}

type OpStatus =
  /** Applied as sent, or there was nothing to change. */
  | 'ok'
  /** Applied, but not as sent. */
  | 'merged'
  /** The others were not applied. */
  | 'conflict'
  | 'denied'
  | 'invalid';

export interface OpResult {
  opId: string;
  rk: string;
  status: OpStatus;
  reason?: string;
  /** The record as it is on the server now. Never one that the role may not view. */
  record?: WireRecord;
  /** Nothing of the request was applied: a tank's seams have got other keys. The sender has to catch up first. */
  isBehind?: true;
  conflictKind?: 'fields' | 'modified' | 'deleted';
  conflicts?: MergeConflict[];
  /** Another record had the number. */
  renumbered?: { field: 'cardNo' | 'no' | 'lot'; from: string; to: string };
  /** Approvals that a change of these fields has withdrawn; without any, those that the user may not give. */
  approvalDropped?: { stages: string[]; fields: string[] };
}

/** Every record that the role may view. */
export interface Snapshot {
  seq: number;
  serverId: string;
  records: WireRecord[];
}

export interface ChangesPage {
  /** Ask for what comes after this next. */
  seq: number;
  entries: WireRecord[];
  more: boolean;
}
