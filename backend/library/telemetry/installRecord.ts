// What the application remembers of its own installation, in "install.json".
import { randomBytes, randomUUID } from 'node:crypto';
import type { HeartbeatPayload, SendAttempt } from '#bridge/telemetry.ts';
import { isDay } from '#model/days.ts';
import { isRecord, type Stored, textOf } from '#model/read.ts';
import { idBy, numberOr, optionalText, type Reader, type RecordOf, record, text } from '#model/record.ts';

const LETTERS = 'abcdefghijklmnopqrstuvwxyz0123456789';
export const newRecordId = (): string => [...randomBytes(15)].map((byte) => LETTERS[byte % 36]).join('');

const flag: Reader<boolean | undefined> = (stored) => (stored === undefined ? undefined : Boolean(stored));
const as =
  <Type extends object>(): Reader<Type | undefined> =>
  (stored) =>
    isRecord(stored) ? (stored as Type) : undefined;

const installRecord = record({
  id: idBy(randomUUID),
  /** The id of its record on the server. */
  recordId: (stored) => (/^[a-z\d]{15}$/.test(textOf(stored)) ? textOf(stored) : newRecordId()),
  firstSeen: text,
  opens: numberOr(0),
  /** The user has switched the reports off. */
  optOut: flag,
  noticeShown: flag,
  /** The server has the record. */
  registered: flag,
  lastHeartbeatDay: optionalText,
  activeDays: (stored) => (Array.isArray(stored) ? stored.map(textOf).filter(isDay) : undefined),
  lastHeartbeat: as<HeartbeatPayload>(),
  lastAttempt: as<SendAttempt>(),
});
export interface InstallRecord extends RecordOf<typeof installRecord> {}

/** The record as this start of the application leaves it. */
export function nextOpening(stored: Stored, now: Date): InstallRecord {
  const install = installRecord(stored);
  const { firstSeen, opens } = install;
  return { ...install, firstSeen: firstSeen || now.toISOString(), opens: Math.max(0, opens) + 1 };
}
