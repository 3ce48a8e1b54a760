// A computer that joins a server may send it the records that it had before. Nothing is overwritten there: where both have
// the same record with other content, the user decides.
import { randomUUID } from 'node:crypto';
import type { Counts, ImportCounts, SessionUser } from '#bridge/lan.ts';
import { isRecord } from '#model/read.ts';
import { MODULE_LABEL, type Module, moduleOfColl } from '#model/sync/modules.ts';
import { collOf, parseRk, ROOT_KEY } from '#model/sync/recordKeys.ts';
import { SYNC_KINDS, type SyncKind } from '#model/sync/schema.ts';
import type { RecordSet } from '#model/sync/split.ts';
import { splitString } from '#model/sync/splitString.ts';
import { conflictOf, type KeptConflict } from './Conflicts.ts';
import { type Edit, isTyped, type Known, typedNames } from './edits.ts';
import { hasNewLot } from './PageRecords.ts';
import type { RecordCopy } from './RecordCopy.ts';

const REASON = 'Yerel veri aktarımı: aynı kimlikli kayıt sunucuda farklı.';

export interface Import {
  counts: ImportCounts;
  added: Edit[];
  conflicts: KeptConflict[];
  /** References of the files that the records name. */
  attachments: Set<string>;
}

export function planImport(documents: Partial<Record<SyncKind, string>>, copy: RecordCopy, now: number): Import {
  const plan: Import = {
    counts: { added: 0, conflicts: 0, same: 0, kinds: {} },
    added: [],
    conflicts: [],
    attachments: new Set(),
  };
  for (const kind of SYNC_KINDS) {
    const set = splitString(kind, documents[kind] ?? '')?.set;
    if (!set) continue;
    const shared: RecordSet = new Map();
    for (const rk of set.keys()) {
      const there = copy.get(rk);
      if (there) shared.set(rk, there.d);
    }
    const counts: Counts = { added: 0, conflicts: 0, same: 0 };
    const added: Edit[] = [];
    let root: Edit | undefined;
    for (const [rk, mine] of set) {
      const server = copy.get(rk);
      if (parseRk(rk).key === ROOT_KEY) {
        if (!server) root = { opId: randomUUID(), rk, from: null, mine };
        continue; // settings stay as the server has them
      }
      collectRefs(mine, plan.attachments);
      const edit: Edit = { opId: randomUUID(), rk, from: server?.d ?? null, mine };
      if (!server) {
        if (hasNewLot(edit, shared)) edit.newLot = true; // both sites have counted theirs from 1 on
        added.push(edit);
        counts.added++;
      } else if (!isTyped(edit)) {
        counts.same++;
      } else {
        plan.conflicts.push(conflictWith(edit, server, now));
        counts.conflicts++;
      }
    }
    if (root && added.length > 0) added.unshift(root); // the first records of their kind there: without a root nobody sees them
    plan.added = plan.added.concat(added);
    plan.counts.kinds[kind] = counts;
    for (const what of ['added', 'conflicts', 'same'] as const) plan.counts[what] += counts[what];
  }
  return plan;
}

function conflictWith(edit: Edit, record: Known, now: number): KeptConflict {
  const conflicts = typedNames(edit).map((name) => ({ path: [name], mine: edit.mine?.[name], theirs: record.d[name] }));
  return conflictOf(edit, { record, conflicts, reason: REASON }, now);
}

/** A role that may not add would have every record refused, one after the other. */
export function demandRights(added: readonly Edit[], me: SessionUser | null): void {
  const modules = new Set<Module>(added.map(({ rk }) => moduleOfColl(collOf(rk))));
  const refused = [...modules].filter((module) => !me?.perms[module]?.includes('add'));
  if (refused.length === 0) return;
  const names = refused.map((module) => MODULE_LABEL[module].tr).join(', ');
  throw new Error(`Rolünüz (${me?.roleName ?? ''}) sunucuya bu kayıtları ekleyemez: ${names}.`);
}

/** Collects the files that any member "ref" names. */
function collectRefs(value: unknown, found: Set<string>): void {
  if (Array.isArray(value)) for (const item of value) collectRefs(item, found);
  else if (isRecord(value)) {
    const { ref } = value;
    if (typeof ref === 'string' && /^[\w-]+\/[\da-f-]{36}\/[^/]+$/i.test(ref)) found.add(ref);
    for (const member of Object.values(value)) collectRefs(member, found);
  }
}
