// The record files as the page gets them, and what its saves have changed.
import type { SaveNumber, SaveRefusal } from '#bridge/records.ts';
import type { Stored } from '#model/read.ts';
import { assemble } from '#model/sync/assemble.ts';
import { diffRecord } from '#model/sync/change.ts';
import { type ChangedRecords, readChanged, withChanged } from '#model/sync/changedText.ts';
import { pickLocal } from '#model/sync/localFields.ts';
import { ROOT_KEY, rkOf } from '#model/sync/recordKeys.ts';
import { SCHEMA, type SyncKind } from '#model/sync/schema.ts';
import type { RecordSet } from '#model/sync/split.ts';
import { splitString } from '#model/sync/splitString.ts';
import { graftUnknown, type KnownKeys, knownKeys } from '#model/sync/unknownFields.ts';
import { lotIdOf } from '../engine/lotIdOf.ts';
import { applied, type Edit, editsBetween, fileOf } from './edits.ts';
import type { LocalFields } from './LocalFields.ts';
import type { PageViews } from './PageViews.ts';
import type { RecordCopy } from './RecordCopy.ts';

export interface PageRecordsParts {
  copy: RecordCopy;
  views: PageViews;
  local: LocalFields;
  /** What the user has typed and the server does not have, in its order. */
  typed(): Iterable<Edit>;
  /** Whether the edits name seams by keys that are others by now. `shown`: what their user saw. */
  isOutdated(edits: readonly Edit[], shown: RecordSet): boolean;
  /** The server knows fields that this version of the application has never seen. */
  isServerNewer(): boolean;
}

export class PageRecords {
  readonly #parts: PageRecordsParts;
  readonly #known: KnownKeys = new Map();

  constructor(parts: PageRecordsParts) {
    this.#parts = parts;
  }

  /** The server's records with all that the user has typed since. Answers the last edit of each record, too. */
  now(kind: SyncKind): { document: Stored | undefined; edits: Map<string, string> } {
    const { copy, local, typed } = this.#parts;
    const set: RecordSet = copy.setOf(kind);
    const edits = new Map<string, string>();
    for (const edit of typed()) {
      if (fileOf(edit.rk) !== kind) continue;
      const record = applied(edit, set.get(edit.rk));
      if (record) set.set(edit.rk, record);
      else set.delete(edit.rk);
      if (record || !edit.mine) edits.set(edit.rk, edit.opId);
      else edits.delete(edit.rk); // somebody has deleted the record
    }
    return { document: assemble(kind, set, local.of(kind)), edits };
  }

  /** The files in which the page does not show what it would get now. */
  staleKinds(rks: Iterable<string>): Set<SyncKind> {
    const { copy, views } = this.#parts;
    const typed = Map.groupBy(this.#parts.typed(), ({ rk }) => rk);
    const kinds = new Set<SyncKind>();
    for (const rk of rks) {
      const kind = fileOf(rk);
      if (!kind || kinds.has(kind)) continue;
      let record = copy.get(rk)?.d;
      for (const edit of typed.get(rk) ?? []) record = applied(edit, record);
      const shown = views.newest(kind);
      if (!shown || diffRecord(rk, shown.set.get(rk), record, kind)) kinds.add(kind);
    }
    return kinds;
  }

  /** What the page has changed since the load that it names, or since its last save. */
  take(kind: SyncKind, text: string, mark?: string, save?: SaveNumber): Edit[] | NonNullable<SaveRefusal> {
    const view = this.#parts.views.find(kind, mark);
    if (!view) return 'stale';
    const isPart = save?.since !== undefined;
    // Fields that only the server knows are told from removed ones by all that the page has.
    if (isPart && (view.save !== save.since || this.#parts.isServerNewer())) return 'part';
    const { edits, set } = isPart ? this.#takePart(kind, text, view.set) : this.#takeWhole(kind, text, view.set);
    if (this.#parts.isOutdated(edits, view.set)) return 'stale';
    for (const edit of edits) {
      edit.after = view.edits.get(edit.rk);
      edit.strays = view.strays;
      if (hasNewLot(edit, view.set)) edit.newLot = true;
      view.edits.set(edit.rk, edit.opId);
    }
    view.set = set;
    view.save = save?.number;
    return edits;
  }

  #takeWhole(kind: SyncKind, text: string, shown: RecordSet): { edits: Edit[]; set: RecordSet } {
    const page = splitString(kind, text);
    if (!page) throw new Error('Geçersiz belge.');
    this.#parts.local.keep(kind, page.local);
    return editsBetween(kind, shown, this.#withUnknown(shown, page.set));
  }

  /** The text holds only the records that have changed. */
  #takePart(kind: SyncKind, text: string, shown: RecordSet): { edits: Edit[]; set: RecordSet } {
    const changed = readChanged(text);
    const root = changed.get(rkOf(SCHEMA[kind].coll, ROOT_KEY));
    if (root) this.#parts.local.keep(kind, pickLocal(SCHEMA[kind], root));
    const keys = [...changed.keys()];
    const pick = (from: ChangedRecords): RecordSet => new Map(keys.flatMap((rk) => entryOf(rk, from.get(rk))));
    const { edits, set } = editsBetween(kind, pick(shown), pick(changed));
    return { edits, set: withChanged(shown, new Map(keys.map((rk) => [rk, set.get(rk) ?? null]))) };
  }

  #withUnknown(shown: RecordSet, mine: RecordSet): RecordSet {
    return this.#parts.isServerNewer() ? graftUnknown(shown, mine, knownKeys(mine, this.#known)) : mine;
  }
}

const entryOf = (rk: string, record: Stored | null | undefined): [string, Stored][] => (record ? [[rk, record]] : []);

/** The lot of no inspection that the page showed: the server may have given its number to another one. */
export function hasNewLot({ rk, from, mine }: Edit, shown: RecordSet): boolean {
  const lot = lotIdOf(mine);
  if (!rk.startsWith('in.record|') || lot === undefined || lot === lotIdOf(from)) return false;
  return ![...shown.values()].some((record) => lotIdOf(record) === lot);
}
