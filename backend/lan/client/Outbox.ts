// Sends what the page has saved, and does what the answers ask for. No edit leaves the lists of what waits before the server
// has taken it, or a file keeps it.
import { randomUUID } from 'node:crypto';
import type { LanAnswer } from '#bridge/lan.ts';
import { errText } from '#model/errText.ts';
import { HttpError, NetError } from '../protocol/errors.ts';
import type { OpResult, SyncOp } from '../protocol/ops.ts';
import { conflictOf, type KeptConflict, restOf, withEdit } from './Conflicts.ts';
import type { ConflictFile } from './conflictFiles.ts';
import { type Author, type Edit, fileOf, isBy, isTyped, type OpBatch, type Signer } from './edits.ts';
import type { PageViews } from './PageViews.ts';
import type { RecordCopy } from './RecordCopy.ts';
import { inSettledLots, isPassing, nextOps, returning } from './requests.ts';
import { type Answered, type Notice, noticesOf } from './resultNotices.ts';
import type { WaitingLists } from './WaitingLists.ts';

/** So long the page waits for the server, in ms. Then this computer's disk keeps its edits. */
const PATIENCE = 2000;

const OFFLINE =
  'Sunucuya bağlı değil: değişiklik gönderilemedi. Bağlantı gelince “Yeniden gönder”e basın (değişiklik bu bilgisayarda saklandı).';
const BROKEN =
  'Kaydederken sunucu bağlantısı koptu: değişiklik gönderilemedi. Bağlantı gelince “Yeniden gönder”e basın.';
const NOT_KEPT =
  'Sunucu değişikliği kaydedemedi; sunucu bilgisayarının diski dolu olabilir. Yöneticiye haber verin, düzelince “Yeniden gönder”e basın.';
const NOT_CONNECTED = 'Sunucuya bağlı değil.';
const COURSE_GONE = 'Tankın bu kuşağı kaldırılmış.';

export interface OutboxParts {
  copy: RecordCopy;
  views: PageViews;
  /** What the server does not have stays there. */
  lists: WaitingLists;
  now(): number;
  isOnline(): boolean;
  /** Who works here, or was the last to do so. */
  author(): Author;
  /** Who has signed in now. */
  user(): Signer | null;
  /** Runs one job after the other. */
  serial<T>(job: () => Promise<T>): Promise<T>;
  send(ops: SyncOp[]): Promise<OpResult[]>;
  /** Brings all that is new on the server. */
  catchUp(): Promise<void>;
  /** As in `PullsParts`. */
  following(): (own: ReadonlySet<string>) => void;
  /** The connection has failed. */
  failed(error: unknown): void;
  /** The page may have to show these records otherwise now. */
  changed(rks: Iterable<string>): void;
  notice(notice: Notice): void;
  keep(prefix: ConflictFile, content: object): Promise<void>;
}

export interface Sent {
  sent: number;
  offline?: true;
}

export class Outbox {
  readonly #parts: OutboxParts;
  readonly #lists: WaitingLists;

  constructor(parts: OutboxParts) {
    this.#parts = parts;
    this.#lists = parts.lists;
  }

  /** Answers when the server has the edits, or this computer's disk. */
  async post(edits: readonly Edit[]): Promise<Sent> {
    const rest = this.#parts.views.strays
      .without(edits.map((edit) => this.#onTop(edit)))
      .filter((edit) => !this.#join(edit));
    const behind = this.#lists.behindHeld(rest);
    if (behind.size > 0) this.#lists.hold(this.#add([...behind]));
    const free = rest.filter((edit) => !behind.has(edit));
    const sending = free.length > 0 ? this.#dispatch(free) : Promise.resolve({ sent: 0 });

    const late = Promise.withResolvers<Sent>();
    const patience = setTimeout(() => late.resolve({ sent: 0, offline: true }), PATIENCE);
    try {
      return await Promise.race([sending, late.promise]);
    } finally {
      clearTimeout(patience);
      await this.#lists.secure();
    }
  }

  /** In a project that has gone, the page does not show what its user has typed: whoever brings it back has it all the same. */
  #onTop(edit: Edit): Edit {
    if (edit.from || !edit.after) return edit;
    const under = [...this.#lists.shown()].find(({ opId }) => opId === edit.after);
    return under?.mine ? { ...edit, from: under.mine } : edit;
  }

  /** Nobody sends them any more. */
  #forget(edits: readonly Edit[]): void {
    this.#parts.views.strays.giveUp(edits, this.#lists.batches);
  }

  #add(ops: Edit[]): OpBatch {
    const kinds = [...new Set(ops.map(({ rk }) => fileOf(rk)))].filter((kind) => kind !== undefined);
    const { now, author, copy } = this.#parts;
    const batch = { id: randomUUID(), at: new Date(now()).toISOString(), kinds, ...author(), seen: copy.seq, ops };
    this.#lists.add(batch);
    return batch;
  }

  #dispatch(edits: Edit[]): Promise<Sent> {
    const batch = this.#add(edits);
    return this.#parts.serial(() => this.#deliver(batch));
  }

