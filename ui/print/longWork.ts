import { create } from 'zustand';

export interface LongWork {
  id: number;
  /** What is counted: the pages of a print, the days of an archive, or the files that are copied. */
  unit: 'pages' | 'days' | 'files';
  done: number;
  /** None where it shows only at the end. */
  count?: number;
  end(): void;
}

/** What takes long and goes on now. */
export const useLongWork = create<{ works: readonly LongWork[] }>(() => ({ works: [] }));

const change = (next: (works: readonly LongWork[]) => readonly LongWork[]) =>
  useLongWork.setState(({ works }) => ({ works: next(works) }));

let last = 0;

/** Shows how far the work is, with a button that ends it, until it is over. */
export function showProgress(work: Omit<LongWork, 'id' | 'done'>) {
  const id = ++last;
  change((works) => [...works, { ...work, id, done: 0 }]);
  return {
    add: (done: number) =>
      change((works) => works.map((one) => (one.id === id ? { ...one, done: one.done + done } : one))),
    over: () => change((works) => works.filter((one) => one.id !== id)),
  };
}
