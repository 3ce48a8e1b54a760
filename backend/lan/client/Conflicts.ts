// Edits that the server has refused because others have changed the same, until their user decides.
import { randomUUID } from 'node:crypto';
import type { SyncConflict } from '#bridge/lan.ts';
import { deepEqual } from '#model/deepEqual.ts';
import { type Stored, withoutMissing } from '#model/read.ts';
import { mergeChange } from '#model/sync/change.ts';
import { type MergeConflict, memberOf } from '#model/sync/merge.ts';
import { rulesOf } from '#model/sync/mergeRules.ts';
import { collOf } from '#model/sync/recordKeys.ts';
import { recordLabel } from '#model/sync/recordLabels.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import type { WireRecord } from '#model/sync/wireRecord.ts';
import type { OpResult } from '../protocol/ops.ts';
import { approves, changeOf, type Edit, fileOf, isTyped, type Waiting } from './edits.ts';

export interface KeptConflict extends SyncConflict, Waiting {
  /** The refused edit, and what was typed on top of it before the page showed the server's record. */
  refused: Edit[];
  /** What was typed since then. It waits for the decision, too. */
  later: Edit[];
}

type Refusal = Pick<OpResult, 'conflictKind' | 'conflicts' | 'reason'> & {
  record?: Pick<WireRecord, 'd' | 'rev' | 'deleted'>;
};

export function conflictOf(
  edit: Edit,
  { record, conflictKind = 'fields', conflicts: fields = [], reason }: Refusal,
  now: number,
): KeptConflict {
  const { rk, mine } = edit;
  const server = record && !record.deleted ? record.d : null;
  return {
    id: randomUUID(),
    kind: fileOf(rk) as SyncKind,
    rk,
    label: recordLabel(rk, mine ?? server),
    conflictKind,
    fields,
    mine,
    server,
    serverRev: record?.rev ?? 0,
    at: new Date(now).toISOString(),
    ...(reason && { reason }),
    refused: [edit],
    later: [],
  };
}

/** A conflict in the form in which the page gets it. */
export const shownConflict = ({ refused: _, later: __, ...conflict }: KeptConflict): SyncConflict => conflict;

/** The conflict with one more edit of its record; or all of its edits, when that one has settled it. */
export function withEdit(conflict: KeptConflict, edit: Edit): KeptConflict | Edit[] {
  const { server, refused, later } = conflict;
  const last = refused.at(-1);
  if (!last || !refused.some(({ opId }) => opId === edit.after)) return { ...conflict, later: [...later, edit] };
  const joined = deepEqual(last.mine, edit.from) ? { ...edit, from: last.from, after: last.after } : undefined;
  const next = [...refused.slice(0, joined ? -1 : undefined), joined ?? edit].filter(changeOf);
  const { mine } = edit;
  const fields = mine && server ? clashes(next, server) : [];
  if (next.length === 0 || (mine && server && fields.length === 0)) return [...next, ...later];
  const conflictKind = !mine ? 'modified' : server ? 'fields' : 'deleted';
  return { ...conflict, refused: next, label: recordLabel(edit.rk, mine ?? server), mine, fields, conflictKind };
}

/** Where the edits meet what others have written. */
function clashes(edits: readonly Edit[], server: Stored): MergeConflict[] {
  const found = new Map<string, MergeConflict>();
  let record = server;
  for (const edit of edits) {
    const change = changeOf(edit);
    if (!change) continue;
    const merged = mergeChange(collOf(edit.rk), record, change);
    record = merged.record;
    for (const conflict of merged.conflicts) found.set(conflict.path.join('.'), conflict);
  }
  return [...found.values()];
}

/**
 * Users who take the server's values give up their own only where both have changed the same: the rest is still to be
 * sent. Their approvals are not, for they were given to other values.
 */
export function restOf({ rk, conflictKind, refused }: KeptConflict, server: Stored | undefined): Edit[] {
  // An imported record met the server's as a whole.
  if (conflictKind !== 'fields' || !server || refused.some(({ from, mine }) => !from || !mine)) return [];
  const coll = collOf(rk);
  const changes = refused.map(changeOf).filter((change) => change !== undefined);
  const merged = changes.reduce((record, change) => mergeChange(coll, record, change).record, server);
  const signed = (rulesOf(coll).approval ?? []).map((name) => [name, memberOf(server, name)]);
  const mine = withoutMissing({ ...merged, ...Object.fromEntries(signed) });
  const rest: Edit = { opId: randomUUID(), rk, from: server, mine };
  return isTyped(rest) && !approves(rest) ? [rest] : [];
}
