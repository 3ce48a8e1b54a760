/*
 * Kills an engine in a child process again and again, and after each kill opens the same folder in
 * the test's own process to see what survived. The writers outlive the servers: each has one batch
 * under way at a time, and one whose fate is unknown goes to the next server unchanged. A writer
 * remembers its last confirmed value and its open one, and its records may hold nothing else. Each
 * engine must be gone before the next one opens the folder.
 */
import { type ChildProcess, fork } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { expect, onTestFinished, test } from 'vitest';
import { fillDisk, freeDisk, mountSmallDisk, unmountSmallDisk } from '../../../bench/torture/smallDisk.ts';
import type { OpResult, SyncOp } from '../protocol/ops.ts';
import { ALL, newRoot, openEngine } from './engine.fixture.ts';

const LIVES = 12;
const WRITERS = 6;

class Server {
  readonly #process: ChildProcess;
  readonly #waiting = new Map<number, (answer: Answer) => void>();
  #asked = 0;

  constructor(root: string) {
    const file = path.join(import.meta.dirname, 'crashProcess.fixture.ts');
    this.#process = fork(file, [root, path.join(root, 'Veri', 'lan')], {
      stdio: ['ignore', 'ignore', 'ignore', 'ipc'],
    });
    // The greeting 'open' is a string without an id, so it reaches no waiter.
    this.#process.on('message', ({ id, ...answer }: Answer & { id: number }) => this.#waiting.get(id)?.(answer));
    this.#process.once('exit', () => {
      // Answered waiters stay in the map: resolving a promise a second time does nothing.
      for (const answer of this.#waiting.values()) answer({ gone: true });
    });
  }

  opened = () => once(this.#process, 'message');

  ask(ops: SyncOp[]): Promise<Answer> {
    const id = this.#asked++;
    return new Promise((resolve) => {
      this.#waiting.set(id, resolve);
      // A question put after the exit is missed by the exit listener; the failed send settles it.
      this.#process.send({ id, ops }, (error) => error && resolve({ gone: true }));
    });
  }

  async kill(): Promise<void> {
    const ended = once(this.#process, 'exit');
    this.#process.kill('SIGKILL');
    await ended;
  }
}

interface Answer {
  results?: OpResult[];
  failure?: string;
  /** The process was killed: it may have been taken or not. */
  gone?: true;
}

/** One user, who always writes into two records at once. */
class Writer {
  readonly #keys: string[];
  #rev = 0;
  #saved = 0;
  /** Nobody has said what became of it. */
  #open: SyncOp[] | undefined;
  /** Its server was killed before it could answer. */
  #isUnknown = false;
  #next = 1;

  constructor(name: number) {
    this.#keys = ['a', 'b'].map((id) => `fd.session|${name}${id}`);
  }

  async write(server: Server): Promise<boolean> {
    // A batch sent again keeps its value: after a first write of 1, #next is 2, and 2 - 1 is 1
    // again.
    const value = this.#open ? this.#next - 1 : this.#next++;
    // Keeping the same opIds lets a later server recognise a batch that an earlier one had taken.
    this.#open ??= this.#keys.map((rk) => ({
      opId: randomUUID(),
      rk,
      action: 'put',
      baseRev: this.#rev,
      set: { id: rk.split('|')[1], value, fill: 'ğ'.repeat(500) },
    }));
    const { results, gone } = await server.ask(this.#open);
    if (gone) {
      this.#isUnknown = true;
      return false;
    }
    if (results) {
      expect(results.map(({ status }) => status)).toEqual(['ok', 'ok']);
      this.#rev = results[0]?.record?.rev ?? 0;
      this.#saved = value;
    } else if (this.#isUnknown) return true; // an earlier server may have taken it: it is sent again
    this.#open = undefined; // a failure means that nothing has changed
    this.#isUnknown = false;
    return true;
  }

  /** Its records hold what was answered, or what nobody has answered yet. */
  check(values: ReadonlyMap<string, unknown>): void {
    // With 3 saved and 4 open, a record may hold 3 or 4. Before the first save, 0 becomes
    // undefined: the record may be missing.
    const allowed = [this.#saved || undefined, ...(this.#open ? [this.#next - 1] : [])];
    for (const rk of this.#keys) expect(allowed).toContain(values.get(rk));
  }
}

test('an engine that is killed again and again, on a disk that is full now and then', async () => {
  const root = await newRoot();
  const isSmall = mountSmallDisk(root);
  if (isSmall) onTestFinished(() => void unmountSmallDisk(root));
  else console.warn('No small disk could be mounted: the engine is only killed.');
  const writers = Array.from({ length: WRITERS }, (_, name) => new Writer(name));
  for (let life = 0; life < LIVES; life++) {
    const server = new Server(root);
    await server.opened();
    const working = writers.map(async (writer) => {
      while (await writer.write(server));
    });
    await sleep(Math.random() * 150); // it is killed at any moment of its work
    // Runs in lives 1, 4, 7 and 10: the disk is freed before the kill in 1 and 7, but only after
    // it in 4 and 10.
    if (isSmall && life % 3 === 1) {
      await fillDisk(root, Math.random() * 50_000);
      await sleep(100);
      if (life % 2 === 1) await freeDisk(root);
      await sleep(50);
    }
    await server.kill();
    // Each writer stops once its batch is answered as gone; only then are its fields at rest for
    // the check.
    await Promise.all(working);
    if (isSmall) await freeDisk(root);

    const { engine } = await openEngine(root);
    const { records } = await engine.snapshot(ALL);
    const values = new Map(records.map(({ rk, d }) => [rk, d.value]));
    for (const writer of writers) writer.check(values);
    await engine.close();
  }
});
