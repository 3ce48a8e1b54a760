/** What a step does in another store, such as the welders that an imported weld list has created. */
export interface StepLink {
  undo(): void;
  redo(): void;
}

export interface Step<State> {
  state: State;
  /** When what it takes back was done: the first of a row of changes, by the page's clock, in ms. */
  at: number;
  label?: string;
  link?: StepLink;
}

/** A change that came without a step, and the one after it. The last one is empty until it comes. */
interface Arrival<State> {
  change?(state: State): State;
  next?: Arrival<State>;
}

interface OwnStep<State> extends Step<State> {
  /** The first change that its state has not taken over yet. */
  arrival: Arrival<State>;
}

const MERGE_MS = 300;

/**
 * Undo and redo by whole states. They share what did not change, so one costs next to nothing. Drawings keep changes in
 * place of states: `model/drawing/history.ts`.
 */
export class SnapshotHistory<State> {
  readonly #limit: number;
  #past: OwnStep<State>[] = [];
  #future: OwnStep<State>[] = [];
  #lastPush = Number.NEGATIVE_INFINITY;
  #arrival: Arrival<State> = {};

  constructor(limit = 50) {
    this.#limit = limit;
  }

  /** Takes the state before a change. A row of quick changes with the same label is one step, however long it lasts. */
  push(state: State, label?: string, now = performance.now(), link?: StepLink): void {
    const top = this.#past.at(-1);
    if (top && top.label === label && now - this.#lastPush < MERGE_MS) top.link = joined(top.link, link);
    else this.#past = [...this.#past, this.#step({ state, label, link })].slice(-this.#limit);
    this.#future = [];
    this.#lastPush = now;
  }

  #step(step: Omit<Step<State>, 'at'>): OwnStep<State> {
    return { ...step, at: Date.now(), arrival: this.#arrival };
  }

  get canUndo(): boolean {
    return this.#past.length > 0;
  }
  get canRedo(): boolean {
    return this.#future.length > 0;
  }
  /** The very same step as long as it is the next one, whatever comes in meanwhile. */
  peek(way: 'undo' | 'redo'): Step<State> | undefined {
    const step = (way === 'undo' ? this.#past : this.#future).at(-1);
    for (; step?.arrival.change && step.arrival.next; step.arrival = step.arrival.next)
      step.state = step.arrival.change(step.state);
    return step;
  }

  /** The step whose state comes back. Undefined without one. */
  undo(current: State): Step<State> | undefined {
    return this.#move('undo', this.#past, this.#future, current);
  }

  redo(current: State): Step<State> | undefined {
    return this.#move('redo', this.#future, this.#past, current);
  }

  #move(way: 'undo' | 'redo', from: OwnStep<State>[], to: OwnStep<State>[], current: State): Step<State> | undefined {
    const step = this.peek(way);
    from.pop();
    if (step) to.push(this.#step({ ...step, state: current }));
    this.#lastPush = Number.NEGATIVE_INFINITY;
    return step;
  }

  clear(): void {
    this.#past = [];
    this.#future = [];
    this.#lastPush = Number.NEGATIVE_INFINITY;
  }

  /** What came in without a step changes every stored state, each when its turn comes. */
  rebase(change: (state: State) => State): void {
    const next: Arrival<State> = {};
    Object.assign(this.#arrival, { change, next });
    this.#arrival = next;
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
