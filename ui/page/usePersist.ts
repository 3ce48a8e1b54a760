import { useCallback, useEffect, useState } from 'react';
import { isRecord } from '#model/read.ts';
import { readStored, writeStored } from './pageStorage.ts';

/** The stored value, or the default where it is of another kind. A default of null takes any. */
function sound(stored: unknown, missing: unknown): unknown {
  if (missing === null || missing === undefined) return stored;
  if (Array.isArray(missing)) {
    const isEntry = (entry: unknown) => missing.length === 0 || typeof entry === typeof missing[0];
    return Array.isArray(stored) ? stored.filter(isEntry) : missing;
  }
  if (!isRecord(missing)) return typeof stored === typeof missing ? stored : missing;
  if (!isRecord(stored)) return missing;
  const known = (name: string) => (Object.hasOwn(missing, name) ? missing[name] : undefined);
  return Object.fromEntries(Object.entries(stored).map(([name, value]) => [name, sound(value, known(name))]));
}

/** The stored values. One that is of another kind than its default doesn't count. */
export function restored<State extends object>(key: string, defaults: State): State {
  return { ...defaults, ...(sound(readStored(key), defaults) as Partial<State>) };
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
