import { changed, edited } from '#model/change.ts';
import { withNumberInWords } from '#model/writtenNames.ts';
import { weldNoKey } from '../keys.ts';
import type { WeldRecord } from '../record/weld.ts';

/**
 * A weld that was made in place of another one bears its number and a letter, as V1-02A does, and a note that names it. Both
 * follow when the other is renumbered, unless the weld got a number of its own in the same change, or the new one is taken.
 */
export function followNumbers(welds: readonly WeldRecord[], before: readonly WeldRecord[]): readonly WeldRecord[] {
  if (!welds.some(({ replaces }) => replaces)) return welds;
  const now = new Map(welds.map((weld) => [weld.id, weld]));
  const old = new Map(before.map(({ id, weldNo }) => [id, weldNo]));
  const taken = new Set(welds.map(({ weldNo }) => weldNoKey(weldNo)));
  const settled = new Map<string, WeldRecord>();

  function settle(weld: WeldRecord): WeldRecord {
    const known = settled.get(weld.id);
    if (known) return known;
    settled.set(weld.id, weld); // of two that replace each other, none follows
    const cut = now.get(weld.replaces ?? '');
    const [from, to] = [old.get(cut?.id ?? ''), cut && settle(cut).weldNo];
    if (!from || !to || from === to) return weld;
    const next = changed(weld, { note: withNumberInWords(weld.note, from, to), weldNo: numberAfter(weld, from, to) });
    taken.add(weldNoKey(next.weldNo));
    settled.set(weld.id, next);
    return next;
  }
  function numberAfter({ id, weldNo }: WeldRecord, from: string, to: string): string {
    const letters = weldNo.slice(from.length);
    const isAfter = weldNo === old.get(id) && weldNo.startsWith(from) && /^\P{N}/u.test(letters);
    return isAfter && !taken.has(weldNoKey(to + letters)) ? to + letters : weldNo;
  }
  return edited(welds, settle);
}
