// All records in one file, so that a start need not read the whole journal.
import path from 'node:path';
import { writeAtomic } from '#backend/files/fileWriter.ts';
import { isFiniteNumber, isRecord } from '#model/read.ts';
import { migrateData, migrateRk } from '#model/sync/migrate.ts';
import { collOf } from '#model/sync/recordKeys.ts';
import { JsonBytes } from '../protocol/JsonBytes.ts';
import { type DayCopies, RECORDS_FILE } from './DayCopies.ts';
import type { Records, StoredRecord } from './Records.ts';
import { unhurried } from './unhurried.ts';

/**
 * Old keys and data are migrated on the way into memory; the file itself is not rewritten here.
 * Without a finite seq, records.seq keeps the value it had.
 */
export async function readSnapshot(copies: DayCopies, records: Records): Promise<void> {
  const { seq, records: stored } = await copies.read(RECORDS_FILE);
  if (isFiniteNumber(seq)) records.seq = seq;
  for (const [old, record] of Object.entries(isRecord(stored) ? stored : {})) {
    if (!isRecord(record) || !isRecord(record.d)) continue;
    const rk = migrateRk(old);
    // The new key comes first, because it decides by which collection the data is migrated.
    records.set(rk, { ...record, d: migrateData(collOf(rk), record.d) } as unknown as StoredRecord);
  }
}

/** The records are those of this moment, whatever changes while they are written. */
export async function writeSnapshot(folder: string, seq: number, records: [string, StoredRecord][]): Promise<void> {
  // The whole text is in memory before the writing begins.
  await writeAtomic(path.join(folder, RECORDS_FILE), await unhurried(bytesOf(seq, records)));
}

function* bytesOf(seq: number, records: [string, StoredRecord][]): Generator<void, Buffer> {
  const json = new JsonBytes();
  json.text(`{"seq":${seq},"records":{`);
  let before = '';
  for (const [rk, { d, ...state }] of records) {
    json.text(`${before}${JSON.stringify(rk)}:{"d":`);
    json.record(d);
    // The state loses its opening brace and so continues the object begun with d: {"rev":2} ends
    // up as {"d":{...},"rev":2}. An empty state would leave a comma before the brace.
    json.text(`,${JSON.stringify(state).slice(1)}`);
    before = ',';
    // Between two records the caller may let other work run.
    yield;
  }
  json.text('}}');
  return json.take();
}
