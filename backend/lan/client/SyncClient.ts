// An installation's way to the records of its server. The page loads and saves whole record files here.
import { mkdir } from 'node:fs/promises';
import { Turns } from '#backend/files/turns.ts';
import type { ImportCounts, LanAnswer, SessionUser, SyncConflict } from '#bridge/lan.ts';
import type { MarkedText, SaveNumber, SharedRecords } from '#bridge/records.ts';
import { isRecord, type Stored } from '#model/read.ts';
import { changedText } from '#model/sync/changedText.ts';
import { documentText } from '#model/sync/documentText.ts';
import { MODULES } from '#model/sync/modules.ts';
import { SYNC_KINDS, type SyncKind } from '#model/sync/schema.ts';
import { unhurried } from '../engine/unhurried.ts';
import { cmpVersion } from '../protocol/cmpVersion.ts';
import { NetError } from '../protocol/errors.ts';
import type { LoginRequest, ServerEvents, SyncTransport } from '../protocol/SyncTransport.ts';
import { AttachedFiles } from './AttachedFiles.ts';
import type { Client, ClientOptions, ClientStatus, SaveAnswer } from './Client.ts';
import { shownConflict } from './Conflicts.ts';
import { Connection } from './Connection.ts';
import { writeConflictFile } from './conflictFiles.ts';
import { type Author, isTyped } from './edits.ts';
import { demandRights, planImport } from './importRecords.ts';
import { LocalFields } from './LocalFields.ts';
import { Outbox, type OutboxParts } from './Outbox.ts';
import { PageRecords } from './PageRecords.ts';
import { PageViews } from './PageViews.ts';
import { Pulls } from './Pulls.ts';
import { RecordCopy } from './RecordCopy.ts';
import { WaitingFiles } from './WaitingFiles.ts';
import { WaitingLists } from './WaitingLists.ts';

const waitingOf = (others: string) =>
  `Bu bilgisayarda başkasının gönderilmemiş değişiklikleri var: ${others}. Onları kendisi, giriş yapınca gönderebilir.`;
/** Whoever quits waits so long for the server, in ms. */
const PATIENCE = 2000;

/**
 * A save goes from the page's text through #page, which makes edits of it, to #outbox, which posts
 * them. A load is answered from #copy together with the edits that #lists still holds, and #pulls
 * brings the server's changes into that copy. start has to be called first, because load, peek and
 * save wait for #started.
 */
export class SyncClient implements Client {
  readonly #options: ClientOptions;
  readonly #copy: RecordCopy;
  readonly #views: PageViews;
  readonly #waiting: WaitingFiles;
  readonly #lists: WaitingLists;
  readonly #outbox: Outbox;
  readonly #pulls: Pulls;
  readonly #files: AttachedFiles;
  readonly #connection: Connection;
  /**
   * #serial queues each job under the same key, so jobs take turns and don't change the copy or
   * the lists under one another. A job must not wait for one queued after it, idle() included, or
   * neither ends.
   */
  readonly #jobs = new Turns<never, never>();
  readonly #started = Promise.withResolvers<void>();
  readonly #serial = <T>(job: () => Promise<T>): Promise<T> => this.#jobs.take('', job);
  /** None takes longer than the page's patience. */
  readonly #saving = new Set<Promise<void>>();
  readonly #local: LocalFields;
  readonly #page: PageRecords;
  #tanks: typeof import('./WaitingTanks.ts') | undefined;

