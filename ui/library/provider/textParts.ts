// What can be pressed in a comment or a chat message: web addresses and drawings.
import { ID_LEN } from './idQuery.ts';

export type TextPart =
  | { kind: 'text'; value: string }
  | { kind: 'link'; value: string; href: string }
  | { kind: 'ref'; value: string; id: string };

const ADDRESS = /\b[a-z][a-z0-9+.-]*:\/\/[^\s<>"']+/gi;
const CLOSING = /[.,;:!?)\]}]+$/;

/** Parts of the kinds "text" and "link". */
export const splitLinks = (text: string): TextPart[] =>
  split(text, ADDRESS, ([run], index) => {
    const value = run.replace(CLOSING, '');
    return { index, part: isSafeHttpsUrl(value) ? { kind: 'link', value, href: value } : { kind: 'text', value } };
  });

/** Only such an address can be pressed. */
export function isSafeHttpsUrl(text: string): boolean {
  const url = /^https:\/\//i.test(text) ? URL.parse(text) : null;
  return url !== null && url.protocol === 'https:' && url.host !== '' && url.username === '' && url.password === '';
}

const REF = new RegExp(`(?<![\\p{L}\\p{N}_#&/])#([a-z0-9]{${ID_LEN}})(?![\\p{L}\\p{N}_])`, 'gu');

/** Parts of the kinds "text" and "ref". */
export const parseRefs = (text: string): TextPart[] =>
  split(text, REF, ([value, id = ''], index) => ({ index, part: { kind: 'ref', value, id } }));

type Found = { index: number; part: TextPart };

function split(text: string, pattern: RegExp, take: (match: RegExpExecArray, index: number) => Found): TextPart[] {
  const parts: TextPart[] = [];
  let end = 0;
  const upTo = (next: number) => next > end && parts.push({ kind: 'text', value: text.slice(end, next) });
  for (const match of text.matchAll(pattern)) {
    const { index, part } = take(match, match.index);
    upTo(index);
    parts.push(part);
    end = index + part.value.length;
  }
  upTo(text.length);
  return parts.length > 0 ? parts : [{ kind: 'text', value: text }];
}
