/** Theirs decides the order and what has gone; what mine has removed goes too, and what is new in mine keeps its place. */
export function mergeIdOrder(base: readonly string[], mine: readonly string[], theirs: readonly string[]): string[] {
  if (isSameOrder(mine, base)) return [...theirs];
  if (isSameOrder(theirs, base) || isSameOrder(theirs, mine)) return [...mine];
  const old = new Set(base);
  const kept = new Set(mine);
  const order = theirs.filter((id) => kept.has(id) || !old.has(id));
  const held = new Set(order);
  /** New ids by the one behind which they stand; those without one come first. */
  const added = new Map<string | undefined, string[]>();
  let before: string | undefined;
  for (const id of mine) {
    if (held.has(id)) before = id;
    else if (!old.has(id)) {
      const behind = added.get(before);
      if (behind) behind.push(id);
      else added.set(before, [id]);
    }
  }
  return [undefined, ...order].flatMap((id) => [...(id === undefined ? [] : [id]), ...(added.get(id) ?? [])]);
}

const isSameOrder = (a: readonly string[], b: readonly string[]) =>
  a.length === b.length && a.every((id, place) => id === b[place]);
