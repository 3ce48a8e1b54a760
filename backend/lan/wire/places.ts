/**
 * When all places are taken, the address that holds the most gives up its oldest for one that has less: nobody keeps the
 * others out. Undefined when this address has to wait itself.
 */
export function placeFor<Holder>(
  address: string,
  holders: Iterable<Holder>,
  addressOf: (holder: Holder) => string | undefined,
): Holder | undefined {
  const held = Map.groupBy(holders, addressOf);
  const [oldest, ...others] = [...held.values()].reduce((most, one) => (one.length > most.length ? one : most), []);
  return others.length > (held.get(address)?.length ?? 0) ? oldest : undefined;
}
