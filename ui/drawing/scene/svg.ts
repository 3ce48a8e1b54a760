// How points are written into SVG.
import type { Vec } from '#model/geometry/geometry.ts';
import { plainNumber } from '#model/rounding.ts';

/** The points of a polygon or polyline as SVG writes them. */
export const pointList = (points: readonly Vec[]): string =>
  points.map(({ x, y }) => `${plainNumber(x)},${plainNumber(y)}`).join(' ');

/** A closed ring as path data; several stand one after the other. */
export const ringPath = (points: readonly Vec[]): string =>
  `M${points.map(({ x, y }) => `${plainNumber(x)} ${plainNumber(y)}`).join('L')}Z`;

/** The id of a definition. Object ids of foreign files may hold characters that would end a reference to it. */
export const definitionId = (...parts: string[]): string =>
  parts.join('-').replace(/[^\w-]/g, (character) => `_${character.charCodeAt(0)}`);
export const definitionUrl = (...parts: string[]): string => `url(#${definitionId(...parts)})`;
