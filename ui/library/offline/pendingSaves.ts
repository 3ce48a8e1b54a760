// Drawings that were saved to the library while its server could not be reached, as the screens show them. The queue
// itself is the library's; without one nothing waits.
import { create } from 'zustand';
import { errText } from '#model/errText.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { libText } from '../provider/libText.ts';
import { openLibraryDrawing } from '../provider/openLibraryDrawing.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import { followSave } from './followSave.ts';
import type { SentDrawing } from './Saver.ts';

export interface PendingSave {
  /** Its key in the queue. */
  localId: string;
  /** The drawing's id on the server, if it was ever there. */
  id?: string;
  title: string;
  /** The address for which it waits, when that is not the present server's. */
  elsewhere?: string;
  /** Who has saved it, when somebody else is signed in now. */
  colleague?: string;
  /** The drawing has changed on the server since. */
  conflict?: { serverUpdatedAt: string };
  failed?: { kind: 'permission' | 'other'; message: string };
}

/** Its drawings are opened as they wait. */
export interface SaveQueue extends Pick<LibraryProvider, 'get'> {
  pending(): Promise<PendingSave[]>;
  /** Sends what needs no decision. */
  flush(): Promise<{ saved: readonly unknown[]; failed: readonly PendingSave[]; stopped?: 'offline' | 'auth' }>;
  resolveConflict(localId: string, how: 'discard' | 'copy'): Promise<unknown>;
  /** Answers how to stop listening. */
  onChange(listener: (sent?: SentDrawing) => void): () => void;
}

interface PendingState {
  items: readonly PendingSave[];
  /** Why the last attempt to send them failed. */
  error: string | null;
  flushing: boolean;
}

export const usePending = create<PendingState>()(() => ({ items: [], error: null, flushing: false }));

/** It is not sent again by itself. */
export const isBlocked = ({ conflict, failed, elsewhere, colleague }: PendingSave) =>
  Boolean(conflict || elsewhere || colleague) || failed?.kind === 'permission';

const RETRY = 120_000; // ms

let queue: SaveQueue | null = null;
let stop = () => {};

/** Shows this queue from now on, and tries to send it. */
export function attachQueue(next: SaveQueue): void {
  stop();
  queue = next;
  const ignore = next.onChange((sent) => {
    if (sent) followSave(sent);
    void refresh();
  });
  const again = setInterval(() => {
    if (!usePending.getState().items.every(isBlocked)) void flushPending();
  }, RETRY);
  stop = () => {
    ignore();
    clearInterval(again);
  };
  void flushPending();
}

globalThis.window?.addEventListener('online', () => void flushPending());

async function refresh(): Promise<void> {
  const items = await queue?.pending().catch(() => undefined);
  if (items) usePending.setState({ items }); // a queue that can't be read is not empty
}

/** Answers how many were sent. */
export async function flushPending(): Promise<number> {
  if (!queue) return 0;
  usePending.setState({ flushing: true });
  let [sent, error]: [number, string | null] = [0, null];
  try {
    const { saved, failed, stopped } = await queue.flush();
    sent = saved.length;
    error = failed.find((entry) => entry.failed?.kind === 'other')?.failed?.message ?? null;
    if (stopped === 'auth') error = libText('auth');
  } catch (cause) {
    error = errText(cause);
  }
  usePending.setState({ error, flushing: false });
  await refresh();
  return sent;
}

/** Until a drawing that is new has arrived, this is the only way to it. */
export async function openPending(localId: string): Promise<void> {
  if (queue) await openLibraryDrawing(queue, localId).catch((error) => showToast(errText(error), true));
}

/** Drops the local save, or saves it as a new drawing. */
export async function resolvePending(localId: string, how: 'discard' | 'copy'): Promise<void> {
  if (!queue) return;
  const error = await queue.resolveConflict(localId, how).then(() => null, errText);
  usePending.setState({ error });
  await refresh();
}
