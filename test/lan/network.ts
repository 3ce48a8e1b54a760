// Computers with cables of their own for a test: network namespaces of Linux, joined by a switch in another one.
import { type ChildProcess, execFileSync, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { createInterface } from 'node:readline';

const ip = (...args: string[]) => execFileSync('ip', args, { stdio: ['ignore', 'pipe', 'pipe'] });

/** False without the rights, or on another system: such a test has to be skipped. */
export function mayOpenNetwork(): boolean {
  const name = `trivane-try-${process.pid}`;
  try {
    ip('netns', 'add', name);
    ip('netns', 'del', name);
    return true;
  } catch {
    console.log('Skipped: this test needs network namespaces, which only root may make on Linux.');
    return false;
  }
}

export class Network {
  static #count = 0;
  readonly #name = `trivane-${process.pid}-${++Network.#count}`;
  readonly #computers: string[] = [];
  readonly #programs = new Set<ChildProcess>();
  /** The folder of programs that are killed, which can't tidy up. */
  readonly #leftovers = mkdtempSync(path.join(tmpdir(), 'trivane-network-'));

  constructor() {
    ip('netns', 'add', this.#name);
    ip('-n', this.#name, 'link', 'add', 'switch', 'type', 'bridge');
    ip('-n', this.#name, 'link', 'set', 'switch', 'up');
  }

  /** With the addresses that it has, such as "10.0.0.1/24". */
  computer(...addresses: string[]) {
    const name = `${this.#name}-${this.#computers.length + 1}`;
    const cable = `cable${this.#computers.length + 1}`;
    ip('netns', 'add', name);
    this.#computers.push(name);
    ip('-n', this.#name, 'link', 'add', cable, 'type', 'veth', 'peer', 'name', 'eth0', 'netns', name);
    ip('-n', this.#name, 'link', 'set', cable, 'master', 'switch', 'up');
    for (const address of addresses) ip('-n', name, 'address', 'add', address, 'broadcast', '+', 'dev', 'eth0');
    for (const device of ['lo', 'eth0']) ip('-n', name, 'link', 'set', device, 'up');
    ip('-n', name, 'route', 'add', 'default', 'dev', 'eth0');
    return {
      /** Starts a program there. */
      start: (program: string, args: string[], env: NodeJS.ProcessEnv = {}) => {
        const child = spawn('ip', ['netns', 'exec', name, program, ...args], {
          env: { ...process.env, TMPDIR: this.#leftovers, ...env },
          stdio: ['ignore', 'pipe', 'inherit', 'ipc'],
        });
        this.#programs.add(child);
        return child;
      },
      unplug: () => void ip('-n', this.#name, 'link', 'set', cable, 'down'),
      plug: () => void ip('-n', this.#name, 'link', 'set', cable, 'up'),
    };
  }

  /** Ends its programs, too. */
  async end(): Promise<void> {
    for (const program of this.#programs) {
      if (program.exitCode !== null || program.signalCode !== null) continue;
      program.kill('SIGKILL');
      await once(program, 'exit');
    }
    for (const name of [...this.#computers, this.#name]) ip('netns', 'del', name);
    rmSync(this.#leftovers, { recursive: true });
  }
}

/** What the program says, line by line. */
export const linesOf = (program: ChildProcess): AsyncIterator<string> => {
  if (!program.stdout) throw new Error('Nothing to read.');
  return createInterface({ input: program.stdout })[Symbol.asyncIterator]();
};
