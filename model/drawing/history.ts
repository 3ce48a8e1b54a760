// The undo and redo steps of the open drawing. The records have a history of their own, into which the changes of colleagues
// are woven: `ui/records/store/SnapshotHistory.ts`.
import { enableArrayMethods, freeze, produce } from 'immer';
import { deepEqual } from '#model/deepEqual.ts';
import type { DrawingDocument } from './document.ts';
import { applyChange, changeBetween, type DocumentChange } from './documentChange.ts';

// Without it, inserting in front of 5,000 objects makes a draft of each: 10 ms instead of 0.2.
enableArrayMethods();

/** How long after the last change an edit with the same merge key still joins the step. */
export const MERGE_WINDOW_MS = 1000;

export interface StepOptions {
  mergeKey?: string;
  /** Undoes and redoes what the step does elsewhere. */
  link?: { undo(): void; redo(): void };
}

interface HistoryEntry extends StepOptions {
  label: string;
  /** What the step changed, and what takes it back. */
  patches: DocumentChange;
  inverse: DocumentChange;
  /** Time of the last change in it, in milliseconds. */
  at: number;
}

/** Owns the present document. It is frozen: every change goes through `exec`. */
export class History {
  readonly limit: number;
  readonly now: () => number;
  current: DrawingDocument;
  undoStack: HistoryEntry[] = [];
  redoStack: HistoryEntry[] = [];

  constructor(current: DrawingDocument, limit = 200, now: () => number = Date.now) {
    this.current = freeze(current, true);
    this.limit = limit;
    this.now = now;
  }

  get present(): DrawingDocument {
    return this.current;
  }
  get canUndo(): boolean {
    return this.undoStack.length > 0;
  }
  get canRedo(): boolean {
    return this.redoStack.length > 0;
  }
  get undoLabel(): string | undefined {
    return this.undoStack.at(-1)?.label;
  }
  get redoLabel(): string | undefined {
    return this.redoStack.at(-1)?.label;
  }

  /** Runs an edit on a draft of the document. False when it changed nothing; then nothing is recorded. */
  exec(label: string, recipe: (draft: DrawingDocument) => void, { mergeKey, link }: StepOptions = {}): boolean {
    const next = produce(this.current, (draft) => {
      recipe(draft);
    });
    if (deepEqual(this.current, next)) return false;
    const at = this.now();
    const top = this.undoStack.at(-1);
    const joins =
      mergeKey !== undefined && top?.mergeKey === mergeKey && !this.canRedo && at - top.at <= MERGE_WINDOW_MS;
    const before = joins ? applyChange(this.current, top.inverse) : this.current;
    if (joins) this.undoStack.pop();
    this.undoStack.push({
      label: joins ? top.label : label,
      patches: changeBetween(before, next),
      inverse: changeBetween(next, before),
      mergeKey,
      link,
      at,
    });
    if (this.undoStack.length > this.limit) this.undoStack.shift();
    this.redoStack = [];
    this.current = next;
    return true;
  }

  undo(): boolean {
    return this.#step('undo', this.undoStack, this.redoStack);
  }

  redo(): boolean {
    return this.#step('redo', this.redoStack, this.undoStack);
  }

  /** Which drawing it is, is no edit: no step takes it back. */
  identify(id: string): void {
    this.current = freeze({ ...this.current, id });
  }

  /** Makes another document the present one, without a way back. */
  reset(doc: DrawingDocument): void {
    this.current = freeze(doc, true);
    this.undoStack = [];
    this.redoStack = [];
  }

  #step(way: 'undo' | 'redo', from: HistoryEntry[], to: HistoryEntry[]): boolean {
    const entry = from.pop();
    if (!entry) return false;
    const next = applyChange(this.current, way === 'undo' ? entry.inverse : entry.patches);
    this.current = freeze({ ...next, id: this.current.id }, true);
    // Without its key: no later edit joins a step that was taken back.
    to.push({ ...entry, mergeKey: undefined });
    entry.link?.[way]();
    return true;
  }
}
