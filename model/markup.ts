// Text inside HTML, XML and SVG.
import { plainNumber } from './rounding.ts';

/** What has a meaning of its own, and what no XML may hold, not even escaped: control characters, half surrogates. */
const UNSAFE = /[&<>"]|[^\t\n\r\u0020-\uD7FF\uE000-\uFFFD\u{10000}-\u{10FFFF}]/gu;
const ESCAPES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/** A text as element content or as an attribute value in double quotes. What no XML may hold is left out. */
export const escapeMarkup = (text: string): string => text.replace(UNSAFE, (found) => ESCAPES[found] ?? '');

export type Attributes = Record<string, string | number | undefined>;

/** An element with its content as markup. Attributes stand in the given order; absent ones are left out. */
export function element(name: string, attributes: Attributes, content = '', write = plainNumber): string {
  // Joined once: a large drawing has hundreds of thousands of attributes.
  const parts = [`<${name}`];
  for (const key in attributes) {
    const value = attributes[key];
    if (value !== undefined) parts.push(`${key}="${typeof value === 'number' ? write(value) : escapeMarkup(value)}"`);
  }
  const start = parts.join(' ');
  return content === '' ? `${start}/>` : `${start}>${content}</${name}>`;
}

/** A picture as the address of itself. */
export const svgDataUrl = (svg: string): string => `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`;
