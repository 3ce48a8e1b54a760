// Edits with which the page is at odds until it has loaded anew: it still shows those that were given up, and does not
// show yet those for which a conflict was decided. Its user may type on meanwhile, and meets nobody but himself there.
import { deepEqual } from '#model/deepEqual.ts';
import { isRecord, type Stored } from '#model/read.ts';
import { idListOf } from '#model/sync/idList.ts';
import { memberOf } from '#model/sync/merge.ts';
import type { OpResult } from '../protocol/ops.ts';
import { applied, changeOf, type Edit, type OpBatch } from './edits.ts';

interface Text {
  /** The record as the page shows it after an edit, and as it is without what was given up. */
  page: Stored | null;
  real: Stored | null;
  givenUp: readonly Edit[];
}

type Texts = Map<string, Text>;

export class Strays {
  /** The edits of which the server may know more than the page, in the order in which that was noticed. */
  readonly #unseen: Edit[] = [];
  /** They were given up while nobody knew whether the server has them. */
  #lost: Edit[] = [];
  /** The texts by the id of the edit. */
  readonly #texts: Texts = new Map();

  get count(): number {
    return this.#unseen.length;
  }

  /** A conflict was decided for them. */
  decide(edits: readonly Edit[]): void {
    this.#unseen.push(...edits);
  }

  lose(edits: readonly Edit[]): void {
    this.#lost.push(...edits);
  }

  /** The copy holds all that the server has: what the page loads from now on shows it. */
  caughtUp(): void {
    this.decide(this.#lost);
    this.#lost = [];
  }

  /** Nobody sends them any more. What was typed on top of them, in the other batches, starts from the text without them. */
  giveUp(edits: readonly Edit[], others: readonly OpBatch[]): void {
    const texts: Texts = new Map();
    for (const edit of edits) {
      const givenUp = [...(texts.get(edit.after ?? '')?.givenUp ?? []), edit];
      texts.set(edit.opId, { page: edit.mine, real: regrown(edit, texts).from, givenUp });
    }
    for (const batch of others) batch.ops = withoutTexts(batch.ops, texts);
    for (const [id, text] of texts) {
      const { page = text.page, givenUp = [] } = this.#texts.get(id) ?? {};
      this.#texts.set(id, { page, real: text.real, givenUp: [...givenUp, ...text.givenUp] });
    }
  }

  /** The same for what the page saves next. */
  without(edits: readonly Edit[]): Edit[] {
    return withoutTexts(edits, this.#texts);
  }

  /** Where the server has refused the edit only because of what its own user has typed, it starts from that text. */
  regrown(edit: Edit, { record, conflictKind, conflicts = [] }: OpResult): Edit | undefined {
    const { rk, from, after = '', strays = 0 } = edit;
    if (!record || record.deleted) return undefined;
    const unseen = [...this.#unseen.slice(strays), ...this.#lost].filter((one) => one.rk === rk);
    const givenUp = this.#texts.get(after)?.givenUp ?? [];
    const made = unseen.find((one) => !one.from)?.mine;
    if (!from && made) return { ...edit, from: made }; // the server has the new record all the same
    /** Whether one of these edits has made or replaced the value. */
    const isOwn = (path: readonly string[], value: unknown) =>
      [...unseen, ...givenUp].some((one) => {
        const [old, typed] = [valueAt(one.from, path), valueAt(one.mine, path)];
        return !deepEqual(old, typed) && (deepEqual(typed, value) || (givenUp.includes(one) && deepEqual(old, value)));
      });
    if (conflictKind !== 'modified') {
      const own = conflicts.filter(({ path, theirs }) => isOwn(path, theirs));
      const next = own.reduce((text, { path, theirs }) => withValue(text, path, theirs) as Stored, from ?? {});
      return own.length > 0 && !deepEqual(next, from) ? { ...edit, from: next } : undefined;
    }
    const change = from && changeOf({ rk, from, mine: record.d });
    const names = change ? [...Object.keys(change.set), ...change.unset] : [];
    const isAll = names.length > 0 && names.every((name) => isOwn([name], record.d[name]));
    return isAll ? { ...edit, from: record.d } : undefined;
  }
}

function valueAt(node: unknown, path: readonly string[]): unknown {
  let value = node;
  for (const name of path) {
    value = isRecord(value) ? memberOf(value, name) : idListOf(value)?.get(name.slice(1, -1));
  }
  return value;
}

function withValue(node: unknown, [name, ...below]: readonly string[], value: unknown): unknown {
  if (name === undefined) return value;
  const list = idListOf(node);
  const members: Map<string, unknown> = list ?? new Map(Object.entries(isRecord(node) ? node : {}));
  const key = list ? name.slice(1, -1) : name;
  const next = withValue(members.get(key), below, value);
  const others = [...members].filter(([other]) => other !== key || next !== undefined);
  const changed = new Map(next === undefined ? others : [...others, [key, next]]);
  return list ? [...changed.values()] : Object.fromEntries(changed);
}

function withoutTexts(edits: readonly Edit[], texts: Texts): Edit[] {
  const next = edits.map((edit) => regrown(edit, texts));
  return next.filter((edit, place) => edit === edits[place] || changeOf(edit));
}

function regrown(edit: Edit, texts: Texts): Edit {
  const under = texts.get(edit.after ?? '');
  if (!under) return edit;
  const from = applied({ ...edit, from: under.page, mine: under.real }, edit.from ?? undefined) ?? null;
  const mine = edit.mine && (applied(edit, from ?? undefined) ?? edit.mine);
  texts.set(edit.opId, { page: edit.mine, real: mine, givenUp: under.givenUp });
  return { ...edit, from, mine };
}
