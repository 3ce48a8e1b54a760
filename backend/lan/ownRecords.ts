// The record files of a computer that joins a server, or becomes one.
import { stat } from 'node:fs/promises';
import path from 'node:path';
import type { DataService } from '#backend/data/DataService.ts';
import { loadOwn } from '#backend/data/recordChannels.ts';
import { exists } from '#backend/files/missingFile.ts';
import { timeStamp } from '#backend/files/timeStamp.ts';
import { copyVerified } from '#backend/files/verifiedCopy.ts';
import { DATA_KINDS } from '#bridge/records.ts';
import { SYNC_KINDS, type SyncKind } from '#model/sync/schema.ts';

/** Characters of the longest file without a record. */
const EMPTY = 40;

export type OwnRecords = Partial<Record<SyncKind, string>>;

/** The record files that hold any records. */
export async function ownRecords(data: DataService): Promise<OwnRecords> {
  const store = await data.realDataStore();
  const found: OwnRecords = {};
  for (const kind of SYNC_KINDS) {
    const text = await loadOwn(data, store, kind);
    if (text !== null && text.length > EMPTY) found[kind] = text;
  }
  return found;
}

/** Whether any records were written since then. The records of an older version lie elsewhere, and were not. */
export async function hasOwnSince(data: DataService, since: Date): Promise<boolean> {
  const store = await data.realDataStore();
  const isNewer = (kind: SyncKind) =>
    stat(store.file(kind)).then(
      ({ size, mtime }) => size > EMPTY && mtime > since,
      () => false,
    );
  return (await Promise.all(SYNC_KINDS.map(isNewer))).includes(true);
}

/** Puts those of an older version, which are read where they lie, into the data root. Answers which. */
export async function settleRecords(data: DataService): Promise<SyncKind[]> {
  const store = await data.realDataStore();
  const settled: SyncKind[] = [];
  for (const kind of SYNC_KINDS) {
    if (await exists(store.file(kind))) continue;
    const text = await loadOwn(data, store, kind);
    if (text === null) continue;
    await store.write(kind, text);
    settled.push(kind);
  }
  return settled;
}

/** Answers the folder of the copies. */
export async function backUpRecords(data: DataService): Promise<string> {
  const store = await data.realDataStore();
  const folder = path.join(store.backupDir, `lan-oncesi-${timeStamp(store.now())}`);
  for (const kind of DATA_KINDS) {
    const file = store.file(kind);
    const name = path.basename(file);
    if (!(await exists(file))) continue;
    await copyVerified(file, path.join(folder, name), true).catch((cause) => {
      throw new Error(`Yerel veri yedeği doğrulanamadı: ${name}`, { cause });
    });
  }
  return folder;
}
