// What waits here of people who may never sign in here again. An administrator sees it, sends it on their behalf, or gives
// it up.
import type { LanAnswer, OthersChange, OthersWaiting } from '#bridge/lan.ts';
import { inBoth } from '#model/language.ts';
import { memberOf } from '#model/sync/merge.ts';
import { recordLabel } from '#model/sync/recordLabels.ts';
import { NOT_ADMIN } from '../accounts/adminChannels.ts';
import type { SyncTransport } from '../protocol/SyncTransport.ts';
import { shownConflict } from './Conflicts.ts';
import { type Author, type Edit, isTyped, type OpBatch, typedNames } from './edits.ts';
import { Outbox, type OutboxParts } from './Outbox.ts';
import { PageViews } from './PageViews.ts';
import type { WaitingLists } from './WaitingLists.ts';

export interface OthersEditsParts {
  transport: SyncTransport;
  /** Those of who works here. */
  outbox: OutboxParts;
}

/**
 * Holds no state of its own beyond its parts. Each action builds a short-lived Outbox over the
 * lists of one author, so another person's edits go through the same steps as one's own.
 */
export class OthersEdits {
  readonly #parts: OthersEditsParts;

  constructor(parts: OthersEditsParts) {
    this.#parts = parts;
  }

  async list(): Promise<OthersWaiting[]> {
    await this.#demandAdmin();
    const { lists: own } = this.#parts.outbox;
    return own.others.map((author) => {
      const lists = own.listsOf(author.by);
      return {
        by: author.by ?? '',
        name: author.author || author.by || '?', // older versions have noted no name
        changes: changesOf(lists.unsent),
        conflicts: lists.conflicts.map(shownConflict),
      };
    });
  }

  /**
   * The count takes in edits that the server answered with a conflict, as Outbox counts all that
   * need not be sent again. `error` is the last failure, or says that there is no connection.
   */
  async send(by: string): Promise<{ sent: number; error?: string }> {
    return this.#as(by, (outbox) => outbox.resend());
  }

  /**
   * Gives up what waits when the job runs, which may be more than an earlier `list` showed. Outbox
   * writes the unsent batches to a file before it drops them.
   */
  async discard(by: string): Promise<void> {
    return this.#as(by, (outbox, lists) => outbox.discard(lists.unsent, lists.conflicts));
  }

  async resolve(by: string, id: string, choice: 'mine' | 'theirs'): Promise<LanAnswer> {
    return this.#as(by, (outbox) => outbox.resolve(id, choice));
  }

  /**
   * Runs `work` as one serial job. It must not wait for `post` of this outbox, whose sending
   * queues behind this very job.
   */
  async #as<Answer>(by: string, work: (outbox: Outbox, lists: WaitingLists) => Promise<Answer>): Promise<Answer> {
    await this.#demandAdmin();
    const { transport, outbox: own } = this.#parts;
    return own.serial(() => {
      const author: Author = own.lists.others.find((one) => one.by === by) ?? { by };
      const name = author.author ?? '';
      const lists = own.lists.listsOf(by);
      const outbox = new Outbox({
        ...own,
        lists,
        isForOther: true,
        views: new PageViews(), // the page has never shown any of it
        author: () => author,
        // Outbox asks anew before each request. It gets the author's identity to compare with the
        // batch, but null once no administrator is signed in here, and then the batch is held
        // instead of sent.
        user: () => (own.user()?.admin ? { userId: by, username: by, name, admin: false } : null),
        send: (ops) => transport.opsFor({ by, name }, ops),
      });
      return work(outbox, lists);
    });
  }

  /** As the server sees it now. */
  async #demandAdmin(): Promise<void> {
    const { admin } = await this.#parts.transport.me();
    if (!admin) throw new Error(NOT_ADMIN);
  }
}

/** What becomes of each record, by all that was typed into it. */
function changesOf(batches: readonly OpBatch[]): OthersChange[] {
  const edits = batches.flatMap(({ ops, at }) => ops.map((edit) => ({ edit, at })));
  const typed = edits.filter(({ edit }) => isTyped(edit)); // the project's edit time goes along with a weld
  // When nothing was typed at all, the untyped edits are listed, so that the batch does not look
  // empty.
  const byRecord = Map.groupBy(typed.length > 0 ? typed : edits, ({ edit }) => edit.rk);
  return [...byRecord].flatMap(([rk, all]) => {
    const [first, last] = [all[0]?.edit, all.at(-1)];
    // Added and deleted again while waiting: the first edit has no `from`, the last no `mine`, and
    // nothing is left to show.
    if (!first || !last || (!first.from && !last.edit.mine)) return [];
    const record = last.edit.mine ?? last.edit.from;
    return {
      rk,
      label: inBoth((lang) => recordLabel(rk, record, lang)),
      act: last.edit.mine ? (first.from ? 'edit' : 'add') : 'delete',
      at: last.at,
      fields: last.edit.mine ? fieldsOf(all.map(({ edit }) => edit)) : [],
    };
  });
}

/**
 * Joins the edits of one record, oldest first: `before` stays that of the first edit that names
 * the field, `after` is that of the last. A field typed from 1 to 2 and then to 3 is shown as 1
 * and 3.
 */
function fieldsOf(edits: readonly Edit[]): OthersChange['fields'] {
  const fields = new Map<string, OthersChange['fields'][number]>();
  for (const edit of edits) {
    for (const name of typedNames(edit)) {
      const { before } = fields.get(name) ?? { before: memberOf(edit.from, name) };
      fields.set(name, { name, before, after: memberOf(edit.mine, name) });
    }
  }
  return [...fields.values()];
}
