/** From a change to its save, while others keep coming (ms). */
const LATEST = 5000;
/** From a save that failed to the next attempt (ms). */
const RETRY = 30_000;
/** Between two looks whether the page is still busy (ms). */
const LOOK = 50;

export interface Autosave {
  /** Something has changed. */
  soon(): void;
  /** The save has failed: the disk is full, or its folder can't be reached. */
  retry(): void;
  stop(): void;
}

/**
 * A debounce: saves a pause after the last change. Only a busy page puts that off for longer than 5 s, until it is free.
 */
export function autosave(save: () => void, pause: number, isBusy = () => false): Autosave {
  let resting: ReturnType<typeof setTimeout> | undefined;
  let latest: ReturnType<typeof setTimeout> | undefined;
  const stop = () => {
    clearTimeout(resting);
    clearTimeout(latest);
    latest = undefined;
  };
  const begin = () => {
    stop();
    if (isBusy()) latest = setTimeout(begin, LOOK);
    else save();
  };
  return {
    soon: () => {
      clearTimeout(resting);
      resting = setTimeout(begin, pause);
      latest ??= setTimeout(begin, LATEST);
    },
    retry: () => {
      if (latest !== undefined) return; // a later change is saved sooner
      clearTimeout(resting);
      resting = setTimeout(begin, RETRY);
    },
    stop,
  };
}
