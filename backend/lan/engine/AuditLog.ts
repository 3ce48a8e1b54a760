// What concerns security, line by line; and for administrators one list of that and of all changes.
import path from 'node:path';
import { appendLines, readLastLines } from '#backend/files/lineFile.ts';
import type { AuditItem } from '#bridge/lanAdmin.ts';
import { isRecord, textOf } from '#model/read.ts';
import { matches } from '#model/search.ts';
import { EDIT_TIME } from '#model/sync/mergeRules.ts';
import type { JournalEntry } from './Engine.ts';

export interface AuditFilter {
  /** Part of the name. */
  user?: string;
  deviceId?: string;
  rk?: string;
}

export class AuditLog {
  readonly #file: string;
  readonly #now: () => number;
  #lines: string[] = [];
  #last: Promise<void> = Promise.resolve();

  constructor(folder: string, now: () => number) {
    this.#file = path.join(folder, 'denetim.jsonl');
    this.#now = now;
  }

  /** Lines that wait share one write. Nothing else fails when it does. */
  add(type: string, detail: object): void {
    this.#lines.push(JSON.stringify({ at: new Date(this.#now()).toISOString(), type, ...detail }));
    if (this.#lines.length > 1) return;
    this.#last = this.#last.then(() => appendLines(this.#file, this.#lines.splice(0))).catch(() => {});
  }

  async flush(): Promise<void> {
    await this.#last;
  }

  /** Newest first. */
  async list(journal: readonly JournalEntry[], limit = 300, filter: AuditFilter = {}): Promise<AuditItem[]> {
    await this.flush();
    const lines = await readLastLines(this.#file, 2 * limit);
    const changes = journal.filter((entry) => !isEditTime(entry)).slice(-2 * limit);
    const items = [...changes.map(changeItem), ...lines.flatMap(lineItem)];
    return items
      .filter(({ user }) => matches(filter.user ?? '', user))
      .filter(({ deviceId, rk }) => deviceId === (filter.deviceId ?? deviceId) && rk === (filter.rk ?? rk))
      .sort((a, b) => (a.at < b.at ? 1 : a.at > b.at ? -1 : 0))
      .slice(0, limit);
  }
}

/** A project notes when something in it was edited. That edit has an entry of its own. */
function isEditTime({ chg, deleted, rev }: JournalEntry): boolean {
  const [name, ...others] = Object.keys(chg);
  return name === EDIT_TIME && others.length === 0 && !deleted && rev > 1;
}

function changeItem({ at, rk, rev, seq, deleted, by, chg, note }: JournalEntry): AuditItem {
  const type = deleted ? 'sil' : rev === 1 ? 'ekle' : 'düzenle';
  return { at, type, ...by, rk, detail: { rev, seq, chg: Object.keys(chg), ...(note && { note }) } };
}

function lineItem(line: string): AuditItem[] {
  try {
    const detail: unknown = JSON.parse(line);
    if (!isRecord(detail)) return [];
    const [at, type, deviceId, rk] = [detail.at, detail.type, detail.deviceId, detail.rk].map(textOf);
    // Who acted; "username" may also be the one to whom an administrator has done it.
    const user = [detail.user, detail.by, detail.username].map(textOf).find((name) => name !== '') ?? '';
    return [{ at: at ?? '', type: type ?? '', user, deviceId: deviceId ?? '', rk: rk ?? '', detail }];
  } catch {
    return []; // damaged
  }
}
