// A weld that was approved and then changed in what counts has to be approved again.
import { deepEqual } from '../../../model/deepEqual.ts';
import { isRecord, type Stored } from '../../../model/read.ts';
import { memberOf } from '../../../model/sync/merge.ts';
import { rulesOf } from '../../../model/sync/mergeRules.ts';

/** The critical fields of the collection whose values differ. */
export const changedCritical = (coll: string, before: Stored, after: Stored): string[] =>
  (rulesOf(coll).critical ?? []).filter((name) => !deepEqual(memberOf(before, name), memberOf(after, name)));

export interface DroppedApprovals {
  /** The very same record when no approval was dropped. */
  record: Stored;
  stages: string[];
  fields: string[];
}

/** Stages that the change itself has touched stay as it left them. `by` is the user's display name, `at` an ISO time. */
export function dropApprovals(coll: string, before: Stored, after: Stored, by: string, at: string): DroppedApprovals {
  const fields = changedCritical(coll, before, after);
  const [old, now] = [before.approval, after.approval].map((entries) => (isRecord(entries) ? entries : {}));
  const dropped = Object.entries(fields.length > 0 ? (old ?? {}) : {}).filter(
    ([stage, entry]) => isRecord(entry) && entry.state === 'approved' && deepEqual(entry, memberOf(now, stage)),
  );
  if (dropped.length === 0) return { record: after, stages: [], fields };
  const note = `Kritik alan değişti (${fields.join(', ')}): yeniden onay gerekli`;
  const history = Array.isArray(after.approvalHistory) ? after.approvalHistory : [];
  const items = dropped.map(([stage, entry]) => ({
    stage,
    entry,
    droppedAt: at,
    by,
    fields,
    reason: 'criticalChange',
  }));
  const pending = dropped.map(([stage]) => [stage, { state: 'pending', note }]);
  return {
    record: {
      ...after,
      approval: { ...now, ...Object.fromEntries(pending) },
      approvalHistory: [...history, ...items],
    },
    stages: dropped.map(([stage]) => stage),
    fields,
  };
}
