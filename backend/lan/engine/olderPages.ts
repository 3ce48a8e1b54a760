// Pages of older versions write some things anew along with every edit, without knowing what has been added since. What
// has been found out about a film or a weld must not be lost by that.
import { isRecord, type Stored, withoutMissing } from '#model/read.ts';
import { memberOf } from '#model/sync/merge.ts';
import { childKey, parentKeyOf, parseRk, rkOf } from '#model/sync/recordKeys.ts';
import type { SyncOp } from '../protocol/ops.ts';
import type { Records } from './Records.ts';

/** `changesOf` answers what the same request makes of another record. */
export function sparedByOlder(
  rk: string,
  before: Stored | undefined,
  after: Stored,
  records: Records,
  changesOf: (rk: string) => readonly SyncOp[],
): Stored {
  const { coll, key } = parseRk(rk);
  if (coll === 'tank.def') return withFilmCodes(before, after);
  const { weldId } = after;
  if (coll !== 'tank.seam' || typeof weldId !== 'string' || weldId === '' || before?.weldId === weldId) return after;
  const weld = rkOf('wl.weld', childKey(parentKeyOf(parentKeyOf(key)), weldId));
  if (memberOf(records.live(weld)?.d, 'unplaced') === undefined) return after;
  // Whoever places such a weld says so in it, too. An older page takes it for one that has never had a seam.
  if (changesOf(weld).some(({ unset }) => unset?.includes('unplaced'))) return after;
  return withoutMissing({ ...after, weldId: before?.weldId });
}

/** What is written on a film stays, and what has shown its place since, for as long as it is the same film. */
function withFilmCodes(before: Stored | undefined, after: Stored): Stored {
  const [old, now] = [before?.markState, after.markState];
  if (old === now || !isRecord(old) || !isRecord(now)) return after;
  const kept = Object.entries(now).flatMap(([key, entry]) => {
    const [film, next] = [memberOf(memberOf(old, key), 'taken'), memberOf(entry, 'taken')];
    if (film === next || !isRecord(film) || !isRecord(next)) return [];
    const isSame = ['result', 'cycle', 'method', 'seam'].every((name) => film[name] === next[name]);
    if (!isSame || film.code === undefined || next.code !== undefined) return [];
    const { again, code } = film;
    return [[key, { ...(entry as Stored), taken: withoutMissing({ again, ...next, code }) }] as const];
  });
  return kept.length > 0 ? { ...after, markState: { ...now, ...Object.fromEntries(kept) } } : after;
}
