// Other data under a running page: its saves are held back, what is being written ends, the data changes, and the page
// is loaded anew. A restore, another data root, a demo and the LAN take the same steps.
import { once } from 'node:events';
import { setTimeout as sleep } from 'node:timers/promises';
import type { AppWindow } from '#backend/platform/window.ts';
import type { DataService } from './DataService.ts';
import type { SaveRecord } from './heldSaves.ts';
import { saveNow } from './recordChannels.ts';

/** The page hears the answer first. */
const BEFORE_RELOAD = 50; // ms

export interface Switched<T> {
  answer: T;
  /** Takes what the page has saved meanwhile. Without it that is dropped, as at the end of a demo. */
  saveHeld?: SaveRecord;
  /** Runs after that, before the new page gets its records. It must not fail. */
  end?(): Promise<void>;
  /** The records are still those that the page shows: it goes on, and is told where it has to reload. */
  keepsPage?: boolean;
}

/** A change that fails leaves the page as it is, and what was held back is saved as usual. */
export async function switchData<T>(
  data: DataService,
  window: AppWindow | null,
  change: () => Promise<Switched<T>>,
): Promise<T> {
  const saveUsual: SaveRecord = (kind, text, mark) => saveNow(data, kind, text, mark);
  await data.heldSaves.close();
  try {
    const { answer, saveHeld, end, keepsPage } = await data.alone(change);
    if (keepsPage) data.heldSaves.open(saveHeld ?? saveUsual, end);
    else void newPage(window).then(() => data.heldSaves.open(saveHeld, end));
    return answer;
  } catch (error) {
    data.heldSaves.open(saveUsual);
    throw error;
  }
}

/** From then on no request of the old page arrives. */
async function newPage(window: AppWindow | null): Promise<void> {
  await sleep(BEFORE_RELOAD);
  if (!window || window.closed) return;
  const done = new AbortController();
  const there = ['navigate', 'closed'].map((event) => once(window, event, { signal: done.signal }));
  await window.reload().catch(() => {}); // closed just now
  await Promise.race(there);
  done.abort();
}
