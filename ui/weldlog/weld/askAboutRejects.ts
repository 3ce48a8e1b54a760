import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { textsNow } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

/** So many welds are named. */
const NAMED = 5;

/**
 * The question whether rejects may go that an edit of many welds at once would correct or take away. Undefined where it leaves
 * all of them. Who enters a verdict for fifty welds may only have meant those that wait for one.
 */
export function askAboutRejects(
  welds: readonly WeldRecord[],
  edited: (weld: WeldRecord) => WeldRecord | undefined,
  counts: (result: NdtResult) => boolean = () => true,
): Promise<boolean> | undefined {
  const poorer = welds.filter((weld) => {
    const next = edited(weld);
    if (next === weld) return false;
    const left = new Map(next?.ndt.map(({ id, result }) => [id, result]));
    return weld.ndt.some((one) => one.result === 'reject' && left.get(one.id) !== 'reject' && counts(one));
  });
  if (poorer.length === 0) return undefined;
  const { title, text, ok } = textsNow(TEXTS).rejects;
  const named = poorer.slice(0, NAMED).map(({ weldNo }) => weldNo || '—');
  const more = poorer.length > NAMED ? [`… (${poorer.length})`] : [];
  return confirm({ title: title({ welds: [...named, ...more].join(', ') }), text, ok, danger: true });
}
