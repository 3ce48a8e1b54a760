// What users have made of records, on its way to the server.
import { randomUUID } from 'node:crypto';
import type { SessionUser } from '#bridge/lan.ts';
import { deepEqual } from '#model/deepEqual.ts';
import type { Stored } from '#model/read.ts';
import { diffRecord, mergeChange, type RecordChange } from '#model/sync/change.ts';
import { localFieldsFor } from '#model/sync/localFields.ts';
import { follows, memberOf } from '#model/sync/merge.ts';
import { rulesOf } from '#model/sync/mergeRules.ts';
import { collOf, kindOfRk } from '#model/sync/recordKeys.ts';
import { isSyncKind, type SyncKind } from '#model/sync/schema.ts';
import type { RecordSet } from '#model/sync/split.ts';
import { refuseApprovals } from '../accounts/dropApprovals.ts';
import { isSplit } from '../accounts/requiredActions.ts';
import type { SyncOp } from '../protocol/ops.ts';

export interface Edit {
  /** Stays the same however often it is sent. */
  opId: string;
  rk: string;
  /** What the page showed, and what its user has made of that; null for no record. */
  from: Stored | null;
  mine: Stored | null;
  /** The last edit of the record that the page showed: this one grew on it. */
  after?: string | undefined;
  /** How many edits had strayed when the page was loaded. */
  strays?: number;
  /** The user has decided a conflict for it, or only edits of the same user stand in its way. */
  force?: true;
  /** The inspection has a new lot. */
  newLot?: true;
}

/** Who has typed what waits here. Only that user sees, sends and decides it. */
export interface Author {
  /** The user name. Undefined when nobody had signed in yet. */
  by?: string | undefined;
  /** The name of the author as others read it. */
  author?: string | undefined;
}

export type Signer = Pick<SessionUser, 'userId' | 'username' | 'name'>;

/**
 * Whether it is this user's, or nobody's. Ids are others once a server had to make its accounts anew, so only older
 * versions have noted them.
 */
export const isBy = ({ by }: Author, { userId, username }: Signer): boolean =>
  by === undefined || by === username || by === userId;

/** What waits in the files of this computer. */
export interface Waiting extends Author {
  /** The server's last change that its keys know: those of seams follow the courses of their tank. */
  seen?: number;
}

/** What was sent, or is to be sent, at once. */
export interface OpBatch extends Waiting {
  id: string;
  /** ISO time. */
  at: string;
  kinds: SyncKind[];
  ops: Edit[];
  /** It was sent before: the server may have it, although no answer has come. */
  isAsked?: true;
}

/** The record file to which the record belongs; of an attachment none. */
export function fileOf(rk: string): SyncKind | undefined {
  const kind = kindOfRk(rk);
  return isSyncKind(kind) ? kind : undefined;
}

/** Undefined when nothing differs. */
export function changeOf({ rk, from, mine }: Pick<Edit, 'rk' | 'from' | 'mine'>): RecordChange | undefined {
  const kind = fileOf(rk);
  const change = diffRecord(rk, from ?? undefined, mine ?? undefined, kind);
  if (!change?.create) return change;
  // Two computers may create the same file, and each has chosen for itself what is open in it.
  const set = { ...change.set };
  for (const name of localFieldsFor(kind, rk)) delete set[name];
  return { ...change, set, baseAbsent: Object.keys(set) };
}

/** A record of the server, or its last state before it was deleted. */
export interface Known {
  d: Stored;
  rev: number;
}

/**
 * The edit as the server takes it. It names a revision only when the page showed that one: for any other the server
 * compares each field with what the page showed.
 */
export function opOf(edit: Edit, here: Known | undefined, deleted: Known | undefined): SyncOp {
  const { opId, rk, from, mine, force, newLot } = edit;
  const isShown = from ? here !== undefined && deepEqual(here.d, from) : deleted !== undefined;
  const baseRev = (isShown && (from ? here : deleted)?.rev) || 0;
  const head = { opId, rk, baseRev, ...(force && { force }) };
  if (!mine) return { ...head, action: 'delete' };
  const change = changeOf({ rk, from: from ?? deleted?.d ?? null, mine });
  const { set = {}, unset = [], base = {}, baseAbsent = [] } = change ?? {};
  return { ...head, action: 'put', set, unset, base, baseAbsent, ...(newLot && { newNumbers: { lot: true } }) };
}

/** The record with the edit in it: where both have changed the same, the edit stands. */
export function applied(edit: Edit, record: Stored | undefined): Stored | undefined {
  const { rk, from, mine } = edit;
  if (!mine) return undefined;
  if (!record) return from ? undefined : mine;
  if (from && deepEqual(from, record)) return mine;
  const change = changeOf(edit);
  return change ? mergeChange(collOf(rk), record, change, { preferMine: true }).record : record;
}

/** The changed members that a person has made. Lists of records, links, counters and times only follow from other edits. */
export function typedNames(edit: Edit): string[] {
  const { rk, from, mine } = edit;
  const coll = collOf(rk);
  const { set = {}, unset = [] } = changeOf(edit) ?? {};
  return [...Object.keys(set), ...unset].filter((name) => {
    const [before, after] = [memberOf(from, name), memberOf(mine, name)];
    return !isSplit(coll, name, after) && !follows(coll, [name], before, after);
  });
}

/** Whether a person has made any of it. */
export const isTyped = (edit: Edit): boolean => !edit.from || !edit.mine || typedNames(edit).length > 0;

/** Whether the edit gives an approval. */
export function approves({ rk, from, mine }: Edit): boolean {
  const coll = collOf(rk);
  const { approval } = rulesOf(coll);
  if (!mine) return false;
  if (from && approval) return approval.some((name) => !deepEqual(memberOf(from, name), memberOf(mine, name)));
  return refuseApprovals(coll, from ?? undefined, mine, { by: '', at: '' }).stages.length > 0;
}

/** What turns one set into the other, and the other set itself: in it records that did not change are the very same. */
export function editsBetween(kind: SyncKind, shown: RecordSet, mine: RecordSet): { edits: Edit[]; set: RecordSet } {
  const edits: Edit[] = [];
  const set: RecordSet = new Map();
  for (const [rk, record] of mine) {
    const from = shown.get(rk);
    // Most are alike, and `deepEqual` is the quickest to see that.
    const isSame = from !== undefined && (deepEqual(from, record) || !diffRecord(rk, from, record, kind));
    set.set(rk, isSame ? from : record);
    if (!isSame) edits.push({ opId: randomUUID(), rk, from: from ?? null, mine: record });
  }
  for (const [rk, from] of shown) if (!mine.has(rk)) edits.push({ opId: randomUUID(), rk, from, mine: null });
  return { edits, set };
}
