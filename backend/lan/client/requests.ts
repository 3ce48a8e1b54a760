// How edits become requests, and which answers ask for another one.
import type { Stored } from '#model/read.ts';
import { recordAbove } from '#model/sync/recordKeys.ts';
import { lotIdOf } from '../engine/lotIdOf.ts';
import { tankAround } from '../engine/tankKeys.ts';
import { HttpError, NetError } from '../protocol/errors.ts';
import type { OpResult, SyncOp } from '../protocol/ops.ts';
import { type Edit, opOf } from './edits.ts';
import type { RecordCopy } from './RecordCopy.ts';

/** Most changes in one request, and the most that they may be together, in bytes. The server takes 5 MiB. */
const MOST = 500;
const FULL = 4 * 1024 * 1024;

/** The edits that the next request takes: as many as fit. */
export function nextOps(edits: readonly Edit[], copy: RecordCopy): SyncOp[] {
  const ops: SyncOp[] = [];
  let size = 0;
  for (const edit of edits) {
    const seen = tankAround(edit.rk) === undefined ? {} : { seen: copy.seq };
    const op = { ...opOf(edit, copy.get(edit.rk), copy.deleted(edit.rk)), ...seen };
    size += Buffer.byteLength(JSON.stringify(op)) + 1;
    if (ops.length > 0 && (size > FULL || ops.length === MOST)) break;
    ops.push(op);
  }
  return ops;
}

/**
 * Edits that bring back a record which neither the page nor the server had, and those inside it. They take nothing from
 * anybody, but have to be sent again with the revision of the deletion.
 */
export function returning(edits: readonly Edit[], ops: readonly SyncOp[], results: readonly OpResult[]): Set<Edit> {
  const isDeleted = (place: number) => results[place]?.conflictKind === 'deleted';
  const back = edits.filter(({ from }, place) => {
    const { record } = results[place] ?? {};
    return isDeleted(place) && !from && record?.deleted && record.rev !== ops[place]?.baseRev;
  });
  const records = new Set(back.map(({ rk }) => rk));
  return new Set([...back, ...edits.filter(({ rk }, place) => isDeleted(place) && liesIn(rk, records))]);
}

/**
 * A new lot may take more than one request. The first one settles its number, and what is still to be sent keeps to that:
 * the server would take the lot's own first inspections for those of another one.
 */
export function inSettledLots(rest: Edit[], edits: readonly Edit[], results: readonly OpResult[]): Edit[] {
  const settled = new Map<string, string>();
  edits.forEach(({ newLot, mine }, place) => {
    const { status, record } = results[place] ?? {};
    const [from, to] = [mine, record?.d].map((inspection) => inspection && lotIdOf(inspection));
    if (newLot && from && to && (status === 'ok' || status === 'merged')) settled.set(from, to);
  });
  if (settled.size === 0) return rest;
  return rest.map((edit) => {
    const { newLot, mine, ...others } = edit;
    const id = newLot && mine && settled.get(lotIdOf(mine) ?? '');
    return id ? { ...others, mine: { ...mine, lot: { ...(mine.lot as Stored), id } } } : edit;
  });
}

export function liesIn(rk: string, records: ReadonlySet<string>): boolean {
  const above = recordAbove(rk);
  return above !== undefined && (records.has(above) || liesIn(above, records));
}

/** Trying again later may help. */
export const isPassing = (error: unknown): boolean =>
  error instanceof NetError ||
  (error instanceof HttpError && (error.status === 401 || error.status === 429 || error.status >= 500));
