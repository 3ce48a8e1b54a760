import type { Stored } from '#model/read.ts';

/** A record as the LAN server hands it out. */
export interface WireRecord {
  rk: string;
  /** The record's data; of a deleted record those before it went, unless it was written again since. */
  d: Stored;
  /** From 1 on, one more with every change of the record. */
  rev: number;
  /** The server's number of that change. */
  seq: number;
  /** Its ISO time. */
  at: string;
  by: { deviceId: string; user: string };
  deleted?: true;
}
