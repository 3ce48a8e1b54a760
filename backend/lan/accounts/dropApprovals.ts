// Approvals that do not hold: of a weld that was changed in what counts, and those that somebody gives who may not.
import { deepEqual } from '#model/deepEqual.ts';
import { isRecord, recordsOf, type Stored } from '#model/read.ts';
import { memberOf } from '#model/sync/merge.ts';
import { rulesOf } from '#model/sync/mergeRules.ts';
import { CHILDREN } from '#model/sync/schema.ts';

/** The critical fields of the collection whose values differ. */
export const changedCritical = (coll: string, before: Stored, after: Stored): string[] =>
  (rulesOf(coll).critical ?? []).filter((name) => !deepEqual(memberOf(before, name), memberOf(after, name)));

export interface DroppedApprovals {
  /** The very same record when no approval was dropped. */
  record: Stored;
  stages: string[];
  /** Whose change has withdrawn them. Empty: who gave them may not approve. */
  fields: string[];
}

/** What the journal says of dropped approvals. */
export const droppedNote = ({ stages, fields }: DroppedApprovals): string =>
  fields.length > 0
    ? `Onay düştü: ${stages.join(', ')} (${fields.join(', ')})`
    : `Onay alınmadı (yetki yok): ${stages.join(', ')}`;

/** `by` is the user's display name, `at` an ISO time. */
interface Author {
  by: string;
  at: string;
}

const entriesOf = ({ approval }: Stored): Stored => (isRecord(approval) ? approval : {});

/** Stages that the change itself has touched stay as it left them. */
export function dropApprovals(coll: string, before: Stored, after: Stored, author: Author): DroppedApprovals {
  const fields = changedCritical(coll, before, after);
  const now = entriesOf(after);
  const stages = Object.entries(fields.length > 0 ? entriesOf(before) : {}).filter(
    ([stage, entry]) => isRecord(entry) && entry.state === 'approved' && deepEqual(entry, memberOf(now, stage)),
  );
  const note = `Kritik alan değişti (${fields.join(', ')}): yeniden onay gerekli`;
  return withdraw(after, { stages }, { note, fields, reason: 'criticalChange' }, author);
}

/**
 * For who may add a record but not approve it. `known` is the same record as the server had it: what was approved there is
 * only brought back, unless something else that counts has changed. Records inside this one that were not split count too.
 */
export function refuseApprovals(
  coll: string,
  known: Stored | undefined,
  added: Stored,
  author: Author,
): DroppedApprovals {
  const { approval: approvals } = rulesOf(coll);
  if (!approvals) return refuseInside(coll, known, added, author);
  const before = known && changedCritical(coll, known, added).length === 0 ? known : {};
  const stages = Object.entries(entriesOf(added)).filter(
    ([stage, entry]) =>
      isRecord(entry) && !SAYS_NOTHING.includes(entry.state) && !deepEqual(entry, memberOf(entriesOf(before), stage)),
  );
  const signatures = approvals
    .filter((name) => name !== 'approval' && added[name] && !deepEqual(added[name], memberOf(before, name)))
    .map((name): Entry => [name, added[name]]);
  const note = 'Onaylama yetkisi olmadan eklendi: onay gerekli';
  return withdraw(added, { stages, signatures }, { note, fields: [], reason: 'noRight' }, author);
}

const SAYS_NOTHING: readonly unknown[] = [undefined, '', 'pending'];

function refuseInside(coll: string, known: Stored | undefined, added: Stored, author: Author): DroppedApprovals {
  const stages: string[] = [];
  const lists = Object.entries(CHILDREN.get(coll) ?? {}).flatMap(([name, { spec }]) => {
    const parts = memberOf(added, name);
    if (!Array.isArray(parts)) return [];
    const before = new Map(recordsOf(memberOf(known, name)).map((part) => [part.id, part]));
    const refused = parts.map((part: unknown) => {
      if (!isRecord(part)) return part;
      const one = refuseApprovals(spec.coll, before.get(part.id), part, author);
      stages.push(...one.stages);
      return one.record;
    });
    return [[name, refused]];
  });
  return { record: stages.length > 0 ? { ...added, ...Object.fromEntries(lists) } : added, stages, fields: [] };
}

type Entry = [name: string, value: unknown];

/** What is taken away stays readable in the record's history. */
function withdraw(
  record: Stored,
  { stages, signatures = [] }: { stages: Entry[]; signatures?: Entry[] },
  { note, fields, reason }: { note: string; fields: string[]; reason: string },
  { by, at }: Author,
): DroppedApprovals {
  const dropped = [...stages, ...signatures];
  if (dropped.length === 0) return { record, stages: [], fields };
  const pending = stages.map(([stage]) => [stage, { state: 'pending', note }]);
  const approval = { ...entriesOf(record), ...Object.fromEntries(pending) };
  const history = Array.isArray(record.approvalHistory) ? record.approvalHistory : [];
  const items = dropped.map(([stage, entry]) => ({ stage, entry, droppedAt: at, by, fields, reason }));
  const next = { ...record, ...(stages.length > 0 && { approval }), approvalHistory: [...history, ...items] };
  const signed = new Set(signatures.map(([name]) => name));
  return {
    record: Object.fromEntries(Object.entries(next).filter(([name]) => !signed.has(name))),
    stages: dropped.map(([name]) => name),
    fields,
  };
}
