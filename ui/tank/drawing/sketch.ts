// What one of the drawings consists of. A sketch stays the same as long as nothing in it changes.
import type { ReactNode } from 'react';
import type { Point } from '#model/tank/plates/tankLayout.ts';
import type { Scale } from '../glyphs/scale.ts';
import type { Thing } from '../glyphs/thing.ts';
import type { Writing } from '../glyphs/writing.ts';
import type { Content } from '../zoom/ZoomPan.ts';
import type { OpeningDrags } from './usePointer.ts';

export interface Sketch {
  name: string;
  content: Content;
  /** On the developed shell y runs up to this height. */
  top?: number;
  /** So many times as early as by the scale alone it goes into detail. */
  detail: number;
  /** The uppermost one last. */
  things: readonly Thing[];
  /** Under the plates. */
  ground?: ((scale: Scale) => ReactNode) | undefined;
  /** Between the plates and the seams. */
  lower(scale: Scale): Written;
  /** Above the seams. */
  upper(scale: Scale): Written;
  openings: OpeningDrags;
  /** What the elevation of an opening is called. */
  height: string;
  /** Where the element with that key is found. */
  placeOf(key: string): Point | undefined;
  /** The least scale at which an element is shown that somebody looks for. */
  closeUp(fitK: number): number;
}

interface Written {
  shapes?: ReactNode;
  writings: readonly Writing[];
}
