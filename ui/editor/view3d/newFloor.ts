import { type Box3, LineSegments, type Material } from 'three';
import { Lines } from '#ui/stage3d/surface.ts';

/** The largest number of cells each way, and how large they may be (mm). */
const MOST_CELLS = 30;
const CELLS = [10, 20, 50, 100, 200, 500, 1000];

/** A grid under a model, far larger than that. */
export function newFloor({ min, max }: Box3, radius: number, material: Material): LineSegments {
  const size = Math.max(100, Math.ceil((4 * radius) / 50) * 50);
  const cell = CELLS.find((length) => size / length <= MOST_CELLS) ?? size / MOST_CELLS;
  const count = Math.round(size / cell);
  const lines = new Lines();
  const half = size / 2;
  for (let i = 0; i <= count; i += 1) {
    const at = (size * i) / count - half;
    lines.line({ x: at, y: 0, z: -half }, { x: at, y: 0, z: half });
    lines.line({ x: -half, y: 0, z: at }, { x: half, y: 0, z: at });
  }
  const floor = new LineSegments(lines.geometry(), material);
  floor.position.set((min.x + max.x) / 2, min.y - 2, (min.z + max.z) / 2);
  return floor;
}
