import { type Camera, Vector3 } from 'three';
import type { OverlayItem } from '#model/scene3d/overlayItems.ts';

const place = new Vector3();

/** Moves each label to where its point is in the picture, just before the front face of the joint. */
export function placeLabels(layer: HTMLElement, items: readonly OverlayItem[], depth: number, camera: Camera): void {
  const { clientWidth: width, clientHeight: height, children } = layer;
  for (const [i, { p }] of items.entries()) {
    const label = children[i];
    if (!(label instanceof HTMLElement)) continue;
    place.set(p.x, -p.y, depth / 2 + 0.5).project(camera);
    const isInSight = Math.abs(place.z) < 1;
    label.style.visibility = isInSight ? 'visible' : 'hidden';
    if (!isInSight) continue;
    const [x, y] = [((1 + place.x) / 2) * width, ((1 - place.y) / 2) * height];
    label.style.transform = `translate(${x.toFixed(1)}px, ${y.toFixed(1)}px) translate(-50%, -50%)`;
  }
}
