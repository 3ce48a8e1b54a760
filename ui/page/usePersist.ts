import { useCallback, useEffect, useState } from 'react';
import { isRecord } from '../../model/read.ts';
import { readStored, writeStored } from './pageStorage.ts';

const isLike = (stored: unknown, missing: unknown) =>
  typeof stored === typeof missing && Array.isArray(stored) === Array.isArray(missing) && stored !== null;

/** Of what is stored only that counts which has the kind of its default. */
export function restored<State extends object>(key: string, defaults: State): State {
  const stored = readStored(key);
  if (!isRecord(stored)) return defaults;
  const members = Object.entries(stored).filter(([name, value]) => {
    return !Object.hasOwn(defaults, name) || isLike(value, defaults[name as keyof State]);
  });
  return { ...defaults, ...Object.fromEntries(members) };
}

/**
 * The entries of a screen, kept under the key from one start to the next: with what changes some of them, and what
 * brings the defaults back.
 */
export function usePersist<State extends object>(
  key: string,
  defaults: State,
): [state: State, update: (patch: Partial<State>) => void, reset: () => void] {
  const [state, setState] = useState(() => restored(key, defaults));
  useEffect(() => writeStored(key, state), [key, state]);
  const update = useCallback((patch: Partial<State>) => setState((last) => ({ ...last, ...patch })), []);
  return [state, update, () => setState(defaults)];
}
