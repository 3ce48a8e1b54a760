// The surfaces of a tank in space. What its seams and films mean has the colours of the maps.
import {
  DataTexture,
  DoubleSide,
  type Material,
  MeshBasicMaterial,
  MeshLambertMaterial,
  NoBlending,
  type Plane,
} from 'three';
import type { SceneFlat, ScenePanel } from '#model/tank/scene/tankScene.ts';

interface Finish {
  color: string;
  /** What is only planned is seen through. */
  opacity?: number;
  /** It lies on others of the same surface. */
  isAbove?: true;
}

// biome-ignore format: a table is read by columns
const PANEL: Readonly<Record<ScenePanel['state'] | 'patch', Finish>> = {
  erected: { color: '#e8ecf0' },
  fitup:   { color: '#cfe3fa' },
  planned: { color: '#dfe5ea', opacity: 0.22 },
  patch:   { color: '#ffe2b8', isAbove: true },
};
export const panelFinish = ({ zone, state }: ScenePanel): Finish => PANEL[zone === 'patch' ? 'patch' : state];

const PLANNED: Finish = { color: '#dfe5ea', opacity: 0.25 };
// biome-ignore format: a table is read by columns
const FLAT: Readonly<Record<SceneFlat['zone'], Finish>> = {
  annular: { color: '#dde3ea' },
  bottom:  { color: '#eef1f4' },
  sketch:  { color: '#e6eaee' },
  bpatch:  { color: '#ffe2b8', isAbove: true },
  roof:    { color: '#e3e8ed' },
};
export const flatFinish = ({ zone, state }: SceneFlat): Finish => (state === 'planned' ? PLANNED : FLAT[zone]);

export const NECK: Finish = { color: '#7f8c99' };
export const PAD: Finish = { color: '#c9d2db' };
export const film = (color: string): Finish => ({ color });

export const JOINT = '#9aa6b2';
export const OUTLINE = '#a7b1bc';
export const GROUND = '#f4f6f8';
const DIM = 0.18;

/** What hides others is no special case for the program that draws it: so there is one for both. */
const seenThrough = (opacity: number) =>
  opacity < 1 ? { opacity, transparent: true, depthWrite: false } : { blending: NoBlending };

/** Each is made once and stays for the next scene: the graphics card needs longer for a new one than for a new tank. */
export class Materials {
  readonly #made = new Map<string, Material>();
  /** Labels have a picture. As seams and lines have one too, the graphics card needs one program less. */
  readonly #white = new DataTexture(new Uint8Array(4).fill(255), 1, 1);
  /** What cuts the tank open, shared by all. */
  readonly #cuts: Plane[];

  constructor(cuts: Plane[]) {
    this.#cuts = cuts;
    this.#white.needsUpdate = true;
  }

  /** Seen from both sides. */
  lit(finish: Finish): Material {
    const { isAbove = false, opacity = 1, ...rest } = finish;
    return this.#once(JSON.stringify(finish), () => {
      return new MeshLambertMaterial({
        ...rest,
        ...seenThrough(opacity),
        ...{ forceSinglePass: true, side: DoubleSide },
        // Behind the lines and seams that lie on it.
        ...{ polygonOffset: true, polygonOffsetFactor: isAbove ? 0 : 1, polygonOffsetUnits: isAbove ? -1 : 1 },
        clippingPlanes: this.#cuts,
      });
    });
  }

  /** In its colour, whatever the light; also for lines. */
  plain(color: string, isDim = false): Material {
    const clear = seenThrough(isDim ? DIM : 1);
    return this.#once(
      `${color} ${isDim}`,
      () => new MeshBasicMaterial({ color, map: this.#white, ...clear, clippingPlanes: this.#cuts }),
    );
  }

  release(): void {
    for (const material of this.#made.values()) material.dispose();
    this.#white.dispose();
  }

  #once(name: string, make: () => Material): Material {
    const material = this.#made.get(name) ?? make();
    this.#made.set(name, material);
    return material;
  }
}
