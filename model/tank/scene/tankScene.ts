// A tank in space, as a picture needs it: what lies where, and what each thing is. Lengths are millimetres, angles degrees.
import type { Vec3 } from '#model/joints/branch/space.ts';
import type { MarkKind } from '../marks/markKind.ts';
import type { MarkStatus } from '../marks/plannedMark.ts';
import type { PlateZone, SeamKind, TankDrawing } from '../plates/tankLayout.ts';
import type { ErectionState } from '../record/seamEntry.ts';

/** A rectangle of a shell plate. One that crosses north has two. */
export interface ScenePanel {
  /** The key of the plate. */
  key: string;
  code: string;
  course: number;
  state: ErectionState;
  zone: 'shell' | 'patch';
  /** th1 is above 360 where a ring is longer than its circumference. */
  th0: number;
  th1: number;
  y0: number;
  y1: number;
}

/** A plate of the bottom or the roof. */
export interface SceneFlat {
  key: string;
  code: string;
  zone: Exclude<PlateZone, 'shell' | 'patch'>;
  state: ErectionState;
  pts: readonly Vec3[];
  label: Vec3;
}

export interface SceneSeam {
  /** The key of the segment, where a seam is seen in segments. */
  key: string;
  /** The key of the whole seam. */
  seam: string;
  code: string;
  kind: SeamKind;
  view: TankDrawing;
  /** A closed one ends where it begins. */
  pts: readonly Vec3[];
  closed?: true;
  label: Vec3;
  /** It can be examined by now. */
  active: boolean;
}

export interface SceneMark {
  key: string;
  seam: string;
  kind: MarkKind;
  status: MarkStatus;
  at: Vec3;
  /** Along the film. */
  tangent: Vec3;
  /** Away from the plate; no length where the whole seam is examined. */
  normal: Vec3;
  /** The length of the film; at a junction that of its bar across the vertical seam. */
  len: number;
  /** What is examined of the seam, when it is no single place. */
  pts?: readonly Vec3[];
}

export interface SceneOpening {
  id: string;
  tag: string;
  zone: TankDrawing;
  center: Vec3;
  /** Away from the tank. */
  normal: Vec3;
  r: number;
  padR: number | null;
}

export interface TankScene3D {
  /** The radius of the shell. */
  R: number;
  /** The height of the shell. */
  H: number;
  /** How high the top of the roof lies above the shell. */
  roofRise: number;
  panels: readonly ScenePanel[];
  flats: readonly SceneFlat[];
  seams: readonly SceneSeam[];
  marks: readonly SceneMark[];
  openings: readonly SceneOpening[];
}
