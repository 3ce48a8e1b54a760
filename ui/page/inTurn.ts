/** A mutex: runs the works that are given to it one after the other. One that fails holds up none. */
export function inTurn(): <Result>(work: () => Promise<Result>) => Promise<Result> {
  let last: Promise<unknown> = Promise.resolve();
  return (work) => {
    const turn = last.then(work);
    last = turn.catch(() => {}); // its own caller has the failure
    return turn;
  };
}
