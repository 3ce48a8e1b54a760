import { useRef, useState } from 'react';
import { lanErrText } from './lanErrText.ts';

/** A request that a screen waits for, one at a time. Its failure stands beside the button until the next one. */
export function useWork() {
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');
  const isRunning = useRef(false);
  async function run(work: () => Promise<unknown>): Promise<void> {
    if (isRunning.current) return; // Enter in a field reaches the form while its button is off
    isRunning.current = true;
    setBusy(true);
    setError('');
    try {
      await work();
    } catch (failure) {
      setError(lanErrText(failure));
    } finally {
      isRunning.current = false;
      setBusy(false);
    }
  }
  return { busy, error, run, setError };
}
