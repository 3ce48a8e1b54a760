// What every drag is to the canvas: something that follows the pointer from its press to its release.
import type { Vec } from '#model/geometry/geometry.ts';

export interface PointerPlace {
  /** In the drawing (mm). */
  p: Vec;
  /** On the canvas (px). */
  at: Vec;
  /** Or the Command key. */
  ctrl: boolean;
}

export interface Drag {
  /** Also when Ctrl changes without a movement. */
  move(place: PointerPlace): void;
  /** The release. What the drag has shown is gone by then. */
  end?(): void;
  /** It needs the places between two frames as well. */
  fine?: boolean;
}
