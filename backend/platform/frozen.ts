// Notices a page whose script runs without end. Such a page cannot be closed: the browser waits for its answer.
import type { DevTools } from './devtools.ts';

const ROUND = 5000; // ms
const PATIENCE = 12; // rounds without an answer

export interface Watched {
  /** Settles as soon as the page's script comes to rest. */
  answer(): Promise<unknown>;
  /** The page has a reason not to answer. */
  busy(): boolean;
  frozen(): void;
}

/** Counts rounds, not time: a computer that has slept is no frozen page. Answers the function that ends the watch. */
export function watchForFreeze({ answer, busy, frozen }: Watched): () => void {
  let asked = false;
  let silent = 0;
  const timer = setInterval(() => {
    if (busy()) silent = 0;
    else if (!asked) {
      asked = true;
      silent = 0;
      const heard = () => {
        asked = false;
      };
      answer().then(heard, heard);
    } else if (++silent >= PATIENCE) {
      silent = 0;
      frozen();
    }
  }, ROUND);
  timer.unref();
  return () => clearInterval(timer);
}

/** Ends the processes in which pages run; the browser itself goes on. */
export async function endPages(tools: DevTools): Promise<void> {
  const { processInfo } = await tools.send('SystemInfo.getProcessInfo');
  for (const { type, id } of processInfo) if (type === 'renderer') process.kill(id, 'SIGKILL');
}
