import { readSettings, writeSettings } from '#backend/files/settingsFile.ts';
import { Turns } from '#backend/files/turns.ts';
import { DEFAULT_SERVER_URL, type LibraryConfig } from '#bridge/library.ts';
import { normalizeConfig, sanitizeConfigUpdate } from './libraryConfig.ts';

/** The configuration of the drawing library: read once, and changed only here. */
export class LibrarySettings {
  /** The folders that were chosen or set in this run: the user may go back to them. */
  readonly pickedFolders = new Set<string>();
  readonly #file: string;
  readonly #changes = new Turns<never, never>();
  #config: Promise<LibraryConfig> | null = null;

  constructor(file: string) {
    this.#file = file;
  }

  /** Fails while the file can't be read; the next call tries again. */
  getConfig(): Promise<LibraryConfig> {
    this.#config ??= readSettings(this.#file).then(
      ({ values }) => normalizeConfig(values),
      (error) => {
        this.#config = null;
        throw error;
      },
    );
    return this.#config;
  }

  setConfig(next: unknown): Promise<LibraryConfig> {
    return this.#changes.take(this.#file, async () => {
      const before = await this.getConfig();
      const config = sanitizeConfigUpdate(before, next, this.pickedFolders);
      await writeSettings(this.#file, config, 2);
      this.#config = Promise.resolve(config);
      if (before.folderPath) this.pickedFolders.add(before.folderPath);
      return config;
    });
  }

  /** The server that the page may reach. */
  async configuredServerUrl(): Promise<string> {
    const config = await this.getConfig().catch(() => null);
    return config?.serverUrl || DEFAULT_SERVER_URL;
  }
}
