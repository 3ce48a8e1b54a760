// Writes the server's filter language. No text that a user types can change what a filter asks.
import { idQuery } from '../provider/idQuery.ts';
import type { DrawingQuery } from '../provider/records.ts';

/** The text as a value of a filter. */
export const q = (text: string): string => `"${text.replace(/["\\]/g, '\\$&')}"`;

export const and = (terms: readonly string[]): string => terms.join(' && ');
export const or = (terms: readonly string[]): string => (terms.length > 1 ? `(${terms.join(' || ')})` : and(terms));

/** Longer texts are searched by how they begin, because a filter has its limit. */
const SEARCHED = 150;

/** What a drawing has to be. One that was deleted is never wanted. */
export function drawingFilter({ query = '', tags = [], standard, ownerId }: DrawingQuery): string {
  const terms = ['deleted = false'];
  const text = query.trim().slice(0, SEARCHED);
  const asked = idQuery(query);
  const own = ownerId ? [`owner = ${q(ownerId)}`] : [];
  const forms = text && !asked?.only ? casings(text) : [];
  const inTexts = forms.map((form) => contains('title', form));
  // Every list of tags has brackets, quotes and commas.
  if (/[^\s"[\],\\]/.test(text)) inTexts.push(...forms.map((form) => contains('tags', inJson(form))));
  if (asked?.exact) {
    const exact = `id = ${q(asked.id)}`; // whoever owns it
    terms.push(inTexts.length > 0 ? or([exact, `(${and([...own, or(inTexts)])})`]) : exact);
  } else {
    terms.push(...own);
    if (asked) inTexts.push(contains('id', asked.id));
    if (inTexts.length > 0) terms.push(or(inTexts));
  }
  // A tag is an element of a stored JSON list.
  for (const tag of tags) terms.push(contains('tags', JSON.stringify(tag)));
  if (standard) terms.push(`standard = ${q(standard)}`);
  return and(terms);
}

/** The text as a part of a stored JSON text: the tag 2" stands there as 2\". */
const inJson = (text: string): string => JSON.stringify(text).slice(1, -1);

/**
 * "~" takes "%" for any text and "_" for any character, but only when there is a "%". A backslash of the text is looked
 * for as any character: how many of them a filter needs depends on the server's version.
 */
function contains(field: string, text: string): string {
  const signs: Record<string, string> = { '\\': '_', '%': '\\%', _: '\\_' };
  const pattern = /[%\\]/.test(text) ? `%${text.replace(/[\\%_]/g, (sign) => signs[sign] ?? sign)}%` : text;
  return `${field} ~ "${pattern.replaceAll('"', '\\"')}"`;
}

/** The server knows only a to z in both cases. For "şişe" it is asked for "ŞİŞE" and "Şişe" too. */
function casings(text: string): string[] {
  const lower = text.toLocaleLowerCase('tr');
  const first = lower.replace(/(?<!\p{L})\p{L}/gu, (letter) => letter.toLocaleUpperCase('tr'));
  const forms = [text, lower, text.toLocaleUpperCase('tr'), first];
  const asServer = (form: string) => form.replace(/[A-Z]/g, (letter) => letter.toLowerCase());
  return [...new Map(forms.map((form) => [asServer(form), form])).values()];
}
