// Takes the changes of one request, one after the other, in memory.
import type { LanRole } from '#bridge/lanAdmin.ts';
import { isRecord, type Stored, textOf } from '#model/read.ts';
import { type Action, type Module, moduleOfColl } from '#model/sync/modules.ts';
import { isPlaceholder, placeholderList } from '#model/sync/placeholders.ts';
import { childKey, collOf, parentKeyOf, parseRk, rkOf } from '#model/sync/recordKeys.ts';
import { ATT_COLL, CHILDREN, PARENT_COLL } from '#model/sync/schema.ts';
import { LEGACY_TANK_ID } from '#model/sync/split.ts';
import { type DroppedApprovals, dropApprovals, droppedNote, refuseApprovals } from '../accounts/dropApprovals.ts';
import { judge } from '../accounts/requiredActions.ts';
import { can } from '../accounts/roles.ts';
import { jsonBytes } from '../protocol/JsonBytes.ts';
import type { OpResult, SyncOp } from '../protocol/ops.ts';
import { type Changes, changesOf, SYSTEM } from './Changes.ts';
import type { JournalEntry, OpContext } from './Engine.ts';
import { keepCounters, type Numbering, type Renumbered } from './Numbering.ts';
import { newData, type Overwritten } from './newData.ts';
import type { OpIndex } from './OpIndex.ts';
import { withOwnLists } from './ownLists.ts';
import { isOwnStep } from './ownSteps.ts';
import { isLive, type Records, type StoredRecord, wireOf } from './Records.ts';
import { readOp } from './readOp.ts';
import { isBehind } from './tankKeys.ts';

/**
 * Takes the changes of one request against the records in memory and answers each at the place
 * where it stood. The constructor reads them and notes where each action on a record stands, so
 * that one change can have another taken before its turn. run() goes through them in order, then
 * through those that had to wait, then restores what lay in records that came back, and settles
 * the numbers last. Steps look records up anew, because earlier ones may have changed them. An
 * instance serves one run: its marks and sums are not reset.
 */
export interface BatchContext extends OpContext {
  /** The record files say so: their numbers stand on paper already. */
  keepsNumbers?: boolean;
}

export interface BatchParts {
  records: Records;
  opIndex: OpIndex;
  numbering: Numbering;
  /** What is known of the changes before this batch, the oldest first. */
  history(): readonly JournalEntry[];
  /** What is wrong with the data of an attachment. */
  checkAttachment(rk: string, d: Stored): string | undefined;
}

/**
 * Requests with up to this many changes are not measured against MOST_BYTES.
 */
const FEW = 10;
/** Each small change of a large record writes all of it, and each answer repeats it. */
const MOST_BYTES = 32 * 1024 * 1024;

/** Sees the batch's changes while they can still be taken back. */
export class OpBatch {
  /** Lines for the audit log. */
  readonly audit: [type: string, detail: object][] = [];
  /**
   * Filled just before the commit, so a refused change leaves nothing here.
   */
  readonly overwritten: { rk: string; overwritten: Overwritten[] }[] = [];
  readonly #parts: BatchParts;
  readonly #changes: Changes;
  readonly #context: BatchContext;
  /**
   * A string stands for a change that could not be read and is the reason given in its answer,
   * possibly an empty one.
   */
  readonly #ops: (SyncOp | string)[];
  readonly #raw: readonly unknown[];
  readonly #results: (OpResult | undefined)[];
  /** The places of the changes that are being taken, or have been. */
  readonly #begun = new Set<number>();
  /**
   * Keyed by "action key". The same action on the same record may occur more than once, hence a
   * list of places.
   */
  readonly #places: ReadonlyMap<string, number[]>;
  /** Changes that only follow from others, and lists of records: they wait for those. */
  readonly #following: number[] = [];
  /**
   * True once a change that needs a right of its own was taken. Without one, changes that merely
   * follow are answered but not applied.
   */
  #hasOwn = false;
  /** The size of the records that were there already, when the request has more than a few changes. */
  #bytes = 0;
  /** Records that were deleted and are back. */
  readonly #back = new Set<string>();
  readonly #newLots = new Map<string, string>();
  /**
   * Collected over the whole batch, since welds can only be adjusted once all requests have their
   * final numbers.
   */
  readonly #newRequestNos: { rk: string; from: string; to: string }[] = [];

