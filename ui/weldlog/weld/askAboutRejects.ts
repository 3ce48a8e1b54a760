import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldName } from '#model/weldlog/weldName.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { textsNow } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

/** So many welds are named. */
const NAMED = 5;

type Edited = (weld: WeldRecord) => WeldRecord | undefined;
type Counts = (result: NdtResult) => boolean;

/** The welds of which an edit would correct a reject, or take it away, by their numbers. Empty where it leaves all of them. */
export function losingRejects(welds: readonly WeldRecord[], edited: Edited, counts: Counts = () => true): string {
  const poorer = welds.filter((weld) => {
    const next = edited(weld);
    if (next === weld) return false;
    const left = new Map(next?.ndt.map(({ id, result }) => [id, result]));
    return weld.ndt.some((one) => one.result === 'reject' && left.get(one.id) !== 'reject' && counts(one));
  });
  const named = poorer.slice(0, NAMED).map((weld) => weldName({ welds }, weld));
  const more = poorer.length > NAMED ? [`… (${poorer.length})`] : [];
  return [...named, ...more].join(', ');
}

/**
 * The question whether rejects may go that an edit of many welds at once would correct or take away. Undefined where it leaves
 * all of them. Who enters a verdict for fifty welds may only have meant those that wait for one.
 */
export function askAboutRejects(
  welds: readonly WeldRecord[],
  edited: Edited,
  counts?: Counts,
): Promise<boolean> | undefined {
  const named = losingRejects(welds, edited, counts);
  if (named === '') return undefined;
  const { title, text, ok } = textsNow(TEXTS).rejects;
  return confirm({ title: title({ welds: named }), text, ok, danger: true });
}
