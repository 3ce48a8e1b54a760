// Hatching belongs to the paper. While a part is dragged across it, the part is filled from copies of the patterns that
// are moved back under it, so that its hatching does not jump when it is let go.
import type { Vec } from '#model/geometry/geometry.ts';

export class StillFills {
  /** Holds the scene's patterns. */
  readonly #defs: Element;
  #copies: { pattern: Element; turn: string }[] = [];
  #filled: { shape: Element; fill: string }[] = [];

  constructor(defs: Element) {
    this.#defs = defs;
  }

  /** The elements are the dragged ones. */
  hold(elements: readonly Element[]): void {
    const copies = new Map<string, Element>();
    for (const pattern of this.#defs.querySelectorAll('pattern')) {
      const copy = pattern.cloneNode(true) as Element;
      copy.id = `still-${pattern.id}`;
      copies.set(`url(#${pattern.id})`, copy);
    }
    this.#copies = [...copies.values()].map((pattern) => ({
      pattern,
      turn: pattern.getAttribute('patternTransform') ?? '',
    }));
    this.#defs.append(...copies.values());
    for (const shape of elements.flatMap((element) => [...element.querySelectorAll('[fill^="url("]')])) {
      const fill = shape.getAttribute('fill') ?? '';
      const copy = copies.get(fill);
      if (!copy) continue;
      shape.setAttribute('fill', `url(#${copy.id})`);
      this.#filled.push({ shape, fill });
    }
  }

  shift({ x, y }: Vec): void {
    for (const { pattern, turn } of this.#copies)
      pattern.setAttribute('patternTransform', `translate(${-x} ${-y}) ${turn}`);
  }

  release(): void {
    for (const { shape, fill } of this.#filled) shape.setAttribute('fill', fill);
    for (const { pattern } of this.#copies) pattern.remove();
    this.#filled = [];
    this.#copies = [];
  }
}
