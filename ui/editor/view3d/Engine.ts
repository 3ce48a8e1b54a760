import {
  Box3,
  type Camera,
  type Object3D,
  OrthographicCamera,
  PerspectiveCamera,
  Scene,
  Vector2,
  Vector3,
} from 'three';
import type { View3dStyle } from '#model/drawing/document.ts';
import { clamp, radToDeg } from '#model/geometry/geometry.ts';
import type { MeshSpec } from '#model/scene3d/meshSpec.ts';
import { OrbitPointer } from '#ui/stage3d/OrbitPointer.ts';
import { type CameraPose, type OrbitState, placeCamera, turned } from '#ui/stage3d/orbit.ts';
import { releaseObject } from '#ui/stage3d/release.ts';
import { Stage3d } from '#ui/stage3d/Stage3d.ts';
import type { CaptureOptions } from './capture3d.ts';
import { newFloor } from './newFloor.ts';
import { FOV, fitted, halfHeight, moved, START, TURN, zoomed } from './orbit.ts';
import { addLight, type Materials, newMaterials, newModel, releaseMaterials, STYLES } from './scene3d.ts';

/** What the camera sees lies between these distances (mm); farther ones grow both, which keeps their ratio. */
const NEAR = 0.5;
const FAR = 20_000;
/** A model of more bodies shows its edges only at rest: they would take a third of the time of each picture. */
const MOST_MOVING = 500;
/** In px. The bars cover so much of a lower window that the camera steps back. */
const LOW = 720;

/** Shows the model of a drawing. */
export class Engine {
  /** Called after every picture. The pointer may hold the model, and move it on. */
  drawn: (camera: Camera, isHeld: boolean) => void = () => {};
  readonly #stage: Stage3d;
  readonly #scene = new Scene();
  readonly #light = addLight(this.#scene);
  readonly #perspective = new PerspectiveCamera(radToDeg(FOV), 1, NEAR, FAR);
  readonly #orthographic = new OrthographicCamera();
  readonly #pointer: OrbitPointer;

  #orbit: OrbitState = START;
  #isOrthographic = false;
  #style: View3dStyle = 'gray';
  #materials: Materials | undefined;
  #content: Object3D[] = [];
  #isFitted = false;
  #isLarge = false;
  #center = new Vector3();
  #radius = 100;

  /** Throws when there is nothing to draw with. */
  constructor(host: HTMLElement) {
    this.#stage = new Stage3d(host, () => this.#draw(), { alpha: true });
    this.#pointer = new OrbitPointer(this.#stage.renderer.domElement, {
      turn: (dx, dy) => this.#look(turned(this.#orbit, dx, dy, TURN)),
      move: (dx, dy) => this.#look(moved(this.#orbit, dx, dy, host.clientHeight)),
      zoom: ({ deltaY }) => this.#look(zoomed(this.#orbit, deltaY, this.#radius)),
      release: () => this.requestFrame(),
    });
  }

  /** Shows these bodies in place of the last ones. The camera moves only to show the first. */
  rebuild(specs: readonly MeshSpec[], style: View3dStyle): void {
    for (const object of this.#content) releaseObject(object);
    if (style !== this.#style || !this.#materials) {
      releaseMaterials(this.#materials);
      this.#materials = newMaterials(STYLES[style]);
      this.#style = style;
    }
    this.#isLarge = specs.length > MOST_MOVING;
    const model = newModel(specs, this.#materials);
    const box = new Box3().setFromObject(model);
    this.#content = [model];
    if (!box.isEmpty()) {
      box.getCenter(this.#center);
      this.#radius = Math.max(10, box.getSize(new Vector3()).length() / 2);
      this.#content.push(newFloor(box, this.#radius, this.#materials.grid));
      if (!this.#isFitted) this.fit();
      this.#isFitted = true;
    }
    this.#scene.add(...this.#content);
    this.requestFrame();
  }

  /** All of the model, from the given pose or as the camera stands. */
  fit(pose?: CameraPose): void {
    const { x, y, z } = this.#center;
    const whole = fitted({ ...this.#orbit, target: { x, y, z } }, this.#radius, pose);
    const { y: height } = this.#stage.renderer.getSize(new Vector2());
    this.#look({ ...whole, dist: whole.dist * clamp(LOW / height, 1, 2) });
  }

  setOrtho(isOrthographic: boolean): void {
    this.#isOrthographic = isOrthographic;
    this.requestFrame();
  }

  requestFrame(): void {
    this.#stage.request();
  }

  /** The picture as it is shown, without what lies above it. Only the region is drawn: so large, all would take seconds. */
  capture({ transparent, pixelRatio, region }: CaptureOptions): HTMLCanvasElement | null {
    const canvas = document.createElement('canvas');
    const context = canvas.getContext('2d');
    if (!context) return null;
    const { renderer } = this.#stage;
    const { width, height } = renderer.getSize(new Vector2());
    const { minX, minY, maxX, maxY } = region ?? { minX: 0, minY: 0, maxX: width, maxY: height };
    const [shown, cameras] = [renderer.getPixelRatio(), [this.#perspective, this.#orthographic]];
    renderer.setDrawingBufferSize(maxX - minX, maxY - minY, pixelRatio);
    for (const camera of cameras) camera.setViewOffset(width, height, minX, minY, maxX - minX, maxY - minY);
    this.#stage.draw();
    const picture = renderer.domElement;
    Object.assign(canvas, { width: picture.width, height: picture.height });
    if (!transparent) {
      const { bgTop, bgBottom } = STYLES[this.#style];
      const background = context.createLinearGradient(0, -minY * pixelRatio, 0, (height - minY) * pixelRatio);
      background.addColorStop(0, bgTop);
      background.addColorStop(1, bgBottom);
      context.fillStyle = background;
      context.fillRect(0, 0, canvas.width, canvas.height);
    }
    context.drawImage(picture, 0, 0);
    for (const camera of cameras) camera.clearViewOffset();
    renderer.setDrawingBufferSize(width, height, shown);
    this.#stage.draw(); // the new size has emptied the picture
    return canvas;
  }

  stop(): void {
    this.#pointer.leave();
    for (const object of this.#content) releaseObject(object);
    releaseMaterials(this.#materials);
    this.#stage.stop();
  }

  #look(orbit: OrbitState): void {
    this.#orbit = orbit;
    this.requestFrame();
  }

  #draw(): void {
    const camera = this.#isOrthographic ? this.#orthographic : this.#perspective;
    this.#aim();
    placeCamera(camera, this.#orbit);
    this.#light(STYLES[this.#style], this.#orbit);
    const isHeld = this.#pointer.isHolding;
    if (this.#materials) this.#materials.edge.visible = !(isHeld && this.#isLarge);
    this.#stage.renderer.render(this.#scene, camera);
    this.#stage.renderer.getContext().flush(); // the graphics card begins now, not when the page has placed its labels
    this.drawn(camera, isHeld);
  }

  /** What each camera takes in. */
  #aim(): void {
    const { dist } = this.#orbit;
    const reach = Math.max(1, (dist + 4 * this.#radius) / FAR);
    const [perspective, orthographic] = [this.#perspective, this.#orthographic];
    Object.assign(perspective, { near: NEAR * reach, far: FAR * reach, aspect: this.#stage.aspect });
    perspective.updateProjectionMatrix();
    const top = halfHeight(dist);
    const right = top * perspective.aspect;
    Object.assign(orthographic, { top, right, bottom: -top, left: -right, near: -FAR * reach, far: FAR * reach });
    orthographic.updateProjectionMatrix();
  }
}
