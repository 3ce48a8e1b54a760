// The picture of the 3D view as it is shown, for exports. In a file of its own: they must not load the 3D library.

export interface CaptureOptions {
  /** Without the background. */
  transparent: boolean;
  /** Pixels of the picture for each pixel of the view. */
  pixelRatio: number;
}
export interface Capture3dResult {
  canvas: HTMLCanvasElement;
  scale: number;
}

/** None while no 3D view is shown. */
export const capture3d: { current: ((options: CaptureOptions) => Capture3dResult | null) | null } = { current: null };
