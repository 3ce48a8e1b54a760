// Welds bear the codes of their seams. When those change, by another scheme or another number of courses, the numbers can
// follow.
import { followNumbers } from '#model/weldlog/edits/followNumbers.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { codeKey } from '../record/codes.ts';

export interface WeldRename {
  weldId: string;
  from: string;
  to: string;
}

export interface Renumbering {
  /** The welds that bear the code of their seam, and those that were made in their place. */
  renames: readonly WeldRename[];
  /** Renames that would give two welds one number: these welds keep theirs. */
  conflicts: readonly Pick<WeldRename, 'weldId' | 'to'>[];
}

/** The other code of a seam, and the id of the weld on it. */
interface Recoded {
  weldId: string | undefined;
  from: string;
  to: string;
}

/** Among these welds no number may come twice. */
export function renumberingFor(recoded: readonly Recoded[], welds: readonly WeldRecord[]): Renumbering {
  const byId = new Map(welds.map((weld) => [weld.id, weld]));
  const renames = new Map<string, WeldRename>();
  for (const { weldId, from, to } of recoded) {
    // The seam bears the last weld that was made on it; the first one has its number.
    const seen = new Set<WeldRecord>();
    let weld = byId.get(weldId ?? '');
    for (; weld && !seen.has(weld) && codeKey(weld.weldNo) !== codeKey(from); weld = byId.get(weld.replaces ?? ''))
      seen.add(weld);
    if (weld?.weldNo && !seen.has(weld) && !renames.has(weld.id))
      renames.set(weld.id, { weldId: weld.id, from: weld.weldNo, to });
  }
  const held = welds.filter(({ id }) => !renames.has(id)).map(({ weldNo }) => codeKey(weldNo));
  const conflicts = conflictsAmong([...renames.values()], held).map(({ weldId, to }) => ({ weldId, to }));
  const followers = renumbered(welds, { renames: [...renames.values()], conflicts }).flatMap(({ id, weldNo }, at) => {
    const from = welds[at]?.weldNo ?? '';
    return weldNo === from || renames.has(id) ? [] : { weldId: id, from, to: weldNo };
  });
  return { renames: [...renames.values(), ...followers], conflicts };
}

export function renumbered(welds: readonly WeldRecord[], { renames, conflicts }: Renumbering): readonly WeldRecord[] {
  const numbers = new Map(renames.map(({ weldId, to }) => [weldId, to]));
  for (const { weldId } of conflicts) numbers.delete(weldId);
  const next = welds.map((weld) => {
    const weldNo = numbers.get(weld.id);
    return weldNo === undefined || weldNo === weld.weldNo ? weld : { ...weld, weldNo };
  });
  return followNumbers(next, welds);
}

/**
 * The renames that are not possible. Among several welds that would get one number the first one gets it. A weld that
 * is passed over holds its old number.
 */
function conflictsAmong(renames: readonly WeldRename[], held: string[]): WeldRename[] {
  const claims = Map.groupBy(renames, ({ to }) => codeKey(to));
  const skipped = new Set<WeldRename>();
  const skip = (rename: WeldRename) => {
    if (skipped.has(rename)) return;
    skipped.add(rename);
    held.push(codeKey(rename.from));
  };
  for (const [, ...others] of claims.values()) others.forEach(skip);
  // The list grows under way: each weld that keeps its number can stand in the way of another.
  for (const number of held) claims.get(number)?.forEach(skip);
  return renames.filter((rename) => skipped.has(rename));
}
