// For measurements of the 3D view: its baseline is a picture that has nothing but the same triangles, all in one buffer.
import { Mesh, MeshStandardMaterial, PerspectiveCamera, Scene, Sphere, WebGLRenderer } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { radToDeg } from '#model/geometry/geometry.ts';
import { buildMeshes } from '#model/scene3d/buildMeshes.ts';
import { useStore } from '#ui/drawing/store.ts';
import { FOV, fitted, START, TURN } from '#ui/editor/view3d/orbit.ts';
import { addLight, newMaterials, newModel, STYLES } from '#ui/editor/view3d/scene3d.ts';
import { placeCamera, turned } from '#ui/stage3d/orbit.ts';
import { releaseRenderer } from '#ui/stage3d/release.ts';
import { costs } from './costs.ts';

interface Picture {
  open(): void;
  /** Turns by so many pixels of the pointer. */
  turn(dx: number): void;
  close(): void;
}

/** What a step costs until the graphics card is done with it too, in ms. */
export async function cost(step: () => void): Promise<number> {
  const finish = () => {
    const context = document.querySelector('canvas')?.getContext('webgl2');
    context?.readPixels(0, 0, 1, 1, context.RGBA, context.UNSIGNED_BYTE, new Uint8Array(4));
  };
  const [ms = Number.NaN] = await costs([step], finish);
  return ms;
}

/**
 * A picture of the open drawing in the 3D view. Before it turns, the mouse has to be pressed on its upper left corner.
 */
export function viewPicture(): Picture {
  let clientX = 0;
  return {
    open: () => useStore.getState().setView('3d'),
    turn: (dx) => {
      clientX += dx;
      document.querySelector('canvas')?.dispatchEvent(new PointerEvent('pointermove', { pointerId: 1, clientX }));
    },
    close: () => useStore.getState().setView(1),
  };
}

/** A bare picture of the open drawing, in place of the whole page. */
export function barePicture(): Picture {
  const style = STYLES.gray;
  const { objects } = useStore.getState().doc;
  const bodies = newModel(buildMeshes({ objects }), newMaterials(style)).children.filter(
    (body) => body instanceof Mesh,
  );
  const buffer = mergeGeometries(bodies.map(({ geometry }) => geometry));
  buffer.computeBoundingSphere();
  const { center, radius } = buffer.boundingSphere ?? new Sphere();
  document.body.replaceChildren();

  const scene = new Scene();
  const light = addLight(scene);
  const camera = new PerspectiveCamera(radToDeg(FOV), innerWidth / innerHeight, 0.5, 20_000);
  let orbit = fitted({ ...START, target: center }, radius);
  let renderer: WebGLRenderer;
  const draw = () => {
    placeCamera(camera, orbit);
    light(style, orbit);
    renderer.render(scene, camera);
  };
  return {
    open: () => {
      renderer = new WebGLRenderer({ antialias: true, alpha: true });
      renderer.setSize(innerWidth, innerHeight);
      document.body.append(renderer.domElement);
      const look = { color: style.plate, metalness: 0.25, roughness: 0.55 };
      scene.add(new Mesh(buffer, new MeshStandardMaterial(look)));
      draw();
    },
    turn: (dx) => {
      orbit = turned(orbit, dx, 0, TURN);
      draw();
    },
    close: () => {
      scene.children.at(-1)?.removeFromParent();
      buffer.dispose();
      releaseRenderer(renderer);
    },
  };
}