  async #deliver(batch: OpBatch): Promise<Sent> {
    const waiting = this.#lists.heldKeys();
    if (this.#parts.isOnline() && !batch.ops.some(({ rk }) => waiting.has(rk))) return this.#send(batch);
    this.#lists.hold(batch);
    this.#parts.notice({ text: OFFLINE, error: true, until: 'sent' });
    return { sent: 0, offline: true };
  }

  async #send(batch: OpBatch): Promise<Sent> {
    const answered: Answered[] = [];
    try {
      return await this.#sendAll(batch, answered);
    } finally {
      this.#tell(answered);
    }
  }

  #tell(answered: readonly Answered[]): void {
    for (const one of noticesOf(answered)) this.#parts.notice(one);
  }

  /** What does not get through waits for the user. */
  async #sendAll(batch: OpBatch, answered: Answered[]): Promise<Sent> {
    const { send, catchUp, following, failed, changed, notice } = this.#parts;
    const touched = new Set<string>();
    const files: Promise<void>[] = [];
    let sent = 0;
    try {
      while (batch.ops.length > 0) {
        const user = this.#parts.user();
        if (!user || !isBy(batch, user)) {
          this.#lists.hold(batch); // the server would take them for those of who has signed in since
          return { sent, offline: true };
        }
        const ops = nextOps(batch.ops, this.#parts.copy);
        batch.isAsked = true;
        const results = await send(ops);
        if (results.length !== ops.length) throw new NetError('Sunucunun yanıtı eksik.');
        if (results.some(({ isBehind }) => isBehind)) {
          await catchUp(); // the edits follow
          continue;
        }
        const [edits, rest] = [batch.ops.slice(0, ops.length), batch.ops.slice(ops.length)];
        const back = returning(edits, ops, results);
        const follow = following();
        const again = edits.flatMap((edit, place) => {
          touched.add(edit.rk);
          const one = { edit, result: results[place] as OpResult };
          return this.#take(one, batch, back.has(edit), answered, files) ?? [];
        });
        batch.ops = inSettledLots([...again, ...rest], edits, results);
        follow(touched);
        sent += edits.length - again.length;
      }
      this.#lists.drop(batch);
      return { sent };
    } catch (error) {
      this.#lists.hold(batch);
      if (!isPassing(error)) throw error;
      failed(error);
      const hasAnswered = error instanceof HttpError && error.status === 500;
      notice({ text: hasAnswered ? NOT_KEPT : BROKEN, error: true, until: 'sent' });
      return { sent, offline: true };
    } finally {
      changed(touched);
      await Promise.all(files);
      await this.#lists.secureWaiting();
    }
  }

  /** Answers the edit when it has to be sent once more. `answered` gets what the user has to hear of. */
  #take(
    one: Answered,
    author: Author,
    isBack: boolean,
    answered: Answered[],
    files: Promise<void>[],
  ): Edit | undefined {
    const { copy } = this.#parts;
    const { edit, result } = one;
    const { status, record } = result;
    if (record) copy.take(record);
    if (isBack) return edit;
    const regrown = status === 'conflict' ? this.#parts.views.strays.regrown(edit, result) : undefined;
    if (regrown) return regrown;
    if (status === 'conflict' && !isTyped(edit)) {
      this.#forget([edit]);
      return undefined;
    }
    answered.push(one);
    if (status === 'conflict') this.#refuse(edit, result, author);
    else if (status !== 'ok' && status !== 'merged') {
      this.#forget([edit]);
      files.push(this.#keepRefused(one));
    }
    return undefined;
  }

  #keepRefused({ edit: { rk, mine }, result: { status, reason } }: Answered): Promise<void> {
    const kept = this.#parts.keep('reddedilen', { rk, status, reason, mine });
    return kept.catch((error) => console.error('[lan] çakışma kaydı', error));
  }

  /** What waits has followed the courses of its tanks. `lost`: the edits whose seam or plate is gone with its course. */
  async followed(edits: readonly Edit[]): Promise<void> {
    const lost = edits.filter(isTyped).map((edit): Answered => {
      const { opId, rk } = edit;
      return { edit, result: { opId, rk, status: 'invalid', reason: COURSE_GONE } };
    });
    this.#forget(edits);
    this.#tell(lost);
    await Promise.all(lost.map((one) => this.#keepRefused(one)));
    await this.#lists.secureWaiting();
  }

  #refuse(edit: Edit, result: OpResult, { by, author }: Author): void {
    const { now, copy } = this.#parts;
    const conflict = { ...conflictOf(edit, result, now()), by, author, seen: copy.seq };
    this.#lists.conflicts = [...this.#lists.conflicts, conflict];
    if (!this.#lists.conflicts.includes(conflict)) return; // somebody else works here now
    // What was typed on top of it meanwhile waits with it.
    const isOnTop = (one: Edit) => one !== edit && one.rk === edit.rk;
    const onTop = this.#lists.batches.flatMap(({ ops }) => ops.filter(isOnTop));
    if (onTop.length === 0) return;
    for (const batch of this.#lists.batches) batch.ops = batch.ops.filter((one) => !isOnTop(one));
    for (const one of onTop) if (!this.#join(one)) void this.#dispatch([one]);
  }

  /** False when no conflict of its record is open. */
  #join(edit: Edit): boolean {
    const { conflicts } = this.#lists;
    const conflict = conflicts.find(({ rk }) => rk === edit.rk);
    if (!conflict) return false;
    const next = withEdit(conflict, edit);
    const isSettled = Array.isArray(next);
    this.#lists.conflicts = conflicts.flatMap((one) => (one !== conflict ? one : isSettled ? [] : next));
    if (isSettled) for (const one of next) void this.#dispatch([one]);
    return true;
  }

  async resolve(id: string, choice: 'mine' | 'theirs'): Promise<LanAnswer> {
    const { isOnline, keep, changed } = this.#parts;
    const find = () => this.#lists.conflicts.find((one) => one.id === id);
    if (!find()) return { ok: false, error: 'Çakışma bulunamadı.' };
    if (choice === 'mine' && !isOnline()) return { ok: false, error: NOT_CONNECTED };
    let conflict = find();
    for (let kept: KeptConflict | undefined; conflict && kept !== conflict; conflict = find()) {
      const { rk, label, mine, server } = conflict;
      await keep(choice === 'mine' ? 'uzerine-yazilan' : 'atilan', { rk, label, mine, server });
      kept = conflict; // the user may have typed on meanwhile
    }
    if (!conflict) return { ok: true };
    this.#lists.conflicts = this.#lists.conflicts.filter((one) => one !== conflict);
    const { refused, later, conflictKind } = conflict;
    const { strays } = this.#parts.views;
    const rest = choice === 'theirs' ? restOf(conflict, this.#parts.copy.get(conflict.rk)?.d) : [];
    if (choice === 'theirs') this.#forget(refused);
    strays.decide(choice === 'mine' ? refused : rest);
    const force = (edit: Edit) => ({ ...edit, force: true as const });
    // What was typed into the server's record since then is the user's last word, unless the record is to be deleted.
    const isLast = choice === 'mine' && conflictKind === 'fields';
    const forced = choice === 'mine' ? refused.map(force) : [];
    const edits = isLast ? [...forced, ...later.map(force)] : [...rest, ...later, ...forced];
    const batches = edits.map((edit) => this.#add([edit]));
    // With a full disk the server may still take them. Behind one that it refuses the others wait.
    const failures: unknown[] = [];
    const note = (failure: unknown) => failures.push(failure);
    await this.#lists.secure().catch(note);
    for (const batch of batches) await this.#deliver(batch).catch(note);
    changed([conflict.rk]);
    if (failures.length > 0) throw failures[0];
    return { ok: true };
  }

  /** What the server refuses for good keeps back only later edits of the same records. */
  async resend(): Promise<{ sent: number; error?: string }> {
    const { isOnline } = this.#parts;
    const refused = new Set<string>();
    const answered: Answered[] = [];
    let count = 0;
    let error = isOnline() ? undefined : NOT_CONNECTED;
    for (const batch of this.#lists.unsent) {
      if (!isOnline()) break;
      const keys = batch.ops.map(({ rk }) => rk);
      if (keys.some((rk) => refused.has(rk))) continue;
      try {
        count += (await this.#sendAll(batch, answered)).sent;
      } catch (failure) {
        error = errText(failure);
        for (const rk of keys) refused.add(rk);
      }
    }
    this.#tell(answered);
    return { sent: count, ...(error !== undefined && { error }) };
  }

  /** Only those that the user saw: more may have been typed since, or some sent. */
  async discard(seen: readonly OpBatch[]): Promise<void> {
    const batches = seen.filter((batch) => this.#lists.isHeld(batch));
    if (batches.length === 0) return;
    await this.#parts.keep('gonderilmeyen', { batches });
    for (const batch of batches) this.#lists.drop(batch);
    this.#parts.views.strays.lose(batches.flatMap(({ ops, isAsked }) => (isAsked ? ops : [])));
    this.#forget(batches.flatMap(({ ops }) => ops));
    await this.#lists.secure();
    this.#parts.changed(batches.flatMap(({ ops }) => ops.map(({ rk }) => rk)));
  }
}