  constructor(options: ClientOptions) {
    const { transport, cacheDir, conflictDir, now = Date.now, views = new PageViews() } = options;
    this.#options = options;
    this.#views = views;
    this.#local = new LocalFields(cacheDir);
    this.#copy = new RecordCopy(transport.local ? undefined : cacheDir);
    const copy = this.#copy;
    const serial = this.#serial;
    const changed = (rks: Iterable<string>) => {
      for (const kind of this.#page.staleKinds(rks)) options.onDoc(kind);
    };
    // Some callbacks below reach fields that are set further down, such as #pulls and #page. They
    // look them up when called, so none of these parts may call back while it is still being
    // constructed.
    this.#connection = new Connection({
      transport,
      now,
      offlineAfterMs: options.offlineAfterMs,
      backoff: options.backoff,
      enter: (me) => this.#enter(me),
      onEvent: (name, data) => this.#hear(name, data),
      changed: () => this.#tell(),
    });
    this.#waiting = new WaitingFiles(cacheDir, () => this.#tellSoon());
    this.#lists = new WaitingLists(this.#waiting);
    // Waiting edits have to move when a tank's courses change. This takes two steps: the first
    // call gives followCourses the copy and the lists, those of other users included, and the
    // function it returns takes `own` and hands the result to the outbox. Until the tank module is
    // loaded both steps do nothing.
    const following: OutboxParts['following'] = () => {
      const others = this.#lists.others.map(({ by }) => this.#lists.listsOf(by));
      const follow = this.#tanks?.followCourses(copy, [this.#lists, ...others]);
      return (own) => {
        const saved = follow && this.#outbox.followed(follow(own));
        saved?.catch((error) => console.error('[lan] bekleyenler', error)); // the next save tries again
      };
    };
    this.#outbox = new Outbox({
      copy,
      views,
      lists: this.#lists,
      now,
      isOnline: () => this.#connection.isOnline,
      author: () => this.#author,
      user: () => this.#connection.now.me,
      serial,
      send: async (ops) => {
        const results = await transport.ops(ops);
        // One denied edit is enough to ask for the rights again. The check runs beside the answer,
        // so the results are not held up by it.
        if (results.some(({ status }) => status === 'denied')) void this.#connection.checkRights();
        return results;
      },
      catchUp: () => this.#pulls.pullNow(),
      following,
      failed: (error) => this.#connection.failed(error),
      changed,
      notice: ({ text, error, until }) => options.onNotice(text, error, until),
      keep: (prefix, content) => writeConflictFile(conflictDir, prefix, { serverId: copy.serverId, ...content }, now()),
    });
    this.#page = new PageRecords({
      copy,
      views,
      local: this.#local,
      // When it was typed, its user's role may have viewed more.
      typed: () => [...this.#lists.shown()].filter(({ rk }) => copy.covers(rk)),
      // This can't await the import, so nothing counts as outdated until the tank module is there.
      // #save therefore loads it before it takes the text of a weldlog.
      isOutdated: (edits, shown) => this.#tanks?.isOutdated(edits, shown, copy, this.#lists) ?? false,
      isServerNewer: () => cmpVersion(this.#connection.hello?.app ?? '', options.appVersion) > 0,
    });
    this.#pulls = new Pulls({ ...options, copy, serial, changed, following });
    this.#files = new AttachedFiles({
      ...{ transport, copy, now },
      attachDir: options.attachDir,
      isOnline: () => this.#connection.isOnline,
      onRefused: (text) => options.onNotice(text, true),
    });
  }

  get status(): ClientStatus {
    const waiting = this.#lists.unsent.flatMap(({ ops }) => ops);
    // Three waiting edits of which two are typed count as 2. A lone edit that isn't typed counts
    // as 1, so the number is 0 only when nothing waits.
    const unsent = waiting.filter(isTyped).length || waiting.length; // the project's edit time goes along with a weld
    const conflicts = this.conflictList.length;
    const { isOnline, now } = this.#connection;
    return { ...now, seq: this.#copy.seq, unsent, conflicts, readOnly: !isOnline };
  }

  get conflictList(): SyncConflict[] {
    // Conflicts over records that the copy doesn't cover stay in #lists but are neither shown nor
    // counted.
    return this.#lists.conflicts.filter(({ rk }) => this.#copy.covers(rk)).map(shownConflict);
  }

  get transport(): SyncTransport {
    return this.#options.transport;
  }

  get attachDir(): string {
    return this.#options.attachDir;
  }

  #told: unknown;
  #tell(): void {
    const { conflicts } = this.#lists;
    // The lists hand out the same array until an own conflict changes, so comparing identity is
    // enough. #told starts undefined, so the first call sends even an empty list.
    if (this.#told !== conflicts) this.#options.onConflicts(this.conflictList);
    this.#told = conflicts;
    this.#options.onStatus(this.status);
  }

  #tellsSoon = false;
  /** Tells the page soon. For thousands of conflicts at once it gets one list, not one for each. */
  #tellSoon(): void {
    if (this.#tellsSoon) return;
    this.#tellsSoon = true;
    queueMicrotask(() => {
      this.#tellsSoon = false;
      this.#tell();
    });
  }

  async start(): Promise<void> {
    await mkdir(this.#options.cacheDir, { recursive: true });
    await Promise.all([this.#copy.load(), this.#waiting.load(), this.#local.load()]);
    const { serverId, user } = this.#copy;
    if (serverId !== null) this.#views.belongTo(serverId);
    // Counted before the lists belong to anybody, so edits of other users count too. The module
    // has to be there before the connection begins, because the first pull may already change the
    // tank they lie on.
    if (this.#waiting.batches.length + this.#waiting.conflicts.length > 0) await this.#loadTanks();
    if (user) this.#lists.belongTo(user);
    this.#connection.begin(serverId);
    const connected = this.#connection.connect();
    // Without a copy there is nothing to show before the first records have come.
    if (this.#copy.isEmpty) void connected.then(this.#started.resolve);
    else this.#started.resolve();
  }

  /** Before edits that may lie on a tank. */
  async #loadTanks(): Promise<void> {
    this.#tanks ??= await import('./WaitingTanks.ts');
  }

  /**
   * The order matters. Saves that wait for the first records are let go before #quiet waits for
   * them, destroying the transport ends calls that outlast the patience, and the lists and the
   * copy are written last, when the queued jobs are done with them.
   */
  async stop(): Promise<void> {
    this.#connection.stop();
    this.#started.resolve(); // whoever waits for the first records gets what there is
    await this.#quiet();
    this.transport.destroy(); // what still waits for an answer ends
    await this.idle();
    await this.#lists.secure();
    await this.#copy.save();
  }

  idle(): Promise<void> {
    return this.#jobs.settled();
  }

  async flush(): Promise<void> {
    await this.#quiet();
    await this.#lists.secure();
    await this.#copy.save();
  }

  async #quiet(): Promise<void> {
    const late = Promise.withResolvers<void>();
    const patience = setTimeout(late.resolve, PATIENCE);
    // Saves are waited for to their end, the queue for at most PATIENCE: a job that needs 5 s is
    // left running after 2 s. The promises in #saving don't reject, so a failed save doesn't cut
    // this short.
    await Promise.all([...this.#saving, Promise.race([this.idle(), late.promise])]);
    clearTimeout(patience);
  }

  reconnectNow(): void {
    this.#connection.reconnectNow();
  }

  async login(
    request: LoginRequest,
  ): Promise<{ ok: true; token: string } | { ok: false; pending?: true; error: string }> {
    const { transport, deviceName } = this.#options;
    const signingIn = transport.login({ ...request, deviceName: request.deviceName || deviceName });
    const answer = await signingIn.catch((error) => {
      if (error instanceof NetError) this.reconnectNow(); // its address is looked for only while it can't be reached
      throw error;
    });
    if (!('token' in answer)) return { ok: false, error: answer.error, ...('pending' in answer && { pending: true }) };
    this.#connection.set({ me: answer.me, error: null });
    this.#connection.reconnectNow();
    return { ok: true, token: answer.token };
  }

  logout(): Promise<void> {
    return this.#connection.logout();
  }

  /** Who works here, or was the last to do so. */
  get #author(): Author {
    // Read from the copy rather than the connection, so edits can be signed without one too.
    // Without a user both fields are undefined.
    const { user } = this.#copy;
    return { by: user?.username, author: user?.name };
  }

  /** The copy holds what its user may see: whoever may see something else gets another one. */
  async #enter({ userId, username, name, perms }: SessionUser): Promise<void> {
    const { onDoc, onNotice } = this.#options;
    // Compared before the next line replaces the user. A copy without a user counts as another one
    // too, so the first sign-in also claims the lists.
    const isAnother = this.#copy.user?.userId !== userId;
    this.#copy.user = { userId, username, name };
    if (isAnother) {
      this.#copy.saveSoon();
      this.#lists.belongTo(this.#copy.user);
      const others = this.#lists.others.map(({ author = '?' }) => author).join(', ');
      if (others !== '') onNotice(waitingOf(others), false);
    }
    const { serverId } = this.#connection.now;
    if (serverId !== null) this.#views.belongTo(serverId);
    // Joined in the order of MODULES, so the same rights give the same string however perms is
    // ordered. When it differs from the copy's, the user may see other modules than the copy was
    // made for, and it is cloned anew instead of being brought up to date.
    const modules = MODULES.filter((module) => perms[module]?.includes('view')).join(' ');
    if (this.#copy.isEmpty || this.#copy.modules !== modules) await this.#pulls.clone(modules);
    else await this.#pulls.pull();
    this.#views.strays.caughtUp();
    this.#connection.synced();
    for (const kind of SYNC_KINDS) onDoc(kind);
  }

  #hear<Name extends keyof ServerEvents>(name: Name, data: ServerEvents[Name]): void {
    const { onLocks, onPresence } = this.#options;
    const listOf = (value: unknown) => (isRecord(value) && Array.isArray(value.list) ? value.list : []);
    if (name === 'locks') onLocks(listOf(data));
    else if (name === 'presence') onPresence(listOf(data));
    else if (name === 'ping') void this.#connection.checkRights();
    else if (name === 'seq') {
      const { seq, kinds } = data as ServerEvents['seq'];
      if (kinds.length === 0) void this.#connection.checkRights();
      // With the copy at 12, an event for 12 or less brings nothing new, and 13 starts a pull. The
      // check of the rights stands before this line, so it runs for an old number too.
      if (seq <= this.#copy.seq) return;
      const pulled = this.#pulls.pull().then(() => this.#connection.synced());
      pulled.catch((error) => this.#connection.failed(error)); // it connects anew, and pulls again
    }
  }

  async load(kind: SyncKind, has?: SharedRecords): Promise<MarkedText> {
    await this.#started.promise;
    const { document, edits } = this.#page.now(kind);
    // When the views know what the page already has, only the changed part goes out, marked
    // isPart. Otherwise it gets the whole text, or null when there is no document.
    const before = has && this.#views.shared(kind, has);
    const { mark, set } = this.#views.add(kind, document, edits);
    if (before && document) return { text: changedText(before, set), mark, isPart: true };
    return { text: await textOf(kind, document), mark };
  }

  /**
   * Reads the same document as load but registers no view, so there is no mark to save against.
   */
  async peek(kind: SyncKind): Promise<string | null> {
    await this.#started.promise;
    return textOf(kind, this.#page.now(kind).document);
  }

  save(kind: SyncKind, text: string, mark?: string, save?: SaveNumber): Promise<SaveAnswer> {
    const saved = this.#save(kind, text, mark, save);
    // #quiet waits for settled, which ends whether the save succeeds or fails and then takes
    // itself out of the set. The caller gets the original promise, so a failure still reaches it.
    const settled = saved
      .catch(() => {}) // the caller has the failure
      .then(() => {
        this.#saving.delete(settled);
      });
    this.#saving.add(settled);
    return saved;
  }

  async #save(kind: SyncKind, text: string, mark?: string, save?: SaveNumber): Promise<SaveAnswer> {
    await this.#started.promise;
    if (kind === 'weldlog') await this.#loadTanks();
    const edits = this.#page.take(kind, text, mark, save);
    // take answers with a string when it refuses, such as 'stale', and then nothing is posted.
    // post isn't wrapped in #serial here, because the outbox was given that queue itself.
    return typeof edits === 'string' ? { refusal: edits } : this.#outbox.post(edits);
  }

  localFor(kind: SyncKind): Stored {
    return this.#local.of(kind);
  }

  resolveConflict(id: string, choice: 'mine' | 'theirs'): Promise<LanAnswer> {
    return this.#serial(() => this.#outbox.resolve(id, choice));
  }

  resend(): Promise<{ sent: number; error?: string }> {
    return this.#serial(() => this.#outbox.resend());
  }

  discardUnsent(): Promise<void> {
    // Fixed before the job waits for its turn, so batches that come to be held meanwhile are not
    // among those handed to discard.
    const seen = this.#lists.unsent;
    return this.#serial(() => this.#outbox.discard(seen));
  }

  registerAttachment(ref: string, sha256: string, size: number): Promise<void> {
    return this.#serial(() => this.#files.register(ref, sha256, size));
  }

  removeAttachment(ref: string): Promise<void> {
    return this.#serial(() => this.#files.remove(ref));
  }

  restoreAttachment(ref: string): Promise<void> {
    return this.#serial(() => this.#files.restore(ref));
  }

  attachmentPath(ref: string): Promise<string | null> {
    return this.#files.path(ref);
  }

  /**
   * Plans against the copy, then works in stages: files, new records, and last the conflicts that
   * the plan itself found. A preview ends after the plan and needs no connection.
   */
  async importLocal(
    documents: Partial<Record<SyncKind, string>>,
    preview: boolean,
    fileOf = async (_: string): Promise<string | null> => null,
  ): Promise<ImportCounts> {
    const { now = Date.now } = this.#options;
    const plan = await this.#serial(async () => planImport(documents, this.#copy, now()));
    if (preview) return plan.counts;
    if (!this.#connection.isOnline) throw new Error('Sunucuya bağlı değil.');
    demandRights(plan.added, this.#connection.now.me);
    // The files come first: when the connection fails on the way, nothing else was sent.
    await this.#serial(() => this.#files.takeOver(plan.attachments, fileOf));
    await this.#loadTanks();
    await this.#outbox.post(plan.added);
    // Sending may add conflicts of its own, so the list is read only after the queue has settled.
    await this.idle();
    const { conflicts } = this.#lists;
    const listed = new Set(conflicts.map(({ rk }) => rk));
    // With conflicts on x and y planned and x already listed, only y is added. It is signed with
    // the author, by whom the lists tell own conflicts from those of others.
    const more = plan.conflicts.filter(({ rk }) => !listed.has(rk)).map((one) => ({ ...one, ...this.#author }));
    if (more.length > 0) this.#lists.conflicts = [...conflicts, ...more];
    await this.#lists.secure();
    return plan.counts;
  }
}

const textOf = async (kind: SyncKind, document: Stored | undefined): Promise<string | null> =>
  document ? unhurried(documentText(kind, document)) : null;
