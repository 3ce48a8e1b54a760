// The texts of an SVG file, made to look like the drawing's in whatever program opens it.
import type { UserPrefs } from '../../../model/drawing/preferences.ts';
import { fontFaceCss } from './fontFace.ts';
import { newElement, setAttributes } from './svgDocument.ts';

export async function applySvgTextMode(root: Element, mode: UserPrefs['svgText']): Promise<void> {
  for (const text of root.querySelectorAll('text')) {
    if (text.getAttribute('dominant-baseline') === 'central') placeOnBaseline(text);
    if (text.getAttribute('paint-order') === 'stroke') setOffHalo(text);
  }
  if (mode === 'system') return;
  const css = await fontFaceCss().catch(() => null); // without it the texts take the system's fonts
  if (css === null) return;
  const style = newElement('style');
  style.textContent = css;
  root.prepend(style);
}

/** From the baseline up to the middle of the capitals, as a share of the text's size. */
const MIDDLE = 0.3638;

const numberOf = (element: Element, name: string): number => Number(element.getAttribute(name));

/** Many programs know the baseline only: in them the text would stand too high. */
function placeOnBaseline(text: Element): void {
  const size = numberOf(text, 'font-size');
  text.removeAttribute('dominant-baseline');
  setAttributes(text, { y: numberOf(text, 'y') + MIDDLE * size });
  for (const part of text.children) {
    const smaller = size - (numberOf(part, 'font-size') || size);
    setAttributes(part, { dy: numberOf(part, 'dy') - MIDDLE * smaller });
  }
}

/** Many programs paint a text's outline last: in them the halo would cover the text. So it becomes a text of its own. */
function setOffHalo(text: Element): void {
  const halo = text.cloneNode(true) as Element;
  const color = text.getAttribute('stroke') ?? 'none';
  for (const name of ['stroke', 'stroke-width', 'paint-order']) text.removeAttribute(name);
  if (color === 'transparent') return;
  halo.removeAttribute('paint-order');
  halo.setAttribute('fill', color);
  text.before(halo);
}
