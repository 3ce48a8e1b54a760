// A surface that grows point by point.
import type { TriMesh } from '#model/drawing/parts/solid3d.ts';
import type { Vec3 } from './space.ts';

export class Builder {
  readonly #positions: number[] = [];
  readonly #indices: number[] = [];

  /** Adds a point and gives its number. */
  v({ x, y, z }: Vec3): number {
    return this.#positions.push(x, y, z) / 3 - 1;
  }

  line(points: readonly Vec3[]): number[] {
    return points.map((point) => this.v(point));
  }

  /** Seen from outside, the corners run counter-clockwise. */
  quad(a: number, b: number, c: number, d: number): void {
    this.#indices.push(a, b, c, a, c, d);
  }

  /** Joins two lines of as many points. Seen from outside, with the first one below, both run to the right. */
  band(below: readonly number[], above: readonly number[]): void {
    for (let i = 1; i < below.length; i += 1) {
      const [a, b, c, d] = [below[i - 1], below[i], above[i], above[i - 1]];
      if (a !== undefined && b !== undefined && c !== undefined && d !== undefined) this.quad(a, b, c, d);
    }
  }

  /** Joins each ring to the next and the last one to the first. */
  closed(rings: readonly (readonly Vec3[])[]): void {
    const lines = rings.map((ring) => this.line(ring)).map((ring) => [...ring, ...ring.slice(0, 1)]);
    for (const [i, line] of lines.entries()) this.band(line, lines[(i + 1) % lines.length] ?? line);
  }

  mesh(): TriMesh {
    return { positions: this.#positions, indices: this.#indices };
  }
}
