import {
  DirectionalLight,
  HemisphereLight,
  PerspectiveCamera,
  Plane,
  type Ray,
  Raycaster,
  Scene,
  Vector2,
  Vector3,
} from 'three';
import { radToDeg } from '#model/geometry/geometry.ts';
import type { Vec3 } from '#model/joints/branch/space.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { followClick } from '#ui/stage/doubleClick.ts';
import { wheelFactor } from '#ui/stage/wheelFactor.ts';
import { OrbitPointer } from '#ui/stage3d/OrbitPointer.ts';
import { cameraAxes, type OrbitState, placeCamera, shifted, turned } from '#ui/stage3d/orbit.ts';
import { releaseObject } from '#ui/stage3d/release.ts';
import { Stage3d } from '#ui/stage3d/Stage3d.ts';
import type { MapFilter, SeamHandlers } from '../drawing/inputs.ts';
import { type Drum, firstPlate, isCovered } from './drum.ts';
import { type Label, Labels } from './labels.ts';
import { GROUND, Materials } from './materials.ts';
import { newTankModel, type TankModel } from './newTankModel.ts';
import { type Hit, type SeamTube, seamAt } from './pick.ts';
import { nextStops, type PicturePoint } from './stops.ts';
import { FOV, focused, pointAt, START, VIEWS, type ViewName, whole, zoomed } from './tankOrbit.ts';

/** How far a pixel of the pointer turns the tank, and a pixel of the wheel brings it nearer. */
const [TURN, WHEEL] = [0.006, 0.0012];
/** So many pixels beside a seam the pointer still finds it. */
const SLACK = 3;
/** Around the tank: its compass (mm). */
const ROOM = 3000;

export interface SceneHost {
  onSeam(key: string, byKey?: boolean): void;
  /** The click on a seam was the first one of two, which only bring it nearer. */
  onDouble?: (() => void) | undefined;
  onHover: SeamHandlers['onHover'];
}

/** Shows a tank in space. */
export class TankEngine {
  host: SceneHost | undefined;
  /** Called after every picture. */
  drawn = (): void => {};
  readonly #stage: Stage3d;
  readonly #pointer: OrbitPointer;
  readonly #scene = new Scene();
  readonly #lamp = new DirectionalLight('#ffffff', 1.4);
  readonly #camera = new PerspectiveCamera(radToDeg(FOV));
  readonly #labels = new Labels(this.#scene);
  /** Upright through the tank's axis: it keeps what lies behind it. */
  readonly #plane = new Plane();
  /** Holds the plane while the tank is cut open. */
  readonly #cuts: Plane[] = [];
  readonly #materials = new Materials(this.#cuts);
  readonly #rays = new Raycaster();

  #tank = '';
  #model: TankModel | undefined;
  #orbit: OrbitState = { ...START, target: { x: 0, y: 0, z: 0 }, dist: 1 };
  #hasFlats = true;
  #hasCodes = true;
  #hovered: string | undefined;

