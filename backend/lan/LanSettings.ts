import { chmod, writeFile } from 'node:fs/promises';
import { replaceFile } from '#backend/files/fileWriter.ts';
import { readSettings } from '#backend/files/settingsFile.ts';
import { Turns } from '#backend/files/turns.ts';
import type { Channel } from '#bridge/app.ts';
import { type LanConfig, readConfig } from './lanConfig.ts';

/** The secret of the device is in it. */
const OWNER_ONLY = 0o600;

/** The file of the LAN's configuration, and what it holds. */
export class LanSettings {
  readonly #file: string;
  readonly #changes = new Turns<never, never>();
  #now: LanConfig;
  /** Where the content lies that could not be read. */
  readonly damaged: string | undefined;

  private constructor(file: string, now: LanConfig, damaged: string | undefined) {
    this.#file = file;
    this.#now = now;
    this.damaged = damaged;
  }

  /** What it makes up, such as ids, is kept from the first start on. Fails while the file can't be read. */
  static async open(file: string, hostname: string, channel: Channel): Promise<LanSettings> {
    const { values, damaged } = await readSettings(file);
    await chmod(file, OWNER_ONLY).catch(() => {}); // before the first start there is no file
    const settings = new LanSettings(file, readConfig(values, hostname, channel), damaged?.copy);
    if (JSON.stringify(values) !== JSON.stringify(settings.now))
      await settings.set({}).catch((error) => console.error('[lan] ayarlar', error)); // on a full disk the next change does it
    return settings;
  }

  get now(): LanConfig {
    return this.#now;
  }

  /** Nothing has changed when this fails. */
  set(patch: Partial<LanConfig>): Promise<void> {
    return this.#changes.take(this.#file, async () => {
      const next = { ...this.#now, ...patch };
      const text = JSON.stringify(next, null, 1);
      await replaceFile(this.#file, (temporary) => writeFile(temporary, text, { mode: OWNER_ONLY }));
      this.#now = next;
    });
  }
}
