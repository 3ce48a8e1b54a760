// The picture of the 3D view as it is shown, for exports. In a file of its own: they must not load the 3D library.
import type { BBox } from '#model/geometry/geometry.ts';

export interface CaptureOptions {
  /** Without the background. */
  transparent: boolean;
  /** Pixels of the picture for each pixel of the view. */
  pixelRatio: number;
  /** In pixels of the view; without it all of the view. */
  region?: BBox;
}

/** None while no 3D view is shown; null when there is nothing to draw with. */
export const capture3d: { current: ((options: CaptureOptions) => HTMLCanvasElement | null) | null } = { current: null };