  /** Throws when there is nothing to draw with. */
  constructor(host: HTMLElement) {
    this.#stage = new Stage3d(host, () => this.#draw());
    const { renderer } = this.#stage;
    renderer.localClippingEnabled = true;
    renderer.setClearColor(GROUND);
    this.#scene.add(new HemisphereLight('#ffffff', '#9aa6b2', 2.6), this.#lamp);
    const picture = renderer.domElement;
    const focus = (event: MouseEvent) => this.#look(focused(this.#orbit, this.#pointed(event)));
    this.#pointer = new OrbitPointer(picture, {
      turn: (dx, dy) => this.turn(dx, dy),
      move: (dx, dy) => this.#look(shifted(this.#orbit, dx, dy, this.#orbit.dist / this.#stage.size.y)),
      zoom: (event) => this.zoom(1 / wheelFactor(event, WHEEL), this.#pointed(event)),
      release: () => {},
      hover: (event) => this.#hover(event),
      click: (event) => {
        const hit = this.#seamAt(this.#placeOf(event));
        if (!hit) return;
        this.host?.onSeam(hit.tube.key);
        // What opens now lies above the picture, which the second click would no longer reach.
        followClick(event, () => {
          this.host?.onDouble?.();
          focus(event);
        });
      },
      doubleClick: focus,
    });
  }

  /** The camera stays where it is as long as the tank is the same one. */
  show(model: TankRuleModel, filter: MapFilter): void {
    this.#clear();
    const next = newTankModel(model, filter, this.#materials);
    const { R, H } = next.size;
    const tank = [model.t.id, R, H].join();
    if (tank !== this.#tank) this.#orbit = whole(next.size, START, this.#stage.aspect);
    this.#tank = tank;
    this.#model = next;
    this.#lamp.position.set(2 * R, 3 * H, 1.5 * R);
    this.#labels.replace(next.labels);
    this.#scene.add(next.shell, next.flats, next.fittings);
    this.showBottom(this.#hasFlats);
  }

  preset(name: ViewName): void {
    if (this.#model) this.#look(whole(this.#model.size, VIEWS[name], this.#stage.aspect));
  }

  /** The whole tank, from where it is seen now. */
  fit(): void {
    if (this.#model) this.#look(whole(this.#model.size, this.#orbit, this.#stage.aspect));
  }

  /** Turns the tank like a pointer that has moved by so many pixels. */
  turn(dx: number, dy: number): void {
    this.#look(turned(this.#orbit, dx, dy, TURN));
  }

  /** So many times as far away. The place stays where it is in the picture. */
  zoom(times: number, place: Vec3 = this.#orbit.target): void {
    if (this.#model) this.#look(zoomed(this.#orbit, times, this.#model.size, place));
  }

  cut(isCut: boolean): void {
    this.#cuts.splice(0, 1, ...(isCut ? [this.#plane] : []));
    this.#stage.request();
  }

  showBottom(isShown: boolean): void {
    this.#hasFlats = isShown;
    if (this.#model) this.#model.flats.visible = isShown;
    this.#stage.request();
  }

  showLabels(areShown: boolean): void {
    this.#hasCodes = areShown;
    this.#stage.request();
  }

  /** The picture as it is to be seen now. It has to be read at once. */
  picture(): HTMLCanvasElement {
    this.#stage.draw();
    return this.#stage.renderer.domElement;
  }

  /** The seam in sight that comes next in a direction, or the one nearest to the middle. */
  nextSeam(from?: SeamTube, step?: PicturePoint): SeamTube | undefined {
    const stops = (this.#model?.tubes ?? []).flatMap((tube) => {
      const at = tube.key === from?.key ? undefined : this.pointOf(tube.label);
      return at ? [{ tube, ...at }] : [];
    });
    const ranked = nextStops(stops, from && this.pointOf(from.label), step);
    return ranked.find(({ tube }) => this.#isSeen(tube.label))?.tube;
  }

  /** Undefined for what is out of sight. */
  pointOf(place: Vec3): PicturePoint | undefined {
    const { x, y, z } = new Vector3().copy(place).project(this.#camera);
    return Math.max(Math.abs(x), Math.abs(y), Math.abs(z)) < 1 ? { x, y } : undefined;
  }

  stop(): void {
    this.#pointer.leave();
    this.host?.onHover(null); // also when the keyboard has asked for the card
    this.#clear();
    this.#labels.release();
    this.#materials.release();
    this.#stage.stop();
  }

  #clear(): void {
    const { shell, flats, fittings } = this.#model ?? {};
    for (const part of [shell, flats, fittings]) releaseObject(part);
  }

  #look(orbit: OrbitState): void {
    this.#orbit = orbit;
    this.#stage.request();
  }

  #draw(): void {
    if (!this.#model) return;
    const { R, H, roofRise } = this.#model.size;
    const camera = this.#camera;
    placeCamera(camera, this.#orbit);
    const { x, z } = cameraAxes(this.#orbit).back;
    this.#plane.normal.set(-x, 0, -z).normalize();
    // As close around the tank as can be: the nearer the two are, the finer what lies on its plates is told from them.
    const away = camera.position.distanceTo({ x: 0, y: H / 2, z: 0 });
    const reach = Math.hypot(R + ROOM, H / 2 + roofRise + ROOM);
    Object.assign(camera, { aspect: this.#stage.aspect, near: Math.max(50, away - reach), far: away + reach });
    camera.updateProjectionMatrix();
    camera.updateMatrixWorld();
    const isSeen = ({ at, isApart }: Label) => this.#isSeen(at, isApart);
    const { size } = this.#stage;
    this.#labels.place({ camera, pixel: this.#pixel, size, hasCodes: this.#hasCodes, isSeen });
    this.#stage.renderer.render(this.#scene, camera);
    this.drawn();
  }

  #placeOf({ clientX, clientY }: MouseEvent): PicturePoint {
    const { left, top, width, height } = this.#stage.renderer.domElement.getBoundingClientRect();
    return { x: (2 * (clientX - left)) / width - 1, y: 1 - (2 * (clientY - top)) / height };
  }

  /** The ray through a point of the picture. */
  #aim({ x, y }: PicturePoint): Ray {
    this.#rays.setFromCamera(new Vector2(x, y), this.#camera);
    return this.#rays.ray;
  }

  /** How much a pixel shows of the tank, for each unit of its distance. */
  get #pixel(): number {
    return (2 * Math.tan(FOV / 2)) / this.#stage.size.y;
  }

  /** The plates as they are shown. */
  get #drum(): Drum | undefined {
    const drum = this.#model?.drum;
    return drum && (this.#hasFlats ? drum : { R: drum.R, rings: drum.rings, hasBottom: false });
  }

  /** Neither taken away by the cut nor covered by a plate. */
  #isSeen(place: Vec3, isApart = false): boolean {
    const [cut] = this.#cuts;
    const [at, drum] = [new Vector3().copy(place), this.#drum];
    return (
      !(cut && !isApart && cut.distanceToPoint(at) < 0) && !(drum && isCovered(drum, this.#camera.position, at, cut))
    );
  }

  #seamAt(place: PicturePoint): Hit | undefined {
    const { tubes = [] } = this.#model ?? {};
    return seamAt(tubes, this.#aim(place), SLACK * this.#pixel, (at) => this.#isSeen(at));
  }

  /** The seam, or the plate, or what lies as deep in the picture as the middle of the view. */
  #pointed(event: MouseEvent): Vec3 {
    const place = this.#placeOf(event);
    const hit = this.#seamAt(place);
    if (hit) return hit.at;
    const [ray, drum] = [this.#aim(place), this.#drum];
    const plate = drum ? firstPlate(drum, ray.origin, ray.at(1, new Vector3()), this.#cuts[0]) : Infinity;
    return plate < Infinity ? ray.at(plate, new Vector3()) : pointAt(this.#orbit, place, this.#stage.aspect);
  }

  #hover(event: PointerEvent | undefined): void {
    const key = event && this.#seamAt(this.#placeOf(event))?.tube.key;
    if (key === this.#hovered) return;
    this.#hovered = key;
    this.#stage.renderer.domElement.toggleAttribute('data-over', key !== undefined);
    if (event && key !== undefined)
      this.host?.onHover(key, { x: event.clientX, y: event.clientY, side: 'right', in3d: true });
    else this.host?.onHover(null);
  }
}
