import { setTimeout as sleep } from 'node:timers/promises';
import { toldError } from '#model/errText.ts';

/** What one more paper may take before the data changes under it (ms). */
const PATIENCE = 30_000;

/** Saves of records wait by themselves (`HeldSaves`), the window can be closed at any time, and a switch is no work on data. */
const PASSES = /^(?:weldlog|welders|field|inspection|session):save$|^app:|^demo:(?:start|end)$/;

/**
 * The requests of the page. When other data takes the place of what it shows, what it has asked for before is done first,
 * and what it asks for then never meets the other data.
 */
export class PageRequests {
  readonly #running = new Set<Promise<unknown>>();
  /** Null while requests go through; else whether those that wait still may. */
  #decision: Promise<boolean> | null = null;

  async answer(channel: string, work: () => unknown): Promise<unknown> {
    if (PASSES.test(channel)) return work();
    while (this.#decision)
      if (!(await this.#decision))
        throw toldError(
          'Veriler değişti; sayfa yeniden yükleniyor.',
          'The records have changed; the page is being reloaded.',
        );
    const running = (async () => work())();
    const ended = running
      .catch(() => {}) // the page has the failure
      .then(() => void this.#running.delete(ended));
    this.#running.add(ended);
    return running;
  }

  /** `gone` is done when no request of the old page can arrive any more. A switch that fails leaves all as it was. */
  async during<T>(change: () => Promise<T>, gone: () => Promise<void>): Promise<T> {
    const decision = Promise.withResolvers<boolean>();
    this.#decision = decision.promise;
    const decide = (goOn: boolean) => {
      this.#decision = null;
      decision.resolve(goOn);
    };
    try {
      await this.#settle();
      const answer = await change();
      void gone().then(() => decide(false));
      return answer;
    } catch (error) {
      decide(true);
      throw error;
    }
  }

  async #settle(): Promise<void> {
    const late = new AbortController();
    const limit = sleep(PATIENCE, true, { signal: late.signal }).catch(() => false);
    const isLate = await Promise.race([limit, Promise.all(this.#running).then(() => false)]);
    late.abort();
    if (isLate)
      throw toldError(
        'Başka bir işlem hâlâ sürüyor; bitince yeniden deneyin.',
        'Another task is still running; try again when it has ended.',
      );
  }
}
