// A stored drawing that makes the screens fail must not be restored for ever: once it has failed again right after its
// restore, it stays out. The mark lies in the window's own storage, which outlives a reload but not a restart.

const KEY = 'vnl.crashed';
const SETTLED = 2000; // ms after the restore; whatever fails later did not fail for the drawing alone
let settling: ReturnType<typeof setTimeout> | undefined;

/** A drawing was restored: the screens are about to draw it. */
export function watchRestored(): void {
  settling = setTimeout(() => {
    settling = undefined;
    sessionStorage.removeItem(KEY);
  }, SETTLED);
}

/** Drawing the screens has failed. */
export function markCrash(): void {
  const again = settling !== undefined && sessionStorage.getItem(KEY) === 'once';
  clearTimeout(settling);
  sessionStorage.setItem(KEY, again ? 'again' : 'once');
}

/** Whether the stored drawing has failed twice. Answered once: the next load restores what is stored by then. */
export function takeFailedRestore(): boolean {
  if (sessionStorage.getItem(KEY) !== 'again') return false;
  sessionStorage.removeItem(KEY);
  return true;
}
