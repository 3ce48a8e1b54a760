// What a colleague has changed in a record just now.
import { useEffect, useReducer } from 'react';
import { DELETED, type RemoteEdit, useLan } from '../access/lanStore.ts';
import './glow.css';

/** So long a colleague's change is fresh, in ms. */
export const HIGHLIGHT_MS = 3000;

export interface FreshChange {
  /** Names of the record's members. */
  fields: readonly string[];
  user: string;
}

/** The screen is drawn anew when the record is changed, and when that is no longer fresh. */
export function useRemoteChange(rk: string | undefined): FreshChange | undefined {
  const edits = useLan(({ remote }) => (rk === undefined ? undefined : remote.get(rk)));
  const [, drawAnew] = useReducer((times: number) => times + 1, 0);
  useEffect(() => {
    if (!edits) return;
    const left = Math.max(...[...edits.values()].map(({ at }) => at)) + HIGHLIGHT_MS - Date.now();
    if (left <= 0) return;
    const timer = setTimeout(drawAnew, left + 20);
    return () => clearTimeout(timer);
  }, [edits]);
  return edits && freshChange(edits, Date.now());
}

/** The newest change by a colleague. When the record was deleted only that counts, not the fields that went with it. */
function freshChange(edits: ReadonlyMap<string, RemoteEdit>, now: number): FreshChange | undefined {
  const deletion = edits.get(DELETED);
  const fresh = (deletion ? [[DELETED, deletion] as const] : [...edits]).filter(
    ([, { at }]) => now - at < HIGHLIGHT_MS,
  );
  const last = fresh.at(-1);
  return last && { fields: fresh.map(([field]) => field), user: last[1].user };
}

/** The class that makes a changed field glow, after a blank. */
export const hlClass = (rk: string | undefined, field: string, change: FreshChange | undefined): string =>
  rk !== undefined && change?.fields.includes(field) ? ' lan-hl' : '';
