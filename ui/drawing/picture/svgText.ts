// The texts of an SVG file, made to look like the drawing's in whatever program opens it.
import type { UserPrefs } from '#model/drawing/preferences.ts';
import { fontFaceCss } from './fontFace.ts';
import { localPathFont } from './localFont.ts';
import { newElement, num, setAttributes } from './svgDocument.ts';
import { textToPathsInSvg } from './textToPaths.ts';

type TextMode = UserPrefs['svgText'];

/** Answers how the texts are kept now: without a font for paths they are embedded, without that font left as they are. */
export async function applySvgTextMode(root: Element, mode: TextMode): Promise<TextMode> {
  const pathFont = mode === 'paths' && (await localPathFont());
  if (pathFont) {
    textToPathsInSvg(root, pathFont);
    return 'paths';
  }
  for (const text of root.querySelectorAll('text')) {
    if (text.getAttribute('dominant-baseline') === 'central') placeOnBaseline(text);
    if (text.getAttribute('paint-order') === 'stroke') setOffHalo(text);
  }
  const css = mode !== 'system' && (await fontFaceCss().catch(() => null)); // it can't be fetched
  if (!css) return 'system';
  const style = newElement('style');
  style.textContent = css;
  root.prepend(style);
  return 'embed';
}

/** From the baseline up to the middle of the capitals, as a share of the text's size. */
const MIDDLE = 0.3638;

const numberOf = (element: Element, name: string): number => num(element.getAttribute(name)) ?? 0;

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