  constructor(parts: BatchParts, changes: Changes, raw: readonly unknown[], context: BatchContext) {
    this.#parts = parts;
    this.#changes = changes;
    this.#context = context;
    this.#raw = raw;
    // A deleted record counts as stored here too, because get() still returns it.
    const isStored = (rk: string) => parts.records.get(rk) !== undefined;
    this.#ops = raw.map((op) => readOp(op, isStored));
    this.#results = raw.map(() => undefined);
    this.#places = placesOf(this.#ops);
  }

  run(): OpResult[] {
    // All or nothing: when the batch is behind, each change is answered as a conflict before any
    // of them is taken.
    if (isBehind(this.#ops, this.#parts.records, this.#parts.history))
      return this.#raw.map((op) => ({ ...refused(op, ''), status: 'conflict', isBehind: true }));
    // A place may have been taken already on behalf of an earlier one; #take then skips it.
    this.#ops.forEach((_, place) => {
      this.#take(place);
    });
    const following = this.#following.map((place) => ({ place, op: this.#ops[place] as SyncOp }));
    // Decided for all waiting changes before the first of them is applied, so the grouping
    // reflects the records as the first pass left them.
    const isOfList = ({ op }: { op: SyncOp }) => op.action === 'put' && this.#parts.records.live(op.rk) !== undefined;
    const { true: lists = [], false: others = [] } = Object.groupBy(following, (one) => `${isOfList(one)}`);
    // Lists come last, so that the additions and deletions they depend on are in the records by
    // then.
    for (const { place, op } of [...others, ...lists]) this.#results[place] = this.#follow(op);
    // #bringBack adds to this same set, and a Set's iteration also visits what is added meanwhile.
    // So one loop reaches all depths: a restored child gets its turn and restores its own
    // children.
    for (const rk of this.#back) this.#bringBackBelow(rk);
    const { numbering } = this.#parts;
    numbering.carryIntoWelds(this.#changes, this.#newRequestNos);
    numbering.bumpRootCounters(this.#changes);
    return this.#results as OpResult[];
  }

  #take(place: number): void {
    if (this.#begun.has(place)) return;
    // Marked before it is taken, not after: a change that asks for others first could otherwise
    // come back to itself without end.
    this.#begun.add(place);
    const given = this.#ops[place] ?? '';
    const op = typeof given !== 'string' && this.#isTooMuch(given) ? 'İstek çok büyük.' : given;
    const result = typeof op === 'string' ? refused(this.#raw[place], op) : this.#takeOp(op);
    if (result) this.#results[place] = result;
    else this.#following.push(place);
  }

  #isTooMuch({ rk }: SyncOp): boolean {
    if (this.#ops.length <= FEW || this.#context.keepsNumbers) return false;
    const stored = this.#parts.records.get(rk);
    // Several changes of one record count its size each time. With 20 changes of a 2 MiB record,
    // 16 add up to exactly 32 MiB and pass; the 17th makes it 34 and is refused. From then on
    // nothing is added and the rest of the request is refused as well, even changes of new
    // records.
    if (stored && this.#bytes <= MOST_BYTES) this.#bytes += jsonBytes(stored.d).length;
    return this.#bytes > MOST_BYTES;
  }

  /** Takes what the request holds for this record before its turn. */
  #takeFirst(rk: string, action: SyncOp['action']): void {
    for (const place of this.#places.get(`${action} ${rk}`) ?? []) this.#take(place);
  }

  /** Undefined for a change that has to wait for others. */
  #takeOp(op: SyncOp): OpResult | undefined {
    // A known id with the same key is a repeat: it is answered with the present record and not
    // applied again. The same id for another record is invalid.
    const known = this.#parts.opIndex.keyOf(op.opId);
    if (known === op.rk) return this.#result(op, 'ok', { reason: 'tekrar' });
    if (known !== undefined) return this.#result(op, 'invalid', { reason: 'Geçersiz opId.' });
    const live = this.#parts.records.live(op.rk);
    const { needs, missing, follows } = judge(this.#context.role, op, live);
    // Such a change of a live record asks for no action and lacks none. Users who may not edit
    // have it wait, until the records that it depends on have been taken.
    const isOfLists = live !== undefined && needs.actions.length === 0 && missing.length === 0;
    if (follows || (isOfLists && !can(this.#context.role, needs.module, 'edit'))) return undefined;
    if (missing.length > 0 && !this.#isUndo(op, needs.module, missing)) return this.#deny(op, needs.module, missing);
    const result = this.#apply(op);
    // A conflict or refusal does not count: what merely follows must not be applied when its cause
    // was not.
    if (needs.actions.length > 0 && (result.status === 'ok' || result.status === 'merged')) this.#hasOwn = true;
    return result;
  }

  #follow(op: SyncOp): OpResult {
    // Judged a second time, because the first pass may have created, changed or deleted the
    // record.
    const { needs, missing, follows } = judge(this.#context.role, op, this.#parts.records.live(op.rk));
    if (missing.length > 0 && !follows) return this.#deny(op, needs.module, missing);
    // When nothing of its own was taken, the answer is still 'ok', and the record sent with it
    // shows the sender the server's state.
    return this.#hasOwn || !follows ? this.#apply(op) : this.#result(op, 'ok');
  }

  /** Undo takes the right to edit: users who have it may take back what they have just added or deleted. */
  #isUndo({ rk, action, force }: SyncOp, module: Module, missing: Action[]): boolean {
    const asked = action === 'delete' ? 'delete' : 'add';
    // Only the one right that fits the action may be lacking: 'delete' for a delete, 'add' for a
    // put. Forced changes never pass as undo.
    if (force || missing.some((one) => one !== asked) || !can(this.#context.role, module, 'edit')) return false;
    const { records, history } = this.#parts;
    const { at, entries } = this.#changes;
    // Deleting takes the live records below along, so the steps of each of them have to be the
    // user's own too.
    const all = new Set([rk, ...records.below(rk)]);
    // This batch's entries come after the history, which keeps the steps of a record oldest first.
    const steps = [...history(), ...entries].filter((entry) => all.has(entry.rk));
    const known = Map.groupBy(steps, (entry) => entry.rk);
    // One record that fails refuses the whole undo; a record without known steps is judged by an
    // empty list.
    return [...all].every((one) => isOwnStep(known.get(one) ?? [], this.#context.actor, Date.parse(at)));
  }

  #deny(op: SyncOp, module: Module, missing: Action[]): OpResult {
    const { user, deviceId } = this.#context.actor;
    this.audit.push(['op.denied', { user, deviceId, rk: op.rk, missing }]);
    return this.#result(op, 'denied', { reason: `Yetki yok: ${module} → ${missing.join(', ')}` });
  }

  #apply(op: SyncOp): OpResult {
    return op.action === 'delete' ? this.#delete(op) : this.#put(op);
  }

  #delete(op: SyncOp): OpResult {
    const { records } = this.#parts;
    const live = records.live(op.rk);
    // Deleting what is already gone, or never was there, succeeds without a commit.
    if (!live) return this.#result(op, 'ok');
    // The sender knew another revision: with baseRev 4 and a live rev of 5, somebody changed it in
    // between. Force overrides this.
    const isOther = op.baseRev !== live.rev && !op.force;
    // The request's own deletes further down go first, whatever their order in the request. What
    // remains below afterwards was not deleted by this user, which the next check relies on.
    if (!isOther) for (const rk of records.below(op.rk)) this.#takeFirst(rk, 'delete');
    // What is still there was added or changed by others, or this user may not see it: then it goes along.
    const below = records.below(op.rk);
    if (isOther || (!op.force && below.some((rk) => canView(this.#context.role, rk)))) {
      const reason = 'Kayıt siz silmeden önce başkası tarafından değiştirildi.';
      return this.#result(op, 'conflict', { conflictKind: 'modified', reason });
    }
    // Deepest first and the record itself last, so no live record is left in a deleted one at any
    // step.
    for (const rk of below) this.#changes.commit(rk, undefined, { by: SYSTEM, note: 'Üst kayıtla silindi' });
    this.#changes.commit(op.rk, undefined, { opId: op.opId });
    return this.#result(op, 'ok');
  }

  #put(op: SyncOp): OpResult {
    const { records, checkAttachment } = this.#parts;
    // Also a deleted record: its last data and revision are needed to compare with and to bring it
    // back.
    const stored = records.get(op.rk);
    const live = isLive(stored) ? stored : undefined;
    // A live record needs no check of its place. For others this may take further changes first or
    // restore the records above.
    const refusal = live ? undefined : this.#findPlace(op, stored);
    if (refusal) return refusal;

    const made = newData(op, stored);
    if ('conflictKind' in made) {
      const reason = made.conflictKind === 'deleted' ? { reason: DELETED } : {};
      return this.#result(op, 'conflict', { ...made, ...reason });
    }
    const mayEdit = can(this.#context.role, moduleOfColl(collOf(op.rk)), 'edit');
    // Without the right to edit, counters and then lists are put through their own rules, using
    // the live data where there is any.
    let d = mayEdit ? made.d : keepCounters(collOf(op.rk), live?.d, made.d);
    if (live && !mayEdit) d = withOwnLists(op.rk, live.d, d, records);
    const changed = live && changesOf(live.d, d);
    if (changed && Object.keys(changed).length === 0) {
      // Nothing differs, so there is no commit, but the id is noted all the same: a repeat must be
      // recognised.
      this.#changes.take(op.opId, op.rk);
      return this.#result(op, 'ok');
    }
    // The place is checked first; the attachment check only sees data whose id fits the key.
    const fault = isInPlace(op.rk, d) ? checkAttachment(op.rk, d) : 'Geçersiz alanlar.';
    if (fault) return this.#result(op, 'invalid', { reason: fault });

    // This comes after the last refusal, because renumbering leaves traces in the batch's lists
    // that a refused change must not leave.
    const renumbered = this.#context.keepsNumbers ? undefined : this.#renumber(op, d, live);
    if (renumbered) d = renumbered.d;
    const dropped = this.#dropApprovals(op.rk, stored, d);
    if (dropped) d = dropped.record;
    if (made.overwritten.length > 0) this.overwritten.push({ rk: op.rk, overwritten: made.overwritten });
    // Remembered for the end of run(), which restores what lay below it.
    if (stored?.del) this.#back.add(op.rk);

    const { field, from, to } = renumbered ?? {};
    const note = dropped ? droppedNote(dropped) : renumbered && `Numara ${from} → ${to}`;
    // The differences were worked out before renumbering and dropping approvals. After either they
    // no longer describe the data, so they are left out.
    const chg = renumbered || dropped ? undefined : changed;
    this.#changes.commit(op.rk, d, { opId: op.opId, ...(chg && { chg }), ...(note && { note }) });
    // 'merged' tells the sender that the stored record is not simply what was sent.
    return this.#result(op, made.isMerged || renumbered || dropped ? 'merged' : 'ok', {
      ...(field && from && to && { renumbered: { field, from, to } }),
      ...(dropped && { approvalDropped: { stages: dropped.stages, fields: dropped.fields } }),
    });
  }

  /**
   * A record in one that was deleted would be seen by nobody. Users who bring theirs back bring that one back too, if not
   * in this request then in one of the next.
   */
  #findPlace(op: SyncOp, stored: StoredRecord | undefined): OpResult | undefined {
    const { records } = this.#parts;
    const first = records.deletedAbove(op.rk);
    if (first === undefined) return undefined;
    // Asked before taking it, as the put may fail: then the record above stays deleted, and this
    // change is not let through as one whose parent comes later.
    const comes = this.#places.has(`put ${first}`);
    this.#takeFirst(first, 'put');
    const above = records.deletedAbove(op.rk);
    // Without a put for the parent in this request, a sender who knows the latest revision of the
    // deleted record may go ahead. A new record has no revision to match, so it gets the conflict
    // unless it is forced.
    if (above === undefined || (!comes && stored?.rev === op.baseRev)) return undefined;
    if (!op.force) return this.#result(op, 'conflict', { conflictKind: 'deleted', reason: DELETED });
    const module = moduleOfColl(collOf(above));
    if (!can(this.#context.role, module, 'add')) return this.#deny(op, module, ['add']);
    // Climbs from the nearest deleted record to the outermost; live ones in between are skipped.
    for (let rk: string | undefined = above; rk !== undefined; rk = records.deletedAbove(rk)) this.#bringBack(rk);
    return undefined;
  }

  #bringBack(rk: string): void {
    // Restores the data that the record had when it was deleted.
    this.#changes.commit(rk, this.#parts.records.get(rk)?.d ?? {}, { by: SYSTEM, note: 'Üst kayıtla geri geldi' });
    this.#back.add(rk);
  }

  /** What went with the record: its lists still name it. */
  #bringBackBelow(rk: string): void {
    const { records } = this.#parts;
    const { coll, key } = parseRk(rk);
    for (const [name, { spec }] of Object.entries(CHILDREN.get(coll) ?? {}))
      for (const id of idsIn(records.live(rk)?.d[name])) {
        const below = rkOf(spec.coll, childKey(key, id));
        // Only deleted records are restored, and not those that this very request deletes.
        if (!records.get(below)?.del || this.#places.has(`delete ${below}`)) continue;
        this.#bringBack(below);
      }
  }

  #renumber(op: SyncOp, d: Stored, live: StoredRecord | undefined): Renumbered | undefined {
    // The map of lots is shared by all changes of the batch.
    const renumbered = this.#parts.numbering.renumber(op, d, live?.d, this.#newLots);
    if (renumbered && collOf(op.rk) === 'wl.request')
      this.#newRequestNos.push({ rk: op.rk, from: renumbered.from, to: renumbered.to });
    return renumbered;
  }

  #dropApprovals(rk: string, stored: StoredRecord | undefined, after: Stored): DroppedApprovals | undefined {
    const coll = collOf(rk);
    const { role, actor } = this.#context;
    const { user, deviceId } = actor;
    const author = { by: user, at: this.#changes.at };
    // A live weld loses approvals whatever the role, and the audit log is told. In all other cases
    // a role that may approve keeps what it sent, and for others the approvals are refused without
    // an audit line.
    if (!isLive(stored) || coll !== 'wl.weld') {
      if (can(role, moduleOfColl(coll), 'approve')) return undefined;
      const refused = refuseApprovals(coll, stored?.d, after, author);
      return refused.stages.length > 0 ? refused : undefined;
    }
    const dropped = dropApprovals(coll, stored.d, after, author);
    const { stages, fields } = dropped;
    if (stages.length === 0) return undefined;
    this.audit.push(['approval.dropped', { rk, stages, fields, user, deviceId }]);
    return dropped;
  }

  /** With the record as it is now, when the role may view it. */
  #result({ opId, rk }: SyncOp, status: OpResult['status'], more: Partial<OpResult> = {}): OpResult {
    // Looked up after the change, so the answer carries the new state; a deleted record is sent
    // marked as deleted.
    const stored = this.#parts.records.get(rk);
    return {
      opId,
      rk,
      status,
      ...more,
      ...(stored && canView(this.#context.role, rk) && { record: wireOf(rk, stored) }),
    };
  }
}

/** Also that of a project's only tank in the older form. */
const idsIn = (value: unknown): readonly string[] =>
  placeholderList(value) ?? ((isPlaceholder(value) && value.$sync === 'mirror' && value.ids) || []);

const DELETED = 'Kayıt sunucuda silinmiş.';

export const canView = (role: LanRole, rk: string): boolean => can(role, moduleOfColl(collOf(rk)), 'view');

function refused(raw: unknown, reason: string): OpResult {
  // Read from the raw input, as there may be no readable change, so that the sender can match the
  // answer where ids were given.
  const { opId, rk } = isRecord(raw) ? raw : {};
  return { opId: textOf(opId), rk: textOf(rk), status: 'invalid', reason };
}

function placesOf(ops: readonly (SyncOp | string)[]): Map<string, number[]> {
  const places = new Map<string, number[]>();
  ops.forEach((op, place) => {
    if (typeof op === 'string') return;
    // Two puts of one record at places 0 and 3 give the list [0, 3], in the order of the request.
    const key = `${op.action} ${op.rk}`;
    places.set(key, [...(places.get(key) ?? []), place]);
  });
  return places;
}

/** A record of a list has its own id: with another one the whole list could not be split any more. */
function isInPlace(rk: string, { id }: Stored): boolean {
  const { coll, key } = parseRk(rk);
  const parent = CHILDREN.get(PARENT_COLL.get(coll) ?? '') ?? {};
  // Only collections kept as an array in their parent are bound to this rule; those without a
  // parent pass.
  const isListed = Object.values(parent).some(({ mode, spec }) => mode === 'array' && spec.coll === coll);
  if (!isListed || coll === ATT_COLL) return true;
  // The key has to be the one that the parent's key and the data's id produce. The older tank id
  // is exempt.
  return childKey(parentKeyOf(key), textOf(id)) === key || key.endsWith(`/${LEGACY_TANK_ID}`);
}
