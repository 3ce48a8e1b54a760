// What the graphics card gets: all bodies of one material in one surface, all edges in one set of lines. One object for
// each part would make thousands of them, and every frame slow.
import { BufferAttribute, BufferGeometry } from 'three';
import type { Vec3 } from '#model/joints/branch/space.ts';

/** A typed array that grows. */
class Numbers<Data extends Float32Array | Uint32Array> {
  #data: Data;
  #length = 0;
  readonly #make: (length: number) => Data;

  constructor(make: (length: number) => Data) {
    this.#make = make;
    this.#data = make(3 * 1024);
  }

  get count(): number {
    return this.#length / 3;
  }

  add(a: number, b: number, c: number): void {
    if (this.#length === this.#data.length) {
      const larger = this.#make(2 * this.#length);
      larger.set(this.#data);
      this.#data = larger;
    }
    this.#data[this.#length] = a;
    this.#data[this.#length + 1] = b;
    this.#data[this.#length + 2] = c;
    this.#length += 3;
  }

  /** The group of three with that number. */
  at(number: number): [number, number, number] {
    const [a = 0, b = 0, c = 0] = this.#data.subarray(3 * number, 3 * number + 3);
    return [a, b, c];
  }

  taken(): Data {
    return this.#data.slice(0, this.#length) as Data;
  }
}

const floats = () => new Numbers((length) => new Float32Array(length));

/** Triangles whose corners know which way their surface looks. */
export class Surface {
  readonly #positions = floats();
  readonly #normals = floats();
  readonly #corners = new Numbers((length) => new Uint32Array(length));

  /** Answers the corner's number. */
  corner(at: Vec3, normal: Vec3): number {
    this.#positions.add(at.x, at.y, at.z);
    this.#normals.add(normal.x, normal.y, normal.z);
    return this.#positions.count - 1;
  }

  /** Counterclockwise as seen from where the normals point. */
  triangle(a: number, b: number, c: number): void {
    this.#corners.add(a, b, c);
  }

  /** What the step adds can be seen from behind too: its surface is open, or runs through itself. */
  bothSides(step: () => void): void {
    const [positions, normals, corners] = [this.#positions, this.#normals, this.#corners];
    const [first, firstCorner] = [corners.count, positions.count];
    step();
    const [last, shift] = [corners.count, positions.count - firstCorner];
    for (let i = firstCorner; i < firstCorner + shift; i += 1) {
      positions.add(...positions.at(i));
      const [x, y, z] = normals.at(i);
      normals.add(-x, -y, -z);
    }
    for (let i = first; i < last; i += 1) {
      const [a, b, c] = corners.at(i);
      corners.add(a + shift, c + shift, b + shift);
    }
  }

  /** None while there are no triangles. */
  geometry(): BufferGeometry | undefined {
    if (this.#corners.count === 0) return undefined;
    const geometry = new BufferGeometry();
    geometry.setAttribute('position', new BufferAttribute(this.#positions.taken(), 3));
    geometry.setAttribute('normal', new BufferAttribute(this.#normals.taken(), 3));
    return geometry.setIndex(new BufferAttribute(this.#corners.taken(), 1));
  }
}

/** Straight lines, each with two ends of its own. */
export class Lines {
  readonly #ends = floats();

  line(a: Vec3, b: Vec3): void {
    this.#ends.add(a.x, a.y, a.z);
    this.#ends.add(b.x, b.y, b.z);
  }

  geometry(): BufferGeometry | undefined {
    if (this.#ends.count === 0) return undefined;
    return new BufferGeometry().setAttribute('position', new BufferAttribute(this.#ends.taken(), 3));
  }
}
