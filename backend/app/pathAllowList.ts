import path from 'node:path';

/** The drawings that the page may read by their path: what the user chose, saved or handed over in this run. */
export class PathAllowList {
  readonly #paths = new Set<string>();

  get size(): number {
    return this.#paths.size;
  }

  add(file: unknown): void {
    if (typeof file === 'string' && file !== '') this.#paths.add(normalized(file));
  }

  has(file: unknown): boolean {
    return typeof file === 'string' && file !== '' && this.#paths.has(normalized(file));
  }
}

const normalized = (file: string) => path.resolve(file).toLowerCase();
