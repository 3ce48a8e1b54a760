import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { isReported } from '#model/weldlog/status/weldStatus.ts';
import { weldName } from '#model/weldlog/weldName.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { textsNow } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

/** So many welds are named. */
const NAMED = 5;

type Edited = (weld: WeldRecord) => WeldRecord | undefined;

/** The welds of which an edit would change a reported reject, or take it away, by their numbers. Empty where all rejects stay. */
export function losingRejects(welds: readonly WeldRecord[], edited: Edited): string {
  const poorer = welds.filter((weld) => {
    const next = edited(weld);
    if (next === weld) return false;
    const left = new Map(next?.ndt.map(({ id, result }) => [id, result]));
    return weld.ndt.some((one) => one.result === 'reject' && left.get(one.id) !== 'reject' && isReported(one));
  });
  const named = poorer.slice(0, NAMED).map((weld) => weldName({ welds }, weld));
  const more = poorer.length > NAMED ? [`… (${poorer.length})`] : [];
  return [...named, ...more].join(', ');
}

/** The question whether reported rejects may be written over. Undefined where all of them stay. */
export function askAboutRejects(welds: readonly WeldRecord[], edited: Edited): Promise<boolean> | undefined {
  const named = losingRejects(welds, edited);
  if (named === '') return undefined;
  const { title, text, ok } = textsNow(TEXTS).rejects;
  return confirm({ title: title({ welds: named }), text, ok, danger: true });
}
