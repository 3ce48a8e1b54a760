/*
 * Draws a head, shoulders and the initials of a name as an SVG and returns it as a data URL, so a
 * portrait needs no image of its own.
 */
import { initialsOf } from '#model/initials.ts';
import { element, escapeMarkup, svgDataUrl } from '#model/markup.ts';

/** A portrait without a face, in a tint of the hue (in degrees), as data URL. */
export function initialsAvatar(name: string, hue: number): string {
  // One hue in two lightnesses: pale for the ground, darker for the figure, so that the white
  // letters stand out.
  const [ground, figure] = [`hsl(${hue},45%,88%)`, `hsl(${hue},40%,62%)`];
  // The same centre as the circle of the head, with the text anchored in its middle both ways.
  const letters = {
    x: 80,
    y: 78,
    fill: '#fff',
    'font-family': 'Inter, Segoe UI, Arial, sans-serif',
    'font-size': 44,
    'font-weight': 700,
    'text-anchor': 'middle',
    'dominant-baseline': 'central',
  };
  // Later shapes cover earlier ones, so the letters come last. The initials are escaped because
  // they come from a name and stand between tags.
  const picture = [
    element('rect', { width: 160, height: 200, fill: ground }),
    element('circle', { cx: 80, cy: 78, r: 48, fill: figure }),
    element('rect', { x: 20, y: 138, width: 120, height: 48, rx: 24, fill: figure }),
    element('text', letters, escapeMarkup(initialsOf(name))),
  ];
  const frame = { xmlns: 'http://www.w3.org/2000/svg', width: 160, height: 200, viewBox: '0 0 160 200' };
  return svgDataUrl(element('svg', frame, picture.join('')));
}
