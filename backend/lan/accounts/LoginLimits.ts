// Guessing passwords takes too long to be worth it. All of this is forgotten at a restart.
import { Turns } from '#backend/files/turns.ts';
import { TokenBucket } from '../protocol/TokenBucket.ts';

const FREE_FAILURES = 4;
const FIRST_LOCK = 30_000; // ms
const LONGEST_LOCK = 1_800_000; // ms
const PER_MINUTE = 10;
/** Strangers who wait for a check of their password. Each takes about 50 ms. */
const MOST_WAITING = 20;

// Some attempts count apart, so that nobody in the network can lock a user out everywhere. A typed name has no capital letters.
/** At the server computer itself. */
export const atServer = (username: string): string => `YEREL ${username}`;
/** On the device on which this user was the last to sign in. */
export const onOwnDevice = (username: string, deviceId: string): string => `CIHAZ ${deviceId} ${username}`;

export class LoginLimits {
  readonly #now: () => number;
  /** Failed attempts by user name, also of names that do not exist. */
  readonly #failures = new Map<string, { count: number; until: number }>();
  readonly #attempts: TokenBucket;
  readonly #checks = new Turns<never, never>();
  #strangers = 0;

  constructor(now: () => number) {
    this.#now = now;
    this.#attempts = new TokenBucket(PER_MINUTE / 60, PER_MINUTE, now);
  }

  /** False when there were too many attempts from this address, or for this user. */
  mayTry(key: string): boolean {
    return this.#attempts.take(key);
  }

  /**
   * Undefined when the password was not looked at: behind the fifth failure nothing is learnt of it, however many are tried
   * at once. All strangers wait in one short line, because a check takes one of the few threads through which the server
   * also writes its files.
   */
  async check(username: string, isStranger: boolean, isRight: () => Promise<boolean>): Promise<boolean | undefined> {
    if (isStranger && this.#strangers >= MOST_WAITING) return undefined;
    if (isStranger) this.#strangers++;
    const checked = this.#checks.take(isStranger ? '' : username, async () => {
      if (this.lockedFor(username) > 0) return undefined;
      const answer = await isRight();
      if (!answer) this.fail(username);
      return answer;
    });
    return checked.finally(() => {
      if (isStranger) this.#strangers--;
    });
  }

  /** Until the name may be tried again, in ms. */
  lockedFor(username: string): number {
    return Math.max(0, (this.#failures.get(username)?.until ?? 0) - this.#now());
  }

  /** Failures count since the last sign-in, however long ago they were. */
  fail(username: string): void {
    const count = (this.#failures.get(username)?.count ?? 0) + 1;
    const lock = count > FREE_FAILURES ? Math.min(LONGEST_LOCK, FIRST_LOCK * 2 ** (count - FREE_FAILURES - 1)) : 0;
    this.#failures.set(username, { count, until: this.#now() + lock });
  }

  clear(username: string): void {
    this.#failures.delete(username);
  }

  /** Wherever the user has tried. */
  clearAll(username: string): void {
    for (const tried of this.#failures.keys()) {
      if (tried === username || tried.endsWith(` ${username}`)) this.#failures.delete(tried);
    }
  }
}
