import { fold } from '#model/search.ts';
import { asOptions, type OptionList } from '../entry/option.ts';

/** Between two letters that belong together, in ms. */
const SOON = 1000;

/**
 * Finds choices by letters that are typed one soon after the other: "tamir y" the one that begins so, "tt" the second of
 * those with a "t". "OK (Kabul)" is also found by its other name. Undefined when there is none; the next letter begins
 * anew then.
 */
export function typeAhead() {
  let typed = '';
  let last = Number.NEGATIVE_INFINITY;
  return (options: OptionList, letter: string, now: number): string | undefined => {
    function beginning(letters: string) {
      const found = asOptions(options).filter(({ label }) => fold(label).startsWith(letters));
      return found.length > 0 ? found : asOptions(options).filter(({ label }) => fold(label).includes(`(${letters}`));
    }
    typed = (now - last < SOON ? typed : '') + fold(letter);
    last = now;
    const first = typed[0] ?? '';
    const times = typed === first.repeat(typed.length) ? typed.length : 1;
    const [same, found] = [beginning(first), beginning(typed)[0]];
    const next = found ?? (times > 1 ? same[(times - 1) % same.length] : undefined);
    if (!next) typed = '';
    return next?.value;
  };
}
