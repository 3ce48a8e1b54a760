import path from 'node:path';

/** The drawings that the page may read by their path: what the user chose, dropped, saved or handed over in this run. */
export class PathAllowList {
  readonly #paths = new Set<string>();
  /** Hears of each path, also of one that is added again. */
  onAdd: (file: string) => void = () => {};

  get size(): number {
    return this.#paths.size;
  }

  add(file: unknown): void {
    if (typeof file !== 'string' || file === '') return;
    this.#paths.add(normalized(file));
    this.onAdd(file);
  }

  has(file: unknown): boolean {
    return typeof file === 'string' && file !== '' && this.#paths.has(normalized(file));
  }
}

export const normalized = (file: string) => path.resolve(file).toLowerCase();
