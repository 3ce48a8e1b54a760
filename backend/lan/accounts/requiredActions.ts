// What a change of a record asks its user to be allowed.
import type { LanRole } from '#bridge/lanAdmin.ts';
import { ownMember } from '#model/read.ts';
import { follows, memberOf } from '#model/sync/merge.ts';
import { rulesOf } from '#model/sync/mergeRules.ts';
import { type Action, type Module, moduleOfColl } from '#model/sync/modules.ts';
import { isPlaceholder } from '#model/sync/placeholders.ts';
import { collOf } from '#model/sync/recordKeys.ts';
import { CHILDREN, type ChildSpec } from '#model/sync/schema.ts';
import type { WireRecord } from '#model/sync/wireRecord.ts';
import type { SyncOp } from '../protocol/ops.ts';
import { can } from './roles.ts';

type Change = Pick<SyncOp, 'rk' | 'action' | 'baseRev' | 'set' | 'unset' | 'base' | 'force'>;
/** The record as it is now, when it is there. */
type Live = Pick<WireRecord, 'd' | 'rev'> | undefined;

interface Needs {
  module: Module;
  actions: Action[];
  /**
   * What is needed when another change of the same request is taken: the page writes links, the numbers of films,
   * counters and times by itself.
   */
  along(): Action[];
}

export function requiredActions(op: Change, live: Live): Needs {
  const coll = collOf(op.rk);
  const needs = (actions: Action[], follows: () => boolean): Needs => ({
    module: moduleOfColl(coll),
    actions,
    along: () => (follows() ? actions.filter((action) => action !== 'edit') : actions),
  });
  // Entries of a tank's maps and the file's own fields are edits of the whole, whoever wrote them first.
  const isPart = coll === 'tank.plate' || coll === 'tank.seam';
  const isRoot = coll.endsWith('.root');
  if (op.action === 'delete') return needs([isPart ? 'edit' : 'delete'], () => follows(coll, [], live?.d, undefined));
  const { set = {}, unset = [] } = op;
  if (!live) {
    const holdsRecords = Object.keys(CHILDREN.get(coll) ?? {}).some((name) => isInline(memberOf(set, name)));
    const alone = isPart || isRoot ? 'edit' : 'add';
    return needs([alone], () => (isRoot && !holdsRecords) || follows(coll, [], undefined, set));
  }

  const before = op.baseRev === live.rev ? live.d : op.base;
  const isFree = (name: string) => isSplit(coll, name, memberOf(set, name)) && !isInline(memberOf(live.d, name));
  const names = [...new Set([...Object.keys(set), ...unset])].filter((name) => !isFree(name));
  const approvals = rulesOf(coll).approval ?? [];
  const edited = names.filter((name) => !approvals.includes(name));
  // In place of a list of records, any other value takes them all from everybody's sight.
  const hides = edited.some(
    (name) => Object.hasOwn(CHILDREN.get(coll) ?? {}, name) && !isInline(memberOf(live.d, name)),
  );
  return needs(
    [
      ...(edited.length > 0 ? ['edit' as const] : []),
      ...(hides ? ['delete' as const] : []),
      ...(edited.length < names.length ? ['approve' as const] : []),
    ],
    () => edited.every((name) => follows(coll, [name], memberOf(before, name), memberOf(set, name))),
  );
}

export interface Verdict {
  needs: Needs;
  /** In the order of a message. */
  missing: Action[];
  /**
   * Something is missing, but the change only follows from others: take it with any other change of the request that is
   * taken and needed a right, else pass over it.
   */
  follows: boolean;
}

export function judge(role: LanRole, op: Change, live: Live): Verdict {
  const needs = requiredActions(op, live);
  const missingOf = (actions: Action[]): Action[] => {
    const asked = new Set<Action>(['view', ...actions, ...(op.force ? ['edit' as const] : [])]);
    return [...asked].filter((action) => !can(role, needs.module, action));
  };
  const missing = missingOf(needs.actions);
  return { needs, missing, follows: missing.length > 0 && missingOf(needs.along()).length === 0 };
}

/** Records that could not be split lie in their parent. */
const isInline = (value: unknown): boolean => value !== undefined && !isPlaceholder(value);

const PLACEHOLDER: Record<ChildSpec['mode'], string> = { array: 'ids', map: 'keys', mirror: 'mirror', one: 'one' };

/** Whether the member only lists records that have keys of their own. Without a value the list stays as it is. */
export function isSplit(coll: string, name: string, value: unknown): boolean {
  const child = ownMember(CHILDREN.get(coll) ?? {}, name);
  return (
    child !== undefined && (value === undefined || (isPlaceholder(value) && value.$sync === PLACEHOLDER[child.mode]))
  );
}
