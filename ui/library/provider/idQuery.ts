// How a library drawing is named in texts and searched for: by "#" and its id.
import { fold } from '#model/search.ts';
import type { DrawingMeta } from './records.ts';

/** Characters of an id. */
export const ID_LEN = 15;
/** The shortest part of an id that is searched for. */
export const ID_SEARCH_MIN = 4;

/** An id that nobody has: the page names a new drawing before the server knows it. */
export function newDrawingId(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(ID_LEN * 2));
  return [...bytes].reduce((id, byte) => (id.length < ID_LEN && byte < 252 ? id + (byte % 36).toString(36) : id), '');
}

export interface IdQuery {
  id: string;
  /** The whole id. */
  exact: boolean;
  /** "#" stands before it: nothing but ids is searched. */
  only: boolean;
}

/** What a search text asks of ids, if anything. */
export function idQuery(text: string): IdQuery | null {
  const asked = text.trim();
  const only = asked.startsWith('#');
  const id = asked
    .slice(only ? 1 : 0)
    .trim()
    .toLowerCase();
  const isId = id.length >= ID_SEARCH_MIN && id.length <= ID_LEN && /^[a-z0-9]+$/.test(id);
  return isId ? { id, exact: id.length === ID_LEN, only } : null;
}

export const matchesDrawingQuery = (meta: DrawingMeta, text: string): boolean => matcherOf(text)(meta);

/** The test of a search among many drawings. */
export function matcherOf(text: string): (meta: DrawingMeta) => boolean {
  const asked = idQuery(text);
  const wanted = fold(text.trim());
  return ({ id, title, tags }) => {
    if (wanted === '' || (asked && (asked.exact ? id === asked.id : id.includes(asked.id)))) return true;
    return !asked?.only && fold([title, ...tags].join('\n')).includes(wanted);
  };
}
