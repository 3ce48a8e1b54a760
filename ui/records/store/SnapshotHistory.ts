/** What a step does in another store, such as the welders that an imported weld list has created. */
export interface StepLink {
  undo(): void;
  redo(): void;
}

interface Step<State> {
  state: State;
  label?: string;
  link?: StepLink;
}

const MERGE_MS = 300;

/** Undo and redo by whole states. They share what did not change, so one costs next to nothing. */
export class SnapshotHistory<State> {
  readonly #limit: number;
  #past: Step<State>[] = [];
  #future: Step<State>[] = [];
  #lastPush = Number.NEGATIVE_INFINITY;

  constructor(limit = 50) {
    this.#limit = limit;
  }

  /** Takes the state before a change. A row of quick changes is one step, however long it lasts. */
  push(state: State, label?: string, now = performance.now(), link?: StepLink): void {
    const top = this.#past.at(-1);
    if (top && now - this.#lastPush < MERGE_MS) top.link = joined(top.link, link);
    else this.#past = [...this.#past, { state, label, link }].slice(-this.#limit);
    this.#future = [];
    this.#lastPush = now;
  }

  get canUndo(): boolean {
    return this.#past.length > 0;
  }
  get canRedo(): boolean {
    return this.#future.length > 0;
  }
  peekUndo(): State | undefined {
    return this.#past.at(-1)?.state;
  }
  peekRedo(): State | undefined {
    return this.#future.at(-1)?.state;
  }

  /** The step whose state comes back. Undefined without one. */
  undo(current: State): Step<State> | undefined {
    return this.#move(this.#past, this.#future, current);
  }

  redo(current: State): Step<State> | undefined {
    return this.#move(this.#future, this.#past, current);
  }

  #move(from: Step<State>[], to: Step<State>[], current: State): Step<State> | undefined {
    const step = from.pop();
    if (step) to.push({ ...step, state: current });
    this.#lastPush = Number.NEGATIVE_INFINITY;
    return step;
  }

  clear(): void {
    this.#past = [];
    this.#future = [];
    this.#lastPush = Number.NEGATIVE_INFINITY;
  }

  /** Writes into every stored state what came in without a step. */
  rebase(change: (state: State) => State): void {
    for (const step of [...this.#past, ...this.#future]) step.state = change(step.state);
    this.#lastPush = Number.NEGATIVE_INFINITY;
  }
}

/** Undone from the newer to the older, redone the other way round. */
function joined(older: StepLink | undefined, newer: StepLink | undefined): StepLink | undefined {
  if (!older || !newer) return older ?? newer;
  return {
    undo() {
      newer.undo();
      older.undo();
    },
    redo() {
      older.redo();
      newer.redo();
    },
  };
}
