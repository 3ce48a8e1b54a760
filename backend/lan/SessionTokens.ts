// The sessions that this installation has begun. Only the operating system can read the tokens of those that outlive
// the run.
import { readSettings, writeSettings } from '#backend/files/settingsFile.ts';
import { Turns } from '#backend/files/turns.ts';
import { available, decrypt, encrypt } from '#backend/platform/secrets.ts';
import { textOf } from '#model/read.ts';

export class SessionTokens {
  readonly #file: string;
  /** The tokens of this run; null for a session that has ended. */
  readonly #known = new Map<string, string | null>();
  readonly #changes = new Turns<never, never>();

  constructor(file: string) {
    this.#file = file;
  }

  /** Null also for one that can't be read any more: the user signs in again. */
  async get(name: string): Promise<string | null> {
    const known = this.#known.get(name);
    if (known !== undefined) return known;
    try {
      const stored = (await readSettings(this.#file)).values[name];
      return stored === undefined ? null : await decrypt(Buffer.from(textOf(stored), 'base64'));
    } catch {
      return null;
    }
  }

  /** Without `stays` it is forgotten at the end of the run. */
  set(name: string, token: string | null, stays = false): Promise<void> {
    this.#known.set(name, token);
    const change = async () => {
      const { [name]: old, ...others } = (await readSettings(this.#file)).values;
      const isKept = token !== null && stays && (await available());
      if (!isKept && old === undefined) return;
      const next = isKept ? { [name]: Buffer.from(await encrypt(token)).toString('base64') } : {};
      await writeSettings(this.#file, { ...others, ...next }, 1);
    };
    // The session holds all the same; at worst the user signs in once more.
    return this.#changes.take(this.#file, change).catch((error) => console.error('[lan] oturum', error));
  }
}
