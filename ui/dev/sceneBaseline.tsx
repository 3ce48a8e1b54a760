// For measurements and tests of a tank in space: the 3D view alone on the page, and a picture that has nothing but the same
// triangles, all in one buffer.
import { useState } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import {
  DirectionalLight,
  HemisphereLight,
  Mesh,
  MeshStandardMaterial,
  PerspectiveCamera,
  Scene,
  WebGLRenderer,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { radToDeg } from '#model/geometry/geometry.ts';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { type TankRuleModel, tankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { projectView } from '#model/weldlog/tankViews.ts';
import { placeCamera } from '#ui/stage3d/orbit.ts';
import { releaseRenderer } from '#ui/stage3d/release.ts';
import { type MapFilter, NO_FILTER } from '#ui/tank/drawing/inputs.ts';
import { Materials } from '#ui/tank/scene/materials.ts';
import { newTankModel } from '#ui/tank/scene/newTankModel.ts';
import { TankScene } from '#ui/tank/scene/TankScene.tsx';
import { FOV, START, whole } from '#ui/tank/scene/tankOrbit.ts';

export { cost } from './modelBaseline.ts';

/** What the view has told its host, for tests. */
const told: unknown[][] = [];
const tell =
  (act: string) =>
  (...values: unknown[]): void =>
    void told.push([act, ...values]);

interface Shown {
  model: TankRuleModel;
  filter: MapFilter;
}
let showOther = (_: Shown) => {};

function TankView({ first }: { first: Shown }) {
  const [shown, show] = useState(first);
  showOther = show;
  return <TankScene {...shown} onSeam={tell('seam')} onDouble={tell('double')} onHover={tell('hover')} />;
}

function modelOf(project: WeldLogProject): TankRuleModel {
  registerTankRules();
  const model = tankRuleModel(projectView(project));
  if (!model) throw new Error('There is no tank.');
  return model;
}

/** In the place of the whole page. What follows from the rules of the tank is worked out before it opens. */
export function tankPicture(project: WeldLogProject) {
  const model = modelOf(project);
  const place = document.createElement('div');
  place.style.cssText = 'position: fixed; inset: 0; background: var(--surface)';
  document.body.replaceChildren(place);
  let root: ReturnType<typeof createRoot>;
  return {
    told,
    open: () => {
      root = createRoot(place);
      flushSync(() => root.render(<TankView first={{ model, filter: NO_FILTER }} />));
    },
    show: (next: WeldLogProject, filter = NO_FILTER) => flushSync(() => showOther({ model: modelOf(next), filter })),
    close: () => root.unmount(),
  };
}

export function bareTankPicture(project: WeldLogProject) {
  const { size, shell, flats, fittings } = newTankModel(modelOf(project), NO_FILTER, new Materials([]));
  const bodies = [shell, flats, fittings].flatMap(({ children }) => children).filter((body) => body instanceof Mesh);
  for (const { geometry } of bodies) if (!geometry.hasAttribute('normal')) geometry.computeVertexNormals();
  const buffer = mergeGeometries(bodies.map(({ geometry }) => geometry));
  document.body.replaceChildren();
  let renderer: WebGLRenderer;
  return {
    triangles: (buffer.index?.count ?? 0) / 3,
    open: () => {
      renderer = new WebGLRenderer({ antialias: true });
      renderer.setSize(innerWidth, innerHeight);
      document.body.append(renderer.domElement);
      const camera = new PerspectiveCamera(radToDeg(FOV), innerWidth / innerHeight, 1000, 1e6);
      placeCamera(camera, whole(size, START, innerWidth / innerHeight));
      const scene = new Scene();
      const lamp = new DirectionalLight();
      lamp.position.set(2, 3, 1.5);
      scene.add(new HemisphereLight(), lamp, new Mesh(buffer, new MeshStandardMaterial({ roughness: 0.8 })));
      renderer.render(scene, camera);
    },
    close: () => {
      buffer.dispose();
      releaseRenderer(renderer);
    },
  };
}
