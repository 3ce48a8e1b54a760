import { LineSegments, Mesh, type Object3D, type WebGLRenderer } from 'three';

/** Gives back what the graphics card holds of the object and of all in it. The materials stay: others may use them. */
export function releaseObject(object: Object3D | undefined): void {
  object?.removeFromParent();
  object?.traverse((part) => {
    if (part instanceof Mesh || part instanceof LineSegments) part.geometry.dispose();
  });
}

/** With its context: a browser has only a few of them for all pictures. */
export function releaseRenderer(renderer: WebGLRenderer): void {
  renderer.dispose();
  renderer.forceContextLoss();
  renderer.domElement.remove();
}
