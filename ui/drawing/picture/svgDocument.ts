// SVG files as documents, to change what is already written.
import { plainNumber } from '#model/rounding.ts';

export const SVG_NS = 'http://www.w3.org/2000/svg';
export const XML_HEAD = '<?xml version="1.0" encoding="UTF-8"?>\n';

/** The root of the file. Fails on a text that no program could open. */
export function parse(svg: string): Element {
  const root = new DOMParser().parseFromString(svg, 'image/svg+xml').documentElement;
  if (root.localName !== 'svg' || root.querySelector('parsererror')) throw new Error('SVG görüntüye çevrilemedi');
  return root;
}

export const serialize = (root: Element): string => XML_HEAD + new XMLSerializer().serializeToString(root);

export function setAttributes(element: Element, attributes: Record<string, string | number>): void {
  for (const [name, value] of Object.entries(attributes))
    element.setAttribute(name, typeof value === 'number' ? plainNumber(value) : value);
}

export const newElement = (name: string): Element => document.createElementNS(SVG_NS, name);

/** The number at the start of an attribute: 3.5 also of "3.5mm". */
export function num(text: string | null | undefined): number | undefined {
  const value = Number.parseFloat(text ?? '');
  return Number.isFinite(value) ? value : undefined;
}

/** An attribute of the element or, where it has none, of the nearest one around it. Style sheets don't count. */
export const inherited = (element: Element, name: string): string | undefined =>
  element.closest(`[${name}]:not([${name}=""])`)?.getAttribute(name) ?? undefined;
