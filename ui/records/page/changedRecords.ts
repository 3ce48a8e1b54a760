import { firstOf } from '#ui/text/firstOf.ts';

type Records = readonly { readonly id: string }[];

/** The records of both lists that the other one doesn't have as they are, each once. */
export function changedRecords<List extends Records>(now: List, before: List): List[number][] {
  const [there, then] = [new Set<List[number]>(now), new Set<List[number]>(before)];
  const changed = [...now.filter((one) => !then.has(one)), ...before.filter((one) => !there.has(one))];
  return [...new Map(changed.toReversed().map((one) => [one.id, one])).values()];
}

/** So many are named. */
const NAMED = 3;

/** The changed records by their names: "MM-2026-0001, MM-2026-0002". */
export const changedNames = <List extends Records>(now: List, before: List, nameOf: (one: List[number]) => string) =>
  firstOf(changedRecords(now, before), NAMED, (one) => nameOf(one) || '—');
