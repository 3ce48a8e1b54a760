// Codes and tags that stand in the scene and always face the viewer.
import {
  type Camera,
  CanvasTexture,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  type Scene,
  SRGBColorSpace,
  type Vector2,
  Vector3,
} from 'three';
import { type BBox, bboxIntersects, clamp } from '#model/geometry/geometry.ts';
import type { Vec3 } from '#model/joints/branch/space.ts';
import { newSurface } from '#ui/drawing/picture/surface.ts';
import { BADGE_COLOR } from '../look/seamLook.ts';

export interface Label {
  text: string;
  at: Vec3;
  /** How high it is (mm of the tank), as long as that can be read and covers no more than it has to. */
  size: number;
  color: string;
  /** It was repaired. */
  badge?: boolean;
  /** From how far it is shown (mm), when it is a code. */
  near?: number;
  /** It is no part of the tank: the cut leaves it. */
  isApart?: true;
}

/** In px of its picture. */
const [FONT, MARGIN, HEIGHT] = [44, 12, 64];
const BADGE = 44;

type LabelSprite = Mesh<PlaneGeometry, MeshBasicMaterial>;

export function labelSprite({ text, color, badge = false }: Label, sheet: PlaneGeometry): LabelSprite {
  const measure = newSurface(1, 1);
  const font = (weight: number, px: number) => `${weight} ${px}px "Inter Variable", "Segoe UI", sans-serif`;
  measure.font = font(700, FONT);
  const width = Math.ceil(measure.measureText(text).width) + 2 * MARGIN + (badge ? BADGE + 8 : 0);
  const surface = newSurface(width, HEIGHT);
  surface.fillStyle = 'rgba(255, 255, 255, 0.86)';
  surface.fillRect(0, 0, width, HEIGHT);
  surface.textBaseline = 'middle';
  const write = (words: string, ink: string, weight: number, px: number, x: number) => {
    surface.font = font(weight, px);
    surface.fillStyle = ink;
    surface.fillText(words, x, HEIGHT / 2 + 2);
  };
  write(text, color, 700, FONT, MARGIN);
  if (badge) {
    const x = width - 32;
    surface.fillStyle = BADGE_COLOR.repaired;
    surface.beginPath();
    surface.arc(x, HEIGHT / 2, 20, 0, 2 * Math.PI);
    surface.fill();
    write('R', '#fff', 800, 0.7 * BADGE, x - 0.22 * BADGE);
  }
  const map = new CanvasTexture(surface.canvas);
  map.colorSpace = SRGBColorSpace;
  const sprite = new Mesh(sheet, new MeshBasicMaterial({ map, depthTest: false, transparent: true }));
  sprite.userData.ratio = width / HEIGHT;
  sprite.renderOrder = 1;
  return sprite;
}

/** From where the labels are looked at. */
export interface LabelView {
  camera: Camera;
  /** How much a pixel shows of the tank, for each unit of its distance. */
  pixel: number;
  /** The size of the picture, in px. */
  size: Vector2;
  /** Otherwise the codes are put away. */
  hasCodes: boolean;
  isSeen(label: Label): boolean;
}

/** In px of the page. */
const [LEAST, MOST] = [18, 24];

/** How wide a letter is, for each unit of the label's height. */
const LETTER = 0.42;

/** What the label covers of the picture, in px. None when it is out of sight. */
function boxOf({ text, at }: Label, camera: Camera, { x: width, y: height }: Vector2, high: number): BBox | false {
  const { x, y, z } = new Vector3().copy(at).project(camera);
  if (Math.max(Math.abs(x), Math.abs(y), Math.abs(z)) > 1) return false;
  const half = { x: (high * (LETTER * text.length + 0.4)) / 2, y: high / 2 };
  const middle = { x: (x * width) / 2, y: (y * height) / 2 };
  return {
    ...{ minX: middle.x - half.x, maxX: middle.x + half.x },
    ...{ minY: middle.y - half.y, maxY: middle.y + half.y },
  };
}

/**
 * Makes each label when the camera first comes so near that it can be read: there are thousands. One that would cover
 * another gives way to it.
 */
export class Labels {
  readonly #scene: Scene;
  readonly #made = new Map<Label, LabelSprite>();
  readonly #sheet = new PlaneGeometry().deleteAttribute('normal') as PlaneGeometry;
  #all: readonly Label[] = [];

  constructor(scene: Scene) {
    this.#scene = scene;
  }

  replace(labels: readonly Label[]): void {
    this.release();
    this.#all = labels;
  }

  place({ camera, pixel, size: view, hasCodes, isSeen }: LabelView): void {
    const taken: BBox[] = [];
    for (const label of this.#all) {
      const { at, size, near } = label;
      const distance = camera.position.distanceTo(at);
      const px = distance * pixel;
      const height = clamp(size, near === undefined ? LEAST * px : 0, MOST * px);
      const isNear = near === undefined || (hasCodes && distance < near);
      const box = isNear && isSeen(label) && boxOf(label, camera, view, height / px);
      const isShown = box && !taken.some((other) => bboxIntersects(box, other));
      if (isShown) taken.push(box);
      const sprite = this.#made.get(label) ?? (isShown ? this.#make(label) : undefined);
      if (!sprite) continue;
      sprite.visible = isShown === true;
      sprite.quaternion.copy(camera.quaternion);
      sprite.scale.set(height * sprite.userData.ratio, height, 1);
    }
  }

  release(): void {
    for (const { material } of this.#made.values()) {
      material.map?.dispose();
      material.dispose();
    }
    this.#sheet.dispose();
    this.#scene.remove(...this.#made.values());
    this.#made.clear();
  }

  #make(label: Label): LabelSprite {
    const sprite = labelSprite(label, this.#sheet);
    sprite.position.copy(label.at);
    this.#made.set(label, sprite);
    this.#scene.add(sprite);
    return sprite;
  }
}
