// Who has a record open, and which records one device holds for itself. Both end by themselves.
import type { LockAction, LockAnswer, PresenceEntry, SoftLock } from '#bridge/lan.ts';
import { collOf } from '#model/sync/recordKeys.ts';
import { COLL_KIND } from '#model/sync/schema.ts';
import type { EngineEvent, SyncActor } from './Engine.ts';

/**
 * Keeps in memory which record each device has open and which device holds a lock on a record. No
 * timer runs: what is too old is removed when a list is next read, so a lapse alone is not
 * announced. Changes are told to others as the whole current list, and a takeover goes to the
 * audit as well.
 */
const PRESENCE_TTL = 90_000; // ms
const LOCK_TTL = 10 * 60_000; // ms
/** The most locks of one device: everybody is told of every lock. */
const MOST_LOCKS = 20;

const isKnownKey = (rk: unknown): rk is string =>
  typeof rk === 'string' && rk.length <= 600 && COLL_KIND.has(collOf(rk));

export class Presence {
  readonly #emit: (event: EngineEvent) => void;
  readonly #audit: (type: string, detail: object) => void;
  readonly #now: () => number;
  /** The people who are there, by device. */
  readonly #entries = new Map<string, PresenceEntry>();
  /** The locks by record. */
  readonly #locks = new Map<string, SoftLock>();

  constructor(emit: (event: EngineEvent) => void, audit: (type: string, detail: object) => void, now: () => number) {
    this.#emit = emit;
    this.#audit = audit;
    this.#now = now;
  }

  set({ deviceId, user }: SyncActor, rk: string | null): void {
    // Each call renews the time, so a device has to repeat it within 90 seconds to stay listed.
    // Null or an unknown key removes it.
    if (isKnownKey(rk)) this.#entries.set(deviceId, { rk, user, deviceId, at: this.#time() });
    else this.#entries.delete(deviceId);
    this.#tellEntries();
  }

  list(): PresenceEntry[] {
    for (const [deviceId, { at }] of this.#entries)
      if (this.#now() - Date.parse(at) > PRESENCE_TTL) this.#entries.delete(deviceId);
    return [...this.#entries.values()];
  }

  drop(deviceId: string): void {
    if (this.#entries.delete(deviceId)) this.#tellEntries();
  }

  lock({ deviceId, user }: SyncActor, rk: string, action: LockAction): LockAnswer {
    if (!isKnownKey(rk)) return { ok: false };
    // Goes through lockList() so that a lapsed lock stops nobody.
    const held = this.lockList().find((lock) => lock.rk === rk);
    const isOther = held !== undefined && held.deviceId !== deviceId;
    if (isOther && action !== 'takeover') return { ok: false, held };
    // Another device's lock was turned away above, so a release only ends one's own.
    if (action === 'release') this.#locks.delete(rk);
    else {
      // Renewing keeps the start and moves the end; a takeover starts anew.
      const since = held && !isOther ? held.since : this.#time();
      this.#locks.set(rk, { rk, user, deviceId, since, until: this.#time(LOCK_TTL) });
      const own = this.lockList().filter((lock) => lock.deviceId === deviceId && lock.rk !== rk);
      // With 20 others besides this one, the first in the map goes, leaving 20. Renewing does not
      // move a lock back in that order.
      if (own[0] && own.length >= MOST_LOCKS) this.#locks.delete(own[0].rk);
      if (isOther) this.#audit('lock.takeover', { rk, from: held.user, by: user, deviceId });
    }
    this.#tellLocks();
    return { ok: true };
  }

  lockList(): SoftLock[] {
    // An end equal to the present moment still counts as held.
    for (const [rk, { until }] of this.#locks) if (Date.parse(until) < this.#now()) this.#locks.delete(rk);
    return [...this.#locks.values()];
  }

  dropLocks(deviceId: string): void {
    const own = this.lockList().filter((lock) => lock.deviceId === deviceId);
    for (const { rk } of own) this.#locks.delete(rk);
    // Silent when the device held nothing.
    if (own.length > 0) this.#tellLocks();
  }

  #tellEntries(): void {
    this.#emit({ type: 'presence', list: this.list() });
  }

  #tellLocks(): void {
    this.#emit({ type: 'locks', list: this.lockList() });
  }

  #time(later = 0): string {
    return new Date(this.#now() + later).toISOString();
  }
}
